// A new wall takes the bars for its crossings from the estimation specification. When that is revised, the walls that still have them
// follow with the change of sections: all that it has said since all walls were fitted stands in a file of its own.
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

inline constexpr const char* kCrossingBars = "crossing.bar";
void ReviseCrossingBars(PlanState& state);
void AddCrossingBars(const PlanState& state);   // walls that are set from now on have those of the estimation specification
void NoteCrossingBars(const PlanState& state);  // all walls follow the estimation specification as it is now

}  // namespace plan
