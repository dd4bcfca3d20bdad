#include "common/tally/stock_lengths.h"

#include <cmath>
#include <cstdlib>

#include "common/rules/lengths.h"

int LongBarColumn(const TakeoffOptions& options) {
  const int rule = options.word[TakeoffOptions::StockLengths];
  return rule > 100 && rule <= 112 ? rule - 100 : 0;
}

std::optional<int> LossRateOf(const EstimationSpec& spec, int group, int diameter, int longBarColumn) {
  if (longBarColumn != 0 && diameter + 1 >= longBarColumn) return {};
  return spec.lossRate[group][diameter];
}

double BuildoutBarMetres(const BuildoutLineRecord& line, int longBarColumn) {
  constexpr int kHighStrength = 20, kMainBars = 1, kWebBars = 4, kVerticalBars = 6, kHorizontalBars = 7;
  const double total = line.totalLength;
  const int size = line.barSize, bars = static_cast<std::int16_t>(line.bars), places = line.places, kind = line.barKind;
  if (longBarColumn == 0 || size < longBarColumn || size >= kHighStrength || places == 0) return total;
  const bool eachFromStock = kind == kMainBars || kind == kWebBars || kind == kVerticalBars || kind == kHorizontalBars;
  const double metres =
      eachFromStock ? RoundUpToHalf(std::abs(line.lengthPerBar)) * std::abs(bars) * std::abs(places) : RoundUpToHalf(std::abs(total));
  return std::copysign(metres, total);
}
