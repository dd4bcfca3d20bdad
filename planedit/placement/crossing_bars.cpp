#include "planedit/placement/crossing_bars.h"

#include "common/files/record_files.h"

namespace plan {

CrossingBars CrossingBarsOf(const EstimationSpec& spec) {
  CrossingBars bars{};
  for (std::size_t shape = 0; shape < 3; ++shape) {
    bars[shape] = spec.wall.crossingDouble[shape][1] << 16 | spec.wall.crossingDouble[shape][0];
    bars[3 + shape] = spec.wall.crossingSingle[shape];
  }
  return bars;
}

void ReviseCrossingBars(PlanState& state) {
  CrossingBars then{};
  const CrossingBars now = CrossingBarsOf(state.spec);
  if (platform::File::ReadOnly(PathOf(state.folder, kCrossingBars)).Read(0, BytesOf(then)) != sizeof then || then == now) return;
  state.modified = true;
  for (Wall& wall : state.now.walls.Used()) {
    for (std::size_t shape = 0; shape < 3; ++shape) {
      auto& [first, second] = wall.junctionBarsDouble[shape];
      if ((second << 16 | first) == then[shape]) first = now[shape] & 0xFFFF, second = now[shape] >> 16;
      if (wall.junctionBarsSingle[shape] == then[3 + shape]) wall.junctionBarsSingle[shape] = now[3 + shape];
    }
  }
}

void NoteCrossingBars(const PlanState& state) {
  const CrossingBars now = CrossingBarsOf(state.spec);
  platform::Replace(PathOf(state.folder, kCrossingBars), std::as_bytes(std::span(now)));
}

}  // namespace plan
