// The intermediate tally: subtotal records line by line, with the totals of each category or storey
#pragma once
#include "companions/tallyrun/tables/sums.h"

namespace tally {

struct ListedRecord {
  Place cell;
  int recordId, record;
};
struct IntermediateTally {
  std::vector<IntermediateTallyTable::Row> rows;
  std::vector<IntermediateTallyTable::Totals> totals;
  bool Fits() const { return rows.size() <= IntermediateTallyTable::kRows && totals.size() <= IntermediateTallyTable::kTotals; }
};
IntermediateTally ListRecords(std::vector<ListedRecord> records, Order order, const SumsByPlace& sums, int group);

}  // namespace tally
