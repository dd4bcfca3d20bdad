// From a placed member to the lines of its build-out: the one way, for the take-off and for the editor
#pragma once
#include "common/buildout/beam_buildout.h"
#include "common/buildout/column_buildout.h"
#include "common/buildout/slab_buildout.h"
#include "common/buildout/wall_buildout.h"
#include "common/records/key_plan.h"

namespace takeoff {

bool IsBuiltOut(const ColumnPlacementRecord& column);
bool IsBuiltOut(const BeamPlacementRecord& beam);  // or has bars for a joint with a slab on the ground
bool IsBuiltOut(const SlabPlacementRecord& slab);  // has openings or voids
bool IsBuiltOut(const WallPlacementRecord& wall);

// By it the lists call a member "間柱", "ｘ梁", "片持ち", "腰壁"; 0: they say nothing
int KindCodeOf(const PlacedColumn& column);
int KindCodeOf(const PlacedBeam& beam);
int KindCodeOf(const PlacedSlab& slab);
int KindCodeOf(const PlacedWall& wall);

// Its own, else that of the storey, or of the foundation to which it belongs. Storey 0 is the foundation storey.
int ConcreteKindOf(const KeyPlan& building, int storey, const PlacedBeam& beam);
int ConcreteKindOf(const KeyPlan& building, int storey, const PlacedSlab& slab);

struct StoreyBuildouts {
  const KeyPlan& building;
  const EstimationSpec& spec;
  int storey;  // 0: the foundation storey
  const StoreyMembers& members;

  ColumnBuildout Of(const PlacedColumn& column, const ColumnHeights& heights) const;
  BeamBuildout Of(const PlacedBeam& beam) const;
  SlabBuildout Of(const PlacedSlab& slab) const;
  WallBuildout Of(const PlacedWall& wall, const FittingTable& fittings) const;

  BuildoutSheet LinesOf(const PlacedColumn& column, const ColumnHeights& heights) const;
  BuildoutSheet LinesOf(const PlacedBeam& beam) const;
  BuildoutSheet LinesOf(const PlacedSlab& slab) const;
  BuildoutSheet LinesOf(const PlacedWall& wall, const FittingTable& fittings) const;
};

}  // namespace takeoff
