// Where a straight beam or continuous footing ends, and where it is divided: at its supports, and where it meets others like it.
//
//    set as one line      ──────────────────────────────
//    becomes a piece      [C]======[C]===||=====[C]      for each span: from face to face of the columns [C], and of the
//    for each span                      ||               deeper beam || that runs through. Axes meet at the column's reference point.
//
// All follows from axes, sections and levels, none from what was cut off before, so it does not matter in which order they came.
#pragma once
#include "plan/bodies/supports.h"
#include "plan/meeting/meeting.h"

namespace plan {

struct LineMember : LineBody {
  LineMember(const Sections& sections, const Beam& beam);
  LineMember(const Sections& sections, const ContinuousFooting& footing);

  LevelBand band;
  Box reach;  // in the plan
  bool footing = false, throughColumns = false;
};
std::vector<LineMember> LineMembersOf(const StoreyTables& storey, const Box& axes);  // all that may meet lines with their axes in there

void StoreTrims(I32 (&outline)[4], Segment axis, Segment side);  // by which the body of an oblique member stops before its axis

struct LinePiece {
  Segment axis;
  Segment side[2];                         // by part: the axis, as far as the body goes
  std::array<bool, 2> hasEnd{true, true};  // of the whole; elsewhere it was divided
};
LinePiece WholeOf(const Beam& beam);
LinePiece WholeOf(const ContinuousFooting& footing);
// What is built out, and the top bars of its ends, stay in their places
void TakeShape(Beam& beam, const LinePiece& piece);
void TakeShape(ContinuousFooting& footing, const LinePiece& piece);
template <class Row>
void AddPiece(MemberTable<Row>& members, int slot, const Row& whole, const LinePiece& shape);  // a further one of a member that stands

Mm BeyondAxis(const LineMember& line, Part part);  // where a free end usually is

bool LiesOn(const LineMember& line, const LineMember& old);  // along its axis, and for the most part at its height
std::vector<LinePiece> Beyond(const LineMember& old, Segment line, const LinePiece& whole);  // what the line leaves of it

// In their order along the axis. Ends that stand in something begin at their axis, whatever they were cut to.
std::vector<LinePiece> PiecesOf(const StoreyTables& storey, const std::vector<LineMember>& bodies, const LineMember& line, LinePiece whole);
// Does an end, 0 or 1, stand in something?
bool IsHeld(const StoreyTables& storey, const std::vector<LineMember>& bodies, const LineMember& line, Part part, int end);

}  // namespace plan
