#include "plan/bodies/slab_shape.h"

#include <cmath>

namespace plan {
namespace {

Segment EdgeOf(const Area& area, std::size_t i) { return {area[i], area[(i + 1) % area.size()]}; }

double Signed(const Area& area) {  // positive: counter-clockwise
  double twice = 0;
  for (std::size_t i = 0; i < area.size(); ++i) {
    const auto [a, b] = EdgeOf(area, i);
    twice += static_cast<double>(a.x) * b.y - static_cast<double>(b.x) * a.y;
  }
  return twice / 2;
}

Area Ordered(Area area) {  // counter-clockwise; none: it is not convex
  const std::size_t count = area.size();
  if (Signed(area) < 0) std::ranges::reverse(area);
  for (std::size_t i = 0; i < count; ++i) {
    const Area turn{area[i], area[(i + 1) % count], area[(i + 2) % count]};
    if (2 * Signed(turn) < -kPlanUnit * SegmentLength({turn[0], turn[2]})) return {};  // the corner between them points inward
  }
  return area;
}

Area LeftOf(Segment line, const Area& area) {
  const auto stored = [](Mm mm) { return RoundHalfUp(mm / double{kPlanUnit}) * kPlanUnit; };
  Area part;
  for (std::size_t i = 0; i < area.size(); ++i) {
    const Segment edge = EdgeOf(area, i);
    const int from = SideOfLine(line, edge.a), to = SideOfLine(line, edge.b);
    if (from >= 0) part.push_back(edge.a);
    if (Point at; from * to < 0 && LineIntersection(edge, line, at)) part.push_back({stored(at.x), stored(at.y)});
  }
  return part;
}

bool IsStraight(const Area& area, std::size_t corner) {  // also where a cut has left it beside another one
  const Area turn{area[(corner + area.size() - 1) % area.size()], area[corner], area[(corner + 1) % area.size()]};
  return 2 * SizeOf(turn) <= kPlanUnit * SegmentLength({turn[0], turn[2]});
}

void AddParts(Area area, std::vector<Area>& parts) {  // upright cuts leave trapezoids
  for (std::size_t i = area.size(); i-- > 0;) {
    if (IsStraight(area, i)) area.erase(area.begin() + static_cast<std::ptrdiff_t>(i));
  }
  if (TooNarrow(area)) return;
  if (area.size() <= 4) return parts.push_back(area);
  const Mm middle = BoxOf(area).Centre().x;
  const Point at = *std::ranges::min_element(area, {}, [&](Point corner) { return std::abs(corner.x - middle); });
  const Segment cut{at, at + Point{0, kLeastPanel}};
  AddParts(LeftOf(cut, area), parts);
  AddParts(LeftOf({cut.b, cut.a}, area), parts);
}

}  // namespace

Band SlabBand(const Sections& sections, int section, Mm level) {
  const SlabSectionRecord* slab = Registered(sections.slabs, section);
  return {level, level - (slab ? Mm{slab->thickness} : 0)};
}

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

bool IsConvex(const Area& area) { return !Ordered(area).empty(); }

Area Shared(const Area& a, const Area& b) {
  Area shared = Ordered(a);
  const Area other = Ordered(b);
  if (other.empty()) return {};
  for (std::size_t i = 0; i < other.size(); ++i) shared = LeftOf(EdgeOf(other, i), shared);
  return shared;
}

std::vector<Area> Beyond(const Area& area, const Area& old) {
  Area rest = Ordered(old);
  std::vector<Segment> edges;
  for (const Area ordered = Ordered(area); edges.size() < ordered.size();) edges.push_back(EdgeOf(ordered, edges.size()));
  std::ranges::stable_sort(edges, {}, [](Segment edge) { return edge.a.x == edge.b.x ? 0 : edge.a.y == edge.b.y ? 1 : 2; });
  std::vector<Area> parts;
  for (const Segment edge : edges) {
    AddParts(LeftOf({edge.b, edge.a}, rest), parts);
    rest = LeftOf(edge, rest);
  }
  return parts;
}

double SizeOf(const Area& area) { return std::abs(Signed(area)); }

bool TooNarrow(const Area& area) {
  double longest = 0;
  for (std::size_t i = 0; i < area.size(); ++i) longest = std::max(longest, SegmentLength(EdgeOf(area, i)));
  return 2 * SizeOf(area) <= longest * kLeastPanel;
}

}  // namespace plan
