// Lines, outlines and overlaps of members in the plan
#pragma once
#include <array>
#include "common/records/members.h"
#include "common/takeoff/rounding.h"

namespace takeoff {

struct Point {
  std::int32_t x, y;
  bool operator==(const Point&) const = default;
};
struct Segment {
  Point a, b;
  bool operator==(const Segment&) const = default;
};
using MemberQuad = std::array<Point, 4>;  // c0-c1 and c2-c3 the ends, c1-c2 and c3-c0 the long edges
enum class LineClass { Horizontal = 0, Vertical = 1, Rising = 2, Falling = 3 };
struct Outline {
  LineClass cls;
  Segment axis;
  MemberQuad quad;
  Point low, high;
};  // all in mm
enum class Crossing { None, AlongMember, AcrossFace };
Segment OrderSegmentEnds(Segment s);
LineClass ClassifySegment(Segment s, LineClass ofPoint = LineClass::Horizontal);
bool LineIntersection(Segment s, Segment t, Point& at);
Crossing ClipSegmentToQuad(const Outline& o, Segment s, Mm margin, Segment& chord);
bool PointInRect(const Outline& o, Point p);                              // closed; rectangles and oblique members
Mm DepthBandOverlap(Mm topA, Mm bottomA, Mm topB, Mm bottomB, Mm least);  // 0 below `least`
Outline BuildMemberQuad(const BeamPlacementRecord& r);                    // and one for each member kind

}  // namespace takeoff
