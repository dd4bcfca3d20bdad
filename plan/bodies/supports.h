// On what the ends of a beam or footing rest
#pragma once
#include <optional>

#include "common/records/key_plan.h"
#include "plan/bodies/bodies.h"

namespace plan {

enum class Part { A, B };  // A: the beam or the stem, B: the base of a continuous footing

// Does the point lie on a column or isolated footing that meets this part in height?
bool PointOnSupport(const StoreyTables& storey, Point point, Part part, const LevelBand& of);

struct Cutter {  // a column or isolated footing that ends others at its faces
  bool cuts[2];  // by part
  Box box;
  Point reference;
};
// Of one kind, near the axis of the member that they cut
std::vector<Cutter> CuttersOf(const StoreyTables& storey, MemberKind kind, Segment line, const LevelBand& of);

enum BeamEnds { kAtEnd = 1, kAtStart = 2 };  // of its axis, as a mask

struct EndColumns {  // -1: that end rests on no column
  int start = -1, end = -1;
  Mm startOverlap = 0, endOverlap = 0;  // half the beam's length inside the column
  int Count() const { return (start >= 0) + (end >= 0); }
};
EndColumns BeamEndColumns(const StoreyTables& storey, const Beam& beam);
int JointsOfSpan(const KeyPlan& building, Mm span);  // 0 to 2, as it is long

}  // namespace plan
