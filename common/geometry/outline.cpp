#include "common/geometry/outline.h"

#include "common/records/beam_words.h"

namespace takeoff {
namespace {

Segment AxisOf(const I32 (&units)[4]) { return {{ToMm(units[0]), ToMm(units[1])}, {ToMm(units[2]), ToMm(units[3])}}; }

Box BoxOf(const I32 (&units)[4]) {
  const auto [x, right] = std::minmax({ToMm(units[0]), ToMm(units[2])});
  const auto [y, top] = std::minmax({ToMm(units[1]), ToMm(units[3])});
  return {{x, y}, {right, top}};
}

MemberQuad QuadOf(const Box& b, Segment axis) {
  const Point lowHigh{b.low.x, b.high.y}, highLow{b.high.x, b.low.y};
  MemberQuad quad{lowHigh, b.low, highLow, b.high};
  if (axis.a.x == axis.b.x && axis.a.y != axis.b.y) quad = {b.low, highLow, b.high, lowHigh};
  if (OrderSegmentEnds(axis) != axis) std::rotate(quad.begin(), quad.begin() + 2, quad.end());
  return quad;
}

MemberQuad QuadOf(Segment axis, const I32 (&units)[4]) {
  const double length = SegmentLength(axis);
  const double alongX = (axis.b.x - axis.a.x) / length, alongY = (axis.b.y - axis.a.y) / length;
  const auto corner = [&](Point end, double along, double left) {
    return Point{RoundHalfUp(end.x + along * alongX - left * alongY), RoundHalfUp(end.y + along * alongY + left * alongX)};
  };
  const double half = ToMm(units[kHalfWidth]), shift = ToMm(units[kShiftToLeft]), start = ToMm(units[kStartTrim]),
               end = -ToMm(units[kEndTrim]);
  return {corner(axis.a, start, shift + half), corner(axis.a, start, shift - half), corner(axis.b, end, shift - half),
          corner(axis.b, end, shift + half)};
}

Box BodyOf(Segment axis, const I32 (&units)[4]) {
  const Point start = AxisFrame(axis).To(axis.a);
  const Mm half = ToMm(units[kHalfWidth]), across = start.y + ToMm(units[kShiftToLeft]), end = start.x + RoundHalfUp(SegmentLength(axis));
  return {{start.x + ToMm(units[kStartTrim]), across - half}, {end - ToMm(units[kEndTrim]), across + half}};
}

Outline Build(MemberShape shape, const I32 (&axis)[4], const I32 (&units)[4]) {
  Outline outline;
  outline.straight = shape == MemberShape::Straight;
  outline.axis = AxisOf(axis);
  outline.cls = ClassifySegment(outline.axis);
  if (!outline.straight) return outline;
  const bool oblique = IsOblique(outline.cls);
  outline.quad = oblique ? QuadOf(outline.axis, units) : QuadOf(BoxOf(units), outline.axis);
  outline.box = takeoff::BoxOf(outline.quad);
  outline.body = oblique ? BodyOf(outline.axis, units) : BoxIn(AxisFrame(outline.axis), outline.quad);
  return outline;
}

Point Middle(Point a, Point b) { return {a.x + (b.x - a.x) / 2, a.y + (b.y - a.y) / 2}; }

}  // namespace

Outline OutlineOf(const BeamPlacementRecord& beam) { return Build(beam.shape, beam.axis, beam.outline); }

Mm OuterFaceOf(const BeamPlacementRecord& arc, Mm width) {
  const int stored = ArcOf(arc).outerFace;
  return arc.alignment == kCentred && stored == 0 ? width / 2 : ToMm(stored);
}

Outline StemOutline(const ContinuousFootingPlacementRecord& footing) { return Build(footing.shape, footing.axis, footing.stemOutline); }

Outline BaseOutline(const ContinuousFootingPlacementRecord& footing) { return Build(footing.shape, footing.axis, footing.baseOutline); }

Outline OutlineOf(const WallPlacementRecord& wall) { return Build(wall.shape, wall.axis, wall.outline); }
Box BoxOf(const ColumnPlacementRecord& column) { return BoxOf(column.outline); }
Box BoxOf(const IsolatedFootingPlacementRecord& footing) { return BoxOf(footing.outline); }

std::vector<Point> PickedCorners(const SlabPlacementRecord& slab) {
  const Segment first = AxisOf(slab.reference), rest = AxisOf(slab.outline);
  switch (slab.shape) {
    case MemberShape::Triangle:
    case MemberShape::PlainTriangle: return {first.a, first.b, rest.a};
    case MemberShape::Quadrilateral:
    case MemberShape::PlainQuadrilateral: return {first.a, first.b, rest.a, rest.b};
    default: return {first.a, first.b};
  }
}

bool Holds(const Outline& member, Point p) {
  if (!member.Exists() || !Holds(member.box, p)) return false;
  if (!IsOblique(member.cls)) return true;
  const MemberQuad& q = member.quad;
  for (std::size_t i = 0; i < q.size(); ++i) {
    if (SideOfLine({q[i], q[(i + 1) % q.size()]}, p) < 0) return false;  // the corners run counter-clockwise
  }
  return true;
}

bool AxisMeets(const Outline& member, Box column) {
  const Segment axis = member.axis;
  Segment inside;
  return Holds(column, axis.a) || Holds(column, axis.b) ||
         (member.straight && ClipSegmentToQuad(QuadOf(column, {}), axis, 0, inside) != Crossing::None);
}

Segment CentreLine(const Outline& member) {
  if (!member.Exists()) return member.axis;
  return {Middle(member.quad[0], member.quad[1]), Middle(member.quad[2], member.quad[3])};
}

}  // namespace takeoff
