// The bars of one beam as a site orders and cuts them
#pragma once
#include <string>
#include <vector>

#include "common/bars/bars.h"
#include "plan/model/plan_state.h"

namespace plan {

struct CutListPart {
  std::string label;                   // beside its first line
  std::vector<takeoff::BarPart> rows;  // one without a size is an empty line
};
using CutList = std::vector<CutListPart>;  // the beam, then what is cast after it

// From the beam's own start to its end; empty for a beam that is not taken off. The storey above must be loaded.
CutList CutListOf(const PlanState& state, int slot);

}  // namespace plan
