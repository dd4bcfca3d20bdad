// What the plan editor hands to the print program: the plan as it is on the screen
#pragma once
#include "common/files/record_files.h"
#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"

namespace plan {

PlanPrintRequest FillPlanPrintRequest(const PlanState& state, const PrintChoice& choice);
PrintChoice TakePlanPrintRequest(const PlanPrintRequest& request, PlanState& state);  // the storey must be read: it sets column heights

// Its file. False: told; one from which no sheet of this building can be laid out counts as unreadable.
bool WritePlanPrintRequest(Owner owner, const PlanPrintRequest& request);
bool ReadPlanPrintRequest(Owner owner, const KeyPlan& building, PlanPrintRequest& request);

}  // namespace plan
