#include "planedit/placement/change_members.h"

#include <cmath>

#include "common/geometry/nearby.h"
#include "plan/engine/member_area.h"
#include "plan/engine/search.h"
#include "plan/engine/sorts.h"

namespace plan {
namespace {

Box AreaOf(const PlanState& state, MemberKind kind, const std::vector<int>& numbers, std::vector<Point> covered = {}) {
  for (const int number : numbers) {
    const std::vector<Point> area = MemberArea(state.now, kind, number - 1);
    covered.insert(covered.end(), area.begin(), area.end());
  }
  return BoxOf(covered);
}

Box WithItsMembers(const PlanState& state, int kinds, Box region) {  // they may reach far beyond it
  Box area = region;
  for (const MemberKind kind : kMemberKinds) {
    if (kinds & MaskOf(kind)) area = AreaOf(state, kind, MembersInRect(state, kind, region), {area.low, area.high});
  }
  return area;
}

}  // namespace

void ClearMembers(const PlanState& state, Cad_Sub& engine, int kinds, std::optional<Box> area) {
  static constexpr struct {
    KindMask mask;
    void (Cad_Sub::*clear)(std::optional<Box>);
  } kClears[] = {
      {kColumns, &Cad_Sub::ClearColumns},
      {kBeams, &Cad_Sub::ClearBeams},
      {kSlabs, &Cad_Sub::ClearSlabs},
      {kIsolatedFootings, &Cad_Sub::ClearIsolatedFootings},
      {kContinuousFootings, &Cad_Sub::ClearContinuousFootings},
      {kWalls, &Cad_Sub::ClearWalls},
  };
  engine.Refitted(area ? WithItsMembers(state, kinds, *area) : takeoff::kEverywhere, kinds, [&] {
    for (const auto& [mask, clear] : kClears) {
      if (kinds & mask) (engine.*clear)(area);
    }
  });
}

void SetLevels(PlanState& state, Cad_Sub& engine, int kinds, Box area, Mm level) {
  const auto set = [&](auto& members, KindMask mask) {
    if (!(kinds & mask)) return;
    for (auto& member : members.Used()) {
      if (SectionWord(member) != 0 && InRect(state, area, member)) member.level = ToUnits(level);
    }
    state.modified = true;
  };
  engine.Refitted(WithItsMembers(state, kinds, area), kinds, [&] {
    set(state.now.beams, kBeams);
    set(state.now.slabs, kSlabs);
    set(state.now.isolatedFootings, kIsolatedFootings);
    set(state.now.continuousFootings, kContinuousFootings);
  });
}

void FlipDummy(PlanState& state, MemberKind kind, int member) {
  const auto flip = [](auto& row) { row.dummy = !row.dummy; };
  StoreyTables& storey = state.now;
  const int slot = member - 1;
  state.modified = true;
  switch (kind) {
    case MemberKind::Column: return flip(storey.columns[slot]);
    case MemberKind::Beam: return flip(storey.beams[slot]);
    case MemberKind::Slab: return flip(storey.slabs[slot]);
    case MemberKind::IsolatedFooting: return flip(storey.isolatedFootings[slot]);
    case MemberKind::ContinuousFooting: return flip(storey.continuousFootings[slot]);
    case MemberKind::Wall: return flip(storey.walls[slot]);
    case MemberKind::None: return;
  }
}

void DeleteMembers(PlanState& state, Cad_Sub& engine, MemberKind kind, std::vector<int> numbers) {
  engine.Refitted(AreaOf(state, kind, numbers), MaskOf(kind), [&] {
    for (; !numbers.empty(); numbers.pop_back()) engine.DeleteMember(kind, numbers.back() - 1);
    if (kind == MemberKind::Beam) SortBeams(state.now);
  });
}

void ExtendBeams(PlanState& state) {
  constexpr double kHalfTenth = 0.05, kWhole = 10000;
  const int rate = state.placement.beam.extensionRate;
  const double rise = state.placement.extensionHeight / 10.0;
  for (const int number : state.range.members) {
    Beam& beam = state.now.beams[number - 1];
    const double length = std::trunc(SegmentLength(LineOf(beam.axis)));
    beam.extensionRate =
        rate == 0 && rise != 0 && length > 0 ? RoundHalfUp((std::hypot(length, rise) + kHalfTenth) / length * kWhole) : rate;
    state.modified = true;
  }
}

}  // namespace plan
