#include "specedit/tally_places.h"

#include <algorithm>

#include "common/core/number.h"

namespace specedit {

namespace {

constexpr int kStandard = EstimationSpec::kStandardDiameters, kEntries = EstimationSpec::kTallyColumns;

}  // namespace

int HighStrengthBarsOf(const EstimationSpec& spec, int group) {
  return std::clamp<int>(spec.highStrengthCount[group], 0, TallyPlaces::kPlaces);
}

void WeighTallyColumns(EstimationSpec& spec, int group) {
  const int bars = HighStrengthBarsOf(spec, group);
  for (int i = bars; i < TallyPlaces::kPlaces; ++i) spec.highStrengthLossRate[group][i] = 0;
  for (int entry = 0; entry < EstimationSpec::kDiameters; ++entry) {
    const int column = entry < kStandard ? entry : entry + bars;
    if (column < EstimationSpec::kTallyColumns) spec.tallyColumnWeight[group][column] = spec.unitWeight[group][entry];
  }
}

TallyPlaces::TallyPlaces(const EstimationSpec& spec, int group)
    : spec_(spec), group_(group), choice_(spec.productChoice[group]), productBars_(HighStrengthBarsOf(spec, group)) {
  product_.name = spec.productName[group];
  product_.name2 = spec.productName2[group];
  product_.mark = spec.hoopSymbol[group];
  std::ranges::copy(spec.productDiameter[group], product_.diameter);
  std::ranges::copy(spec.productSize[group], product_.size);
  std::ranges::copy(spec.productWeight[group], product_.weight);
  for (int place = 0; place < kPlaces; ++place) places_.push_back(Stored(place));
}

TallyPlaces::Bar TallyPlaces::Stored(int place) const {
  return {std::string(spec_.tallyColumn[group_][kStandard + place].view()), spec_.tallyColumnWeight[group_][kStandard + place],
          spec_.highStrengthLossRate[group_][place]};
}

TallyPlaces::Bar TallyPlaces::Further(int entry) const {
  if (entry < 0 || entry >= kEntries || spec_.diameter[group_][entry].view().empty()) return {};
  return {std::string(spec_.diameter[group_][entry].view()), spec_.unitWeight[group_][entry]};
}

int TallyPlaces::EntryOf(std::string_view name) const {
  for (int entry = kStandard; entry < kEntries; ++entry) {
    if (Number(spec_.diameter[group_][entry].view()) == Number(name)) return entry;
  }
  return -1;
}

void TallyPlaces::ChooseProduct(int choice, const LibraryProductRecord& product) {
  choice_ = choice;
  product_ = product;
  Reset();
}

void TallyPlaces::Reset() {
  // What was entered for a bar holds as long as its product stays
  const bool stays = Product() == spec_.productName[group_].view();
  places_.clear();
  for (int i = 0; i < kPlaces; ++i) {
    if (product_.diameter[i].view().empty()) continue;
    Bar bar{std::string(product_.diameter[i].view()), product_.weight[i], spec_.lossRate[group_][0]};
    for (int place = 0; stays && place < HighStrengthBarsOf(spec_, group_); ++place) {
      if (Number(Stored(place).name) == Number(bar.name)) bar = Stored(place);
    }
    places_.push_back(bar);
  }
  productBars_ = static_cast<int>(places_.size());
  for (int entry = kStandard; places_.size() < kPlaces; ++entry) places_.push_back(Further(entry));
}

void TallyPlaces::Drop(int place) {
  const int last = productBars_ == kPlaces ? -1 : EntryOf(places_.back().name);
  places_.erase(places_.begin() + place);
  places_.push_back(Further(last < 0 ? kStandard : last + 1));
  --productBars_;
}

std::string TallyPlaces::Label(int place) const {
  const std::string& name = places_[static_cast<std::size_t>(place)].name;
  return name.empty() ? "" : std::string(IsProductBar(place) ? Mark() : spec_.mainBarSymbol[group_].view()) + name;
}

bool TallyPlaces::CrowdsOut() const {
  int last = 0;
  for (int entry = 0; !Further(entry).name.empty(); ++entry) last = Number(Further(entry).name);
  return IsFull() && Number(places_.back().name) != last;
}

bool TallyPlaces::WouldCrowd() const {
  constexpr int kFurtherDiameters = EstimationSpec::kDiameters - kStandard;
  const auto isBar = [](const Sjis<4>& name) { return !name.view().empty(); };
  return std::count_if(product_.diameter, product_.diameter + kPlaces, isBar) > kPlaces - kFurtherDiameters;
}

void TallyPlaces::StoreIn(EstimationSpec& spec) const {
  spec.productChoice[group_] = choice_;
  spec.productName[group_] = product_.name;
  spec.productName2[group_] = product_.name2;
  spec.hoopSymbol[group_] = product_.mark;
  std::ranges::copy(product_.diameter, spec.productDiameter[group_]);
  std::ranges::copy(product_.size, spec.productSize[group_]);
  std::ranges::copy(product_.weight, spec.productWeight[group_]);
  spec.highStrengthCount[group_] = productBars_;
  std::copy_n(spec.diameter[group_], kStandard, spec.tallyColumn[group_]);
  std::copy_n(spec.unitWeight[group_], kStandard, spec.tallyColumnWeight[group_]);
  for (int place = 0; place < kPlaces; ++place) {
    const Bar& bar = places_[static_cast<std::size_t>(place)];
    const int size = Number(bar.name);
    const double weight = IsProductBar(place) ? bar.weight : Further(EntryOf(bar.name)).weight;
    spec.tallyColumn[group_][kStandard + place].set(size == 0 ? "" : Format("%d", size));
    spec.tallyColumnWeight[group_][kStandard + place] = size == 0 ? 0 : weight;
    if (IsProductBar(place)) spec.highStrengthLossRate[group_][place] = bar.lossRate;
    if (size == 0 && product_.diameter[place].view().empty()) spec.productSize[group_][place] = 0;
  }
}

}  // namespace specedit
