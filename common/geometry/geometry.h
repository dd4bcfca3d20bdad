// Points, lines and areas in the plan. Everything in millimetres; y grows upwards.
#pragma once
#include <array>
#include <span>

#include "common/geometry/rounding.h"

namespace takeoff {

struct Point {
  Mm x = 0, y = 0;
  bool operator==(const Point&) const = default;
};
struct Segment {
  Point a, b;
  bool operator==(const Segment&) const = default;
};
struct Box {  // low <= high both ways
  Point low, high;
  Point Centre() const { return {low.x + (high.x - low.x) / 2, low.y + (high.y - low.y) / 2}; }
  Mm Width() const { return high.x - low.x; }
  Mm Depth() const { return high.y - low.y; }
  bool operator==(const Box&) const = default;
};
struct Band {  // between two levels
  Mm top = 0, bottom = 0;
};

// Lines
enum class LineClass { Horizontal = 0, Vertical = 1, Rising = 2, Falling = 3 };
Segment OrderSegmentEnds(Segment s);                                              // the lower x first, then the lower y
LineClass ClassifySegment(Segment s, LineClass ofPoint = LineClass::Horizontal);  // in the direction it is stored
inline bool IsOblique(LineClass c) { return c == LineClass::Rising || c == LineClass::Falling; }
double SegmentLength(Segment s);
bool LineIntersection(Segment s, Segment t, Point& at);  // of the endless lines
int SideOfLine(Segment line, Point p);                   // looking from a to b: 1 left, -1 right, 0 on it

struct AxisFrame {  // along and across a line; a vertical line exchanges x and y
  explicit AxisFrame(Segment axis);
  Point To(Point p) const {
    if (sine == 0) return p;
    if (cosine == 0) return {p.y, p.x};
    return {RoundHalfUp(p.x * cosine + p.y * sine), RoundHalfUp(p.y * cosine - p.x * sine)};
  }
  double cosine, sine;
};

double ArcAngle(double radius, double rise);  // degrees, 0 to 360; the caller rounds as its texts show it

// Members: the ends are q0-q1 and q2-q3, the left face q0-q3 and the right face q1-q2, seen along the axis
using MemberQuad = std::array<Point, 4>;
enum class Crossing { None, AlongMember, AcrossFace };  // in through one end and out through the other, or through a face
constexpr Mm kPlanMargin = 100, kJointMargin = 50;      // how far beside an edge a crossing still counts
Crossing LineThroughQuad(const MemberQuad& quad, Segment line, Mm margin, Segment& chord);  // the endless line
Crossing ClipSegmentToQuad(const MemberQuad& quad, Segment s, Mm margin, Segment& chord);   // None also when s ends outside

// Areas with all their edges. In line: whole storeys are compared with each other.
inline bool Holds(const Box& b, Point p) { return p.x >= b.low.x && p.x <= b.high.x && p.y >= b.low.y && p.y <= b.high.y; }
inline bool HoldsInside(const Box& b, Point p) { return p.x > b.low.x && p.x < b.high.x && p.y > b.low.y && p.y < b.high.y; }
inline bool Overlap(const Box& a, const Box& b) {  // by an area
  return a.low.x < b.high.x && b.low.x < a.high.x && a.low.y < b.high.y && b.low.y < a.high.y;
}
inline bool Apart(const Box& a, const Box& b) {
  return a.high.x < b.low.x || b.high.x < a.low.x || a.high.y < b.low.y || b.high.y < a.low.y;
}
inline bool OverlapOrTouch(const Box& a, const Box& b) {  // by an area or a length, not at a corner only
  if (Apart(a, b)) return false;
  const Mm x = std::min(a.high.x, b.high.x) - std::max(a.low.x, b.low.x), y = std::min(a.high.y, b.high.y) - std::max(a.low.y, b.low.y);
  return x >= 0 && y >= 0 && (x > 0 || y > 0);
}
inline Box Widened(const Box& b, Mm x, Mm y) { return {{b.low.x - x, b.low.y - y}, {b.high.x + x, b.high.y + y}}; }
inline Box BoxOf(std::span<const Point> points) {
  if (points.empty()) return {};
  Box box{points[0], points[0]};
  for (const Point p : points) {
    box.low = {std::min(box.low.x, p.x), std::min(box.low.y, p.y)};
    box.high = {std::max(box.high.x, p.x), std::max(box.high.y, p.y)};
  }
  return box;
}
Box BoxIn(const AxisFrame& frame, MemberQuad quad);  // along x, across y

// Areas whose edges on the side of smaller x and smaller y belong to them, the others not
inline bool RegionHolds(const Box& b, Point p) { return p.x >= b.low.x && p.x < b.high.x && p.y >= b.low.y && p.y < b.high.y; }
bool PolygonHolds(std::span<const Point> corners, Point p);  // crossed polygons: even-odd
bool DiscHolds(Point centre, Mm radius, Point p);            // the circle itself belongs to it

constexpr Mm kLeastJoint = 10, kLeastSupport = 50;     // smaller overlaps make no joint, carry no beam
inline Mm BandOverlap(Band a, Band b, Mm least = 1) {  // 0 below `least`
  const Mm overlap = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  return overlap < least || overlap > 32767 ? 0 : overlap;
}

}  // namespace takeoff
