// The tables by storey of several rebar groups as one grand tally
#pragma once
#include <array>

#include "common/records/key_plan.h"
#include "common/tally/grand_tally.h"

using StoreyAccumulators = std::array<StoreyRebarTotals, kMostStoreys + 1>;

// `group`: 0 to 4
void AddGroupRebarToStoreys(const GroupGrandTallyTable& table, int group, int highStrengthBars, StoreyAccumulators& storeys);
void PaginateAllGroupsList(const StoreyAccumulators& storeys, GrandTallyTable& merged);
