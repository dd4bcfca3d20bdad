#include "common/members/bar_sizes.h"

#include <cstdlib>

#include "common/rules/lengths.h"

namespace takeoff {

int NextLargerSize(int diameter) {
  const int size = DiameterToSizeIndex(diameter);
  return size == 0 ? 0 : NominalDiameterOfIndex(size + 1);
}

int NextSmallerSize(int diameter) {
  const int size = DiameterToSizeIndex(diameter);
  return NominalDiameterOfIndex(std::max(size - 1, 1));
}

int BuildoutMainBarSize(const EstimationSpec& spec, BuildoutBars of, int mainBarDiameter) {
  constexpr int kProductsBesideLargest = 5;
  const int setting = spec.buildoutBar[static_cast<int>(of)];
  if (setting == EstimationSpec::kOneSizeDown) return NextSmallerSize(mainBarDiameter);
  if (setting == EstimationSpec::kSameSize) return mainBarDiameter;
  const int size = setting - EstimationSpec::kFirstFixedSize + 1, chosen = NominalDiameterOfIndex(size);
  if (chosen == 0) return NominalDiameterOfIndex(1);
  return size == EstimationSpec::kDiameters && spec.highStrengthCount[0] > kProductsBesideLargest ? NextSmallerSize(chosen) : chosen;
}

static HoopShape ShapeAt(int position, bool countsPieces) {
  switch (position) {
    case 48:
    case 51:
    case 52: return {position, 1, countsPieces};
    case 99:
    case 100: return {position, 2, countsPieces};
    default: return {position, 0, countsPieces};
  }
}

HoopShape ColumnHoop(int kind) {
  constexpr int kPositions[] = {0, 32, 16, 17, 18, 46, 53, 54, 55, 56, 45, 47, 25, 37, 35, 34, 33, 36, 51, 52, 99};
  return kind < 1 || kind > 20 ? HoopShape{} : ShapeAt(kPositions[kind], kind == 20);
}

HoopShape Stirrup(int kind) {
  constexpr int kPositions[] = {0, 32, 16, 17, 18, 25, 100, 107, 108, 109, 110};
  return kind < 1 || kind > 10 ? HoopShape{} : ShapeAt(kPositions[kind], kind == 6);
}

BendLimit BendLimitOf(const EstimationSpec& spec, BendRules::Case of) {
  return {spec.bend.slope[of], spec.bend.deduction[of], spec.bend.step[of]};
}

bool BarRunsOn(BendLimit limit, Mm jointWidth, Mm step) {
  step = std::abs(step);
  if (step == 0) return true;
  return (limit.step != 0 && step <= limit.step) || (limit.slope != 0 && jointWidth - limit.deduction >= std::int64_t{limit.slope} * step);
}

double ShareOfSupport(int type, Mm width, double otherwise) {
  switch (type) {
    case rule::kFromInnerFace: return 0;
    case rule::kFromOuterFace: return width;
    case rule::kFromHalf: return width * 0.5;
    default: return width * otherwise;
  }
}

}  // namespace takeoff
