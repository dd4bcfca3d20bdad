#include "planedit/placement/change_members.h"

#include <cmath>

#include "plan/bodies/bodies.h"
#include "plan/bodies/member_area.h"
#include "plan/bodies/search.h"
#include "plan/walls/wall_record.h"

namespace plan {
void SetLevels(PlanState& state, Cad_Sub& engine, int kinds, Box area, Mm level) {
  const auto set = [&](auto& members, KindMask mask) {
    if (!(kinds & mask)) return;
    for (auto& member : members.Used()) {
      if (SectionWord(member) != 0 && InRect(state, area, member)) member.level = ToUnits(level);
    }
    state.modified = true;
  };
  engine.Refitted(GroundIn(state, kinds, area), kinds, [&] {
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

int WallPartAtMarker(PlanState& state, Cad_Sub& engine, int wall) {
  const Wall& whole = state.now.walls[wall - 1];
  if (ShapeOf(whole) == MemberShape::Arc) return wall;
  const Segment axis = state.section.line = LineOf(whole.axis);
  const AxisFrame frame(axis);
  engine.DivideWalls(axis);
  const auto holdsMarker = [&](const Wall& part) {
    const auto [from, to] = LineOf(part.axis);
    const Mm at = frame.To(state.marker).x;
    return StandsOn(state.now.walls, part, axis) && frame.To(from).x <= at && at < frame.To(to).x;
  };
  const auto part = std::ranges::find_if(state.now.walls.Used(), holdsMarker);
  return part == state.now.walls.Used().end() ? wall : state.now.walls.SlotOf(*part) + 1;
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
