// The openings and voids of a slab that is not as large as the one for which they were entered
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

bool VoidsFill(const StoreyTables& storey, const Slab& slab);  // as many as it has room for, from edge to edge
// Voids that filled the slab before fill this one, too; others become no longer and no more than it has room for
void FitVoids(const StoreyTables& storey, const Slab& before, Slab& slab);
const char* FaultOfOpenings(const StoreyTables& storey, const Slab& slab);  // as it is told; nullptr: they fit

}  // namespace plan
