#include "companions/tallyrun/tables/tally.h"

#include <algorithm>

#include "common/tally/page_lines.h"
#include "companions/tallyrun/tables/grand.h"

namespace tally {
namespace {

constexpr int kFirstVolume = 10001;  // the tables by storey name no page of the detail list

bool HasBars(const TakeoffSubtotalRecord& record, int group) { return record.barGroup == group && record.rowCode != 0; }
bool HasConcrete(const TakeoffSubtotalRecord& record) { return record.concreteKind != 0 || record.formworkKind != 0; }

// The tables by storey and the spreadsheet take a record as it is, whatever its group: each group has records of its own.
std::vector<ListedRecord> AddMergedRecords(const SumsByPlace& sums, int group, const Source& source, Tally& tally) {
  std::vector<ListedRecord> listed;
  for (const Place storey : sums.Storeys()) {
    for (const Place cell : sums.Categories(storey.storey)) {
      for (const TakeoffSubtotalRecord& record : sums.Of(cell).Records(group)) {
        listed.push_back({cell, kFirstVolume, source.nextRecord + static_cast<int>(tally.ownRecords.size())});
        tally.ownRecords.push_back(record);
      }
    }
  }
  return listed;
}

// The records of the take-off that the table by member of a group shows, with the build-outs in that of the first group
std::vector<ListedRecord> RecordsOfGroup(int group, const Source& source, Tally& tally) {
  std::vector<ListedRecord> listed;
  for (const Subtotal& subtotal : source.subtotals) {
    if (!HasBars(subtotal.content, group) && !(group == 0 && HasConcrete(subtotal.content))) continue;
    listed.push_back(subtotal.listed);
    if (group == 0 || !HasConcrete(subtotal.content)) continue;
    TakeoffSubtotalRecord barsOnly = subtotal.content;
    barsOnly.concreteKind = barsOnly.formworkKind = 0;
    barsOnly.concreteVolume = barsOnly.formworkArea = 0.0;
    listed.back().record = source.nextRecord + static_cast<int>(tally.ownRecords.size());
    tally.ownRecords.push_back(barsOnly);
  }
  if (group == 0) listed.insert(listed.end(), tally.buildouts.listed.begin(), tally.buildouts.listed.end());
  return listed;
}

int LinesByMember(const SumsByPlace& sums, bool perStorey) {
  const std::vector<Place> storeys = sums.Storeys();
  if (!perStorey || storeys.empty()) return static_cast<int>(sums.Categories(0).size());
  int pages = 0;
  for (const Place storey : storeys) pages += PagesOfLines(static_cast<int>(sums.Categories(storey.storey).size()), kConcreteLines);
  return kConcreteLines * pages;
}
int LinesByStorey(const SumsByPlace& sums) {  // two reports divide by the lines of a page, but their later pages hold one less
  const int storeys = static_cast<int>(sums.Storeys().size());
  return storeys == 2 * kOtherLines || storeys == 2 * kConcreteLines ? storeys + 1 : storeys;
}

// No take-off writes a page without a line or a subtotal without a kind: they were zeroed
bool IsBlank(std::span<const I32> page) { return std::ranges::count(page, 0) == std::ssize(page); }
bool IsWritten(const TakeoffSubtotalRecord& record) { return IsSound(record) && (HasConcrete(record) || record.rowCode != 0); }

}  // namespace

void DetailListReader::Read(int volume, const DetailPageMap& map, int slots) {
  constexpr int kHeading = 1, kSubtotal = 3, kPageLines = DetailPageMap::kPageLines;
  for (int slot = 0; slot < std::min<int>(slots, std::size(map.lineCode)); ++slot) {
    const int code = map.lineCode[slot], number = map.record[slot], kind = code / 100 % 10;
    if (slot % kPageLines == 0 && IsBlank(std::span(map.lineCode).subspan(static_cast<std::size_t>(slot), kPageLines))) ++source_.damaged;
    if (kind == kHeading) cell_ = {number / 100, code % 100 == 0 ? kOther : code % 100};
    if (kind != kSubtotal) continue;
    const bool known = number >= 1 && static_cast<std::size_t>(number) <= records_.size() && cell_.storey >= 1 &&
                       cell_.storey <= kStoreys && cell_.category >= 1 && (cell_.category <= kNamedCategories || cell_.category == kOther);
    if (known && IsWritten(records_[static_cast<std::size_t>(number) - 1]))
      source_.subtotals.push_back(
          {{cell_, volume * 10000 + slot / kPageLines + 1, number}, records_[static_cast<std::size_t>(number) - 1]});
    else
      ++source_.damaged;
  }
}

Tally MakeTally(const Source& source, bool perStorey) {
  Tally tally;
  tally.damaged = source.damaged;
  SumsByPlace sums, buildouts;
  for (const Subtotal& subtotal : source.subtotals) Add(sums.In(subtotal.listed.cell), subtotal.content);
  for (const BuildoutMember& member : source.buildouts) {
    Sums ofMember;
    for (const BuildoutMember::Line& line : member.lines)
      if (!line.IsComment() && !AddLine(ofMember, line.content, source.buildoutRules, source.highStrengthBars[0])) ++tally.damaged;
    AddQuantities(sums.In(member.cell), ofMember);
    AddQuantities(buildouts.In(member.cell), ofMember);
  }
  sums.Complete();
  buildouts.Complete();
  tally.buildouts = ListBuildouts(source.buildouts, buildouts);

  const Order byMember = perStorey ? Order::ByMemberInStorey : Order::ByMember;
  for (int group = 0; group < kGroups; ++group) {
    const std::size_t g = static_cast<std::size_t>(group);
    tally.storey[g] = ListRecords(AddMergedRecords(sums, group, source, tally), Order::ByStorey, sums, group);
    tally.memberGroupGrand[g] = GroupGrandPages(sums, byMember, group);
    tally.storeyGroupGrand[g] = GroupGrandPages(sums, Order::ByStorey, group);
  }
  for (int group = 0; group < kGroups; ++group)
    tally.member[static_cast<std::size_t>(group)] = ListRecords(RecordsOfGroup(group, source, tally), byMember, sums, group);
  tally.memberGrand = GrandPages(sums, byMember, source.highStrengthBars);
  tally.storeyGrand = GrandPages(sums, Order::ByStorey, source.highStrengthBars);
  tally.memberLines = LinesByMember(sums, perStorey);
  tally.storeyLines = LinesByStorey(sums);

  tally.buildoutMember = ListRecords(tally.buildouts.listed, Order::ByMember, buildouts, 0);
  tally.buildoutStorey = ListRecords(tally.buildouts.listed, Order::ByStorey, buildouts, 0);
  tally.buildoutMemberGroupGrand = GroupGrandPages(buildouts, Order::ByMember, 0, source.buildoutPageRows);
  tally.buildoutStoreyGroupGrand = GroupGrandPages(buildouts, Order::ByStorey, 0, source.buildoutPageRows);
  tally.buildoutMemberGrand = GrandPages(buildouts, Order::ByMember, source.highStrengthBars);
  tally.buildoutStoreyGrand = GrandPages(buildouts, Order::ByStorey, source.highStrengthBars);
  tally.buildoutMemberLines = LinesByMember(buildouts, false);
  tally.buildoutStoreyLines = static_cast<int>(buildouts.Storeys().size());
  return tally;
}

bool Tally::Fits() const {
  const auto listFits = [](const IntermediateTally& list) { return list.Fits(); };
  const auto grandFits = [](const auto& rows) { return rows.size() <= GrandTallyTable::kRows; };
  return std::ranges::all_of(member, listFits) && std::ranges::all_of(storey, listFits) &&
         std::ranges::all_of(memberGroupGrand, grandFits) && std::ranges::all_of(storeyGroupGrand, grandFits) && grandFits(memberGrand) &&
         grandFits(storeyGrand) && buildouts.Fits() && listFits(buildoutMember) && listFits(buildoutStorey);
}

void SetCounters(TakeoffOptions& options, const Tally& tally) {
  using Options = TakeoffOptions;
  const auto next = [](const auto& rows) { return static_cast<int>(rows.size()) + 1; };
  const auto pages = [](const auto& rows, int pageRows) { return static_cast<int>(rows.size()) / pageRows; };
  constexpr int kGroupRows = GroupGrandTallyTable::kPageRows;
  for (std::size_t group = 0; group < kGroups; ++group) {
    options.word[Options::MemberTally + group] = next(tally.member[group].rows);
    options.word[Options::StoreyTally + group] = next(tally.storey[group].rows);
    options.word[Options::MemberGroupGrand + group] = kCountedRows * pages(tally.memberGroupGrand[group], kGroupRows) + 1;
    options.word[Options::StoreyGroupGrand + group] = kCountedRows * pages(tally.storeyGroupGrand[group], kGroupRows) + 1;
  }
  options.word[Options::MemberGrand] = next(tally.memberGrand);
  options.word[Options::StoreyGrand] = next(tally.storeyGrand);
  options.word[Options::MemberConcreteGrand] = tally.memberLines;
  options.word[Options::StoreyConcreteGrand] = tally.storeyLines;
  options.word[Options::TallyVersion] = 2;
  options.word[Options::Volume99Lines] = std::max<int>(options.word[Options::Volume99Lines], 1);

  for (int word = Options::BuildoutPageSlots; word <= Options::StoreyBuildoutGrand; ++word) options.word[word] = 1;
  options.word[Options::BuildoutPageSlots] = next(tally.buildouts.slots);
  options.word[Options::MemberBuildoutTally] = next(tally.buildoutMember.rows);
  options.word[Options::StoreyBuildoutTally] = next(tally.buildoutStorey.rows);
  if (tally.buildouts.slots.empty()) return;
  // One word serves the table of the bars and that of concrete and formwork, which are counted by different rows.
  const bool apart = options.word[Options::TallyOptions] & 2;
  const int groupRows = BuildoutPageRows(options);
  const auto count = [&](const auto& groupGrand, const auto& grand, int lines) {
    if (!apart) return kCountedBuildoutRows * pages(groupGrand, groupRows) + 1;
    return std::max(kCountedRows * (pages(grand, kCountedRows) - 1), kCountedBuildoutRows * (PagesOfLines(lines, kConcreteLines) - 1)) + 2;
  };
  options.word[Options::MemberBuildoutGrand] = count(tally.buildoutMemberGroupGrand, tally.buildoutMemberGrand, tally.buildoutMemberLines);
  options.word[Options::StoreyBuildoutGrand] = count(tally.buildoutStoreyGroupGrand, tally.buildoutStoreyGrand, tally.buildoutStoreyLines);
}

}  // namespace tally
