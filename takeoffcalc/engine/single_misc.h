// Miscellaneous items that were entered line by line, as openings through beams
#pragma once
#include "takeoffcalc/engine/state.h"

namespace engine {

void SingleMiscTakeoff(TakeoffEngineState& e);

}  // namespace engine
