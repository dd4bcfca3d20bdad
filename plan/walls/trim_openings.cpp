#include "plan/walls/trim_openings.h"

#include "common/core/number.h"

namespace plan {
namespace {

bool EndsBefore(const WallOpening& one, const WallOpening& other) { return one.NearEdge() + one.width <= other.NearEdge(); }

bool Overlap(const WallOpening& one, const WallOpening& other) {
  return !EndsBefore(one, other) && !EndsBefore(other, one) && one.y < other.y + other.height && other.y < one.y + one.height;
}

}  // namespace

// From the far end on each moves into the wall, and before those that had to move as well. None is laid over another.
void TrimOpenings(PlanState& state, int number, Mm length, Mm height) {
  if (number < 1 || number > state.now.walls.used) return;
  state.modified = true;
  Wall& wall = state.now.walls[number - 1];
  std::vector<int> order;
  for (int n = 0; n < OpeningsOf(wall); ++n) order.push_back(n);
  std::ranges::stable_sort(order, std::greater<>(), [&](int n) { return OpeningAt(wall, n).NearEdge(); });

  struct Placed {
    WallOpening entered, now;
  };
  std::vector<Placed> placed;
  for (const int n : order) {
    const WallOpening entered = OpeningAt(wall, n);
    WallOpening opening = entered;
    opening.MoveNearEdgeTo(std::min(opening.NearEdge(), length - opening.width));
    opening.y = std::min(opening.y, height - opening.height);
    for (const Placed& other : placed) {
      if (Overlap(opening, other.now) && EndsBefore(entered, other.entered)) opening.MoveNearEdgeTo(other.now.NearEdge() - opening.width);
    }
    const auto coversNow = [&](const Placed& other) { return Overlap(opening, other.now) && !Overlap(entered, other.entered); };
    if (opening.width > length || opening.height > height || opening.NearEdge() < std::min(entered.NearEdge(), 0) ||
        std::ranges::any_of(placed, coversNow)) {
      opening = {};
      wall.supplement.openingExtra[0][n] = wall.supplement.openingExtra[1][n] = 0;
    } else if (opening.width != 0) {
      placed.push_back({entered, opening});
    }
    SetOpening(wall, n, opening);
  }
}

void AddLostOpenings(const PlanState& state, const Wall& before, const Wall& now, LostOpenings& lost) {
  const auto* section = state.now.sections.Of(now);
  for (int n = 0; section && n < OpeningsOf(before); ++n) {
    const WallOpening opening = OpeningAt(before, n);
    if (opening.width == 0 || OpeningAt(now, n).width != 0) continue;
    const int row = std::abs(opening.fitting) - 1;
    const std::string fitting(row >= 0 && row < std::ssize(state.fittings.name) ? state.fittings.name[row].view() : "");
    lost.insert(std::string(section->name.view()) + " の " + (fitting.empty() ? Format("%d×%d", opening.width, opening.height) : fitting));
  }
}

std::string TextOfLostOpenings(const PlanState& state, const LostOpenings& lost) {
  std::string text =
      std::string(state.keyPlan.storeyName[state.currentStorey].view()) + " で、壁に収まらなくなった開口を削除しました。\n\n";
  for (const std::string& opening : lost) text += opening + "\n";
  return text + "\n壁と建具の寸法を確かめて、開口を入力し直して下さい。";
}

}  // namespace plan
