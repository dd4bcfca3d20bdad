// Limits of placed members that hold wherever these are set, fitted or taken off
#pragma once
#include "common/geometry/geometry.h"

namespace takeoff {

constexpr Mm kWallGap = 25;              // by which the end of a wall may miss what it meets
constexpr Mm kLongestAxis = 32000;       // of a girder, beam or continuous footing
constexpr Mm kLargestCorrection = 5000;  // 端部補正
constexpr int kNoExtension = 10000;      // of a beam that is as long as in the plan; 0 means the same

}  // namespace takeoff
