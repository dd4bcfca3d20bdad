// The take-off of stairs: flights, landings and handrail walls that stand on no plan
#pragma once
#include "takeoffcalc/engine/state.h"

namespace stairs {

void TakeoffStairs(engine::TakeoffEngineState& e);

}  // namespace stairs
