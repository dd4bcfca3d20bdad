// Words that older estimation specifications left at 0
#pragma once
#include "common/records/spec.h"

void ApplySpecDefaults(EstimationSpec& spec);  // after every reading in specedit and in the take-off
bool MendSpliceRules(EstimationSpec& spec);    // true: they were incomplete and are now the standard ones, to be saved
