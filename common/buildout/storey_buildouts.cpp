#include "common/buildout/storey_buildouts.h"

#include "common/core/number.h"
#include "common/records/wall_words.h"

namespace takeoff {
namespace {

bool AnyOf(std::span<const I32> words) {
  return std::ranges::any_of(words, [](int word) { return word != 0; });
}

int StrengthOf(const KeyPlan& building, int kind) { return NumberInName(ConcreteName(building, kind)); }

// Bars are anchored in the concrete of the storey, whatever kind the member has
int StrengthIn(const StoreyBuildouts& at) { return StrengthOf(at.building, at.building.concrete[at.storey]); }

ColumnPlace ColumnPlaceIn(const StoreyBuildouts& at) {
  const KeyPlan& building = at.building;
  const int kind = building.columnConcrete[at.storey];
  return {at.storey == 0, at.storey < building.foundationLayers, ToMm(building.foundationDepth[at.storey]), kind,
          StrengthOf(building, kind)};
}

}  // namespace

bool IsBuiltOut(const ColumnPlacementRecord& column) { return AnyOf(column.buildoutThickness); }
bool IsBuiltOut(const BeamPlacementRecord& beam) { return AnyOf(beam.buildoutThickness) || beam.buildoutMode != 0; }
bool IsBuiltOut(const SlabPlacementRecord& slab) {
  return slab.openingKind != SlabOpeningKind::None || AnyOf(slab.openingSize) || slab.voidPitch != 0;
}
bool IsBuiltOut(const WallPlacementRecord& wall) { return AnyOf(wall.buildoutThickness); }

int KindCodeOf(const PlacedColumn& column) {
  constexpr int kInclined = 401, kStud = 402;
  return column.inclined ? kInclined : column.stud ? kStud : 0;
}

int KindCodeOf(const PlacedBeam& beam) {
  constexpr int kByDirection = 500, kArcBeam = 506;
  return beam.outline.straight ? kByDirection + static_cast<int>(beam.outline.cls) : kArcBeam;
}

int KindCodeOf(const PlacedSlab& slab) {
  constexpr int kPlain = 700, kCantilever = 701, kByShape = 700;
  if (slab.shape >= MemberShape::Triangle && slab.shape <= MemberShape::Arc) return kByShape + static_cast<int>(slab.shape);
  const SlabKind kind = slab.section->kindCode.Kind();
  return kind == kPlainSlab ? kPlain : kind == kCantileverSlab ? kCantilever : 0;
}

int KindCodeOf(const PlacedWall& wall) {
  constexpr int kByForm = 800, kArcWall = 806;
  return wall.outline.straight ? kByForm + static_cast<int>(WallEdges::Of(wall.record->edgeJointsAndForm).form) : kArcWall;
}

int ConcreteKindOf(const KeyPlan& building, int storey, const PlacedBeam& beam) {
  return beam.record->concreteKind != 0 ? beam.record->concreteKind : building.concrete[beam.family == kFoundationBeam ? 0 : storey];
}

int ConcreteKindOf(const KeyPlan& building, int storey, const PlacedSlab& slab) {
  return slab.record->concreteKind != 0 ? slab.record->concreteKind : building.concrete[slab.carriesColumns ? 0 : storey];
}

ColumnBuildout StoreyBuildouts::Of(const PlacedColumn& column, const ColumnHeights& heights) const {
  return BuildoutOf(column, heights, ColumnPlaceIn(*this));
}

BeamBuildout StoreyBuildouts::Of(const PlacedBeam& beam) const {
  return BuildoutOf(beam, members, {ConcreteKindOf(building, storey, beam), StrengthIn(*this)}, spec);
}

SlabBuildout StoreyBuildouts::Of(const PlacedSlab& slab) const {
  return BuildoutOf(slab, {ConcreteKindOf(building, storey, slab), StrengthIn(*this)});
}

WallBuildout StoreyBuildouts::Of(const PlacedWall& wall, const FittingTable& fittings) const {
  return BuildoutOf(wall, {building.concrete[storey], StrengthIn(*this)}, fittings, RegisteredFittings(building));
}

BuildoutSheet StoreyBuildouts::LinesOf(const PlacedColumn& column, const ColumnHeights& heights) const {
  BuildoutSheet sheet;
  BuildColumnLines(Of(column, heights), MembersThroughBuildout(column, heights, ColumnPlaceIn(*this), members), spec, sheet);
  return sheet;
}

BuildoutSheet StoreyBuildouts::LinesOf(const PlacedBeam& beam) const {
  BuildoutSheet sheet;
  BuildBeamLines(Of(beam), BeamsEndingAt(beam, members), spec, sheet);
  return sheet;
}

BuildoutSheet StoreyBuildouts::LinesOf(const PlacedSlab& slab) const {
  BuildoutSheet sheet;
  BuildSlabLines(Of(slab), spec, sheet);
  return sheet;
}

BuildoutSheet StoreyBuildouts::LinesOf(const PlacedWall& wall, const FittingTable& fittings) const {
  BuildoutSheet sheet;
  BuildWallLines(Of(wall, fittings), spec, sheet);
  return sheet;
}

}  // namespace takeoff
