// The program that prints plans and elevations for the plan editor
#pragma once
#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"
#include "platform/desktop.h"

// The storey must be stored and its files closed. However the print ends, one notice comes: UM_ELEVATION_PRINTED to the listener
// after an elevation, else UM_CHILD_RESULT to the plan window. False: told, it does not run and none will come.
bool StartPlanPrint(platform::Window listener, const plan::PlanState& state, const plan::PrintChoice& choice, int* process = nullptr);
