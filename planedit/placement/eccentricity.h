// Where an isolated footing lies: to the axes through its reference point, or to the column that stands there
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

void ReadEccentricity(PlanState& state, int footing);  // a member number; into the placement state
void SetEccentricity(PlanState& state);                // moves the footing as the placement state says

}  // namespace plan
