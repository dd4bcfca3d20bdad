#include "tallyprint/data/merge.h"

#include <algorithm>

void AddGroupRebarToStoreys(const GroupGrandTallyTable& table, int group, int highStrengthBars, StoreyAccumulators& storeys) {
  const std::size_t g = static_cast<std::size_t>(group);
  for (int r = 0; r < GroupGrandTallyTable::kRows; ++r) {
    const GroupGrandTallyRow row = table.At(r);
    const int storey = row.Code();
    if (storey < 1 || storey > static_cast<int>(storeys.size())) continue;
    StoreyRebarTotals& sums = storeys[static_cast<std::size_t>(storey) - 1];
    sums.key = StoreyKey(storey);
    for (std::size_t i = 0; i < row.concrete.size(); ++i) sums.concrete[i + (row.concreteHalf == 0 ? 0 : 4)] += row.concrete[i];
    for (std::size_t i = 0; i < row.formwork.size(); ++i) sums.formwork[i + (row.formworkHalf == 0 ? 0 : 6)] += row.formwork[i];

    const auto kind = std::ranges::find(GrandQuantities::kBarKinds, KindOf(row.barKind));
    if (kind == GrandQuantities::kBarKinds.end()) continue;
    for (int value = 0; value < 8; ++value) {
      const std::size_t from = static_cast<std::size_t>(value);
      const std::size_t column = static_cast<std::size_t>(GrandTallyColumn(row.barKind, value, highStrengthBars));
      sums.bars[kind - GrandQuantities::kBarKinds.begin()][g][column] += row.bars[from];
      sums.couplers[g][column] += row.couplers[from];
      sums.anchorPlates[g][column] += row.anchorPlates[from];
    }
  }
}

void PaginateAllGroupsList(const StoreyAccumulators& storeys, GrandTallyTable& merged) {
  int row = 0;
  for (const GrandTallyRow& content : GrandTallyPages(storeys)) merged.Set(row++, content);
}
