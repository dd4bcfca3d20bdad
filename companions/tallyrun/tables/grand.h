// The grand tally of one rebar group, and that of all groups, in whole pages
#pragma once
#include "companions/tallyrun/tables/sums.h"

namespace tally {

std::vector<GroupGrandTallyRow> GroupGrandPages(const SumsByPlace& sums, Order order, int group,
                                                int pageRows = GroupGrandTallyTable::kPageRows);
std::vector<GrandTallyRow> GrandPages(const SumsByPlace& sums, Order order, std::span<const int> highStrengthBars);

}  // namespace tally
