// The take-off of walls: those on the plans, and those that were entered as single items
#pragma once
#include "takeoffcalc/engine/state.h"

namespace walls {

void TakeoffWalls(engine::TakeoffEngineState& e);
void TakeoffSingleWalls(engine::TakeoffEngineState& e);

}  // namespace walls
