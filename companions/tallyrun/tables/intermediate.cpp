#include "companions/tallyrun/tables/intermediate.h"

#include <algorithm>

namespace tally {
namespace {

using Table = IntermediateTallyTable;

IntermediateTallyTable::Totals TotalsOf(const TakeoffSubtotalRecord& record) {
  Table::Totals totals = {record.concreteKind, record.concreteVolume, record.formworkKind, record.formworkArea, record.rowCode};
  std::ranges::copy(record.bars, totals.bars.begin());
  return totals;
}

int CategoryKey(int category) { return category == kOther ? 0 : category; }

class Lines {
 public:
  Lines(Order order, const SumsByPlace& sums, int group) : order_(order), sums_(sums), group_(group) {}

  void Add(const ListedRecord& record) {
    const Place block = BlockOf(record.cell);
    if (tally_.rows.empty() || block != block_) {
      if (!tally_.rows.empty()) EndBlock();
      if (tally_.rows.empty() || (order_ == Order::ByMemberInStorey && block.storey != block_.storey)) BeginTable();
      block_ = block;
    }
    const int category = CategoryKey(record.cell.category), storey = record.cell.storey;
    const bool byStorey = order_ == Order::ByStorey;
    tally_.rows.push_back({Table::kMember, byStorey ? storey : category, byStorey ? category : storey, record.recordId, record.record});
  }
  IntermediateTally Finish() {
    if (!tally_.rows.empty()) EndBlock();
    return std::move(tally_);
  }

 private:
  Place BlockOf(Place cell) const { return {order_ == Order::ByMember ? 0 : cell.storey, order_ == Order::ByStorey ? 0 : cell.category}; }
  int Used() const { return static_cast<int>(tally_.rows.size() % Table::kPageRows); }  // rows of this page
  void FillPage() {
    if (Used() > 0) tally_.rows.resize(tally_.rows.size() + static_cast<std::size_t>(Table::kPageRows - Used()));
  }
  void BeginTable() {
    FillPage();
    tally_.rows.push_back({Table::kTitle});
    tally_.rows.push_back({Table::kShortRule});
  }

  // The separator and the totals stand together, and the row above them is free for a sum that is printed there.
  void EndBlock() {
    const std::vector<TakeoffSubtotalRecord> totals = sums_.Of(block_).Records(group_);
    const int key = order_ == Order::ByStorey ? block_.storey : CategoryKey(block_.category);
    if (Used() == 0 || Used() + static_cast<int>(totals.size()) + 2 > Table::kPageRows) {
      if (order_ == Order::ByMemberInStorey) {  // a page is headed by the storey of its first member line
        const Table::Row last = tally_.rows.back();
        tally_.rows.pop_back();
        FillPage();
        tally_.rows.push_back(last);
      } else {
        FillPage();
        tally_.rows.emplace_back();
      }
    }
    tally_.rows.push_back({Table::kSeparator, key});
    for (const TakeoffSubtotalRecord& record : totals) {
      tally_.totals.push_back(TotalsOf(record));
      tally_.rows.push_back({Table::kTotal, key, 0, 0, static_cast<int>(tally_.totals.size())});
    }
    tally_.rows.emplace_back();
  }

  const Order order_;
  const SumsByPlace& sums_;
  const int group_;
  Place block_;
  IntermediateTally tally_;
};

}  // namespace

IntermediateTally ListRecords(std::vector<ListedRecord> records, Order order, const SumsByPlace& sums, int group) {
  std::ranges::stable_sort(records, {}, [order](const ListedRecord& record) {
    return order == Order::ByMember ? Place{record.cell.category, record.cell.storey} : record.cell;
  });
  Lines lines(order, sums, group);
  for (const ListedRecord& record : records) lines.Add(record);
  return lines.Finish();
}

}  // namespace tally
