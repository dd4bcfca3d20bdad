// Where a member stands between the grid lines
#pragma once
#include "common/geometry/rounding.h"
#include "common/records/key_plan.h"

namespace takeoff {

// 100 * the line at or below `low` + the line at or above `high`; lines count from 1, 0: none
int GridCode(const GridAxis& axis, Unit low, Unit high);

}  // namespace takeoff
