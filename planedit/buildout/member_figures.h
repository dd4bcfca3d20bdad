// What the take-off knows of the members of the storey in the editor, and the lines that it would give them
#pragma once
#include <variant>

#include "common/buildout/slab_openings.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/engine/column_height.h"

namespace plan {

using MemberFigures = std::variant<ColumnBuildout, BeamBuildout, SlabBuildout, WallBuildout>;

// It reads the build-out words of the members as they are at each call; their places and sections must stay as they are.
// A member whose section is not registered has no figures and no lines.
class StoreyFigures {
 public:
  explicit StoreyFigures(const PlanState& state);  // the storeys below and above are loaded
  StoreyFigures(const StoreyFigures&) = delete;

  ColumnBuildout Of(const Column& column) const;
  BeamBuildout Of(const Beam& beam) const;
  SlabBuildout Of(const Slab& slab) const;
  WallBuildout Of(const Wall& wall) const;

  BuildoutSheet LinesOf(const Column& column) const;
  BuildoutSheet LinesOf(const Beam& beam) const;
  BuildoutSheet LinesOf(const Slab& slab) const;
  BuildoutSheet LinesOf(const Wall& wall) const;

  template <class Row>
  int KindCodeOf(const Row& member) const {
    const auto* placed = Find(member);
    return placed ? takeoff::KindCodeOf(*placed) : 0;
  }
  SlabExtent ExtentOf(const Slab& slab) const;
  int BeamBeyond(const Beam& beam, std::size_t end) const;  // its number; 0: none goes on there

 private:
  const PlacedColumn* Find(const Column& column) const;
  const PlacedBeam* Find(const Beam& beam) const;
  const PlacedSlab* Find(const Slab& slab) const;
  const PlacedWall* Find(const Wall& wall) const;

  const PlanState& state_;
  const ThreeStoreys storeys_;
  const StoreyBuildouts buildouts_;
};

}  // namespace plan
