#include "plan/beams/arc_beams.h"

#include "common/records/beam_words.h"
#include "plan/bodies/arcs.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/search.h"

namespace plan {

using namespace takeoff;

namespace {

Placed SetArcBeam(Site& site, const LinePlacementRequest& request, const ArcData& arc) {
  PlanState& state = site.state;
  BeamTable& beams = state.now.beams;
  const Segment chord = request.line;
  state.taken = {};
  std::vector<Beam> before;
  for (const int slot : MembersOnLine(state, MemberKind::Beam, chord, MemberShape::Arc, request.level)) {
    before.push_back(std::exchange(beams[slot], {}));
    state.taken.beams.push_back(before.back());
  }
  const int slot = beams.FreeSlot();
  if (slot < 0) return Placed::Full;
  const bool horizontal = chord.a.y == chord.b.y;
  const int direction = (horizontal ? chord.a.x < chord.b.x : chord.a.y > chord.b.y) ? -1 : 1;
  const auto [code, offset] = horizontal ? state.placement.horizontal : state.placement.across;
  const Mm width = LoadSectionSizes(state.now.sections, request.family, request.section).width;

  Beam& beam = beams[slot];
  Empty(beam);
  static_cast<BeamPlacementRecord&>(beam) = request.beam;
  beam.sectionWord = SectionNumber{request.family, request.section}.Word();
  SetArc(beam, {{.centreX = ToUnits(arc.centre.x),
                 .centreY = ToUnits(arc.centre.y),
                 .startAngle = arc.startAngle,
                 .endAngle = arc.endAngle,
                 .radius = ToUnits(arc.radius),
                 .rise = ToUnits(state.placement.arc[1])},
                ToUnits(code == 0            ? width / 2
                        : code == -direction ? width - offset
                                             : offset)});
  beam.turned = static_cast<unsigned char>(request.digit);
  beam.dummy = false;
  beam.alignment = static_cast<unsigned char>(request.alignment.code * direction + 1);
  beam.shape = static_cast<MemberShape>(request.shape);
  beam.level = ToUnits(request.level);
  if (request.keepsLevels && !before.empty()) beam.level = before.front().level;
  Store(beam.axis, chord);
  beam.concreteKind = request.concreteKind;
  beam.jointCode = 0;
  beam.jointPosition = 0;
  beam.arcExtension[0] = state.placement.arcExtension[0];
  beam.arcExtension[1] = state.placement.arcExtension[1];
  TakeOver(site, before, beam);
  beams.Count(slot);
  state.grid.Add(chord);
  return Placed::Done;
}

}  // namespace

Placed PlaceArcBeam(Site& site, const LinePlacementRequest& request) {
  const std::optional<ArcData> measured = ArcFromChord(request.line, site.state.placement.arc[1]);
  if (!measured) return Placed::Nothing;
  return site.Replace(site.storey.beams, [&] { return SetArcBeam(site, request, *measured); });
}

}  // namespace plan
