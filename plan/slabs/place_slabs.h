// Slabs that are placed in a region, by their corners or as an arc, in place of what lies there
#pragma once
#include "plan/site/site.h"

namespace plan {

struct SlabPlacementRequest {
  std::array<Point, 4> corners{};  // of a region two opposite ones, of an arc its chord
  int section = 0;
  MemberShape shape = MemberShape::Rectangle;
  Mm level = 0;
  std::array<int, 3> formwork{};  // bottom, side, top
  int concreteKind = 0;
};
std::optional<Slab> SlabOf(const SlabPlacementRequest& request, const PlacementState& placement);  // none: there is no such shape
Box GroundOf(const Slab& whole);                                                                   // between the axes around it
Placed PlaceSlabs(Site& site, const Slab& whole);                                                  // on failure all stays

void SetSlabFormwork(PlanState& state, MemberShape shape);  // of those at the picked points, as the placement state has it

}  // namespace plan
