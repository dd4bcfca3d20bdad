#include "takeoffcalc/engine/openings.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace engine {

namespace {

constexpr int kCurvedWall = 6, kFittings = 300;

bool Continues(const FittingTable& fittings, int row) { return row < kFittings && fittings.shape[row] == -1; }

}  // namespace

Opening OpeningOf(const WallPlacementRecord& wall, int n) {
  const auto value = [&](int attribute) { return static_cast<int>(wall.opening[attribute][n % 5][n / 5]); };
  const auto number = [&](int attribute) { return static_cast<int>(static_cast<std::int16_t>(value(attribute))); };
  return {number(0), value(1), number(2), value(3), number(4), number(5), number(6), number(7)};
}

OpeningParts PartsOf(const Opening& opening, const FittingTable& fittings, int registered, const Jambs& jambs) {
  using enum OpeningShape;
  const auto [width, height] = std::pair(opening.width, opening.height);
  const int fitting = std::abs(opening.fitting), further = fitting;  // row of its first low part, counted from 0
  const int shape = fitting >= 1 && fitting <= std::min(registered, kFittings) ? static_cast<int>(fittings.shape[fitting - 1]) : 1;
  if (shape == 2) return {Circle, {width, width}, {}, {}};

  if ((shape == 3 || shape == 4) && Continues(fittings, further)) {
    const Mm tall = fittings.width[further] + jambs.widest, low = width - tall, lowHeight = fittings.height[further];
    if ((shape == 3) == (opening.fitting > 0)) return {TallStart, {jambs.start + tall, height}, {}, {jambs.end + low, lowHeight}};
    return {TallEnd, {jambs.end + tall, height}, {jambs.start + low, lowHeight}, {}};
  }
  if (shape == 5 && Continues(fittings, further) && Continues(fittings, further + 1)) {
    OpeningParts::Part start = {fittings.width[further], fittings.height[further]};
    OpeningParts::Part end = {fittings.width[further + 1], fittings.height[further + 1]};
    if (opening.fitting < 0) std::swap(start, end);
    const Mm middle = width - start.width - end.width + 2 * jambs.widest;
    start.width += jambs.start - jambs.widest;
    end.width += jambs.end - jambs.widest;
    return {TallMiddle, {middle, height}, start, end};
  }
  return {Rectangle, {jambs.start + width + jambs.end, height}, {}, {}};
}

}  // namespace engine
