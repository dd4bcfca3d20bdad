#include "common/geometry/plan_shape.h"

#include <cmath>

namespace takeoff {

std::vector<CornerCut> CornerCuts(const I32 (&x)[4], const I32 (&y)[4]) {
  std::vector<CornerCut> cuts;
  for (std::size_t i = 0; i < 4; ++i) {
    const auto [shorter, longer] = std::minmax({WithinReach(x[i]), WithinReach(y[i])});
    if (shorter != 0 && longer != 0) cuts.push_back({shorter, longer});
  }
  if (cuts.empty()) return {{}};
  std::sort(cuts.begin(), cuts.end());
  return cuts;
}

double SectionArea(ColumnShape shape, double a, double b, double c, const std::vector<CornerCut>& cuts) {
  double cut = 0;
  for (const CornerCut& corner : cuts) cut += corner.shorter * 0.001 * corner.longer * 0.001;
  switch (shape) {
    case ColumnShape::Rectangle: return a * b;
    case ColumnShape::CutCorners: return a * b - cut * 0.5;
    case ColumnShape::NotchedCorners: return a * b - cut;
    case ColumnShape::Hexagon: return (a * a + 4 * a * b + b * b) * 0.433;
    case ColumnShape::Trapezoid: return a * (b + c) * 0.5;
    case ColumnShape::Circle: return a * a * kPi * 0.25;
    default: return 0;
  }
}

double SectionPerimeter(ColumnShape shape, double a, double b, double c, double e, const std::vector<CornerCut>& cuts) {
  double cut = 0;  // a slanting side in place of two legs
  for (const CornerCut& corner : cuts) cut += (corner.shorter + corner.longer - std::hypot(corner.shorter, corner.longer)) * 0.001;
  switch (shape) {
    case ColumnShape::Rectangle:
    case ColumnShape::NotchedCorners: return 2 * (a + b);
    case ColumnShape::CutCorners: return 2 * (a + b) - cut;
    case ColumnShape::Hexagon: return 3 * (a + b);
    case ColumnShape::Trapezoid: return b + c + std::hypot(a, e) + std::hypot(a, b - c - e);
    case ColumnShape::Circle: return a * kPi;
    default: return 0;
  }
}

}  // namespace takeoff
