#include "common/tally/grand_tally.h"

#include <algorithm>

namespace {

bool HasAny(const double (&bars)[5][16]) {
  return std::ranges::any_of(bars,
                             [](const double(&group)[16]) { return std::ranges::any_of(group, [](double bar) { return bar != 0; }); });
}

// A row for each kind of bars, the concrete and all that is not told by kinds on the first
std::vector<GrandTallyRow> RowsOf(int key, const GrandQuantities& quantities) {
  std::vector<GrandTallyRow> rows;
  for (std::size_t kind = 0; kind < GrandQuantities::kBarKinds.size(); ++kind) {
    if (!HasAny(quantities.bars[kind])) continue;
    GrandTallyRow& row = rows.emplace_back();
    row.barKind = GrandQuantities::kBarKinds[kind];
    for (std::size_t group = 0; group < row.bars.size(); ++group) std::ranges::copy(quantities.bars[kind][group], row.bars[group].begin());
  }
  if (rows.empty()) rows.emplace_back();
  for (GrandTallyRow& row : rows) row.key = key;
  rows[0].concrete = quantities.concrete;
  rows[0].formwork = quantities.formwork;
  for (std::size_t group = 0; group < 5; ++group) {
    for (std::size_t column = 0; column < 16; ++column) {
      rows[0].couplers[group][column] = Places(quantities.couplers[group][column]);
      rows[0].anchorPlates[group][column] = Places(quantities.anchorPlates[group][column]);
    }
  }
  return rows;
}

class Pages {
 public:
  void Add(const StoreyRebarTotals& block) {
    const std::vector<GrandTallyRow> rows = RowsOf(block.key, block);
    if (rows_.size() + rows.size() > bodyEnd_) {
      if (!rows_.empty()) End(kPageTotal);
      Begin();
    }
    rows_.insert(rows_.end(), rows.begin(), rows.end());
    AddQuantities<GrandQuantities>(soFar_, block);
  }
  std::vector<GrandTallyRow> Finish() {
    if (!rows_.empty()) End(kGrandTotal);
    return std::move(rows_);
  }

 private:
  static constexpr std::size_t kBody = GrandTallyTable::kPageRows - 2 - GrandQuantities::kBarKinds.size();

  void Begin() {
    const bool first = rows_.empty();
    rows_.emplace_back();
    bodyEnd_ = rows_.size() + kBody;
    if (first) return;
    AddTotals(kCarriedTotal);
    rows_.emplace_back();
  }
  void End(int code) {
    rows_.resize(bodyEnd_);
    rows_.emplace_back().key = kTotalRule;
    AddTotals(code);
  }
  void AddTotals(int code) {  // of everything up to here; always as many rows as there are kinds of bars
    std::vector<GrandTallyRow> totals = RowsOf(code, soFar_);
    totals.resize(GrandQuantities::kBarKinds.size());
    for (GrandTallyRow& row : totals) row.key = code;
    rows_.insert(rows_.end(), totals.begin(), totals.end());
  }

  std::vector<GrandTallyRow> rows_;
  std::size_t bodyEnd_ = 0;
  GrandQuantities soFar_;
};

}  // namespace

std::vector<GrandTallyRow> GrandTallyPages(std::span<const StoreyRebarTotals> blocks) {
  Pages pages;
  for (const StoreyRebarTotals& block : blocks)
    if (block.key != 0) pages.Add(block);
  return pages.Finish();
}
