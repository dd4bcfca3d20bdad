// The member that already lies at the picked place. It is read into the placement state with all that it carries: setting it
// again changes only what the estimator changes.
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

PickMode WayOfPicking(PlanState& state);  // a member that was picked itself gives its points and the way it was placed

struct PickedMember {
  Segment line;                       // of beams and continuous footings, from the lower left; arcs as picked
  int number = 0, digit = 0;          // in the section list; 0: a section that this storey does not offer
  int firstSlot = -1, lastSlot = -1;  // along a picked line
  bool exists = false;
};

PickedMember ReadPickedMember(PlanState& state, PickMode pickMode);

}  // namespace plan
