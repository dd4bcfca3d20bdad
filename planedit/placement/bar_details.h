// What the estimator tells about the bars of single members, in place of the estimation specification
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

int EndsWithTopBars(const PlanState& state, int slot);  // a mask of BeamEnds: where top bars end within the span of this beam

// For the members that are picked. The answer is that of the dialog: the word as the record holds it.
void SetMechanicalJoints(PlanState& state, int answer);
void SetWeldedSplices(PlanState& state, int answer);
void SetTopBars(PlanState& state, int answer);
void SetWebBarAnchorage(PlanState& state, int answer);
void SetCage(PlanState& state, int type);  // with the counts in the placement state; 0: no cage

}  // namespace plan
