#include "common/members/members.h"

namespace takeoff {
namespace {

std::vector<Point> CornersOf(const SlabPlacementRecord& slab, int shape) {
  const auto point = [](const I32& x, const I32& y) { return Point{ToMm(x), ToMm(y)}; };
  const auto& first = slab.reference;
  const auto& rest = slab.outline;
  switch (shape) {
    case 3: return {point(rest[0], rest[1]), point(rest[2], rest[1]), point(rest[2], rest[3]), point(rest[0], rest[3])};
    case 4:
    case 8: return {point(first[0], first[1]), point(first[2], first[3]), point(rest[0], rest[1])};
    case 5:
    case 9: return {point(first[0], first[1]), point(first[2], first[3]), point(rest[0], rest[1]), point(rest[2], rest[3])};
    default: return {point(first[0], first[1]), point(first[2], first[3])};
  }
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
  const int shape = record.shapeAndDummy / 256;
  return {{&record, &section, place}, shape, CornersOf(record, shape), {}, ToMm(record.level), WithinReach(section.thickness),
          section.kindCode / 100 == 1};
}

PlacedWall Place(const WallPlacementRecord& record, const WallSectionRecord& section, int place) {
  return {{&record, &section, place}, OutlineOf(record),   WithinReach(section.thickness),
          ToMm(record.length),        ToMm(record.height), ToMm(record.topLevel)};
}

}  // namespace takeoff
