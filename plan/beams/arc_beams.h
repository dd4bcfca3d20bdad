#pragma once
#include "plan/beams/place_beams.h"

namespace plan {

Placed PlaceArcBeam(Site& site, const LinePlacementRequest& request);

}  // namespace plan
