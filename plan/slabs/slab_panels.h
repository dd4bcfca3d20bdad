// A region of slabs becomes one slab for each bay between the members that cross it
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "plan/site/site.h"

namespace plan {

// A rectangular slab knows on which sides the one that was set goes on beyond a wall, or was divided only since a member beside it ends
// there. On a side without that, and without a beam, another one was set beside it.
void KeepSides(const Slab& whole, Slab& part);  // of the whole that are those of the part, too
void TakeIn(const Slab& part, Slab& whole);     // which then reaches around both
bool AreOne(const Slab& a, const Slab& b);      // that touch

// The slabs in the region of this one, without its build-out. None: no bay is wide enough. Other shapes are not divided.
std::vector<Slab> PanelsOf(const StoreyTables& storey, const Slab& whole);
double SharedArea(const StoreyTables& storey, const Slab& a, const Slab& b);
bool IsAlike(const Slab& a, const Slab& b);                              // but for their places, openings and lines
std::span<Slab> Add(SlabTable& slabs, const std::vector<Slab>& panels);  // none: the block is full
bool HasVoids(const Slab& slab);
bool HasOwn(const Slab& slab);  // openings, voids or hand lines

// Each of the slabs `now` takes over what belongs to the one in whose place it lies: its dummy mark and its voids. Openings and lines
// have one place, so they go to the slab that takes the most of theirs; the lines that this one had are left in `before`. False: a slab
// has openings of one size and so many lines only, others are lost.
bool HandDown(const StoreyTables& storey, std::vector<Slab>& before, std::span<Slab> now);
void HandDown(Site& site, std::vector<Slab>& before, std::span<Slab> now);  // tells it

}  // namespace plan
