#include "common/rules/lengths.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "common/core/number.h"

namespace {

constexpr int kHighStrengthColumn = EstimationSpec::kStandardDiameters;  // where they begin among the tally columns
constexpr auto& kNominalDiameters = EstimationSpec::kNominalDiameters;

bool IsGroup(int group) { return group >= 0 && group < EstimationSpec::kGroups; }

int GradeRange(const EstimationSpec& spec, int d, int group) {
  if (d <= spec.diameterBound[group][0]) return 0;
  return d <= spec.diameterBound[group][1] ? 1 : 2;
}

int ConcreteRow(const EstimationSpec& spec, int fc, int range, int group) {
  for (int k = 0; k < 3; ++k)
    if (fc < spec.concreteRows[group][range].threshold[k])
      return range == 2 ? std::max(k, 1) : k;  // thick bars need stronger concrete than that of row 0
  return 3;
}

int HighStrengthBars(const EstimationSpec& spec, int group) {
  return std::clamp<int>(spec.highStrengthCount[group], 0, EstimationSpec::kHighStrengthBars);
}

}  // namespace

double RoundTo10(double a, double b) { return a == 0 || b == 0 ? 0 : std::floor(a * b * 0.1 + 0.5) * 10; }

double RoundUpToHalf(double x) {
  const double whole = std::floor(x), rest = x - whole;
  if (rest == 0 || rest == 0.5) return x;
  return rest < 0.5 ? whole + 0.5 : whole + 1;
}

double EvaluateLengthSpec(const EstimationSpec& spec, LengthSpec length, const BarInConcrete& bar) {
  if (bar.diameter == 0) return 0;
  switch (length.mode()) {
    case LengthSpec::kSymbol: return AnchorageLengthForSymbol(spec, length.value(), bar);
    case LengthSpec::kDiameters: return RoundTo10(length.value(), bar.diameter);
    case LengthSpec::kMillimetres: return length.value();
    case LengthSpec::kHook: return HookLengthForAngle(spec, length.value(), bar.diameter, bar.group);
    default: return 0;
  }
}

double AnchorageLengthForSymbol(const EstimationSpec& spec, int symbol, const BarInConcrete& bar) {
  const auto& [d, strength, group, hooked, inSlab] = bar;
  if (d == 0 || !IsGroup(group)) return 0;
  const int range = GradeRange(spec, d, group), row = ConcreteRow(spec, strength, range, group);
  const auto column = hooked ? EstimationSpec::kWithHook : EstimationSpec::kWithoutHook;
  switch (symbol) {
    case LengthSpec::kGeneral: return RoundTo10(spec.anchorage[group][row][column][range], d);
    case LengthSpec::kLap: return RoundTo10(spec.lap[group][row][column][range], d);
    case LengthSpec::kBottomBar:
      if (!inSlab) return RoundTo10(spec.beamBottomAnchorage[group][row][column][range], d);
      return std::max<double>(RoundTo10(spec.slabBottomAnchorage[group][row][column][range], d),
                              spec.slabBottomLeast[group][row][column][range]);
    default: return 0;
  }
}

double HookLengthForClass(const EstimationSpec& spec, int bend, int d, int group) {
  if (d == 0 || bend < 1 || bend > 3 || !IsGroup(group)) return 0;
  const double factor = spec.hookFactor[group][bend - 1][GradeRange(spec, d, group)] * 0.01;
  return std::floor(d * factor * 0.1 + 0.5) * 10;
}

double HookLengthForAngle(const EstimationSpec& spec, int angle, int d, int group) {
  return HookLengthForClass(spec, angle == 90 ? 1 : angle == 135 ? 2 : angle == 180 ? 3 : 0, d, group);
}

int DiameterToSizeIndex(int diameter) {
  const auto at = std::find(std::begin(kNominalDiameters), std::end(kNominalDiameters), diameter);
  return at == std::end(kNominalDiameters) ? 0 : static_cast<int>(at - std::begin(kNominalDiameters)) + 1;
}

int NominalDiameterOfIndex(int index) {
  return index >= 1 && index <= static_cast<int>(std::size(kNominalDiameters)) ? kNominalDiameters[index - 1] : 0;
}

int FindDiameterIndex(int d, int group, const EstimationSpec& spec) {
  if (d == 0 || !IsGroup(group)) return 0;
  const int highStrengthEnd = kHighStrengthColumn + HighStrengthBars(spec, group);
  bool tallied = false;
  for (int j = 0; j < EstimationSpec::kTallyColumns; ++j)
    if (j < kHighStrengthColumn || j >= highStrengthEnd) tallied |= Number(spec.tallyColumn[group][j].view()) == d;
  for (int j = 0; tallied && j < EstimationSpec::kDiameters; ++j)
    if (Number(spec.diameter[group][j].view()) == d) return j + 1;
  return 0;
}

int FindHighStrengthDiameterIndex(int d, int group, const EstimationSpec& spec) {
  if (d == 0 || !IsGroup(group)) return 0;
  for (int j = 0; j < HighStrengthBars(spec, group); ++j)
    if (Number(spec.tallyColumn[group][kHighStrengthColumn + j].view()) == d) return kFirstHighStrengthSize + j;
  return 0;
}
