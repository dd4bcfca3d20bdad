#include "companions/tallyrun/tables/sums.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace tally {
namespace {

bool HasAny(std::span<const double> values) {
  return std::ranges::any_of(values, [](double value) { return value != 0; });
}

std::vector<std::size_t> PresentBars(const Sums::Group& group) {
  std::vector<std::size_t> present;
  for (std::size_t kind = 0; kind < Sums::kBarKinds.size(); ++kind) {
    const std::size_t line = OnSecondLine(Sums::kBarKinds[kind]);
    const bool carriesPlaces =
        KindOf(Sums::kBarKinds[kind]) == kLengths && (HasAny(group.couplers[line]) || HasAny(group.anchorPlates[line]));
    if (carriesPlaces || HasAny(group.bars[kind])) present.push_back(kind);
  }
  return present;
}
template <std::size_t N>
std::vector<std::size_t> Present(const std::array<double, N>& kinds) {
  std::vector<std::size_t> present;
  for (std::size_t kind = 0; kind < N; ++kind)
    if (kinds[kind] != 0) present.push_back(kind);
  return present;
}

template <class To, std::size_t N>
void CopyPlaces(To& to, const std::array<double, N>& from) {
  std::ranges::transform(from, std::begin(to), Places);
}

GroupGrandTallyRow& RowAt(std::vector<GroupGrandTallyRow>& rows, std::size_t number) {
  rows.resize(std::max(rows.size(), number + 1));
  return rows[number];
}
template <std::size_t N, std::size_t Half>
void AddHalves(std::vector<GroupGrandTallyRow>& rows, const std::array<double, N>& kinds,
               std::array<double, Half> GroupGrandTallyRow::*values, int GroupGrandTallyRow::*which) {
  std::size_t used = 0;
  for (std::size_t half = 0; half < N / Half; ++half) {
    const std::span<const double> part = std::span(kinds).subspan(half * Half, Half);
    if (!HasAny(part)) continue;
    GroupGrandTallyRow& row = RowAt(rows, used++);
    std::ranges::copy(part, (row.*values).begin());
    row.*which = static_cast<int>(half);
  }
}

}  // namespace

std::vector<TakeoffSubtotalRecord> Sums::Records(int group) const {
  const Group& bars = groups[static_cast<std::size_t>(group)];
  const std::vector<std::size_t> barKinds = PresentBars(bars);
  const auto concreteKinds = group == 0 ? Present(concrete) : std::vector<std::size_t>(),
             formworkKinds = group == 0 ? Present(formwork) : concreteKinds;
  std::vector<TakeoffSubtotalRecord> records(std::max({concreteKinds.size(), formworkKinds.size(), barKinds.size()}));
  for (std::size_t i = 0; i < records.size(); ++i) {
    TakeoffSubtotalRecord& record = records[i];
    record.barGroup = static_cast<std::uint16_t>(group);
    if (i < concreteKinds.size()) {
      record.concreteKind = static_cast<int>(concreteKinds[i]) + 1;
      record.concreteVolume = concrete[concreteKinds[i]];
    }
    if (i < formworkKinds.size()) {
      record.formworkKind = static_cast<int>(formworkKinds[i]) + 1;
      record.formworkArea = formwork[formworkKinds[i]];
    }
    if (i >= barKinds.size()) continue;
    const int kind = kBarKinds[barKinds[i]];
    record.rowCode = static_cast<std::uint16_t>(kind);
    std::ranges::copy(bars.bars[barKinds[i]], record.bars);
    if (KindOf(kind) != kLengths) continue;
    CopyPlaces(record.mechanicalJoints, bars.couplers[OnSecondLine(kind)]);
    CopyPlaces(record.anchorPlates, bars.anchorPlates[OnSecondLine(kind)]);
  }
  return records;
}

std::vector<GroupGrandTallyRow> Sums::GrandRows(int group, int key) const {
  std::vector<GroupGrandTallyRow> rows;
  if (group == 0) {
    AddHalves(rows, concrete, &GroupGrandTallyRow::concrete, &GroupGrandTallyRow::concreteHalf);
    AddHalves(rows, formwork, &GroupGrandTallyRow::formwork, &GroupGrandTallyRow::formworkHalf);
  }
  const Group& bars = groups[static_cast<std::size_t>(group)];
  std::size_t lines = 0;
  for (const std::size_t kind : PresentBars(bars)) {
    GroupGrandTallyRow& line = RowAt(rows, lines++);
    line.barKind = kBarKinds[kind];
    line.bars = bars.bars[kind];
    if (KindOf(line.barKind) != kLengths) continue;
    CopyPlaces(line.couplers, bars.couplers[OnSecondLine(line.barKind)]);
    CopyPlaces(line.anchorPlates, bars.anchorPlates[OnSecondLine(line.barKind)]);
  }
  for (GroupGrandTallyRow& line : rows) line.key = key;
  return rows;
}

