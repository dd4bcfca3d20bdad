#include "common/members/members.h"

namespace takeoff {
namespace {

std::vector<Point> CornersOf(const SlabPlacementRecord& slab) {
  if (slab.shape != MemberShape::Rectangle) return PickedCorners(slab);
  const Mm x1 = ToMm(slab.outline[0]), y1 = ToMm(slab.outline[1]), x2 = ToMm(slab.outline[2]), y2 = ToMm(slab.outline[3]);
  return {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}};
}

}  // namespace

BeamSizes SizesOf(const BeamSectionRecord& section) {
  BeamSizes sizes;
  sizes.arrangement = section.arrangement;
  for (std::size_t i = 0; i < 3; ++i) {
    const std::size_t from = section.width[i] != 0 && section.depth[i] != 0 ? i : 0;
    sizes.width[i] = WithinReach(section.width[from]);
    sizes.depth[i] = WithinReach(section.depth[from]);
  }
  return sizes;
}

PlacedColumn Place(const ColumnPlacementRecord& record, const ColumnSectionRecord& section, int place) {
  return {{&record, &section, place}, BoxOf(record), record.dummy, record.inclined == 1, record.studColumn != 0};
}

PlacedPad Place(const IsolatedFootingPlacementRecord& record, const IsolatedFootingSectionRecord& section, int place) {
  const Mm bottom = ToMm(record.level);
  return {{&record, &section, place}, BoxOf(record), bottom, bottom + WithinReach(std::int64_t{section.baseHeight} + section.slopeHeight)};
}

PlacedStrip Place(const ContinuousFootingPlacementRecord& record, const ContinuousFootingSectionRecord& section, int place) {
  PlacedStrip strip{{&record, &section, place}, {}, {}, section.baseThickness != 0, section.stemHeight != 0, ToMm(record.level), 0, 0};
  strip.base = BaseOutline(record);
  strip.stem = StemOutline(record);
  if (!strip.hasBase) strip.base.quad = {}, strip.base.box = {};
  if (!strip.hasStem) strip.stem.quad = {}, strip.stem.box = {};
  strip.baseTop = strip.bottom + WithinReach(std::int64_t{section.baseThickness} + section.haunchHeight);
  strip.top = strip.baseTop + WithinReach(section.stemHeight);
  return strip;
}

PlacedBeam Place(const BeamPlacementRecord& record, const BeamSectionRecord& section, int place) {
  PlacedBeam beam{{&record, &section, place},
                  SectionNumber::Of(record.sectionWord).family,
                  SectionNumber::Of(record.sectionWord).number,
                  OutlineOf(record),
                  SizesOf(section),
                  record.priority != 0,
                  ToMm(record.level),
                  WithinReach(record.buildoutThickness[1]),
                  WithinReach(record.buildoutThickness[3])};
  if (beam.sizes.arrangement == BeamArrangement::LeftCentreRight && record.turned) {
    std::swap(beam.sizes.width[0], beam.sizes.width[2]);
    std::swap(beam.sizes.depth[0], beam.sizes.depth[2]);
  }
  return beam;
}

PlacedSlab Place(const SlabPlacementRecord& record, const SlabSectionRecord& section, int place) {
  return {{&record, &section, place},
          record.shape,
          CornersOf(record),
          {},
          ToMm(record.level),
          WithinReach(section.thickness),
          section.kindCode.Use() == kFoundationSlab};
}

PlacedWall Place(const WallPlacementRecord& record, const WallSectionRecord& section, int place) {
  return {{&record, &section, place}, OutlineOf(record),   WithinReach(section.thickness),
          ToMm(record.length),        ToMm(record.height), ToMm(record.topLevel)};
}

}  // namespace takeoff
