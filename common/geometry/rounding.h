// Units and the rounding of quantities
#pragma once
#include <algorithm>
#include <cstdint>

namespace takeoff {

using Mm = std::int32_t;    // whole millimetres
using Unit = std::int32_t;  // plan coordinates and levels: 5 mm

constexpr Mm kPlanUnit = 5;            // by so much a stored point may be rounded
constexpr Mm kFarthest = 100'000'000;  // no building reaches so far; a damaged record may, and must not overflow
constexpr Mm WithinReach(std::int64_t mm) { return static_cast<Mm>(std::clamp<std::int64_t>(mm, -kFarthest, kFarthest)); }
constexpr Mm ToMm(Unit u) { return WithinReach(std::int64_t{u} * kPlanUnit); }

Mm RoundHalfUp(double x);            // the suite rounds half up with a bias of 1e-11, everywhere
Mm RoundToTens(double mm);           // to tens of millimetres
double RoundToHundredths(double x);  // m3, m2 and metres of a row
double RoundToThousandths(double x);
Mm HalfOf(Mm width);  // rounded to tens of millimetres: half a support

constexpr double kPi = 3.1416;  // everywhere, also in angle conversions

}  // namespace takeoff
