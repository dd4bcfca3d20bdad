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
  fixed.length = false;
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
  return wall;
}

}  // namespace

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
  if (HasHandLines(second.buildout)) joined.buildout = second.buildout;

  int next = 0;
  const Mm shift = OutlineOf(second).body.low.x - OutlineOf(first).body.low.x;
  joined.fixedFlags = second.fixedFlags;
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
  return ColumnAt(storey, LineOf(second.axis).a) ||
         IsCrossed(storey, first, [&](const Wall& other) { return RunsThrough(storey, other, first); });
}

}  // namespace plan
