// Slabs by their corners: a rectangle keeps two, a triangle three, a quadrilateral four, an arc its chord
#pragma once
#include "plan/bodies/bodies.h"

namespace plan {

constexpr Mm kLeastPanel = 200;  // narrower panels are no slabs, shorter members do not divide one

Band SlabBand(const Sections& sections, int section, Mm level);
inline Band SlabBand(const Sections& sections, const Slab& slab) { return SlabBand(sections, slab.section, ToMm(slab.level)); }

// One so far above or below is the slab that is picked or set again, not a second one
inline bool OnSameFloor(const Slab& slab, Mm level) { return std::abs(ToMm(slab.level) - level) <= 1000; }

bool SlabPicked(const Slab& slab, std::span<const Point, 4> points,
                MemberShape shape);  // all corners in any order; rectangles inside the first two

// Areas by their corners. Two that are convex can be cut at each other.
using Area = std::vector<Point>;
bool IsConvex(const Area& area);
Area Shared(const Area& a, const Area& b);
std::vector<Area> Beyond(const Area& area, const Area& old);  // what it leaves of the old one, in parts with three or four corners
double SizeOf(const Area& area);                              // mm2
bool TooNarrow(const Area& area);                             // for a slab

}  // namespace plan
