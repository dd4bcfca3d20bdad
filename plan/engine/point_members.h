// Columns and isolated footings get the size that their section has now
#pragma once
#include <vector>

#include "plan/site/site.h"

namespace plan {

void FitColumns(PlanState& state);
void FitIsolatedFootings(StoreyTables& storey);

// The bars of what is built out around a column end in the foundation below it, until a change takes that away
struct BuiltOutColumn {
  int slot;
  Point reference;
  bool founded;
};
std::vector<BuiltOutColumn> BuiltOutColumns(const StoreyTables& storey);
void AnchorBuildouts(StoreyTables& storey, const std::vector<BuiltOutColumn>& before);

}  // namespace plan
