#include "plan/slabs/slab_bars.h"

#include <ranges>

#include "common/members/slab_edges.h"
#include "common/records/wall_words.h"
#include "plan/model/line_section.h"

namespace plan {

using takeoff::StripPart;

namespace {

template <class Row>
void Add(std::vector<SlabBar>& bars, const Row& member, const I32 (&outline)[4], const Box& region, bool wall = false, bool under = false) {
  const Segment axis = LineOf(member.axis);
  const LineClass cls = ClassifySegment(axis);
  if (ShapeOf(member) != MemberShape::Straight || IsOblique(cls) || !Overlap(RectangleOf(outline), region)) return;
  const bool level = cls == LineClass::Horizontal;
  bars.push_back({RectangleOf(outline), axis, level ? &Point::y : &Point::x, level ? &Point::x : &Point::y, wall, under});
}

}  // namespace

bool SlabBar::LiesIn(const Box& region) const {
  if (box.low.*across >= region.high.*across || box.high.*across <= region.low.*across) return false;
  if (under && box.low.*across > region.low.*across && box.high.*across < region.high.*across) return false;
  const auto [from, to] = std::minmax(axis.a.*along, axis.b.*along);
  const Mm start = region.low.*along, end = region.high.*along, shared = std::min(to, end) - std::max(from, start);
  return shared >= kLeastPanel && !IsOnlyOverhang(shared, end - start);
}

std::vector<SlabBar> SlabBarsOf(const StoreyTables& storey, Band band, const Box& region) {
  std::vector<SlabBar> bars;
  const Sections& sections = storey.sections;
  for (const Beam& beam : std::views::reverse(storey.beams.Used())) {  // most lie elsewhere
    if (Overlap(RectangleOf(beam.outline), region) && sections.Of(beam) && MeetsSlab(beam, SizesOf(sections, beam).depth, band))
      Add(bars, beam, beam.outline, region);
  }
  for (const ContinuousFooting& footing : std::views::reverse(storey.continuousFootings.Used())) {
    if (!Overlap(RectangleOf(footing.baseOutline), region) && !Overlap(RectangleOf(footing.stemOutline), region)) continue;
    const auto* section = sections.Of(footing);
    const StripPart part = section ? PartAtSlab(footing, *section, band) : StripPart::None;
    if (part != StripPart::None) Add(bars, footing, part == StripPart::Base ? footing.baseOutline : footing.stemOutline, region);
  }
  for (const Wall& wall : std::views::reverse(storey.walls.Used())) {
    if (!Overlap(RectangleOf(wall.outline), region) || !sections.Of(wall)) continue;
    // Within the slab it ends under it, at an edge it rises, maybe still from under a thicker slab beside it: whichever came first
    constexpr Mm kThicker = 300;
    const WallFixed fixed = WallFixed::Of(wall.fixedFlags);
    const Mm least = fixed.level ? band.top : band.bottom - (fixed.height ? 0 : kThicker);
    if (ReachesSlab(wall, Band{least, least})) Add(bars, wall, wall.outline, region, true, !fixed.level);
  }
  return bars;
}

}  // namespace plan
