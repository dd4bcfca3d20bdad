// What is known about a beam or footing along a line before it is cut
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

constexpr int kToWorkOut = -1;  // a haunch that follows from the length, until this is known

// The words of the first beam on a picked line, as the panel offers them to all of them
BeamPlacementRecord BeamToSetAgain(const BeamPlacementRecord& beam, PickStatus picked);

}  // namespace plan
