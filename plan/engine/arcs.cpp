#include "plan/engine/arcs.h"

#include <cmath>

#include "common/records/beam_words.h"
#include "plan/engine/cad_sub.h"
#include "plan/engine/search.h"

namespace plan {

using namespace takeoff;

namespace {

int AngleOf(Point centre, Point point) {
  const int angle = static_cast<int>(std::floor(std::atan2(point.y - centre.y, point.x - centre.x) * 180 / kPi + 0.5));
  return 360 - (angle < 0 ? angle + 360 : angle);
}

}  // namespace

std::optional<ArcData> ArcFromChord(Segment chord, Mm rise) {
  const double length = SegmentLength(chord);
  if (rise == 0 || length == 0) return {};
  const double radius = (1.0 * rise * rise + length * length / 4) / (2.0 * rise), t = (radius - rise) / length;
  const Point extent = chord.b - chord.a;
  ArcData arc;
  arc.radius = RoundHalfUp(radius);
  if (arc.radius == 0) return {};
  arc.centre = {RoundHalfUp((chord.a.x + chord.b.x) / 2.0 + extent.y * t), RoundHalfUp((chord.a.y + chord.b.y) / 2.0 - extent.x * t)};
  arc.startAngle = AngleOf(arc.centre, chord.a);
  arc.endAngle = AngleOf(arc.centre, chord.b);
  const double angle = std::floor(ArcAngle(radius, rise) * 100 + 0.5) / 100;
  arc.length = RoundHalfUp(radius * kPi * angle / 180);
  return arc;
}

Placed Cad_Sub::PlaceArcBeam(const LinePlacementRequest& request) {
  const Segment chord = request.line;
  const std::optional<ArcData> measured = ArcFromChord(chord, state_.placement.arc[1]);
  if (!measured) return Placed::Nothing;
  const ArcData& arc = *measured;
  return Replace(state_.now.beams, [&] { return StoreArcBeam(request, arc); });
}

Placed Cad_Sub::StoreArcBeam(const LinePlacementRequest& request, const ArcData& arc) {
  BeamTable& beams = state_.now.beams;
  const Segment chord = request.line;
  state_.taken = {};
  std::vector<Beam> before;
  for (const int slot : MembersOnLine(state_, MemberKind::Beam, chord, MemberShape::Arc, request.level)) {
    before.push_back(std::exchange(beams[slot], {}));
    state_.taken.beams.push_back(before.back());
  }
  const int slot = beams.FreeSlot();
  if (slot < 0) return Placed::Full;
  const bool horizontal = chord.a.y == chord.b.y;
  const int direction = (horizontal ? chord.a.x < chord.b.x : chord.a.y > chord.b.y) ? -1 : 1;
  const auto [code, offset] = horizontal ? state_.placement.horizontal : state_.placement.across;
  const Mm width = LoadSectionSizes(state_.now.sections, request.family, request.section).width;

  Beam& beam = beams[slot];
  Empty(beam);
  static_cast<BeamPlacementRecord&>(beam) = request.beam;
  beam.sectionWord = SectionNumber{request.family, request.section}.Word();
  SetArc(beam, {{.centreX = ToUnits(arc.centre.x),
                 .centreY = ToUnits(arc.centre.y),
                 .startAngle = arc.startAngle,
                 .endAngle = arc.endAngle,
                 .radius = ToUnits(arc.radius),
                 .rise = ToUnits(state_.placement.arc[1])},
                ToUnits(code == 0            ? width / 2
                        : code == -direction ? width - offset
                                             : offset)});
  beam.turned = static_cast<unsigned char>(request.digit);
  beam.dummy = false;
  beam.alignment = static_cast<unsigned char>(request.alignment.code * direction + 1);
  beam.shape = static_cast<MemberShape>(request.shape);
  beam.level = ToUnits(request.level);
  Store(beam.axis, chord);
  beam.concreteKind = request.concreteKind;
  beam.jointCode = 0;
  beam.jointPosition = 0;
  beam.arcExtension[0] = state_.placement.arcExtension[0];
  beam.arcExtension[1] = state_.placement.arcExtension[1];
  TakeOver(before, beam);
  beams.Count(slot);
  state_.grid.Add(chord);
  return Placed::Done;
}

}  // namespace plan
