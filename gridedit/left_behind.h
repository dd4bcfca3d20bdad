// Placed members do not follow the key plan. A take-off would give their old quantities, so the estimator is told what to do.
#pragma once
#include "common/files/record_files.h"

void TellWhatIsLeftBehind(Owner owner, Folder folder, const KeyPlan& before, const KeyPlan& now);
