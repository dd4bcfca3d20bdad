// The take-off of beams: foundation beams, girders and small beams
#pragma once
#include "takeoffcalc/engine/state.h"

namespace beams {

void TakeoffBeams(engine::TakeoffEngineState& e);

}  // namespace beams
