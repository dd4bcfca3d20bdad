// The auxiliary lines of the project: hjlin.dat, and hklin.dat for walls
#pragma once
#include "common/files/record_files.h"
#include "plan/model/plan_state.h"

namespace plan {

bool ReadAuxLines(Owner owner, PlanState& state);  // missing files are empty; false: told
bool WriteAuxLines(Owner owner, const PlanState& state);

}  // namespace plan
