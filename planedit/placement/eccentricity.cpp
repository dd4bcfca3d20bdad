#include "planedit/placement/eccentricity.h"

#include "plan/bodies/bodies.h"
#include "planedit/placement/place_member.h"

namespace plan {
namespace {

Mm Measured(int code, Mm low, Mm high) { return low + (1 - code) * (high - low) / 2; }  // the edge or the middle of a side

Alignment AlignmentTo(int code, Mm reference, Mm low, Mm high) {  // as a distance, whichever edge is measured
  const Mm offset = reference - Measured(code, low, high);
  return {code, code < 0 ? -offset : offset};
}

int ColumnAt(const ColumnTable& columns, Point at) {  // a member number, 0: none
  const auto column = std::ranges::find_if(columns.Used(), [&](const Column& standing) {
    return standing.section != 0 && standing.inclined != 1 && Holds(BoxOf(standing), at);
  });
  return column == columns.Used().end() ? 0 : columns.SlotOf(*column) + 1;
}

}  // namespace

void ReadEccentricity(PlanState& state, int number) {
  PlacementState& placement = state.placement;
  const IsolatedFooting& footing = state.now.isolatedFootings[number - 1];
  const Point at{ToMm(footing.referenceX), ToMm(footing.referenceY)};
  const Box body = BoxOf(footing);
  const int x = std::clamp(footing.alignmentX - 1, -1, 1), y = std::clamp(footing.alignmentY - 1, -1, 1);
  placement.targetMember = number;
  placement.across = AlignmentTo(x, at.x, body.low.x, body.high.x);
  placement.horizontal = AlignmentTo(y, at.y, body.low.y, body.high.y);
  placement.footingOffsetX = placement.footingOffsetY = 0;
  placement.columnUnderFooting = ColumnAt(state.now.columns, at);
  if (placement.columnUnderFooting == 0) return;
  const Box column = BoxOf(state.now.columns[placement.columnUnderFooting - 1]);
  placement.footingOffsetX = AlignmentTo(x, Measured(x, column.low.x, column.high.x), body.low.x, body.high.x).offset;
  placement.footingOffsetY = AlignmentTo(y, Measured(y, column.low.y, column.high.y), body.low.y, body.high.y).offset;
}

void SetEccentricity(PlanState& state) {
  const PlacementState& placement = state.placement;
  IsolatedFooting& footing = state.now.isolatedFootings[placement.targetMember - 1];
  Alignment x = placement.across, y = placement.horizontal;
  Point from{ToMm(footing.referenceX), ToMm(footing.referenceY)};
  if (placement.footingOnColumn) {
    const Box column = BoxOf(state.now.columns[placement.columnUnderFooting - 1]);
    from = {Measured(x.code, column.low.x, column.high.x), Measured(y.code, column.low.y, column.high.y)};
    x.offset = placement.footingOffsetX;
    y.offset = placement.footingOffsetY;
  }
  const Box body = BoxOf(footing);
  const Point low = from + Point{LowEdge(x, body.Width()), LowEdge(y, body.Depth())};
  StoreSized(footing.outline, low, {body.Width(), body.Depth()});
  footing.alignmentX = static_cast<unsigned char>(x.code + 1);
  footing.alignmentY = static_cast<unsigned char>(y.code + 1);
  state.modified = true;
}

}  // namespace plan
