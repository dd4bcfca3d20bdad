// Sizes from which the area of a slab follows
#pragma once
#include "common/members/members.h"

namespace takeoff {

struct Trapezoid {  // as large as the slab: base * (sides[0] + sides[1]) / 2
  Mm base = 0;
  std::array<Mm, 2> sides{};
};
// Of a triangle or quadrilateral. `slope`: how much longer each edge is than in the plan
Trapezoid TrapezoidOf(std::span<const Point> corners, const std::array<double, 4>& slope = {1, 1, 1, 1});

struct ArcCarriers {  // of an arc slab; either may be missing
  const PlacedBeam* arc = nullptr;
  const PlacedBeam* chord = nullptr;
};
ArcCarriers ArcCarriersOf(const PlacedSlab& slab, const std::vector<PlacedBeam>& beams);

struct ArcSlab {                                   // between the faces of its beams
  Mm length = 0, chord = 0, rise = 0, radius = 0;  // of the arc
  int angle = 0;                                   // in thousandths of a degree
  Mm axisChord = 0, axisRise = 0;                  // of the beam along the arc, whose inner face lies
  Mm inset = 0;                                    // so far inside
  double Area() const;                             // in m2
};
ArcSlab MeasureArc(const PlacedSlab& slab, const ArcCarriers& carriers);  // all 0 without a chord or a rise

Band BandAtSlabs(const PlacedBeam& beam);  // with what is built out on it, unless that is a joint

}  // namespace takeoff
