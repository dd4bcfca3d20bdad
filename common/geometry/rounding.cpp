#include "common/geometry/rounding.h"

#include <cmath>

namespace takeoff {
namespace {

constexpr double kHalf = 0.50000000001;

}  // namespace

Mm RoundHalfUp(double x) {
  return static_cast<Mm>(std::clamp(std::floor(x + kHalf), -1.0 * kFarthest, 1.0 * kFarthest));  // a NaN never gets here: no 0 divisor
}

Mm RoundToTens(double mm) { return RoundHalfUp(mm * 0.1) * 10; }
double RoundToHundredths(double x) { return std::floor(x * 100 + kHalf) * 0.01; }
double RoundToThousandths(double x) { return std::floor(x * 1000 + kHalf) * 0.001; }
Mm HalfOf(Mm width) { return RoundToTens(width * 0.5); }

}  // namespace takeoff
