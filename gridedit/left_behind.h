// Placed members do not follow the key plan. A take-off would give their old quantities, so the estimator is told what to do.
#pragma once
#include "gridedit/reblock.h"
#include "gridedit/session.h"

void MarkWhatIsLeftBehind(const Session& session);                                                   // before the plan is saved
void TellWhatIsLeftBehind(Owner owner, Session& session);                                            // afterwards
bool MayChangeStoreys(Owner owner, Folder folder, const KeyPlan& plan, const StoreyCounts& counts);  // asks when members are concerned
