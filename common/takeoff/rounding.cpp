#include "common/takeoff/rounding.h"

#include <cmath>

namespace takeoff {

namespace {

constexpr double kHalf = 0.50000000001;  // products of lengths miss an exact half by a hair

}  // namespace

double RoundToHundredths(double x) { return std::floor(x * 100 + kHalf) * 0.01; }
double RoundToThousandths(double x) { return std::floor(x * 1000 + kHalf) * 0.001; }
Mm RoundHalfUp(double x) { return static_cast<Mm>(std::floor(x + kHalf)); }
Mm RoundToTens(double mm) { return static_cast<Mm>(std::floor(mm * 0.1 + kHalf)) * 10; }

}  // namespace takeoff
