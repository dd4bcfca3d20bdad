// The take-off of columns
#pragma once
#include "takeoffcalc/engine/state.h"

namespace columns {

void TakeoffColumns(engine::TakeoffEngineState& e);

}  // namespace columns
