#include "companions/tallyrun/tables/buildouts.h"

#include <algorithm>
#include <tuple>

#include "common/records/spec.h"
#include "common/tally/stock_lengths.h"

namespace tally {
namespace {

constexpr int kBuildoutVolume = 12;
enum Code : int { kHeading = 100, kLine = 200, kSubtotal = 300, kComment = 400, kMember = 500, kSubtotalRule = 600 };

class Pages {
 public:
  void Begin(Place cell) {
    const int category = cell.category == kOther ? 0 : cell.category;
    heading_ = {kHeading + category, cell.storey * 101};
    if (Used() == 0) return;
    constexpr int kWithFirstLine = 4;  // a blank line, the heading, a member and its first line
    if (Used() + kWithFirstLine > BuildoutPageMap::kPageLines) return FillPage();
    slots.emplace_back();
    slots.push_back(heading_);
  }
  void Add(int code, int number, int together = 1) {  // so many lines stay on one page
    if (Used() + together > BuildoutPageMap::kPageLines) FillPage();
    if (Used() == 0) slots.push_back(heading_);
    slots.push_back({code, number});
  }
  int Page() const { return static_cast<int>(slots.size() - 1) / BuildoutPageMap::kPageLines + 1; }  // of the last line
  std::vector<BuildoutList::Slot> slots;

 private:
  int Used() const { return static_cast<int>(slots.size() % BuildoutPageMap::kPageLines); }
  void FillPage() { slots.resize((slots.size() / BuildoutPageMap::kPageLines + 1) * BuildoutPageMap::kPageLines); }
  BuildoutList::Slot heading_;
};

struct BarPlace {
  int line = 0, column = 0;  // 0: there is none
};
BarPlace PlaceOf(int size, int highStrengthBars) {
  constexpr int kFirstLine = EstimationSpec::kStandardDiameters, kHighStrength = kFirstHighStrengthSize - 1;
  if (size >= 1 && size <= kFirstLine) return {0, size};
  const int column = size > kHighStrength ? size - kHighStrength : size - kFirstLine + highStrengthBars;
  const bool known = size > kHighStrength
                         ? column <= highStrengthBars
                         : size > kFirstLine && size <= EstimationSpec::kDiameters && column <= EstimationSpec::kHighStrengthBars;
  return {1, known ? column : 0};
}

}  // namespace

bool AddLine(Sums& sums, const BuildoutLineRecord& line, const LineRules& rules, int highStrengthBars) {
  bool complete = true;
  const auto add = [&](const auto& fill) {
    TakeoffSubtotalRecord part{};
    fill(part);
    complete = complete && IsSound(part);
    if (IsSound(part)) Add(sums, part);
  };
  if (rules.concrete) {
    add([&](TakeoffSubtotalRecord& part) {
      part.concreteKind = line.concreteKind;
      part.concreteVolume = line.concreteVolume;
    });
  }
  if (rules.formwork) {
    add([&](TakeoffSubtotalRecord& part) {
      part.formworkKind = line.formworkKind;
      part.formworkArea = line.formworkArea;
    });
  }
  if (!rules.bars || line.barSize == 0) return complete;
  const BarPlace place = PlaceOf(line.barSize, highStrengthBars);
  if (place.column == 0) return false;
  const auto addBars = [&](int kind, double quantity) {
    add([&](TakeoffSubtotalRecord& part) {
      part.rowCode = static_cast<std::uint16_t>(kind + place.line * kSecondLine);
      part.bars[place.column - 1] = quantity;
    });
  };
  addBars(kLengths, BuildoutBarMetres(line, rules.longBarColumn));
  addBars(kEqualWelds, line.welds);
  return complete;
}

BuildoutList ListBuildouts(std::vector<BuildoutMember> members, const SumsByPlace& sums) {
  std::ranges::sort(members, {}, [](const BuildoutMember& member) { return std::tuple(member.cell, member.kind, member.record); });
  BuildoutList list;
  Pages pages;
  for (auto member = members.begin(); member != members.end();) {
    const Place cell = member->cell;
    pages.Begin(cell);
    for (; member != members.end() && member->cell == cell; ++member) {
      if (member->lines.empty()) continue;
      pages.Add(kMember, member->kind << 16 | (member->record - 1), 2);
      for (const BuildoutMember::Line& line : member->lines) pages.Add(line.IsComment() ? kComment : kLine, line.number);
    }
    const std::vector<TakeoffSubtotalRecord> subtotals = sums.Of(cell).Records(0);
    if (!subtotals.empty()) pages.Add(kSubtotalRule, 0, 1 + static_cast<int>(subtotals.size()));
    for (const TakeoffSubtotalRecord& subtotal : subtotals) {
      list.subtotals.push_back(subtotal);
      pages.Add(kSubtotal, static_cast<int>(list.subtotals.size()));
      list.listed.push_back({cell, 10000 * kBuildoutVolume + pages.Page(), static_cast<int>(list.subtotals.size())});
    }
  }
  list.slots = std::move(pages.slots);
  return list;
}

}  // namespace tally
