#include "common/members/slab_sizes.h"

#include <cmath>
#include <cstdlib>

#include "common/members/slab_edges.h"
#include "common/records/beam_words.h"

namespace takeoff {
namespace {

double Distance(Segment line, Point p) {  // positive at the left
  const double length = SegmentLength(line), x = line.b.x - line.a.x, y = line.b.y - line.a.y;
  return length == 0 ? 0 : (x * (p.y - line.a.y) - y * (p.x - line.a.x)) / length;
}
Mm Away(Segment line, Point p) { return RoundHalfUp(std::fabs(Distance(line, p))); }

class Edges {
 public:
  Edges(std::span<const Point> corners, const std::array<double, 4>& slope) : corners_(corners), slope_(slope) {}
  Point Corner(std::size_t i) const { return corners_[i % corners_.size()]; }
  Segment Edge(std::size_t i) const { return {Corner(i), Corner(i + 1)}; }
  double Slope(std::size_t i) const { return slope_[i % corners_.size()]; }
  Mm Length(std::size_t i) const { return RoundHalfUp(SegmentLength(Edge(i)) * Slope(i)); }
  bool Level() const { return slope_ == std::array{1.0, 1.0, 1.0, 1.0}; }

 private:
  std::span<const Point> corners_;
  const std::array<double, 4>& slope_;
};

Trapezoid OfTriangle(const Edges& edges) {
  std::size_t longest = 0;
  for (std::size_t i = 1; i < 3; ++i) {
    if (edges.Length(i) > edges.Length(longest)) longest = i;
  }
  const double a = edges.Length(longest), b = edges.Length(longest + 1), c = edges.Length(longest + 2);
  if (!edges.Level() && b + c > a) {
    const double half = (a + b + c) / 2;
    return {edges.Length(longest), {2 * RoundHalfUp(std::sqrt(half * (half - a) * (half - b) * (half - c)) / a), 0}};
  }
  const Segment hypotenuse = edges.Edge(longest);
  const AxisFrame frame(edges.Edge(longest + 1));
  if (frame.To(edges.Corner(longest + 2)).x == frame.To(hypotenuse.a).x) {  // a right angle
    const auto [shorter, longer] = std::minmax({edges.Length(longest + 1), edges.Length(longest + 2)});
    return {longer, {shorter, 0}};
  }
  return {edges.Length(longest), {Away(hypotenuse, edges.Corner(longest + 2)), 0}};
}

Trapezoid OfQuadrilateral(const Edges& edges) {
  for (const std::size_t i : {1u, 0u}) {  // two parallel edges
    const Mm near = RoundHalfUp(Distance(edges.Edge(i), edges.Corner(i + 2)));
    if (near == 0 || near != RoundHalfUp(Distance(edges.Edge(i), edges.Corner(i + 3)))) continue;
    return {RoundHalfUp(std::abs(near) * std::max(edges.Slope(i + 1), edges.Slope(i + 3))), {edges.Length(i), edges.Length(i + 2)}};
  }
  Segment diagonal{edges.Corner(0), edges.Corner(2)};
  std::size_t beside = 1;
  if (SideOfLine(diagonal, edges.Corner(1)) == SideOfLine(diagonal, edges.Corner(3))) {  // it lies outside
    diagonal = {edges.Corner(1), edges.Corner(3)};
    beside = 0;
  }
  return {RoundHalfUp(SegmentLength(diagonal)), {Away(diagonal, edges.Corner(beside)), Away(diagonal, edges.Corner(beside + 2))}};
}

}  // namespace

Trapezoid TrapezoidOf(std::span<const Point> corners, const std::array<double, 4>& slope) {
  const Edges edges(corners, slope);
  return corners.size() == 3 ? OfTriangle(edges) : corners.size() == 4 ? OfQuadrilateral(edges) : Trapezoid{};
}

Band BandAtSlabs(const PlacedBeam& beam) {
  const Mm above = beam.record->buildoutMode == 0 ? beam.above : 0, below = beam.family == kFoundationBeam ? beam.below : 0;
  return {beam.level + above, beam.level - beam.sizes.DepthInForce() - below};
}

ArcCarriers ArcCarriersOf(const PlacedSlab& slab, const std::vector<PlacedBeam>& beams) {
  ArcCarriers carriers;
  const Segment chord{slab.corners[0], slab.corners[1]};
  for (const PlacedBeam& beam : beams) {
    if (BandOverlap(BandAtSlabs(beam), {slab.top, slab.top - slab.thickness}) == 0) continue;
    const bool arc = beam.record->shape == MemberShape::Arc;
    if (!carriers.arc && arc && beam.outline.axis == chord && ArcOf(*beam.record).rise == slab.record->arcRise) carriers.arc = &beam;
    if (!carriers.chord && LiesAlong(beam.outline, OrderSegmentEnds(chord))) carriers.chord = &beam;
  }
  return carriers;
}

ArcSlab MeasureArc(const PlacedSlab& slab, const ArcCarriers& carriers) {
  ArcSlab arc;
  const Segment chord{slab.corners[0], slab.corners[1]};
  Mm beyondChord = 0;  // the slab lies at its left
  if (carriers.chord) {
    for (const Point corner : carriers.chord->outline.quad) beyondChord = std::max(beyondChord, RoundHalfUp(Distance(chord, corner)));
  }
  const Mm axisChord = RoundHalfUp(SegmentLength(chord)), axisRise = ToMm(slab.record->arcRise);
  const Mm width = carriers.arc ? carriers.arc->sizes.WidthInForce() : 0;
  const Mm inset = carriers.arc ? width - OuterFaceOf(*carriers.arc->record, width) : 0;
  const Mm rise = axisRise - inset - beyondChord;
  if (axisChord == 0 || axisRise <= 0 || rise <= 0) return arc;
  // Between the faces lies a segment of the smaller circle. That of a flat arc is much shorter than the chord of the axes.
  const double radius = (1.0 * axisRise * axisRise + 0.25 * axisChord * axisChord) / (2.0 * axisRise) - inset;
  arc.axisChord = axisChord;
  arc.axisRise = axisRise;
  arc.inset = inset;
  arc.rise = rise;
  arc.angle = RoundHalfUp(ArcAngle(radius, rise) * 1000);
  arc.radius = ToMm(slab.record->arcRadius) - inset;
  arc.length = RoundHalfUp(arc.radius * (arc.angle * 0.001) * kPi / 180);
  arc.chord = RoundHalfUp(2 * std::sqrt(std::max(rise * (2 * radius - rise), 0.0)));
  return arc;
}

double ArcSlab::Area() const { return ((length - chord) * 0.001 * radius + chord * 0.001 * rise) * 0.001 / 2; }

}  // namespace takeoff
