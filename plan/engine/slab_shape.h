// Slabs by their corners: a rectangle keeps two, a triangle three, a quadrilateral four, an arc its chord
#pragma once
#include "plan/engine/bodies.h"

namespace plan {

bool SlabPicked(const Slab& slab, std::span<const Point, 4> points,
                MemberShape shape);  // all corners in any order; rectangles inside the first two

}  // namespace plan
