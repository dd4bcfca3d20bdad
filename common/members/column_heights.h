// How high a column is, and what frames into it. The same for the take-off and the plan editor.
#pragma once
#include <array>
#include <span>

#include "common/members/column_foot.h"

namespace takeoff {

// Faces run round the column: 0 below (small y), 1 left, 2 above, 3 right
struct FaceJoint {
  int face = 0;
  Point at;
};
FaceJoint JointAt(const Outline& member, Box column);             // where a member that meets the column joins it
FaceJoint LeavesAt(Segment line, bool towardsStart, Box column);  // where a line from inside the column leaves it

struct HeadJoint : FaceJoint {
  const PlacedBeam* beam = nullptr;    // or
  const PlacedStrip* strip = nullptr;  // neither: a beam that runs through the column
  int end = 0;                         // which of the beam's sizes stands at the column
  Mm depth = 0;                        // for the heights: beside a cantilever, that of the outer end
};

struct ColumnNeighbours {
  const NearbyMembers* storey;
  const NearbyMembers* below;  // nullptr: none, as the next one
  const NearbyMembers* above;
  Mm storeyHeight;
  Mm foundationDepth;  // of the building: so deep goes a column of the foundation storey that stands on nothing
  bool foundationStorey;
};

struct ColumnHeights {
  ColumnFoot foot;
  ColumnSupport support;
  const PlacedColumn *above = nullptr, *below = nullptr;  // the same column in the next storeys
  bool supported = false;                                 // a foundation column: it begins on its support
  Mm height = 0;                                          // to the top of the highest member at its head
  Mm clear = 0;                                           // between the members at its foot and at its head
  Mm headBand = 0;                                        // of the beams at its head
  Mm deepestJoint = 0;
  Mm headTop = 0;  // level of the highest member at its head
  Mm barZone = 0;  // from its support or floor to that level, as build-outs count it
  std::array<HeadJoint, 6> joints;
  int jointCount = 0;
  std::span<const HeadJoint> Joints() const { return {joints.data(), static_cast<std::size_t>(jointCount)}; }
};
ColumnHeights MeasureColumn(const PlacedColumn& column, const ColumnNeighbours& around);

}  // namespace takeoff
