// The key plan on one page, to be checked against the drawings
#pragma once
#include "common/records/key_plan.h"
#include "report/page.h"

report::Page ProofList(const KeyPlan& plan, std::string_view eraName);
