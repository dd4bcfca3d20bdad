#include "common/bars/slab_section.h"

#include <cstdlib>

namespace takeoff {

PitchedBars PitchedBarsOf(int diameters, int pitch) {
  DiameterPair pair;
  pair = std::max(diameters, 0);
  PitchedBars bars{pair.First(), pair.Second(), WithinReach(pitch)};
  if (bars.first == 0) std::swap(bars.first, bars.second);
  if (bars.second == bars.first) bars.second = 0;
  return bars;
}

PitchedBars BarsOf(const SlabSectionRecord& section, std::size_t set, std::size_t along, std::size_t layer, SlabPart part) {
  const SlabKind kind = section.kindCode.Kind();
  const bool cantilever = kind == kCantileverSlab, alike = kind == kPlainSlab;
  const std::size_t list = cantilever ? layer : 2 * along + layer;
  const std::size_t at = cantilever ? along : alike ? 0 : static_cast<std::size_t>(part);
  return PitchedBarsOf(section.barCode[set][list][at], section.barPitch[set][list][at]);
}

bool LongSideIsAlongX(const Box& slab) { return slab.Width() > slab.Depth(); }

bool BarsAreTurned(const PlacedSlab& slab) {
  constexpr int kAlongX = 1, kAlongY = 2;
  if (slab.shape != MemberShape::Rectangle || slab.section->kindCode.Kind() == kCantileverSlab) return false;
  const Box box = slab.box;
  const int longSide = slab.record->longSideDirection;
  return (longSide == kAlongX && !LongSideIsAlongX(box)) || (longSide == kAlongY && LongSideIsAlongX(box));
}

}  // namespace takeoff
