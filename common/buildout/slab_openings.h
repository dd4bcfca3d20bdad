// The openings or the voids of a slab, as they are entered and as the slab keeps them
#pragma once
#include "common/buildout/slab_buildout.h"

namespace takeoff {

struct SlabExtent {  // of a rectangle as large as the slab
  Mm x = 0, y = 0;
  double area = 0;  // m2
};
SlabExtent ExtentOf(const PlacedSlab& slab, const std::vector<PlacedBeam>& beams);

struct SlabOpenings {
  enum Form { kSquare, kRound, kByArea };
  static constexpr int kMostVoids = 99;

  bool voids = false;
  Form form = kSquare;
  double size = 0;  // the side along x or the diameter in mm, or the area of one in m2
  Mm second = 0;    // the side along y, or the perimeter
  int count = 0;
  int bottomFormwork = 0, sideFormwork = 0;  // bottom: also of the surface of a void
  Mm pitch = 0, edge = 0, length = 0;        // of voids: between them, from the slab's edge to the first, of one
  bool alongY = false;
  bool operator==(const SlabOpenings&) const = default;

  static SlabOpenings Of(const SlabPlacementRecord& slab);  // without any: the formwork of the slab itself
  void StoreIn(SlabPlacementRecord& slab) const;
  bool LayVoids(const SlabExtent& slab);  // their length and count; false: there would be more than a slab may have
};

bool FitsSlab(const SlabBuildout& buildout, const SlabExtent& slab);  // openings are smaller than it, voids thinner

}  // namespace takeoff
