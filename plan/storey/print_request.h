// What the plan editor hands to the print program: the plan as it is on the screen
#pragma once
#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"

namespace plan {

PlanPrintRequest FillPlanPrintRequest(const PlanState& state, const PrintChoice& choice);
PrintChoice TakePlanPrintRequest(const PlanPrintRequest& request, PlanState& state);  // the storey must be read: it sets column heights

}  // namespace plan
