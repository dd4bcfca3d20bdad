#include "plan/walls/wall_meeting.h"

#include "common/geometry/nearby.h"
#include "common/records/wall_words.h"
#include "plan/bodies/bodies.h"

namespace plan {

using namespace takeoff;

namespace {

LineBody BodyOf(const Wall& wall) {
  const Outline outline = OutlineOf(wall);
  LineBody body(&wall, outline.axis);
  body.faces[0] = {outline.body.low.y, outline.body.high.y};
  body.height = {1, 0};  // all stand on the same floor
  body.fixedLength = WallFixed::Of(wall.fixedFlags).length;
  body.lesser = IsLow(wall);
  body.strength = outline.body.Depth();
  return body;
}

class Around {  // the walls that may go on where two meet
 public:
  Around(const StoreyTables& storey, const LineBody& one, const LineBody& other) {
    Point meeting;
    if (!LineIntersection(one.axis, other.axis, meeting)) return;
    for (const Wall& wall : storey.walls.Used()) {
      if (NearLine(LineOf(wall.axis), meeting, kMostBeside) && IsStraight(storey, wall)) bodies_.push_back(BodyOf(wall));
    }
    for (const LineBody& body : bodies_) all.push_back(&body);
  }
  Bodies all;

 private:
  std::vector<LineBody> bodies_;
};

bool Covers(const Wall& wall, Point point, Mm pastEnds) {
  const Outline body = OutlineOf(wall);
  const AxisFrame frame(body.axis);
  const Segment reach = OrderSegmentEnds(ToFrame(frame, body.axis));
  return Holds(Widened({{reach.a.x, body.body.low.y}, {reach.b.x, body.body.high.y}}, pastEnds, kTouch), frame.To(point));
}

}  // namespace

bool Touches(const Box& area, const Wall& wall) {
  const Segment axis = LineOf(wall.axis);
  return area == kEverywhere || !Apart(BoxBetween(axis.a, axis.b), Widened(area, kMostBeside, kMostBeside));
}

bool IsStraight(const StoreyTables& storey, const Wall& wall) {
  return storey.sections.Of(wall) && ShapeOf(wall) == MemberShape::Straight && LineOf(wall.axis).a != LineOf(wall.axis).b;
}

bool IsLow(const Wall& wall) { return WallEdges::Of(wall.edgeJointsAndForm).IsPartHigh() || WallFixed::Of(wall.fixedFlags).height; }
bool Crosses(const Wall& one, const Wall& other) { return !Parallel(AxisFrame(LineOf(one.axis)), AxisFrame(LineOf(other.axis))); }

bool RunsThrough(const StoreyTables& storey, const Wall& one, const Wall& other) {
  const LineBody first = BodyOf(one), second = BodyOf(other);
  return RunsThrough(Around(storey, first, second).all, first, *first.faces[0], second, *second.faces[0]);
}

bool StopsAt(const StoreyTables& storey, const Wall& wall, const Wall& other) {
  const LineBody line = BodyOf(wall), at = BodyOf(other);
  return MeetingOf(line, at, *at.faces[0]).Ends() && !GoesOn(Around(storey, line, at).all, line, at, *at.faces[0]);
}

Outline WholeOutline(const Wall& wall, Mm past) {
  const Outline body = OutlineOf(wall);
  if (!body.straight || IsOblique(body.cls) || WallFixed::Of(wall.fixedFlags).length) return body;
  WallPlacementRecord whole = wall;
  const int along = body.cls == LineClass::Vertical ? 1 : 0;
  const auto [low, high] = std::minmax(wall.axis[along], wall.axis[along + 2]);
  whole.outline[along] = low - ToUnits(past);
  whole.outline[along + 2] = high + ToUnits(past);
  return OutlineOf(whole);
}

Point Beyond(const Wall& wall, bool atEnd) {
  const Segment axis = LineOf(wall.axis);
  const Point step = Along(AxisFrame(axis), kTouch);
  return atEnd ? axis.b + step : axis.a - step;
}

bool ColumnAt(const StoreyTables& storey, Point point) {
  return std::ranges::any_of(storey.columns.Used(),
                             [&](const Column& column) { return Holds(BoxOf(column), point) && storey.sections.Of(column); });
}

bool StandsAt(const StoreyTables& storey, const Wall& other, const Wall& wall, Point beyond) {
  return &other != &wall && NearLine(LineOf(other.axis), beyond, kMostBeside) && IsStraight(storey, other) &&
         Covers(other, beyond, Crosses(other, wall) ? OutlineOf(wall).body.Depth() / 2 + 2 * kTouch : 0);
}

bool IsClosed(const StoreyTables& storey, const Wall& wall, bool atEnd) {
  const Point beyond = Beyond(wall, atEnd);
  return ColumnAt(storey, EndOf(wall, atEnd)) || std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
           return (IsLow(wall) || !IsLow(other)) && StandsAt(storey, other, wall, beyond);
         });
}

}  // namespace plan
