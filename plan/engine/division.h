// Where a straight beam or continuous footing ends, and where it is divided: at its supports, and where it meets others like it.
// All follows from axes, sections and levels, none from what was cut off before, so it does not matter in which order they came.
#pragma once
#include "plan/engine/supports.h"

namespace plan {

struct Faces {  // of a body, across its axis or along the one that it meets
  Mm low = 0, high = 0;
};

struct LineBody {
  LineBody(const Sections& sections, const Beam& beam);
  LineBody(const Sections& sections, const ContinuousFooting& footing);

  const void* member;
  Segment axis;
  LineClass cls;
  AxisFrame frame;
  Mm across;  // where the axis lies in its frame
  Box reach;  // in the plan
  LevelBand band;
  std::optional<Faces> faces[2];  // by part
  bool footing, throughColumns = false;
  int carried = 0;  // by others: 1 a small beam
  Mm depth;
};
std::vector<LineBody> LineBodiesOf(const StoreyTables& storey, const Box& axes);  // of all that may meet lines with their axes in there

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

inline Mm BeyondAxis(const Beam&, Part) { return 0; }  // where a free end usually is
Mm BeyondAxis(const ContinuousFooting& footing, Part part);

bool LiesOn(const LineBody& line, const LineBody& old);  // along its axis, and for the most part at its height
std::vector<LinePiece> Beyond(const LineBody& old, const LineBody& line, const LinePiece& whole);  // what the line leaves of it

// In their order along the axis. Ends that stand in something begin at their axis, whatever they were cut to.
std::vector<LinePiece> PiecesOf(const StoreyTables& storey, const std::vector<LineBody>& bodies, const LineBody& line, LinePiece whole);
// Does an end, 0 or 1, stand in something?
bool IsHeld(const StoreyTables& storey, const std::vector<LineBody>& bodies, const LineBody& line, Part part, int end);

}  // namespace plan
