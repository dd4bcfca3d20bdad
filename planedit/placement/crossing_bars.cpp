#include "planedit/placement/crossing_bars.h"

#include <algorithm>
#include <vector>

#include "common/files/record_files.h"

namespace plan {

namespace {

std::vector<CrossingBars> Noted(const PlanState& state) {
  platform::File file = platform::File::ReadOnly(PathOf(state.folder, kCrossingBars));
  std::vector<CrossingBars> noted(static_cast<std::size_t>(file.Size()) / sizeof(CrossingBars));
  file.Read(0, std::as_writable_bytes(std::span(noted)));
  return noted;
}

void Store(const PlanState& state, const std::vector<CrossingBars>& noted) {
  platform::Replace(PathOf(state.folder, kCrossingBars), std::as_bytes(std::span(noted)));
}

}  // namespace

CrossingBars CrossingBarsOf(const EstimationSpec& spec) {
  CrossingBars bars{};
  for (std::size_t shape = 0; shape < 3; ++shape) {
    bars[shape] = spec.wall.crossingDouble[shape][1] << 16 | spec.wall.crossingDouble[shape][0];
    bars[3 + shape] = spec.wall.crossingSingle[shape];
  }
  return bars;
}

void ReviseCrossingBars(PlanState& state) {
  const CrossingBars now = CrossingBarsOf(state.spec);
  for (const CrossingBars& then : Noted(state)) {
    if (then == now) continue;
    state.modified = true;
    for (Wall& wall : state.now.walls.Used()) {
      for (std::size_t shape = 0; shape < 3; ++shape) {
        auto& [first, second] = wall.junctionBarsDouble[shape];
        if ((second << 16 | first) == then[shape]) first = now[shape] & 0xFFFF, second = now[shape] >> 16;
        if (wall.junctionBarsSingle[shape] == then[3 + shape]) wall.junctionBarsSingle[shape] = now[3 + shape];
      }
    }
  }
}

void AddCrossingBars(const PlanState& state) {
  std::vector<CrossingBars> noted = Noted(state);
  const CrossingBars now = CrossingBarsOf(state.spec);
  if (std::ranges::find(noted, now) != noted.end()) return;
  noted.push_back(now);
  Store(state, noted);
}

void NoteCrossingBars(const PlanState& state) { Store(state, {CrossingBarsOf(state.spec)}); }

}  // namespace plan
