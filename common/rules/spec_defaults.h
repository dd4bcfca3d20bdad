#pragma once
#include "common/records/spec.h"

void ApplySpecDefaults(EstimationSpec& spec);  // words that older specifications left at 0
