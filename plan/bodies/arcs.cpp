#include "plan/bodies/arcs.h"

#include <cmath>

#include "common/geometry/geometry.h"

namespace plan {

using namespace takeoff;

namespace {

int AngleOf(Point centre, Point point) {
  const int angle = static_cast<int>(std::floor(std::atan2(point.y - centre.y, point.x - centre.x) * 180 / kPi + 0.5));
  return 360 - (angle < 0 ? angle + 360 : angle);
}

}  // namespace

std::optional<ArcData> ArcFromChord(Segment chord, Mm rise) {
  const double length = SegmentLength(chord);
  if (rise == 0 || length == 0) return {};
  const double radius = (1.0 * rise * rise + length * length / 4) / (2.0 * rise), t = (radius - rise) / length;
  const Point extent = chord.b - chord.a;
  ArcData arc;
  arc.radius = RoundHalfUp(radius);
  if (arc.radius == 0) return {};
  arc.centre = {RoundHalfUp((chord.a.x + chord.b.x) / 2.0 + extent.y * t), RoundHalfUp((chord.a.y + chord.b.y) / 2.0 - extent.x * t)};
  arc.startAngle = AngleOf(arc.centre, chord.a);
  arc.endAngle = AngleOf(arc.centre, chord.b);
  const double angle = std::floor(ArcAngle(radius, rise) * 100 + 0.5) / 100;
  arc.length = RoundHalfUp(radius * kPi * angle / 180);
  return arc;
}

}  // namespace plan
