#include "common/buildout/buildout_bars.h"

#include "common/rules/lengths.h"

namespace takeoff {

BuiltOutSides::BuiltOutSides(const std::array<Mm, 4>& built, Mm width, Mm height) : thickness(built), length{height, width, height, width} {
  for (std::size_t i = 0; i < 4; ++i) {
    if (thickness[i] < kLeastForBars) thickness[i] = 0;
    if (thickness[i] == 0) continue;
    ++count;
    lengths += length[i];
    twice += 2 * thickness[i];
  }
  opposite = count == 2 && (thickness[0] != 0) == (thickness[2] != 0);
  for (std::size_t i = 0; i < 4; ++i) {
    const Mm next = thickness[(i + 1) % 4];
    if (thickness[i] != 0 && next != 0) corners += thickness[i] + next;
  }
}

Mm BuildoutAnchorageLength(const EstimationSpec& spec, int diameter, int strength) {
  return static_cast<Mm>(AnchorageLengthForSymbol(spec, LengthSpec::kGeneral, {diameter, strength}));
}

Mm BuildoutLapLength(const EstimationSpec& spec, int diameter, int strength) {
  return static_cast<Mm>(AnchorageLengthForSymbol(spec, LengthSpec::kLap, {diameter, strength}));
}

int BuildoutHoopSize(const BarWord& hoops) {
  const int diameter = hoops.bars.Diameter();
  return hoops.group < 5 ? diameter : diameter > 13 ? 16 : 13;
}

}  // namespace takeoff
