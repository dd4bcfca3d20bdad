// How the lists name a bar and its size, and draw its shape
#pragma once
#include <string>
#include <string_view>

#include "common/records/spec.h"

namespace takeoff {

// All are empty for a number that has no meaning
std::string_view ArrangementName(int arrangement);                      // 1 to 57: "上端筋"
std::string BarShape(int shape);                                        // 1 to 126: a picture of three characters
std::string SizeName(const EstimationSpec& spec, int group, int size);  // 1 to 12: " D22"; high-strength, 21 to 28: " U12"

}  // namespace takeoff
