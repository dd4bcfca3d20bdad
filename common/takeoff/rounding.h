// Units and the rounding of quantities
#pragma once
#include <cstdint>

namespace takeoff {

using Mm = std::int32_t;    // whole millimetres
using Unit = std::int32_t;  // plan coordinates and levels: 5 mm.  mm = 5 * unit
constexpr Mm ToMm(Unit u) { return 5 * u; }
double RoundToHundredths(double x);  // floor(x*100 + 0.50000000001) * 0.01
double RoundToThousandths(double x);
Mm RoundHalfUp(double x);       // floor(x + 0.50000000001)
Mm RoundToTens(double mm);      // floor(mm*0.1 + 0.50000000001) * 10
constexpr double kPi = 3.1416;  // everywhere, also in angle conversions

}  // namespace takeoff
