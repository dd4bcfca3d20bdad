#include "plan/engine/slab_bars.h"

namespace plan {
namespace {

void Add(std::vector<SlabBar>& bars, const Outline& body) {
  if (!body.Exists() || IsOblique(body.cls)) return;
  if (body.cls == LineClass::Horizontal) {
    bars.push_back({body.box, body.axis, &Point::y, &Point::x});
  } else {
    bars.push_back({body.box, body.axis, &Point::x, &Point::y});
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

bool SlabBar::Divides(const Box& panel) const {
  const Mm shared = std::min(box.high.*along, panel.high.*along) - std::max(box.low.*along, panel.low.*along);
  return box.low.*across < panel.high.*across && box.high.*across > panel.low.*across && shared >= kLeastPanel;
}

bool SlabBar::RunsThrough(const Slab& slab) const {
  const Box body = RectangleOf(slab.outline);
  return Divides(body) && box.low.*across - body.low.*across >= kLeastPanel && body.high.*across - box.high.*across >= kLeastPanel;
}

std::vector<SlabBar> BeamBars(const StoreyTables& storey, Band band) {
  std::vector<SlabBar> bars;
  for (const Beam& beam : storey.beams.Used()) {
    if (storey.sections.Of(beam) && BeamInLevelBand(storey.sections, beam, band)) Add(bars, OutlineOf(beam));
  }
  return bars;
}

std::vector<SlabBar> FootingBars(const StoreyTables& storey, Band band) {
  std::vector<SlabBar> bars;
  for (const ContinuousFooting& footing : storey.continuousFootings.Used()) {
    const FootingPart part = FootingInLevelBand(storey.sections, footing, band);
    if (part != FootingPart{}) Add(bars, part == kBase ? BaseOutline(footing) : StemOutline(footing));
  }
  return bars;
}

std::vector<SlabBar> WallBars(const StoreyTables& storey, Band band) {
  std::vector<SlabBar> bars;
  for (const Wall& wall : storey.walls.Used()) {
    if (storey.sections.Of(wall) && WallInLevelBand(wall, band)) Add(bars, OutlineOf(wall));
  }
  return bars;
}

SlabFaces::SlabFaces(const StoreyTables& storey, Band band, const Slab& slab) {
  for (const auto& bars : {BeamBars(storey, band), FootingBars(storey, band), WallBars(storey, band)}) {
    bars_.insert(bars_.end(), bars.begin(), bars.end());
  }
  std::erase_if(bars_, [&](const SlabBar& bar) { return bar.RunsThrough(slab); });
  for (const Slab& other : storey.slabs.Used()) {
    const Band levels = SlabBand(storey.sections, other.section, ToMm(other.level));
    if (&other == &slab || other.section == 0 || ShapeOf(other) != MemberShape::Rectangle || BandOverlap(levels, band) == 0) continue;
    bars_.push_back({RectangleOf(other.outline), {}, &Point::x, &Point::y});
    bars_.push_back({RectangleOf(other.outline), {}, &Point::y, &Point::x});
  }
}

static bool Beside(const SlabBar& bar, const Box& slab, Mm Point::*across) {
  return bar.across == across && bar.box.high.*bar.along > slab.low.*bar.along && bar.box.low.*bar.along < slab.high.*bar.along;
}

std::optional<Mm> SlabFaces::Low(const Box& slab, const Box& limit, Mm Point::*across) const {
  std::optional<Mm> face;
  for (const SlabBar& bar : bars_) {
    const Mm at = bar.box.high.*across;
    if (Beside(bar, slab, across) && at < slab.high.*across && at > limit.low.*across) face = std::max(face.value_or(at), at);
  }
  return face;
}

std::optional<Mm> SlabFaces::High(const Box& slab, const Box& limit, Mm Point::*across) const {
  std::optional<Mm> face;
  for (const SlabBar& bar : bars_) {
    const Mm at = bar.box.low.*across;
    if (Beside(bar, slab, across) && at > slab.low.*across && at < limit.high.*across) face = std::min(face.value_or(at), at);
  }
  return face;
}

}  // namespace plan
