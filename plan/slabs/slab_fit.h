// Slabs follow the members around them
#pragma once
#include "plan/site/site.h"

namespace plan {

using Bays = std::vector<Slab>;  // each as one slab

void NoteBays(const StoreyTables& storey, const Box& changed, Bays& bays);  // adds those that are divided as they should be
void DivideBays(Site& site, Bays bays);                                     // anew
void FitSlabs(Site& site, const Box& area);

}  // namespace plan
