// One group of equal columns, and the quantities that are worked out for it
#pragma once
#include <span>
#include <string>

#include "common/geometry/plan_shape.h"
#include "common/members/column_heights.h"
#include "takeoffcalc/engine/quantities.h"

namespace columns {

using namespace engine;

struct MeasuredColumn {
  const PlacedColumn* placed;
  const ColumnHeights* heights;
  const ColumnHeights* below;  // of the same column in the storey below; nullptr: none
};

struct ColumnGroup {
  std::span<const MeasuredColumn> columns;
  const ColumnSectionRecord& section;  // of the storey
  const NearbyMembers& storey;
  Mm width, depth;  // thickened where it stands in the ground
  Mm thickening;    // on each side
  std::vector<CornerCut> cuts;
  const PlacedColumn& First() const { return *columns[0].placed; }
  const ColumnHeights& Heights() const { return *columns[0].heights; }
  // A stud column without a foundation ends below the members at its head.
  Mm Height() const { return First().stud && !Heights().supported ? Heights().clear : Heights().height; }
};

void AddConcrete(TakeoffEngineState& e, const ColumnGroup& group);
void AddFormwork(TakeoffEngineState& e, const ColumnGroup& group);
void AddMainBars(TakeoffEngineState& e, const ColumnGroup& group);
void AddHoops(TakeoffEngineState& e, const ColumnGroup& group);
void AddCageBars(TakeoffEngineState& e, const ColumnGroup& group);          // at the head of a top column
void DeductJointFormwork(TakeoffEngineState& e, const ColumnGroup& group);  // of beams, footings and walls

}  // namespace columns
