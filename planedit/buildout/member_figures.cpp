#include "planedit/buildout/member_figures.h"

namespace plan {

using namespace takeoff;

namespace {

template <class Placed>
const Placed* AtSlot(const std::vector<Placed>& members, int slot) {
  const auto found = std::ranges::lower_bound(members, slot, {}, &Placed::place);
  return found != members.end() && found->place == slot ? &*found : nullptr;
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
  return placed ? takeoff::ExtentOf(*placed, storeys_.now.beams) : SlabExtent();
}

int StoreyFigures::BeamBeyond(const Beam& beam, std::size_t end) const {
  const PlacedBeam* placed = Find(beam);
  const PlacedBeam* next = placed ? MeetingAt(*placed, end, storeys_.now, state_.spec).next : nullptr;
  return next ? next->place + 1 : 0;
}

}  // namespace plan