bool Sums::Empty() const { return !HasAny({reinterpret_cast<const double*>(this), sizeof *this / sizeof(double)}); }

GrandQuantities Sums::ForAllGroups(std::span<const int> highStrengthBars) const {
  GrandQuantities all;
  all.concrete = concrete;
  all.formwork = formwork;
  for (std::size_t g = 0; g < groups.size(); ++g) {
    for (std::size_t kind = 0; kind < kBarKinds.size(); ++kind) {
      const auto row = std::ranges::find(GrandQuantities::kBarKinds, KindOf(kBarKinds[kind])) - GrandQuantities::kBarKinds.begin();
      for (int value = 0; value < 8 && row < std::ssize(all.bars); ++value)
        all.bars[row][g][GrandTallyColumn(kBarKinds[kind], value, highStrengthBars[g])] +=
            groups[g].bars[kind][static_cast<std::size_t>(value)];
    }
    for (int line = 0; line < 2; ++line) {
      for (int value = 0; value < 8; ++value) {
        const int column = GrandTallyColumn(line * kSecondLine + kLengths, value, highStrengthBars[g]);
        all.couplers[g][column] += groups[g].couplers[static_cast<std::size_t>(line)][static_cast<std::size_t>(value)];
        all.anchorPlates[g][column] += groups[g].anchorPlates[static_cast<std::size_t>(line)][static_cast<std::size_t>(value)];
      }
    }
  }
  return all;
}

bool IsSound(const TakeoffSubtotalRecord& record) {
  const auto sound = [](int kind, int kinds, double quantity) {
    return kind >= 0 && kind <= kinds && std::isfinite(quantity) && (kind > 0 || quantity == 0);
  };
  const bool knownBars = std::ranges::find(Sums::kBarKinds, record.rowCode) != Sums::kBarKinds.end();
  return sound(record.concreteKind, 8, record.concreteVolume) && sound(record.formworkKind, 12, record.formworkArea) &&
         record.barGroup < kGroups && (knownBars || record.rowCode == 0) &&
         std::ranges::all_of(record.bars, [&](double quantity) { return std::isfinite(quantity) && (knownBars || quantity == 0); });
}

void Add(Sums& sums, const TakeoffSubtotalRecord& record) {
  if (record.concreteKind > 0) sums.concrete[static_cast<std::size_t>(record.concreteKind) - 1] += record.concreteVolume;
  if (record.formworkKind > 0) sums.formwork[static_cast<std::size_t>(record.formworkKind) - 1] += record.formworkArea;
  if (record.rowCode == 0) return;
  Sums::Group& group = sums.groups[record.barGroup];
  const std::size_t line = OnSecondLine(record.rowCode);
  auto& bars = group.bars[static_cast<std::size_t>(std::ranges::find(Sums::kBarKinds, record.rowCode) - Sums::kBarKinds.begin())];
  for (std::size_t i = 0; i < 8; ++i) {
    bars[i] += record.bars[i];
    group.couplers[line][i] += record.mechanicalJoints[i];
    group.anchorPlates[line][i] += record.anchorPlates[i];
  }
}

void SumsByPlace::Complete() {
  const std::map<Place, Sums> cells = std::move(sums_);
  sums_.clear();
  for (const auto& [cell, quantities] : cells) {
    for (const Place place : {cell, Place{cell.storey, 0}, Place{0, cell.category}, Place{}}) AddQuantities(sums_[place], quantities);
  }
}

const Sums& SumsByPlace::Of(Place place) const {
  static const Sums nothing;
  const auto found = sums_.find(place);
  return found == sums_.end() ? nothing : found->second;
}

std::vector<Place> SumsByPlace::Storeys() const {
  std::vector<Place> storeys;
  for (const auto& [place, sums] : sums_)
    if (place.storey > 0 && place.category == 0 && !sums.Empty()) storeys.push_back(place);
  return storeys;
}
std::vector<Place> SumsByPlace::Categories(int storey) const {
  std::vector<Place> categories;
  for (const auto& [place, sums] : sums_)
    if (place.storey == storey && place.category > 0 && !sums.Empty()) categories.push_back(place);
  return categories;
}

}  // namespace tally
