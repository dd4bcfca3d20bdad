#include "plan/slabs/slab_bars.h"

#include <ranges>

#include "common/members/slab_edges.h"
#include "common/records/wall_words.h"
#include "plan/model/line_section.h"

namespace plan {

using takeoff::StripPart;

namespace {

template <class Row>
void Add(std::vector<SlabBar>& bars, const Row& member, const I32 (&outline)[4], const Box& region, bool under = false) {
  const Segment axis = LineOf(member.axis);
  const LineClass cls = ClassifySegment(axis);
  if (ShapeOf(member) != MemberShape::Straight || IsOblique(cls) || !Overlap(RectangleOf(outline), region)) return;
  const bool level = cls == LineClass::Horizontal;
  bars.push_back({RectangleOf(outline), axis, level ? &Point::y : &Point::x, level ? &Point::x : &Point::y, under});
}

}  // namespace

Mm SlabBar::SharedWith(const Box& panel) const {
  return std::min(box.high.*along, panel.high.*along) - std::max(box.low.*along, panel.low.*along);
}

bool SlabBar::Cuts(const Box& panel, const Box& region) const {
  if (box.low.*across >= panel.high.*across || box.high.*across <= panel.low.*across) return false;
  const Mm shared = SharedWith(panel);
  if (shared < kLeastPanel) return false;
  const bool atEdge = box.low.*across <= region.low.*across || box.high.*across >= region.high.*across;
  const auto [from, to] = std::minmax(axis.a.*along, axis.b.*along);
  const bool endsBefore = to <= region.low.*along || from >= region.high.*along;
  const bool roundCorner = (atEdge || endsBefore) && IsOnlyOverhang(shared, panel.high.*along - panel.low.*along);
  return !roundCorner && (atEdge || !under);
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
    // Within the slab it ends under it, at an edge it rises: whichever came first
    const bool under = !WallFixed::Of(wall.fixedFlags).level;
    if (ReachesSlab(wall, under ? Band{band.bottom, band.bottom} : band)) Add(bars, wall, wall.outline, region, under);
  }
  return bars;
}

}  // namespace plan
