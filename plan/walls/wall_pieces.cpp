#include "plan/walls/wall_pieces.h"

#include "common/buildout/line_store.h"
#include "common/members/wall_openings.h"
#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "plan/walls/wall_record.h"

namespace plan {

using namespace takeoff;

namespace {

// What both have wherever they stand
WallPlacementRecord Unplaced(WallPlacementRecord wall) {
  WallEdges edges = WallEdges::Of(wall.edgeJointsAndForm);
  WallFormwork formwork = WallFormwork::Of(wall.formwork);
  WallSlits slits = WallSlits::Of(wall.slit);
  edges.start = edges.end = slits.start = slits.end = false;
  formwork[WallFace::Start] = formwork[WallFace::End] = 0;
  if (!edges.IsPartHigh()) edges.form = WallForm::FillsPanel;
  if (!edges.IsPartHigh() && !WallFixed::Of(wall.fixedFlags).height) wall.height = 0, slits.widthClass = 0;
  WallFixed fixed = WallFixed::Of(wall.fixedFlags);
  if (!fixed.level) wall.topLevel = 0;
  fixed.length = fixed.goesOnAtStart = fixed.goesOnAtEnd = false;
  wall.fixedFlags = fixed.Word();
  wall.edgeJointsAndForm = edges.Word();
  wall.formwork = formwork.Word();
  wall.slit = static_cast<std::uint16_t>(slits.Word());
  for (int n = 0; n < OpeningsOf(wall); ++n) SetOpening(wall, n, {});
  std::ranges::fill(wall.axis, 0);
  std::ranges::fill(wall.outline, 0);
  wall.length = wall.axisLength = 0;
  if ((wall.buildoutFlags.flags & kLinesFixed) == 0) wall.buildoutFlags.section = 0;  // these two follow from the others
  wall.buildoutKindCode = 0;
  if (wall.buildoutThickness[0] == 0 && wall.buildoutThickness[1] == 0) wall.buildoutTallyGroup = 0;
  return wall;
}

void SetAsOne(Wall& first, Wall& second) {
  WallFixed before = WallFixed::Of(first.fixedFlags), behind = WallFixed::Of(second.fixedFlags);
  before.goesOnAtEnd = behind.goesOnAtStart = true;
  first.fixedFlags = before.Word();
  second.fixedFlags = behind.Word();
}

// The second part comes behind all others: the numbers of these stay
void Divide(WallTable& walls, int slot, Mm at) {
  Wall& first = walls[slot];
  Wall& second = walls[walls.used];
  const Outline body = OutlineOf(first);
  const AxisFrame frame(body.axis);
  const Mm length = at - body.body.low.x;
  Empty(second);
  static_cast<WallPlacementRecord&>(second) = first;
  second.supplement = first.supplement;
  ++walls.used;

  const Point middle = FromFrame(frame, {at, frame.To(body.axis.a).y});
  Store(first.axis, Segment{body.axis.a, middle});
  Store(second.axis, Segment{LineOf(first.axis).b, body.axis.b});
  const bool upright = body.cls == LineClass::Vertical;
  first.outline[upright || IsOblique(body.cls) ? 3 : 2] = IsOblique(body.cls) ? 0 : ToUnits(at);
  second.outline[upright ? 1 : IsOblique(body.cls) ? 2 : 0] = IsOblique(body.cls) ? 0 : ToUnits(at);
  first.length = ToUnits(length);
  second.length = second.length - first.length;
  WallFixed fixed = WallFixed::Of(first.fixedFlags);
  fixed.length = false;
  first.fixedFlags = fixed.Word();
  SetAsOne(first, second);

  const auto close = [](Wall& wall, bool atEnd) {
    WallEdges edges = WallEdges::Of(wall.edgeJointsAndForm);
    WallFormwork formwork = WallFormwork::Of(wall.formwork);
    WallSlits slits = WallSlits::Of(wall.slit);
    (atEnd ? edges.end : edges.start) = true;
    (atEnd ? slits.end : slits.start) = false;
    formwork[atEnd ? WallFace::End : WallFace::Start] = 0;
    wall.edgeJointsAndForm = edges.Word();
    wall.formwork = formwork.Word();
    wall.slit = static_cast<std::uint16_t>(slits.Word());
  };
  close(first, true);
  close(second, false);
  for (int n = 0; n < OpeningsOf(first); ++n) {
    WallOpening opening = OpeningAt(first, n);
    const bool behind = opening.NearEdge() >= length;
    SetOpening(behind ? first : second, n, {});
    for (auto& extra : (behind ? first : second).supplement.openingExtra) extra[n] = 0;
    opening.x -= length;
    if (behind) SetOpening(second, n, opening);
  }
}

}  // namespace

void DivideWalls(StoreyTables& storey, Segment line, WallsBefore& before) {
  WallTable& walls = storey.walls;
  for (int slot = 0; slot < walls.used && walls.used < walls.Capacity(); ++slot) {  // also the parts that come
    const Wall& wall = walls[slot];
    const bool fixedLines = (wall.buildoutFlags.flags & kLinesFixed) != 0;  // they are those of one wall
    if (fixedLines || !IsStraight(storey, wall) || !StandsOn(walls, wall, line)) continue;
    const Outline body = OutlineOf(wall);
    const AxisFrame frame(body.axis);
    const Segment axis = ToFrame(frame, body.axis);
    const Mm start = std::max(body.body.low.x, axis.a.x), end = std::min(body.body.high.x, axis.b.x);  // without what reaches over a corner
    std::optional<Mm> place;
    const auto take = [&](Point point, Mm margin) {
      const Mm at = ToMm(ToUnits(frame.To(point).x)), from = at - body.body.low.x;
      bool open = false;
      for (int n = 0; n < OpeningsOf(wall); ++n) {
        const WallOpening opening = OpeningAt(wall, n);
        open |= opening.NearEdge() < from && from < opening.NearEdge() + opening.width;
      }
      if (!open && start + margin < at && at + margin < end) place = at;
    };
    take(line.a, kMostOverhang);
    take(line.b, kMostOverhang);
    for (const Wall& other : walls.Used()) {
      Point meeting;
      if (Crosses(other, wall) && LineIntersection(body.axis, LineOf(other.axis), meeting) && StandsAt(storey, other, wall, meeting))
        take(meeting, OutlineOf(other).body.Depth());
    }
    if (!place) continue;
    Divide(walls, slot, *place);
    for (const Point side : {Beyond(walls[slot], true), Beyond(walls[walls.used - 1], false)}) before.ends.push_back({side, true});
    --slot;  // there may be more of them
  }
}

void SetAsOne(StoreyTables& storey, Segment line) {
  const Box area = BoxBetween(line.a, line.b);
  const AxisFrame frame(line);
  const auto isBeside = [&](Point point) { return std::abs(frame.To(point).y - frame.To(line.a).y) > kTouch; };
  ForNeighbours(storey, area, [&](Wall& first, Wall& second) {
    const Point at = LineOf(second.axis).a;
    if (!isBeside(LineOf(first.axis).a) && !isBeside(at) && at != line.a && at != line.b && Holds(area, at)) SetAsOne(first, second);
  });
}

std::optional<Wall> JoinedWall(const Wall& first, const Wall& second) {
  if (WallFixed::Of(first.fixedFlags).length || (HasHandLines(first.buildout) && HasHandLines(second.buildout))) return {};
  if (WallSlits::Of(first.slit).end || WallSlits::Of(second.slit).start) return {};  // it parts them
  const WallPlacementRecord one = Unplaced(first), other = Unplaced(second);
  if (std::memcmp(&one, &other, sizeof one) != 0) return {};
  Wall joined = first;
  const Segment axis{LineOf(first.axis).a, LineOf(second.axis).b};
  if (SegmentLength(axis) > kLongestWall) return {};
  Store(joined.axis, axis);
  WallEdges edges = WallEdges::Of(first.edgeJointsAndForm);
  WallFormwork formwork = WallFormwork::Of(first.formwork);
  WallSlits slits = WallSlits::Of(first.slit);
  edges.end = WallEdges::Of(second.edgeJointsAndForm).end;
  formwork[WallFace::End] = WallFormwork::Of(second.formwork)[WallFace::End];
  slits.end = WallSlits::Of(second.slit).end;
  joined.edgeJointsAndForm = edges.Word();
  joined.formwork = formwork.Word();
  joined.slit = static_cast<std::uint16_t>(slits.Word());
  if (HasHandLines(second.buildout)) joined.buildout = second.buildout, joined.buildoutTallyGroup = second.buildoutTallyGroup;

  int next = 0;
  const Mm shift = OutlineOf(second).body.low.x - OutlineOf(first).body.low.x;
  WallFixed fixed = WallFixed::Of(second.fixedFlags);
  fixed.goesOnAtStart = WallFixed::Of(first.fixedFlags).goesOnAtStart;
  joined.fixedFlags = fixed.Word();
  joined.length = second.length + ToUnits(shift);
  for (int n = 0; n < OpeningsOf(second); ++n) {
    WallOpening opening = OpeningAt(second, n);
    if (opening.width == 0) continue;
    while (next < OpeningsOf(joined) && OpeningAt(joined, next).width != 0) ++next;
    if (next == OpeningsOf(joined)) return {};
    opening.x += shift;
    SetOpening(joined, next, opening);
    for (auto& extra : joined.supplement.openingExtra)
      extra[next] = second.supplement.openingExtra[&extra - joined.supplement.openingExtra][n];
  }
  return joined;
}

bool IsDivided(const StoreyTables& storey, const Wall& first, const Wall& second) {
  const bool setAsOne = WallFixed::Of(first.fixedFlags).goesOnAtEnd || WallFixed::Of(second.fixedFlags).goesOnAtStart;
  return !setAsOne || ColumnAt(storey, LineOf(second.axis).a) ||
         IsCrossed(storey, first, [&](const Wall& other) { return RunsThrough(storey, other, first); });
}

}  // namespace plan
