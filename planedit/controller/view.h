// Which part of the plan is seen, and where the marker may go
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

Box PlanLimits(const KeyPlan& building);
void ShowWholePlan(PlanState& state);
void FitView(PlanState& state, platform::Rect client);  // the window has another size
void Zoom(PlanState& state, double factor);             // around the marker, not further out than the whole plan
bool ShowMarker(PlanState& state);                      // in the middle, when it lies outside; true: the view has changed

}  // namespace plan
