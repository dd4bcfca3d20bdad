// What divides and bounds a slab: the members that meet it in height
#pragma once
#include "plan/bodies/slab_shape.h"

namespace plan {

struct SlabBar {  // a straight member along x or y
  Box box;
  Segment axis;
  Mm Point::*across;  // the coordinate in which it divides a slab
  Mm Point::*along;
  bool wall = false;
  bool under = false;  // one that ends under the slab: it bounds it at an edge, and does not divide it

  bool LiesIn(const Box& region) const;  // to bound or divide a slab there: only an overhang reaches round a corner
};
std::vector<SlabBar> SlabBarsOf(const StoreyTables& storey, Band band, const Box& region);  // beams, footings, walls; the last placed first

}  // namespace plan
