#include "planedit/placement/walls_above.h"

#include "common/geometry/nearby.h"
#include "plan/engine/cad_sub.h"
#include "plan/bodies/member_area.h"

namespace plan {
namespace {

// The ground of all that stands in the one, but not in the other
void AddChanged(const StoreyTables& one, const StoreyTables& other, std::vector<Point>& ground) {
  const auto add = [&](const auto& members, const auto& others, auto record) {
    const auto alike = [](const decltype(record)& a, const decltype(record)& b) { return std::memcmp(&a, &b, sizeof a) == 0; };
    for (const auto& member : members.Used()) {
      const int slot = members.SlotOf(member);
      const auto isThis = [&](const auto& stands) { return alike(member, stands); };
      if (SectionWord(member) == 0 || (slot < others.used && isThis(others[slot])) || std::ranges::any_of(others.Used(), isThis)) continue;
      const std::vector<Point> corners = MemberArea(one, member.kKind, slot);
      ground.insert(ground.end(), corners.begin(), corners.end());
    }
  };
  add(one.beams, other.beams, BeamPlacementRecord{});
  add(one.slabs, other.slabs, SlabPlacementRecord{});
  add(one.continuousFootings, other.continuousFootings, ContinuousFootingPlacementRecord{});
}

}  // namespace

bool WallsAbove::Fit(const PlanState& state, StoreyFiles& files, BuildoutFiles& lines) {
  const int above = state.currentStorey + 1;
  const bool lent = state.keyPlan.earthwork != 0;  // the footings of other layers lie in this one for a while
  if (!files.IsOpen() || lent || above > Storeys(state.keyPlan)) return true;
  StoreyTables before;
  if (!files.ReadMembers(state, state.currentStorey, before)) return false;
  std::vector<Point> ground;
  AddChanged(before, state.now, ground);
  AddChanged(state.now, before, ground);
  if (ground.empty()) return true;

  auto changed = std::make_unique<PlanState>(state);
  if (!files.ReadWhole(state, above, changed->now)) return false;
  if (changed->now.walls.used == 0) return true;
  changed->currentStorey = above;
  changed->below = state.now;
  Cad_Sub(*changed, *this, lines).FitWalls(BoxOf(ground));
  storey = std::move(changed);
  return true;
}

}  // namespace plan
