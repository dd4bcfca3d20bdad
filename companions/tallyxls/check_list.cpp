#include "companions/tallyxls/check_list.h"

#include <algorithm>
#include <bit>

#include "common/core/number.h"

namespace {

constexpr int kOther = 31;

std::string SymbolOf(const TakeoffDetailRecord& record) {  // without the blanks round it
  const std::string_view symbol = record.symbol.view();
  const std::size_t first = std::min(symbol.find_first_not_of(' '), symbol.size());
  return std::string(symbol.substr(first, symbol.find_last_not_of(' ') + 1 - first));
}

std::string Quoted(std::string_view text) {
  std::string quoted = "\"";
  for (const char c : text) quoted += c == '"' ? "\"\"" : std::string(1, c);
  return quoted += '"';
}

}  // namespace

void CheckList::Read(const DetailPageMap& map, int slots, std::span<const TakeoffDetailRecord> details) {
  enum Kind { Heading = 1, Detail = 2, Positions = 5 };
  for (int slot = 0; slot < std::min(slots, static_cast<int>(std::size(map.lineCode))); ++slot) {
    const int code = map.lineCode[slot], number = map.record[slot];
    const int kind = code / 100 % 10;
    if (kind == Heading) member_ = {.storey = number / 100, .category = code % 100 ? code % 100 : kOther, .symbol = ""};
    if ((kind != Detail && kind != Positions) || number < 1 || number > static_cast<int>(details.size())) continue;
    const TakeoffDetailRecord& record = details[static_cast<std::size_t>(number) - 1];
    const std::string symbol = SymbolOf(record);
    if (!symbol.empty() && record.mark == 0) member_.symbol = symbol;  // else it belongs to the member above
    if (kind == Positions) {
      lines_[member_].places += std::bit_cast<TakeoffPositionRecord>(record).places;
    } else {
      lines_[member_].concrete += record.concreteVolume;
      lines_[member_].formwork += record.formworkArea;
    }
  }
}

std::string CheckList::Table(const KeyPlan& plan) const {
  std::string table = "階,集計区分,符号,か所,コンクリート(m3),型枠(m2)\r\n";
  for (const auto& [member, line] : lines_) {
    const std::string_view storey =
        member.storey >= 1 && member.storey <= Storeys(plan) + 1 ? plan.storeyName[member.storey - 1].view() : "";
    const std::string_view category = member.category == kOther ? "その他" : TallyName(plan, member.category);
    for (const std::string_view text : {storey, category, std::string_view(member.symbol)}) table += Quoted(text) + ",";
    table += Format("%d,%.2f,%.2f\r\n", line.places, line.concrete, line.formwork);
  }
  return table;
}
