#include "plan/bodies/slab_polygon.h"

#include <ranges>

#include "common/members/slab_edges.h"
#include "plan/bodies/slab_shape.h"

namespace plan {

using takeoff::StripPart;

std::vector<Point> SlabPolygon(const StoreyTables& storey, const Slab& slab) {
  const Sections& sections = storey.sections;
  const Band band = SlabBand(sections, slab);
  std::vector<Outline> members;  // beams before footings before walls, the last placed first
  for (const Beam& beam : std::views::reverse(storey.beams.Used())) {
    if (sections.Of(beam) && MeetsSlab(beam, SizesOf(sections, beam).depth, band)) members.push_back(OutlineOf(beam));
  }
  for (const ContinuousFooting& footing : std::views::reverse(storey.continuousFootings.Used())) {
    const auto* section = sections.Of(footing);
    const StripPart part = section ? PartAtSlab(footing, *section, band) : StripPart::None;
    if (part != StripPart::None) members.push_back(part == StripPart::Base ? BaseOutline(footing) : StemOutline(footing));
  }
  for (const Wall& wall : std::views::reverse(storey.walls.Used())) {
    if (sections.Of(wall) && ReachesSlab(wall, band)) members.push_back(OutlineOf(wall));
  }
  std::vector<const Outline*> search;
  for (const Outline& member : members) search.push_back(&member);
  return CornersAtFaces(PickedCorners(slab), search, 0);
}

std::optional<Segment> FaceOnChord(const StoreyTables& storey, Segment chord) {
  const Segment ordered = OrderSegmentEnds(chord);
  const auto face = [&](const Outline& body) -> std::optional<Segment> {
    if (!body.Exists() || OrderSegmentEnds(body.axis) != ordered) return {};
    return body.axis == chord ? Segment{body.quad[0], body.quad[3]} : Segment{body.quad[2], body.quad[1]};
  };
  for (const Beam& beam : storey.beams.Used()) {
    if (const auto found = face(OutlineOf(beam))) return found;
  }
  for (const Wall& wall : storey.walls.Used()) {
    if (const auto found = face(OutlineOf(wall))) return found;
  }
  return {};
}

}  // namespace plan
