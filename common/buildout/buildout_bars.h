// What the bars in the build-outs of several kinds of members have in common
#pragma once
#include <array>

#include "common/geometry/rounding.h"
#include "common/records/members.h"
#include "common/records/spec.h"

namespace takeoff {

constexpr Mm kLeastForBars = 70;  // a thinner build-out has none

struct BuiltOutSides {  // with bars, of a rectangular section: 0 left, 1 above, 2 right, 3 below
  BuiltOutSides(const std::array<Mm, 4>& thickness, Mm width, Mm height);
  std::array<Mm, 4> thickness, length;
  int count = 0;
  Mm lengths = 0, twice = 0, corners = 0;  // of the sides; of their thickness; beyond the corners where two of them meet
  bool opposite;                           // two that face each other
};

Mm BuildoutAnchorageLength(const EstimationSpec& spec, int diameter, int strength);  // the general one, without a hook
Mm BuildoutLapLength(const EstimationSpec& spec, int diameter, int strength);
int BuildoutHoopSize(const BarWord& hoops);  // a product bar is replaced by a common one

}  // namespace takeoff
