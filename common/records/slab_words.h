// The words of a placed slab that hold more than one value, or another one than their name says
#pragma once
#include "common/records/members.h"
#include "common/records/stored_arc.h"

inline StoredArc ArcOf(const SlabPlacementRecord& slab) {
  const auto& [x, y, start, end] = slab.outline;
  return {x, y, start, end, slab.arcRadius, slab.arcRise};
}
inline void SetArc(SlabPlacementRecord& slab, const StoredArc& arc) {
  const int outline[] = {arc.centreX, arc.centreY, arc.startAngle, arc.endAngle};
  for (int i = 0; i < 4; ++i) slab.outline[i] = outline[i];
  slab.arcRadius = arc.radius;
  slab.arcRise = arc.rise;
}

struct OpeningFormwork {  // kinds, of the slab around an opening. Voids have one kind, which is the whole word.
  int bottom = 0, side = 0, top = 0;
  static constexpr OpeningFormwork Of(int word) { return {word & 0xFF, word >> 8 & 0xFF, word >> 16 & 0xFFFF}; }
  constexpr int Word() const { return top << 16 | side << 8 | bottom; }
};
inline OpeningFormwork OpeningFormworkOf(const SlabPlacementRecord& slab) {
  const int word = slab.openingFormwork;
  return slab.openingKind >= SlabOpeningKind::RectangularVoid ? OpeningFormwork{word} : OpeningFormwork::Of(word);
}
