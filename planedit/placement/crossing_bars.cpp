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

void ReviseCrossingBars(PlanState& state) {
  const CrossingBars& now = state.spec.wall.crossing;
  for (const CrossingBars& then : Noted(state)) {
    if (then == now) continue;
    state.modified = true;
    for (Wall& wall : state.now.walls.Used()) {
      for (std::size_t shape = 0; shape < 3; ++shape) {
        auto& doubled = wall.crossing.doubled[shape];
        if (std::ranges::equal(doubled, then.doubled[shape])) std::ranges::copy(now.doubled[shape], doubled);
        if (wall.crossing.single[shape] == then.single[shape]) wall.crossing.single[shape] = now.single[shape];
      }
    }
  }
}

void AddCrossingBars(const PlanState& state) {
  std::vector<CrossingBars> noted = Noted(state);
  if (std::ranges::find(noted, state.spec.wall.crossing) != noted.end()) return;
  noted.push_back(state.spec.wall.crossing);
  Store(state, noted);
}

void NoteCrossingBars(const PlanState& state) { Store(state, {state.spec.wall.crossing}); }

}  // namespace plan
