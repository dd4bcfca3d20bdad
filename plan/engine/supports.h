// On what the ends of a beam or footing rest
#pragma once
#include <optional>

#include "common/records/key_plan.h"
#include "plan/engine/bodies.h"

namespace plan {

enum class Part { A, B };  // A: the beam or the stem, B: the base of a continuous footing

// Does the point lie on a member that meets this part in height? `except` is the member that is asked for.
bool PointOnSupport(const StoreyTables& storey, Point point, Part part, const LevelBand& of, const void* except = nullptr);

struct Cutter {  // a member that ends others at its faces
  int slot = 0;
  std::optional<MemberQuad> outline[2];  // by part: where it cuts it
  Segment line;                          // its axis; of a column or isolated footing through its reference point
  Box box;                               // of a column or isolated footing
  Point reference;
};
// Of one kind, in slot order; `line` is the axis of the member that they cut
std::vector<Cutter> CuttersOf(const StoreyTables& storey, MemberKind kind, Segment line, const LevelBand& of, bool withBase);

enum BeamEnds { kAtEnd = 1, kAtStart = 2 };  // of its axis, as a mask

struct EndColumns {  // -1: that end rests on no column
  int start = -1, end = -1;
  Mm startOverlap = 0, endOverlap = 0;  // half the beam's length inside the column
  int Count() const { return (start >= 0) + (end >= 0); }
};
EndColumns BeamEndColumns(const StoreyTables& storey, const Beam& beam);
int JointsOfSpan(const KeyPlan& building, Mm span);  // 1, or 2 when it is long

}  // namespace plan
