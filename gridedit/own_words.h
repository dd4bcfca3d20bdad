// Which words of the key plan this program changes; all others belong to programs that may run beside it
#pragma once
#include "common/records/key_plan.h"

void TakeKeyPlan(KeyPlan& file, const KeyPlan& edited);  // for UpdateRecord
