#include "takeoffcalc/wall/bar_rows.h"

#include "common/rules/lengths.h"
#include "common/rules/splices.h"

namespace walls {
namespace {

const WallRules::Lengths& RulesOf(const TakeoffEngineState& e, const Wall& wall) {
  return wall.shearRules ? e.spec.wall.shear : e.spec.wall.ordinary;
}

}  // namespace

FaceBars BarsAt(WallSpacing spacing) {
  const int value = std::max(spacing.Value(), 0);
  return spacing.IsNumber() ? FaceBars{0, 0, value, 0} : FaceBars{0, 0, 0, value};
}

FaceBars BarsOf(const EstimationSpec& spec, DiameterPair diameters, WallSpacing spacing) {
  FaceBars bars = BarsAt(spacing);
  if (bars.number == 0 && bars.pitch == 0) return {};
  const auto inUse = [&](int diameter) { return FindDiameterIndex(diameter, 0, spec) != 0 ? diameter : 0; };
  const auto [thinner, thicker] = std::minmax({inUse(diameters.First()), inUse(diameters.Second())});
  bars.first = thicker;
  bars.second = thinner != 0 ? thinner : thicker;
  return bars;
}

Layer BarsOf(const EstimationSpec& spec, const WallSectionRecord& section, Way way, LayerOf layer) {
  const bool upright = way == Way::Upright, main = layer == kMainLayer;
  const auto& uprightBars = main ? section.verticalBars : section.otherVerticalBars;
  const auto& levelBars = main ? section.horizontalBars : section.otherHorizontalBars;
  const auto& spacing = main ? section.spacing : section.otherSpacing;
  const auto& bars = upright ? uprightBars : levelBars;
  const int first = upright ? 0 : 2;
  return {BarsOf(spec, bars[0], spacing[first]), BarsOf(spec, bars[1], spacing[first + 1])};
}

PitchRule Spacing(const Wall& wall, Way way) {
  constexpr PitchRule kBetweenFloors{0, -1, true};
  return wall.bearing && way == Way::Level ? kBetweenFloors : kWallBars;
}

std::vector<SizedBars> BySize(const Layer& layer, std::array<int, 2> counts, bool joined) {
  std::array<BarTurn, 2> turns;
  for (std::size_t i = 0; i < 2; ++i) {
    const int bars = layer[i].first == 0 ? 0 : std::max(counts[i], 0);
    turns[i] = layer[i].first == layer[i].second ? BarTurn{bars, 0} : LaidInTurn(bars, OddBar::First);
  }
  if (joined && layer[0].first == layer[1].first && layer[0].second == layer[1].second) {
    turns[0].first += turns[1].first;
    turns[0].second += turns[1].second;
    turns[1] = {0, 0};
  }
  std::vector<SizedBars> bars;
  for (std::size_t i = 0; i < 2; ++i) {
    if (turns[i].first > 0) bars.push_back({layer[i].first, turns[i].first, i});
    if (turns[i].second > 0) bars.push_back({layer[i].second, turns[i].second, i});
  }
  return bars;
}

void AddRow(TakeoffEngineState& e, const Wall& wall, const WallBars& bars, int members) {
  BarPart row;
  row.code = FindDiameterIndex(bars.diameter, 0, e.spec);
  const bool mesh = bars.name == kMesh;
  if (bars.count < 1 || (!mesh && (row.code == 0 || (bars.length == 0 && bars.end1 == 0 && bars.end2 == 0)))) return;
  row.members = members;
  row.length = bars.length;
  row.end1 = bars.end1;
  row.end2 = bars.end2;
  row.perMember = bars.count;
  row.nameCode = bars.name;
  row.positionCode = bars.shape;
  const double splices = bars.splices ? *bars.splices : CountGeneralSplices(e.spec, bars.diameter, bars.length + bars.end1 + bars.end2);
  if (splices > 0)
    AddSplices(row, splices, IsWelded(e.spec, WeldLimit::Walls, 0, bars.diameter), Length(e, RulesOf(e, wall).lap, bars.diameter),
               LapRounding::UpToTen);
  const bool small = bars.name == kTie || bars.name == kFoldedBar || bars.name == kCapBar;
  row.metres = BarMetres(row, small ? StockRule::OnTotal : StockRule::PerBar, StockFromSize(e.options));
  e.rows.AddBar() = row;
}

Mm Length(const TakeoffEngineState& e, LengthSpec rule, int diameter) {
  return static_cast<Mm>(EvaluateLengthSpec(e.spec, rule, {diameter, e.group.strength}));
}

Mm Anchorage(const TakeoffEngineState& e, const Wall& wall, Way way, int diameter) {
  return Length(e, way == Way::Upright ? RulesOf(e, wall).upright : RulesOf(e, wall).level, diameter);
}

Mm FootAnchorage(const TakeoffEngineState& e, const Wall& wall, int diameter) {
  return std::max(Length(e, e.spec.column.added[ColumnRules::kFooting], diameter) + wall.place->foundation,
                  Length(e, e.spec.column.anchorage[ColumnRules::kFooting], diameter));
}

Mm FloorAnchorage(const TakeoffEngineState& e, const Wall& wall, int diameter) {
  return Length(e, (wall.IsBlock() ? e.spec.wall.ordinary : e.spec.wall.shear).upright, diameter);
}

int Ties(const Wall& wall) {
  const Mm pitch = WithinReach(wall.section.tiePitch);
  const PitchRule rule = wall.place ? PitchRule{0} : kHoops;
  return WithinReach(std::int64_t{CountAtPitch(wall.length, pitch, rule)} * CountAtPitch(wall.height, pitch, rule));
}

void AddTies(TakeoffEngineState& e, const Wall& wall, int members, int count, Mm length) {
  AddRow(e, wall, {kTie, kTieShape, wall.section.tieDiameter, count, length, 0, 0, 0}, members);
}

void AddCaps(TakeoffEngineState& e, const Wall& wall, int diameter, int count, int members) {
  const int option = wall.place->record->sideBarOption;
  if (option == kSideBarsNotSet || option == kNoSideBars) return;
  const Mm end = option == kCaps ? Length(e, e.spec.wall.cap, diameter) : 0;
  const bool caps = option == kCaps;
  AddRow(e, wall, {caps ? kCapBar : kFoldedBar, caps ? kCapShape : kFoldedShape, diameter, count, wall.thickness, end, end, 0}, members);
}

}  // namespace walls
