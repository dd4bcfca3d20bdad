#include "plan/engine/wall_meeting.h"

#include <tuple>

#include "plan/engine/bodies.h"

namespace plan {

using namespace takeoff;

namespace {

struct Strip {  // between the faces of a wall, endless
  Segment axis;
  Mm low, high;  // across it
};

Strip StripOf(const Wall& wall) {
  const Outline body = OutlineOf(wall);
  return {body.axis, body.body.low.y, body.body.high.y};
}

bool EndsIn(const Wall& wall, const Strip& other) {
  const AxisFrame frame(other.axis);
  const Segment axis = ToFrame(frame, LineOf(wall.axis));
  const auto within = [&](Mm across) { return across >= other.low - 2 * kWallGap && across <= other.high + 2 * kWallGap; };
  return within(axis.a.y) || within(axis.b.y);
}

// One in line that ends there, too, from the other side: together they run through
const Wall* GoesOn(const StoreyTables& storey, const Wall& wall, const Strip& other) {
  Point meeting;
  const Strip own = StripOf(wall);
  if (!LineIntersection(own.axis, other.axis, meeting)) return nullptr;
  const AxisFrame along(own.axis), across(other.axis);
  const auto isLeft = [&](const Wall& one) {
    const Segment axis = ToFrame(across, LineOf(one.axis));
    return axis.a.y + axis.b.y > 2 * across.To(meeting).y;
  };
  const auto goesOn = [&](const Wall& next) {
    if (&next == &wall || !NearLine(LineOf(next.axis), meeting, kMostBeside) || !IsStraight(storey, next) || Crosses(next, wall))
      return false;
    const Mm beside = along.To(LineOf(next.axis).a).y;
    return beside > own.low && beside < own.high && isLeft(next) != isLeft(wall) && EndsIn(next, other);
  };
  const auto walls = storey.walls.Used();
  const auto found = std::ranges::find_if(walls, goesOn);
  return found == walls.end() ? nullptr : &*found;
}

bool IsLow(const Wall& wall) { return WallEdges::Of(wall.edgeJointsAndForm).IsPartHigh() || WallFixed::Of(wall.fixedFlags).height; }

Mm ThicknessOf(const Wall& wall) { return OutlineOf(wall).body.Depth(); }

}  // namespace

bool IsStraight(const StoreyTables& storey, const Wall& wall) {
  return storey.sections.Of(wall) && ShapeOf(wall) == MemberShape::Straight && LineOf(wall.axis).a != LineOf(wall.axis).b;
}

bool Crosses(const Wall& one, const Wall& other) {
  return ClassifySegment(OrderSegmentEnds(LineOf(one.axis))) != ClassifySegment(OrderSegmentEnds(LineOf(other.axis)));
}

// What ends there ends at what runs on, a low one at a high one, the thinner one at the thicker one. Of two alike that along x runs
// through. One of an entered length can't fill a corner.
bool RunsThrough(const StoreyTables& storey, const Wall& one, const Wall& other) {
  const auto standing = [&](const Wall& wall, const Wall& at) {
    const Strip met = StripOf(at);
    const Segment axis = OrderSegmentEnds(LineOf(wall.axis));
    const bool ends = EndsIn(wall, met);
    const Wall* const next = ends ? GoesOn(storey, wall, met) : nullptr;
    const bool stops = ends && !next;
    return std::tuple(stops, stops && WallFixed::Of(wall.fixedFlags).length, IsLow(wall) && (!next || IsLow(*next)),
                      -(next ? std::max(ThicknessOf(wall), ThicknessOf(*next)) : ThicknessOf(wall)), ClassifySegment(axis), axis.a.x,
                      axis.a.y);
  };
  return standing(one, other) < standing(other, one);
}

bool StopsAt(const StoreyTables& storey, const Wall& wall, const Wall& other) {
  const Strip met = StripOf(other);
  return EndsIn(wall, met) && !GoesOn(storey, wall, met);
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

}  // namespace plan
