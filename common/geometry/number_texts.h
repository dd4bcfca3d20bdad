// Lengths and areas as the formulas show them
#pragma once
#include <string>

namespace takeoff {

std::string FormatHundredths(double x);     // without sign and fraction: 1234 is "12.34"
std::string FormatThousandths(double x);    // millimetres as metres: 450 is "0.450"
int TrimTrailingBlanks(std::string& text);  // how many there were

}  // namespace takeoff
