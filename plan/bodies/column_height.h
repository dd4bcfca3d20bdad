// How high a column is: it follows from what it stands on and from the beams that it carries
#pragma once
#include "common/members/column_heights.h"
#include "plan/model/plan_state.h"

namespace plan {

takeoff::StoreyMembers MembersOf(const StoreyTables& storey);  // as the take-off sees them; they point into the tables

class ThreeStoreys {  // the current one between its neighbours, which are loaded
 public:
  explicit ThreeStoreys(const PlanState& state);
  ThreeStoreys(const ThreeStoreys&) = delete;
  takeoff::ColumnHeights Measure(const takeoff::PlacedColumn& column) const;  // as the take-off does
  Mm FootingTopBelow(Box column) const;                                       // far down when it stands on none

  const takeoff::StoreyMembers now, below, above;

 private:
  const PlanState& state_;
  const takeoff::NearbyMembers nearNow_{now}, nearBelow_{below}, nearAbove_{above};
};

struct ColumnHeightRecord {  // mm; levels relative to the storey, depths downward
  Mm height = 0;
  Mm clearHeight = 0;  // outside the joint zone
  Mm jointDepth = 0;   // where the beams at its top frame in
  Mm upperBeamTop = 0, lowerBeamTop = 0;
  Mm upperStep = 0, lowerStep = 0;   // between the beams there
  Mm baseHeight = 0, baseDepth = 0;  // of the member on which it stands; 0: none
  int columnAbove = 0, columnBelow = 0;
};
ColumnHeightRecord ColumnHeightData(const PlanState& state, int slot);  // the storeys above and below must be loaded
void ComputeColumnHeights(PlanState& state);                            // of all columns, for the plan to show
Mm HangingColumnFoot(const PlanState& state, int slot);  // of a stud column that stands on nothing: the level at which it hangs, else 0
int FootingUnderColumn(const StoreyTables& storey, const Column& column);  // member number of an isolated or continuous footing, 0 none

// The beam that goes on behind the column at the start (end) of another: in line, and near enough for its bars to run through
int FindJoiningBeam(const PlanState& state, int beam, int column, Mm overlap, bool atStart);  // slot, -1: none

}  // namespace plan
