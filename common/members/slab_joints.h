// Where slabs end at the sides of a beam, a footing or a wall
#pragma once
#include <span>
#include <vector>

#include "common/members/members.h"

namespace takeoff {

struct SlabJoint {
  bool left;     // of the member, seen from its end with the smaller x, then the smaller y
  Segment part;  // of the slab's edge that lies on the member
  Mm length;     // of this part; 0: the whole of a curved member
};

// `slab`: its corners in turn, or the chord of an arc slab that lies at its left. A slab that runs across the member has no
// joint there. The level bands are the caller's to compare.
std::vector<SlabJoint> SlabJointsAt(const Outline& member, std::span<const Point> slab, Mm least = kLeastJoint);

Band JointBand(const PlacedSlab& slab);  // the levels that it covers there, with its haunch

}  // namespace takeoff
