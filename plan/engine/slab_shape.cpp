#include "plan/engine/slab_shape.h"

namespace plan {

std::vector<Point> SlabCorners(const Slab& slab) {
  const Segment first = LineOf(slab.reference), rest = LineOf(slab.outline);
  std::vector<Point> corners{first.a, first.b};
  if (ShapeOf(slab) == kTriangle || ShapeOf(slab) == kQuadrilateral) corners.push_back(rest.a);
  if (ShapeOf(slab) == kQuadrilateral) corners.push_back(rest.b);
  return corners;
}

bool SlabPicked(const Slab& slab, std::span<const Point, 4> points, int shape) {
  if (slab.section == 0 || ShapeOf(slab) != shape) return false;
  const std::vector<Point> corners = SlabCorners(slab);
  if (shape == kRectangle) {
    const Box area = BoxBetween(points[0], points[1]);
    return Holds(area, corners[0]) && Holds(area, corners[1]);
  }
  const auto picked = points.first(corners.size());
  return shape == kArc ? std::ranges::equal(corners, picked) : std::ranges::is_permutation(corners, picked);
}

}  // namespace plan
