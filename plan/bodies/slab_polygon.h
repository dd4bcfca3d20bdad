// The edges of slabs lie at the faces of the members that carry them, not on the lines on which they were placed
#pragma once
#include <optional>

#include "plan/bodies/bodies.h"

namespace plan {

std::vector<Point> SlabPolygon(const StoreyTables& storey, const Slab& slab);   // of a triangle or quadrilateral
std::optional<Segment> FaceOnChord(const StoreyTables& storey, Segment chord);  // of the beam or wall there, on the left of the chord

}  // namespace plan
