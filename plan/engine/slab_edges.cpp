#include "plan/engine/slab_edges.h"

#include "common/members/slab_edges.h"
#include "plan/engine/slab_bars.h"
#include "plan/engine/slab_shape.h"

namespace plan {

std::vector<Point> SlabPolygon(const StoreyTables& storey, const Slab& slab) {
  const Sections& sections = storey.sections;
  const Band band = SlabBand(sections, slab.section, ToMm(slab.level));
  std::vector<Outline> members;  // beams before footings before walls, the last placed first
  for (int slot = storey.beams.used - 1; slot >= 0; --slot) {
    const Beam& beam = storey.beams[slot];
    if (sections.Of(beam) && BeamInLevelBand(sections, beam, band)) members.push_back(OutlineOf(beam));
  }
  for (int slot = storey.continuousFootings.used - 1; slot >= 0; --slot) {
    const ContinuousFooting& footing = storey.continuousFootings[slot];
    const FootingPart part = FootingInLevelBand(sections, footing, band);
    if (part != FootingPart{}) members.push_back(part == kBase ? BaseOutline(footing) : StemOutline(footing));
  }
  for (int slot = storey.walls.used - 1; slot >= 0; --slot) {
    const Wall& wall = storey.walls[slot];
    if (sections.Of(wall) && WallInLevelBand(wall, band)) members.push_back(OutlineOf(wall));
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
