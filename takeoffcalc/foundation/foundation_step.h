// The take-off of footings
#pragma once
#include "takeoffcalc/engine/state.h"

namespace foundation {

void TakeoffPadFootings(engine::TakeoffEngineState& e);    // isolated
void TakeoffStripFootings(engine::TakeoffEngineState& e);  // continuous

}  // namespace foundation
