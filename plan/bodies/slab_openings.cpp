#include "plan/bodies/slab_openings.h"

#include "common/buildout/slab_openings.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/column_height.h"

namespace plan {

using namespace takeoff;

namespace {

SlabExtent ExtentIn(const StoreyTables& storey, const Slab& slab, const SlabSectionRecord& section) {
  const PlacedSlab placed = Place(slab, section, 0);
  return ExtentOf(placed, ShapeOf(slab) == MemberShape::Arc ? MembersOf(storey).beams : std::vector<PlacedBeam>());
}

}  // namespace

bool VoidsFill(const StoreyTables& storey, const Slab& slab) {
  const SlabSectionRecord* section = storey.sections.Of(slab);
  const SlabOpenings voids = SlabOpenings::Of(slab);
  SlabOpenings laid = voids;
  if (section) laid.LayVoids(ExtentIn(storey, slab, *section));
  return laid.length == voids.length && laid.count == voids.count;
}

void FitVoids(const StoreyTables& storey, const Slab& before, Slab& slab) {
  SlabOpenings voids = SlabOpenings::Of(slab);
  const SlabSectionRecord* section = storey.sections.Of(slab);
  if (!voids.voids || !section) return;
  const bool full = VoidsFill(storey, before);
  SlabOpenings laid = voids;
  laid.LayVoids(ExtentIn(storey, slab, *section));
  voids.length = full ? laid.length : std::min(voids.length, laid.length);
  voids.count = full ? laid.count : std::min(voids.count, laid.count);
  voids.StoreIn(slab);
}

const char* FaultOfOpenings(const StoreyTables& storey, const Slab& slab) {
  const SlabSectionRecord* section = storey.sections.Of(slab);
  if (!section || !IsBuiltOut(slab)) return nullptr;
  const SlabBuildout buildout = BuildoutOf(Place(slab, *section, 0), {});
  if (FitsSlab(buildout, ExtentIn(storey, slab, *section))) return nullptr;
  return buildout.kind < SlabOpeningKind::RectangularVoid ? "開口部の面積が大きすぎます！" : "ボイドの径が大きすぎます！";
}

}  // namespace plan
