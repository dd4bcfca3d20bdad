// Columns and isolated footings get the size that their section has now
#pragma once
#include "plan/site/site.h"

namespace plan {

void FitColumns(PlanState& state);
void FitIsolatedFootings(StoreyTables& storey);

}  // namespace plan
