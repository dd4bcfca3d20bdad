// Formwork for members that stand: chosen in a dialog, repeated from the last one, or given to all along a line
#pragma once
#include "plan/engine/cad_sub.h"

namespace plan {

// Of the current kind. Section and formwork go into the placement state, where the dialogs work, and from there into the picked members.
void ReadFormwork(PlanState& state, int member);
void StoreFormwork(PlanState& state);
bool RepeatFormwork(PlanState& state, int member);  // as the last one that was set; false: there is none, or it does not suit

// The faces towards the batch line. Where it runs through the middle of a member, that on its left hand. False: it meets none.
bool ApplyFormworkBatch(PlanState& state);

}  // namespace plan
