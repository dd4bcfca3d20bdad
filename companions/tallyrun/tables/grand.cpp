#include "companions/tallyrun/tables/grand.h"

#include <algorithm>

namespace tally {
namespace {

int CategoryCode(int category) { return category == kOther ? +kOtherCategory : category; }

class GroupPages {
 public:
  GroupPages(const SumsByPlace& sums, const std::vector<Place>& places, int group, int pageRows) : pageRows_(pageRows) {
    for (const Place place : places) {
      const int key = place.category == 0 ? place.storey : place.storey << 16 | CategoryCode(place.category);
      const Sums& block = sums.Of(place);
      AddQuantities(soFar_, block);
      blocks_.push_back({block.GrandRows(group, key), soFar_.GrandRows(group, 0)});
      totalRows_ = std::max(totalRows_, static_cast<int>(blocks_.back().soFar.size()));
    }
    std::erase_if(blocks_, [](const Block& block) { return block.rows.empty(); });
  }

  std::vector<GroupGrandTallyRow> Lay(bool storeys) {
    if (blocks_.empty()) return {};
    BeginPage();
    for (const Block& block : blocks_) {
      if (Row() + static_cast<int>(block.rows.size()) > bodyEnd_) {
        EndPage(kPageTotal, pageRows_);
        BeginPage();
      }
      rows_.insert(rows_.end(), block.rows.begin(), block.rows.end());
      totals_ = &block.soFar;
    }
    const int body = static_cast<int>(rows_.size()) - 1;
    // Below the grand total of a page there must be room for the summary. The reports that merge the tables by storey look
    // at 37 rows for each page.
    while (Row() + 1 + totalRows_ > kSummary || (storeys && body > GrandTallyTable::kPageRows * Pages())) {
      EndPage(kPageTotal, pageRows_);
      BeginPage();
    }
    EndPage(kGrandTotal, kSummary);
    rows_.resize(static_cast<std::size_t>(pageStart_ + pageRows_));
    return std::move(rows_);
  }

 private:
  static constexpr int kSummary = 34, kFirstBody = 30, kFurtherBody = 24;
  struct Block {
    std::vector<GroupGrandTallyRow> rows, soFar;  // soFar: the sums up to here
  };

  int Row() const { return static_cast<int>(rows_.size()) - pageStart_; }  // the next one of this page
  int Pages() const { return pageStart_ / pageRows_ + 1; }
  void BeginPage() {
    pageStart_ = static_cast<int>(rows_.size());
    rows_.emplace_back();
    if (pageStart_ > 0) AddTotals(kCarriedTotal);
    bodyEnd_ = std::min(Row() + (pageStart_ > 0 ? kFurtherBody : kFirstBody), pageRows_ - 1 - totalRows_);
  }
  void EndPage(int code, int end) {
    rows_.resize(static_cast<std::size_t>(pageStart_ + end - totalRows_ - 1));
    rows_.emplace_back().key = kTotalRule;
    AddTotals(code);
  }
  void AddTotals(int code) {
    std::vector<GroupGrandTallyRow> totals = *totals_;
    totals.resize(static_cast<std::size_t>(totalRows_));
    for (GroupGrandTallyRow& row : totals) row.key = code;
    rows_.insert(rows_.end(), totals.begin(), totals.end());
  }

  const int pageRows_;
  Sums soFar_;
  std::vector<Block> blocks_;
  int totalRows_ = 0;  // of every total block
  std::vector<GroupGrandTallyRow> rows_;
  const std::vector<GroupGrandTallyRow>* totals_ = nullptr;
  int pageStart_ = 0, bodyEnd_ = 0;
};

template <class Row>
void Append(std::vector<Row>& to, std::vector<Row> rows) {
  to.insert(to.end(), rows.begin(), rows.end());
}

}  // namespace

std::vector<GroupGrandTallyRow> GroupGrandPages(const SumsByPlace& sums, Order order, int group, int pageRows) {
  if (order == Order::ByStorey) return GroupPages(sums, sums.Storeys(), group, pageRows).Lay(true);
  if (order == Order::ByMember) return GroupPages(sums, sums.Categories(0), group, pageRows).Lay(false);
  std::vector<GroupGrandTallyRow> rows;
  for (const Place storey : sums.Storeys()) Append(rows, GroupPages(sums, sums.Categories(storey.storey), group, pageRows).Lay(false));
  return rows;
}

std::vector<GrandTallyRow> GrandPages(const SumsByPlace& sums, Order order, std::span<const int> highStrengthBars) {
  const auto pages = [&](const std::vector<Place>& places) {
    std::vector<StoreyRebarTotals> blocks;
    for (const Place place : places) {
      const int key = place.category == 0 ? StoreyKey(place.storey) : place.storey << 16 | CategoryCode(place.category);
      blocks.push_back({sums.Of(place).ForAllGroups(highStrengthBars), key});
    }
    return GrandTallyPages(blocks);
  };
  if (order == Order::ByStorey) return pages(sums.Storeys());
  if (order == Order::ByMember) return pages(sums.Categories(0));

  std::vector<GrandTallyRow> rows;
  for (const Place storey : sums.Storeys()) Append(rows, pages(sums.Categories(storey.storey)));
  return rows;
}

}  // namespace tally
