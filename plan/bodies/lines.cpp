#include "plan/bodies/lines.h"

#include <cmath>

namespace plan {

Point FromFrame(const AxisFrame& frame, Point p) {
  if (frame.sine == 0) return p;
  if (frame.cosine == 0) return {p.y, p.x};
  return {RoundHalfUp(p.x * frame.cosine - p.y * frame.sine), RoundHalfUp(p.y * frame.cosine + p.x * frame.sine)};
}

Point Along(const AxisFrame& frame, double distance) {
  const auto cut = [](double mm) { return static_cast<Mm>(mm + std::copysign(1e-6, mm)); };  // 119.99999 is 120
  return {cut(distance * frame.cosine), cut(distance * frame.sine)};
}

Point Across(const AxisFrame& frame, double distance) {
  const Point along = Along(frame, distance);
  return {-along.y, along.x};
}

MemberQuad CornersOf(Box b) { return {{{b.low.x, b.high.y}, b.low, {b.high.x, b.low.y}, b.high}}; }

bool NearLine(Segment line, Point point, Mm margin) { return Holds(Widened(BoxBetween(line.a, line.b), margin, margin), point); }

int LineCrossing::Code() const { return kind == Crossing::None ? 0 : (kind == Crossing::AlongMember ? 1 : 5) + (partial ? 2 : 0); }

LineCrossing LineCrossesOutline(const MemberQuad& outline, Segment line, Mm margin) {
  LineCrossing crossing;
  crossing.kind = ClipSegmentToQuad(outline, line, margin, crossing.chord);
  if (!crossing) return {};
  const auto [a, b] = crossing.chord;
  const auto [c, d] = OrderSegmentEnds(line);
  crossing.partial =
      a.x == b.x ? (c.y < a.y && d.y < b.y) || (c.y > a.y && d.y > b.y) : (c.x < a.x && d.x < b.x) || (c.x > a.x && d.x > b.x);
  return crossing;
}

}  // namespace plan
