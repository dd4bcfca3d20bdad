// The bars that a slab's section holds. They lie along the short and along the long side, in two layers.
#pragma once
#include "common/members/members.h"

namespace takeoff {

struct PitchedBars {  // two diameters are laid in turn
  int first = 0, second = 0;
  Mm pitch = 0;
  bool Exist() const { return first != 0 && pitch > 0; }
  bool operator==(const PitchedBars&) const = default;
};
PitchedBars PitchedBarsOf(int diameters, int pitch);  // "1013": D10 and D13

// `set`: 0 the main bars, 1 further ones; `along`: 0 the short side, 1 the long one; `layer`: 0 top, 1 bottom. Zoned slabs have
// other bars in the middle strip, at its supports and in its centre.
enum class SlabPart { AtSupports = 0, Centre = 1, Edges = 2 };
PitchedBars BarsOf(const SlabSectionRecord& section, std::size_t set, std::size_t along, std::size_t layer, SlabPart part);

bool LongSideIsAlongX(const Box& slab);      // that of a square is taken to lie along y
bool BarsAreTurned(const PlacedSlab& slab);  // the side that was entered as the long one is the short one

}  // namespace takeoff
