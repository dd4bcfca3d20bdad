#include "plan/engine/slab_shape.h"

namespace plan {

bool SlabPicked(const Slab& slab, std::span<const Point, 4> points, MemberShape shape) {
  if (slab.section == 0 || ShapeOf(slab) != shape) return false;
  const std::vector<Point> corners = PickedCorners(slab);
  if (shape == MemberShape::Rectangle) {
    const Box area = BoxBetween(points[0], points[1]);
    return Holds(area, corners[0]) && Holds(area, corners[1]);
  }
  std::array<Point, 4> stored;  // cut to 5 mm, as the corners are
  std::ranges::transform(points, stored.begin(), [](Point at) { return Point{ToMm(ToUnits(at.x)), ToMm(ToUnits(at.y))}; });
  const auto picked = std::span(stored).first(corners.size());
  return shape == MemberShape::Arc ? std::ranges::equal(corners, picked) : std::ranges::is_permutation(corners, picked);
}

}  // namespace plan
