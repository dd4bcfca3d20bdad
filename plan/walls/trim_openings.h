// The openings of a wall that has become shorter or lower than it was when they were entered
#pragma once
#include <set>

#include "plan/model/plan_state.h"

namespace plan {

void TrimOpenings(PlanState& state, int wall, Mm length, Mm height);

// Those for which there was no room. Without them the wall is taken off as closed: they are named, as "W18 の SD1".
using LostOpenings = std::set<std::string>;
void AddLostOpenings(const PlanState& state, const Wall& before, const Wall& now, LostOpenings& lost);
std::string TextOfLostOpenings(const PlanState& state, const LostOpenings& lost);

}  // namespace plan
