#include "common/bars/slab_section.h"

#include <cstdlib>

namespace takeoff {

PitchedBars PitchedBarsOf(int diameters, int pitch) {
  PitchedBars bars{std::max(diameters, 0) / 100, std::max(diameters, 0) % 100, WithinReach(pitch)};
  if (bars.first == 0) std::swap(bars.first, bars.second);
  if (bars.second == bars.first) bars.second = 0;
  return bars;
}

PitchedBars BarsOf(const SlabSectionRecord& section, std::size_t set, std::size_t along, std::size_t layer, SlabPart part) {
  const bool cantilever = KindOf(section) == kCantileverSlab, alike = section.kindCode % 100 == 0;
  const std::size_t list = cantilever ? layer : 2 * along + layer;
  const std::size_t at = cantilever ? along : alike ? 0 : static_cast<std::size_t>(part);
  return PitchedBarsOf(section.barCode[set][list][at], section.barPitch[set][list][at]);
}

bool LongSideIsAlongX(const Box& slab) { return slab.Width() > slab.Depth(); }

bool BarsAreTurned(const PlacedSlab& slab) {
  constexpr int kRectangle = 3, kAlongX = 1, kAlongY = 2;
  if (slab.shape != kRectangle || KindOf(*slab.section) == kCantileverSlab) return false;
  const Box box = slab.box;
  const int longSide = slab.record->longSideDirection;
  return (longSide == kAlongX && !LongSideIsAlongX(box)) || (longSide == kAlongY && LongSideIsAlongX(box));
}

}  // namespace takeoff
