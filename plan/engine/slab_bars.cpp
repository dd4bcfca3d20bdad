#include "plan/engine/slab_bars.h"

#include "common/records/wall_words.h"

namespace plan {
namespace {

template <class Row>
void Add(std::vector<SlabBar>& bars, const Row& member, const I32 (&outline)[4], const Box& region, bool under = false) {
  const Segment axis = LineOf(member.axis);
  const LineClass cls = ClassifySegment(axis);
  if (ShapeOf(member) != MemberShape::Straight || IsOblique(cls) || !Overlap(RectangleOf(outline), region)) return;
  const bool level = cls == LineClass::Horizontal;
  bars.push_back({RectangleOf(outline), axis, level ? &Point::y : &Point::x, level ? &Point::x : &Point::y, under});
}

template <class Row, class Act>
void LastFirst(const StoreyTables& storey, const MemberTable<Row>& members, Act act) {
  for (int slot = members.used - 1; slot >= 0; --slot) {
    if (storey.sections.Of(members[slot])) act(members[slot]);
  }
}

}  // namespace

Band SlabBand(const Sections& sections, int section, Mm level) {
  const SlabSectionRecord* slab = Registered(sections.slabs, section);
  return {level, level - (slab ? Mm{slab->thickness} : 0)};
}

bool BeamInLevelBand(const Sections& sections, const Beam& beam, Band band) {
  const LevelBand levels = BeamLevels(beam, SizesOf(sections, beam).depth);
  const Mm top = beam.buildoutMode == 0 ? levels.top : ToMm(beam.level);  // a joint with a ground slab is no part of the beam
  return levels.bottom < band.top && top > band.bottom;
}

FootingPart FootingInLevelBand(const Sections& sections, const ContinuousFooting& footing, Band band) {
  const auto* section = sections.Of(footing);
  if (!section) return {};
  const Mm underside = ToMm(footing.level), base = underside + section->baseThickness;
  if (underside < band.top && base > band.bottom) return kBase;
  return base < band.top && FootingLevels(underside, *section).top > band.bottom ? kStem : FootingPart{};
}

bool WallInLevelBand(const Wall& wall, Band band) {
  const Mm top = ToMm(wall.topLevel);
  return top >= band.top && top - ToMm(wall.height) < band.top;
}

Mm SlabBar::SharedWith(const Box& panel) const {
  return std::min(box.high.*along, panel.high.*along) - std::max(box.low.*along, panel.low.*along);
}

bool SlabBar::Cuts(const Box& panel, const Box& region) const {
  if (box.low.*across >= panel.high.*across || box.high.*across <= panel.low.*across || SharedWith(panel) < kLeastPanel) return false;
  return !under || box.low.*across <= region.low.*across || box.high.*across >= region.high.*across;
}

std::vector<SlabBar> SlabBarsOf(const StoreyTables& storey, Band band, const Box& region) {
  std::vector<SlabBar> bars;
  LastFirst(storey, storey.beams, [&](const Beam& beam) {
    if (Overlap(RectangleOf(beam.outline), region) && BeamInLevelBand(storey.sections, beam, band)) Add(bars, beam, beam.outline, region);
  });
  LastFirst(storey, storey.continuousFootings, [&](const ContinuousFooting& footing) {
    const FootingPart part = FootingInLevelBand(storey.sections, footing, band);
    if (part != FootingPart{}) Add(bars, footing, part == kBase ? footing.baseOutline : footing.stemOutline, region);
  });
  LastFirst(storey, storey.walls, [&](const Wall& wall) {
    const bool under = !WallFixed::Of(wall.fixedFlags).level && ToMm(wall.topLevel) < band.top;  // it will rise when it bounds the slab
    if (WallInLevelBand(wall, under ? Band{band.bottom, band.bottom} : band)) Add(bars, wall, wall.outline, region, under);
  });
  return bars;
}

}  // namespace plan
