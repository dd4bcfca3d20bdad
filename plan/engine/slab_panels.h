// A region of slabs becomes one slab for each bay between the members that cross it
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "plan/engine/bodies.h"

namespace plan {

// The slabs in the region of this one, without its build-out. None: no bay is wide enough. Other shapes are not divided.
std::vector<Slab> PanelsOf(const StoreyTables& storey, const Slab& whole);
double SharedArea(const StoreyTables& storey, const Slab& a, const Slab& b);
bool HasOwn(const Slab& slab);  // openings, voids or hand lines

// Each of the slabs `now` takes over what belongs to the one in whose place it lies: its dummy mark and its voids. Openings and lines
// have one place, so they go to the slab that takes the most of theirs; the lines that this one had are left in `before`. False: a slab
// has openings of one size and so many lines only, others are lost.
bool HandDown(const StoreyTables& storey, std::vector<Slab>& before, std::span<Slab> now);

// Two that are alike, as the one that they would be with nothing between them, but for their openings and lines. None: they differ, or
// do not make a rectangle.
std::optional<Slab> Joined(const Slab& a, const Slab& b);
// The first becomes that one, with the openings and lines of both; the second keeps the line numbers that are left. False: something
// divides them, or one slab can't have all of it, and nothing has changed.
bool Join(const StoreyTables& storey, Slab& a, Slab& b);
Point BetweenThem(const Slab& a, const Slab& b);  // the middle of the line on which they meet

template <class Visit>
void ForNeighbours(const SlabTable& slabs, const Box& area, Visit visit) {  // gets both, and what they would be together
  const auto touches = [&](const Slab& slab) {
    return slab.section != 0 && slab.shape == MemberShape::Rectangle && !Apart(RectangleOf(slab.reference), area);
  };
  for (const Slab& a : slabs.Used()) {
    if (!touches(a)) continue;
    for (const Slab& b : slabs.Used().subspan(static_cast<std::size_t>(slabs.SlotOf(a)) + 1)) {
      if (!touches(b)) continue;
      if (const std::optional<Slab> joined = Joined(a, b)) visit(a, b, *joined);
    }
  }
}

}  // namespace plan
