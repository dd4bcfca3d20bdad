// Slabs follow the members around them. One that is set over a bay is divided at each member that meets it in height:
//
//    ====G====       ====G====
//    G       G       G S |b S G      when the small beam b comes, goes or ends elsewhere, the bay is divided anew as one slab,
//    G   S   G   ->  G   |b   G      so that the order in which beams and slabs came does not show
//    ====G====       ====G====
#pragma once
#include "plan/site/site.h"

namespace plan {

using Bays = std::vector<Slab>;  // each as one slab

void NoteBays(const PlanState& state, const Box& changed, Bays& bays);  // adds those that are divided as they should be
void DivideBays(Site& site, Bays bays);                                 // anew
// What a slab that is set in this region will take only a part of: its rest does not depend on how it was divided
void MakeWhole(Site& site, const Box& region, std::vector<Slab>& taken);
void FitSlabs(Site& site, const Box& area);

}  // namespace plan
