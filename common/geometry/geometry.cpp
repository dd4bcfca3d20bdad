#include "common/geometry/geometry.h"

#include <cmath>

namespace takeoff {
namespace {

Point Direction(Segment s) { return {s.b.x - s.a.x, s.b.y - s.a.y}; }
std::int64_t Cross(Point v, Point w) { return std::int64_t{v.x} * w.y - std::int64_t{v.y} * w.x; }
std::int64_t Square(Mm v) { return std::int64_t{v} * v; }

bool NearEdge(Segment edge, Mm margin, Point p) {
  const std::array ends{edge.a, edge.b};
  return Holds(Widened(BoxOf(ends), margin, margin), p);
}

}  // namespace

Segment OrderSegmentEnds(Segment s) {
  if (s.a.x > s.b.x || (s.a.x == s.b.x && s.a.y > s.b.y)) std::swap(s.a, s.b);
  return s;
}

LineClass ClassifySegment(Segment s, LineClass ofPoint) {
  if (s.a == s.b) return ofPoint;
  if (s.a.y == s.b.y) return LineClass::Horizontal;
  if (s.a.x == s.b.x) return LineClass::Vertical;
  return s.a.y < s.b.y ? LineClass::Rising : LineClass::Falling;
}

double SegmentLength(Segment s) { return std::hypot(Direction(s).x, Direction(s).y); }

bool LineIntersection(Segment s, Segment t, Point& at) {
  const std::int64_t turn = Cross(Direction(s), Direction(t));
  if (turn == 0) return false;  // parallel, or one of them a point
  const double part = static_cast<double>(Cross(Direction({s.a, t.a}), Direction(t))) / static_cast<double>(turn);
  const double x = s.a.x + part * Direction(s).x, y = s.a.y + part * Direction(s).y;
  if (std::abs(x) > kFarthest || std::abs(y) > kFarthest) return false;
  at = {RoundHalfUp(x), RoundHalfUp(y)};
  return true;
}

int SideOfLine(Segment line, Point p) {
  const std::int64_t turn = Cross(Direction(line), Direction({line.a, p}));
  return (turn > 0) - (turn < 0);
}

AxisFrame::AxisFrame(Segment axis) : cosine(1), sine(0) {
  const double length = SegmentLength(axis);
  if (length == 0) return;
  cosine = Direction(axis).x / length;
  sine = Direction(axis).y / length;
}

double ArcAngle(double radius, double rise) {
  if (radius <= 0) return 0;
  const double angle = 180 - 2 * std::asin(std::clamp((radius - rise) / radius, -1.0, 1.0)) * 180 / kPi;
  return angle < 0 ? angle + 360 : angle;
}

Crossing LineThroughQuad(const MemberQuad& q, Segment line, Mm margin, Segment& chord) {
  const std::array<Segment, 4> edges{{{q[0], q[1]}, {q[2], q[3]}, {q[0], q[3]}, {q[1], q[2]}}};  // the ends first
  int met = 0;
  for (std::size_t i = 0; i < edges.size(); ++i) {
    Point at;
    if (!LineIntersection(line, edges[i], at) || !NearEdge(edges[i], margin, at)) continue;
    (met++ == 0 ? chord.a : chord.b) = at;
    if (met == 2) return i == 1 ? Crossing::AlongMember : Crossing::AcrossFace;
  }
  return Crossing::None;
}

Crossing ClipSegmentToQuad(const MemberQuad& quad, Segment s, Mm margin, Segment& chord) {
  const Crossing crossing = LineThroughQuad(quad, s, margin, chord);
  if (crossing == Crossing::None) return crossing;
  chord = OrderSegmentEnds(chord);
  const std::array ends{s.a, s.b};
  const Box reach = BoxOf(ends);
  const bool upright = chord.a.x == chord.b.x;
  const bool apart =
      upright ? chord.a.y >= reach.high.y || chord.b.y <= reach.low.y : chord.a.x >= reach.high.x || chord.b.x <= reach.low.x;
  return apart ? Crossing::None : crossing;
}

Box BoxIn(const AxisFrame& frame, MemberQuad quad) {
  for (Point& corner : quad) corner = frame.To(corner);
  return BoxOf(quad);
}

bool PolygonHolds(std::span<const Point> corners, Point p) {
  bool inside = false;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    Segment edge{corners[i], corners[(i + 1) % corners.size()]};
    if (edge.a.y > edge.b.y) std::swap(edge.a, edge.b);
    if (p.y >= edge.a.y && p.y < edge.b.y && SideOfLine(edge, p) <= 0) inside = !inside;  // the edge lies on the smaller side of p
  }
  return inside;
}

bool DiscHolds(Point centre, Mm radius, Point p) { return radius > 0 && Square(p.x - centre.x) + Square(p.y - centre.y) <= Square(radius); }

}  // namespace takeoff
