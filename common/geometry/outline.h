// The outline of a placed member in the plan, in millimetres
#pragma once
#include <vector>

#include "common/geometry/geometry.h"
#include "common/records/members.h"

namespace takeoff {

struct Outline {
  bool straight = false;  // an arc has its chord as axis and no corners
  LineClass cls = LineClass::Horizontal;
  Segment axis;  // as stored
  MemberQuad quad{};
  Box box;   // of the corners
  Box body;  // along and across the axis, as AxisFrame sees them; of oblique members to the millimetre
  bool Exists() const { return straight && !(box == Box{}); }
};
Outline OutlineOf(const BeamPlacementRecord& beam);
Mm OuterFaceOf(const BeamPlacementRecord& arc, Mm width);  // beyond its arc
Outline StemOutline(const ContinuousFootingPlacementRecord& footing);
Outline BaseOutline(const ContinuousFootingPlacementRecord& footing);
Outline OutlineOf(const WallPlacementRecord& wall);
Box BoxOf(const ColumnPlacementRecord& column);
Box BoxOf(const IsolatedFootingPlacementRecord& footing);
std::vector<Point> PickedCorners(const SlabPlacementRecord& slab);  // of a rectangle two, of an arc the ends of its chord

constexpr Mm kMostOverhang = 500;  // of a member past its axis, where it reaches round a corner to the far face of a crossing one
constexpr bool IsOnlyOverhang(Mm shared, Mm length) { return shared <= kMostOverhang && 2 * shared < length; }

bool Holds(const Outline& member, Point p);                   // edges included
Segment CentreLine(const Outline& member);                    // from end to end of the outline, which may lie beside the axis
bool AxisMeets(const Outline& member, Box column);            // ends in it, or runs through it
inline bool MeetsColumn(const Outline& member, Box column) {  // so, or touches it along a face
  if (!member.straight || IsOblique(member.cls)) return AxisMeets(member, column);
  const bool horizontal = member.cls == LineClass::Horizontal;
  constexpr Mm kGap = 5;  // an end may stop one plan unit before the face
  return member.Exists() && OverlapOrTouch(Widened(member.box, horizontal ? kGap : 0, horizontal ? 0 : kGap), column);
}

}  // namespace takeoff
