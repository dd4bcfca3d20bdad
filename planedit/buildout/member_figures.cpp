#include "planedit/buildout/member_figures.h"

#include "common/members/slab_sizes.h"

namespace plan {
namespace {

template <class Placed>
const Placed* AtSlot(const std::vector<Placed>& members, int slot) {
  const auto found = std::ranges::lower_bound(members, slot, {}, &Placed::place);
  return found != members.end() && found->place == slot ? &*found : nullptr;
}

SlabExtent ExtentOfArc(const PlacedSlab& slab, const StoreyMembers& storey) {
  const ArcSlab arc = MeasureArc(slab, ArcCarriersOf(slab, storey.beams));
  const Mm across = arc.chord > 0 ? RoundHalfUp(arc.Area() / arc.chord * 1e6) : 0;
  const bool chordAlongY = slab.corners[0].x == slab.corners[1].x;
  return {chordAlongY ? across : arc.chord, chordAlongY ? arc.chord : across, arc.Area()};
}

}  // namespace

StoreyFigures::StoreyFigures(const PlanState& state)
    : state_(state), storeys_(state), buildouts_{state.keyPlan, state.spec, state.currentStorey, storeys_.now} {}

const PlacedColumn* StoreyFigures::Find(const Column& column) const {
  return AtSlot(storeys_.now.columns, state_.now.columns.SlotOf(column));
}
const PlacedBeam* StoreyFigures::Find(const Beam& beam) const { return AtSlot(storeys_.now.beams, state_.now.beams.SlotOf(beam)); }
const PlacedSlab* StoreyFigures::Find(const Slab& slab) const { return AtSlot(storeys_.now.slabs, state_.now.slabs.SlotOf(slab)); }
const PlacedWall* StoreyFigures::Find(const Wall& wall) const { return AtSlot(storeys_.now.walls, state_.now.walls.SlotOf(wall)); }

ColumnBuildout StoreyFigures::Of(const Column& column) const {
  const PlacedColumn* placed = Find(column);
  return placed ? buildouts_.Of(*placed, storeys_.Measure(*placed)) : ColumnBuildout();
}

BeamBuildout StoreyFigures::Of(const Beam& beam) const {
  const PlacedBeam* placed = Find(beam);
  return placed ? buildouts_.Of(*placed) : BeamBuildout();
}

SlabBuildout StoreyFigures::Of(const Slab& slab) const {
  const PlacedSlab* placed = Find(slab);
  return placed ? buildouts_.Of(*placed) : SlabBuildout();
}

WallBuildout StoreyFigures::Of(const Wall& wall) const {
  const PlacedWall* placed = Find(wall);
  return placed ? buildouts_.Of(*placed, state_.fittings) : WallBuildout();
}

BuildoutSheet StoreyFigures::LinesOf(const Column& column) const {
  const PlacedColumn* placed = Find(column);
  return placed ? buildouts_.LinesOf(*placed, storeys_.Measure(*placed)) : BuildoutSheet();
}

BuildoutSheet StoreyFigures::LinesOf(const Beam& beam) const {
  const PlacedBeam* placed = Find(beam);
  return placed ? buildouts_.LinesOf(*placed) : BuildoutSheet();
}

BuildoutSheet StoreyFigures::LinesOf(const Slab& slab) const {
  const PlacedSlab* placed = Find(slab);
  return placed ? buildouts_.LinesOf(*placed) : BuildoutSheet();
}

BuildoutSheet StoreyFigures::LinesOf(const Wall& wall) const {
  const PlacedWall* placed = Find(wall);
  return placed ? buildouts_.LinesOf(*placed, state_.fittings) : BuildoutSheet();
}

SlabExtent StoreyFigures::ExtentOf(const Slab& slab) const {
  const PlacedSlab* placed = Find(slab);
  if (!placed) return {};
  if (placed->shape == kArc) return ExtentOfArc(*placed, storeys_.now);
  const Box box = BoxOf(placed->corners);
  if (placed->shape == kRectangle) return {box.Width(), box.Depth(), box.Width() * 1e-6 * box.Depth()};
  const auto [base, sides] = TrapezoidOf(placed->corners);
  const auto [shorter, longer] = std::minmax({base, (sides[0] + sides[1]) / 2});
  const bool wide = box.Depth() < box.Width();
  return {wide ? longer : shorter, wide ? shorter : longer, RoundHalfUp((sides[0] + sides[1]) * 0.5e-4 * base) / 100.0};
}

int StoreyFigures::BeamBeyond(const Beam& beam, std::size_t end) const {
  const PlacedBeam* placed = Find(beam);
  const PlacedBeam* next = placed ? MeetingAt(*placed, end, storeys_.now, state_.spec).next : nullptr;
  return next ? next->place + 1 : 0;
}

}  // namespace plan
