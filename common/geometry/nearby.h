// Finds among many things in the plan those near a place, without looking at each of them
#pragma once
#include <bit>
#include <functional>
#include <vector>

#include "common/geometry/geometry.h"

namespace takeoff {

constexpr Box kEverywhere{{-kFarthest, -kFarthest}, {kFarthest, kFarthest}};

// It points into a list, which must stay as it is. The plan is cut into lanes both ways, and each lane knows what reaches into it.
template <class Thing>
class Nearby {
 public:
  Nearby() = default;
  template <class ReachOf>  // gives the box around a thing
  Nearby(const std::vector<Thing>& things, ReachOf reachOf) : things_(things), batches_((things.size() + kBatch - 1) / kBatch) {
    for (std::size_t i = 0; i < things.size(); ++i) {
      Batch& batch = batches_[i / kBatch];
      const Box reach = batch.reach[i % kBatch] = Widened(std::invoke(reachOf, things[i]), kPlanMargin, kPlanMargin);
      const Bits bit = Bits{1} << i % kBatch;
      ForLanes(reach.low.x, reach.high.x, [&](std::size_t lane) { batch.x[lane] |= bit; });
      ForLanes(reach.low.y, reach.high.y, [&](std::size_t lane) { batch.y[lane] |= bit; });
    }
  }

  // Those that come within kPlanMargin of the place, in the order of the list: a search meets the same one first as there
  std::vector<std::reference_wrapper<const Thing>> At(const Box& place) const {
    std::vector<std::reference_wrapper<const Thing>> found;
    for (std::size_t number = 0; number < batches_.size(); ++number) {
      const Batch& batch = batches_[number];
      Bits x = 0, y = 0;
      ForLanes(place.low.x, place.high.x, [&](std::size_t lane) { x |= batch.x[lane]; });
      ForLanes(place.low.y, place.high.y, [&](std::size_t lane) { y |= batch.y[lane]; });
      for (Bits both = x & y; both != 0; both &= both - 1) {
        const auto i = static_cast<std::size_t>(std::countr_zero(both));
        if (Apart(batch.reach[i], place)) continue;
        found.reserve(kUsual);
        found.push_back(things_[number * kBatch + i]);
      }
    }
    return found;
  }
  std::vector<std::reference_wrapper<const Thing>> At(Point place) const { return At(Box{place, place}); }

 private:
  using Bits = std::uint64_t;  // one for each thing of a batch
  static constexpr std::size_t kBatch = 64, kUsual = 16;
  static constexpr int kLanes = 32;  // after them the first one comes again
  struct Batch {
    std::array<Bits, kLanes> x, y;
    std::array<Box, kBatch> reach;
  };

  template <class Visit>
  static void ForLanes(Mm low, Mm high, Visit visit) {
    constexpr Mm kWidth = 4096;
    const int first = low / kWidth, last = std::min(high / kWidth, first + kLanes - 1);
    for (int lane = first; lane <= last; ++lane) visit(static_cast<std::size_t>(lane) % kLanes);
  }

  std::span<const Thing> things_;
  std::vector<Batch> batches_;
};

}  // namespace takeoff
