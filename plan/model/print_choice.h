// What the estimator has chosen for a printed plan
#pragma once
#include <array>

#include "common/records/settings.h"

namespace plan {

struct PrintChoice {
  enum Mode { Plan = 1, DetailNumbers = 2, Elevation = 5 };
  int mode = Plan;
  std::array<bool, 6> kinds{};  // by member kind; with detail numbers these carry them
  bool thickLines = false;
  int dimensions = 0, formulaLists = 0;  // by member kind: 1, 2, 4, 8, 16, 32
  Date listDate{};                       // era year, month, day; 0: blank
};

}  // namespace plan
