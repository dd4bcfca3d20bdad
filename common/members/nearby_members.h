// The members of a storey, for searches that ask around one place
#pragma once
#include "common/geometry/nearby.h"
#include "common/members/members.h"

namespace takeoff {

// Around the corners and the axis, which may lie beside them. An arc has no corners: it counts as being everywhere.
Box ReachOf(const Outline& member);

struct NearbyMembers {  // points into the storey
  NearbyMembers() = default;
  explicit NearbyMembers(const StoreyMembers& storey);  // after FitFoundationSlabs, where that is called
  Nearby<PlacedColumn> columns;
  Nearby<PlacedPad> pads;
  Nearby<PlacedStrip> strips;
  Nearby<PlacedBeam> beams;
  Nearby<PlacedSlab> slabs;
  Nearby<PlacedWall> walls;
};

}  // namespace takeoff
