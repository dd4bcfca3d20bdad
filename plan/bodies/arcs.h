// Arc members: given by their chord and its rise, they bulge to the left of the chord
#pragma once
#include <optional>

#include "plan/model/units.h"

namespace plan {

struct ArcData {  // angles in whole degrees, counted clockwise from the x axis
  Mm radius = 0;
  Point centre;
  int startAngle = 0, endAngle = 0;
  Mm length = 0;
};
std::optional<ArcData> ArcFromChord(Segment chord, Mm rise);  // none: no chord or no rise

}  // namespace plan
