// The take-off of slabs
#pragma once
#include "takeoffcalc/engine/state.h"

namespace slabs {

void TakeoffSlabs(engine::TakeoffEngineState& e);

}  // namespace slabs
