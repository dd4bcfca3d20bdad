// What the take-off knows of the members of the storey in the editor, and the lines that it would give them
#pragma once
#include <variant>

#include "common/buildout/slab_openings.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/bodies/column_height.h"

namespace plan {

using MemberFigures = std::variant<takeoff::ColumnBuildout, takeoff::BeamBuildout, takeoff::SlabBuildout, takeoff::WallBuildout>;

// It reads the build-out words of the members as they are at each call; their places and sections must stay as they are.
// A member whose section is not registered has no figures and no lines.
class StoreyFigures {
 public:
  explicit StoreyFigures(const PlanState& state);  // the storeys below and above are loaded
  StoreyFigures(const StoreyFigures&) = delete;

  takeoff::ColumnBuildout Of(const Column& column) const;
  takeoff::BeamBuildout Of(const Beam& beam) const;
  takeoff::SlabBuildout Of(const Slab& slab) const;
  takeoff::WallBuildout Of(const Wall& wall) const;

  takeoff::BuildoutSheet LinesOf(const Column& column) const;
  takeoff::BuildoutSheet LinesOf(const Beam& beam) const;
  takeoff::BuildoutSheet LinesOf(const Slab& slab) const;
  takeoff::BuildoutSheet LinesOf(const Wall& wall) const;

  template <class Row>
  int KindCodeOf(const Row& member) const {
    const auto* placed = Find(member);
    return placed ? takeoff::KindCodeOf(*placed) : 0;
  }
  takeoff::SlabExtent ExtentOf(const Slab& slab) const;
  int BeamBeyond(const Beam& beam, std::size_t end) const;  // its number; 0: none goes on there

 private:
  const takeoff::PlacedColumn* Find(const Column& column) const;
  const takeoff::PlacedBeam* Find(const Beam& beam) const;
  const takeoff::PlacedSlab* Find(const Slab& slab) const;
  const takeoff::PlacedWall* Find(const Wall& wall) const;

  const PlanState& state_;
  const ThreeStoreys storeys_;
  const takeoff::StoreyBuildouts buildouts_;
};

}  // namespace plan
