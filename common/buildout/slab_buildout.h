// The lines of a slab's openings or voids, as the take-off writes them and the editor shows them
#pragma once
#include "common/bars/slab_section.h"
#include "common/buildout/buildout_sheet.h"
#include "common/records/slab_words.h"

namespace takeoff {

struct SlabPlace {  // what the building says about a slab
  int concreteKind, strength;
};

struct SlabBuildout {
  SlabOpeningKind kind{};
  Mm sizeX = 0, sizeY = 0;  // in the plan; round: the diameter
  double area = 0;          // in m2, where it was entered with
  Mm perimeter = 0;
  int count = 0;
  Mm voidLength = 0;
  int bottomFormwork = 0, sideFormwork = 0, topFormwork = 0;  // of the slab around an opening; bottom: of the surface of a void
  Mm thickness = 0;                                           // of the slab
  int concreteKind = 0, strength = 0;
  bool hasBars = true;
  PitchedBars bars[2][4];  // [set]: along y top and bottom, along x top and bottom
  PitchedBars gridBars;
};
SlabBuildout BuildoutOf(const PlacedSlab& slab, const SlabPlace& place);

int OpeningBarSize(const EstimationSpec& spec);  // diameter of the bars around openings; 0: that of those which they cut
void BuildSlabLines(const SlabBuildout& slab, const EstimationSpec& spec, BuildoutSheet& sheet);

}  // namespace takeoff
