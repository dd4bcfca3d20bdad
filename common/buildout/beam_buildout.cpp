#include "common/buildout/beam_buildout.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/buildout/buildout_bars.h"

namespace takeoff {
namespace {

bool OnSide(std::size_t face) { return face % 2 == 0; }  // otherwise above or below

// The strips along both edges of what is built out above or below the beam
void AddEdges(const BeamBuildout& beam, std::array<Mm, 2> height, BuildoutLineRecord* line, BuildoutSheet& sheet) {
  const std::array kind{beam.side[0].formwork, beam.side[1].formwork};
  if (kind[0] == kind[1] && height[0] == height[1]) {
    if (kind[0] != 0 && height[0] > 0) {
      SetFormwork(*line, height[0], beam.Length(), 2, kind[0]);
    } else {
      line->formworkKind = kind[0];
    }
    return;
  }
  for (std::size_t i = 0; i < 2; ++i) {
    if (kind[i] == 0 || height[i] <= 0) continue;
    if (!line) line = &sheet.AddConcreteLine();
    SetFormwork(*line, height[i], beam.Length(), 1, kind[i]);
    line = nullptr;
  }
}

double HaunchVolume(const BeamBuildout& beam, std::size_t face) {
  if (!beam.straight || beam.piece < 0) return 0;
  const auto& size = OnSide(face) ? beam.sizes.depth : beam.sizes.width;
  double area = 0;
  for (std::size_t i = 0; i < 2; ++i) {
    const BeamBuildout::End& end = beam.end[i];
    if (beam.piece > 0 && (beam.pieceAtStart != (i == 0) || end.haunch >= beam.piece)) continue;
    Mm outer = size[1];
    if (beam.sizes.arrangement == BeamArrangement::EndsAndCentre) outer = size[0];
    if (beam.sizes.arrangement == BeamArrangement::OuterCentreInner) outer = size[end.goesOn ? 2 : 0];
    if (beam.sizes.arrangement == BeamArrangement::LeftCentreRight) outer = size[2 * i];
    area += 0.5 * end.haunch * (outer - size[1]);
  }
  return RoundHalfUp(area * beam.thickness[face] * 1e-7) / 100.0;
}

void AddFace(const BeamBuildout& beam, std::size_t face, BuildoutSheet& sheet) {
  const Mm thickness = beam.thickness[face];
  const auto& size = OnSide(face) ? beam.sizes.depth : beam.sizes.width;
  const Mm across = beam.sizes.arrangement == BeamArrangement::TipAndRoot ? (size[0] + size[1]) / 2 : size[1];
  BuildoutLineRecord& line = sheet.AddConcreteLine();
  SetConcrete(line, thickness, across + beam.thickness[(face + 1) % 4], beam.Length(), 1, beam.concreteKind);  // over the next one's end
  if (beam.formwork) {
    const BeamBuildout::Side& side = beam.side[face / 2];
    if (!OnSide(face)) {
      const bool above = face == 1;
      AddEdges(beam, {thickness - (above ? beam.side[0].slab : 0), thickness - (above ? beam.side[1].slab : 0)}, &line, sheet);
    } else if (side.below != 0) {
      SetFormwork(line, thickness, beam.Length(), 1, side.below);
    } else {
      line.formworkKind = side.formwork;
    }
  }
  const double haunches = HaunchVolume(beam, face);
  if (haunches <= 0) return;
  BuildoutLineRecord& added = sheet.AddConcreteLine();
  added.concretePlaces = 1;
  added.concreteKind = beam.concreteKind;
  added.concreteVolume = haunches;
  SetName(added, "ﾊﾝﾁ");
}

void Deduct(const BeamBuildout& beam, std::span<const EndingBeam> ending, BuildoutSheet& sheet) {
  constexpr int kLastLine = 17;  // further ones are gathered
  constexpr double kLeast = 0.015;
  double gathered = 0;
  for (const EndingBeam& other : ending) {
    const Mm thickness = beam.thickness[static_cast<std::size_t>(other.side)];
    const double volume = thickness != 0 ? LineVolume(other.width, other.depth, thickness, -1) : 0;
    if (sheet.concreteLines > kLastLine) {
      gathered += volume;
    } else if (volume > kLeast) {
      BuildoutLineRecord& line = sheet.AddConcreteLine();
      SetConcrete(line, other.width, other.depth, thickness, -1, beam.concreteKind);
      SetName(line, "-" + other.name);
    }
  }
  if (gathered < kLeast) return;
  BuildoutLineRecord& line = sheet.AddConcreteLine();
  line.concretePlaces = -1;
  line.concreteKind = beam.concreteKind;
  line.concreteVolume = -RoundHalfUp(gathered * 100) / 100.0;
  SetName(line, "-ｿﾉﾀ梁");
}

}  // namespace

BeamBuildout::Entered BeamBuildout::Entered::Of(const BeamPlacementRecord& beam) {
  const PitchedBar stirrups = PitchedBar::Of(beam.extraStirrups), ties = PitchedBar::Of(beam.extraTies);
  return {beam.extraMainBars.Count(), beam.extraMainBars.Diameter(), stirrups.diameter, stirrups.pitch,
          beam.extraWebBars.Count(),  beam.extraWebBars.Diameter(),  ties.diameter,     ties.pitch,
          beam.extraTieCount};
}

void BeamBuildout::Entered::StoreIn(BeamPlacementRecord& beam) const {
  beam.extraMainBars = BarCount{mainBars, mainBar}.Word();
  beam.extraStirrups = PitchedBar{stirrup, stirrupPitch}.Word();
  beam.extraWebBars = BarCount{webBars, webBar}.Word();
  beam.extraTies = PitchedBar{tie, tiePitch}.Word();
  beam.extraTieCount = ties;
}

void BeamBuildout::TakePiece(Mm entered, bool atStart) {
  piece = std::abs(WithinReach(entered)) < length ? WithinReach(entered) : 0;
  pieceAtStart = atStart;
}

BeamBuildout BuildoutOf(const PlacedBeam& beam, const StoreyMembers& storey, const BeamPlace& place, const EstimationSpec& spec) {
  const BeamPlacementRecord& record = *beam.record;
  const BeamSectionRecord& section = *beam.section;
  BeamBuildout buildout;
  for (std::size_t i = 0; i < 4; ++i) buildout.thickness[i] = std::max(WithinReach(record.buildoutThickness[i]), 0);
  buildout.sizes = beam.sizes;
  buildout.length = BeamLength(record);
  buildout.TakePiece(record.pieceLength, record.pieceFromStart != 0 || (record.buildoutRunFlags & kPieceAtStart) != 0);
  buildout.straight = beam.outline.straight;
  const int joint = record.buildoutMode & 15;
  buildout.joint = joint <= BeamBuildout::kType3 ? static_cast<BeamBuildout::Joint>(joint) : BeamBuildout::kNoJoint;
  buildout.side = {{{record.side1Formwork, record.soffit1Formwork}, {record.side2Formwork, record.soffit2Formwork}}};
  if (!buildout.straight) std::swap(buildout.side[0], buildout.side[1]);  // its formwork begins outside, its build-out inside
  for (std::size_t i = 0; i < 2; ++i) buildout.side[i].slab = joint == 0 ? Mm{record.slabThickness[i]} : 0;
  buildout.concreteKind = record.concreteKind != 0 ? int{record.concreteKind} : place.concreteKind;
  buildout.strength = place.strength;
  buildout.formwork = (record.buildoutFlags.flags & kWithoutFormwork) == 0;
  buildout.bars = (record.buildoutFlags.flags & kWithoutBars) == 0;

  if (buildout.straight) {
    buildout.firstEnd = FirstEndOf(beam.outline);
    for (std::size_t i = 0; i < 2; ++i) {
      const BeamMeeting meeting = MeetingAt(beam, i, storey, spec);
      const int runsOn = i == buildout.firstEnd ? kFirstRunsOn : kSecondRunsOn;
      buildout.end[i] = {ToMm(i == 0 ? record.haunchStart : record.haunchEnd), meeting.next != nullptr,
                         (record.buildoutRunFlags & runsOn) != 0, meeting.half};
    }
  }
  buildout.mainBar = section.mainBars[0][0][0].bars.Diameter();
  const bool turned = beam.sizes.arrangement == BeamArrangement::LeftCentreRight && record.turned;
  for (std::size_t i = 0; i < 3; ++i) {
    const std::size_t at = turned ? 2 - i : i;
    buildout.stirrups[i] = {BuildoutHoopSize(section.stirrups[0][at]), section.stirrupPitch[0][at].Millimetres()};
  }
  buildout.webBar = section.webBars[0].bars.Diameter();
  buildout.webBars = section.webBars[0].bars.Count();
  for (std::size_t i = 3; i-- > 0;) {
    if (section.ties[i] != 0) buildout.ties = {section.ties[i].Diameter(), section.tiePitch[i], section.ties[i].Count()};
  }
  buildout.entered = BeamBuildout::Entered::Of(record);
  return buildout;
}

std::vector<EndingBeam> BeamsEndingAt(const PlacedBeam& beam, const StoreyMembers& storey) {
  std::vector<EndingBeam> ending;
  const bool dummy = beam.record->dummy;
  if (beam.record->pieceLength != 0 || dummy || !beam.outline.Exists()) return ending;
  const Segment axis = OrderSegmentEnds(beam.outline.axis);
  const auto levels = [](const PlacedBeam& of) { return Band{of.level, of.level - of.sizes.DepthInForce()}; };
  for (const PlacedBeam& other : storey.beams) {
    Point cross;
    const Segment line = other.outline.axis;
    if (&other == &beam || !other.outline.straight || !LineIntersection(axis, line, cross)) continue;
    const bool start = PolygonHolds(beam.outline.quad, line.a), end = PolygonHolds(beam.outline.quad, line.b);
    if ((!start && !end) || BandOverlap(levels(beam), levels(other)) == 0) continue;
    const bool left = SideOfLine(axis, end ? line.a : line.b) > 0;  // where it comes from
    ending.push_back({left ? 0 : 2, other.sizes.WidthInForce(), other.sizes.DepthInForce(), std::string(other.section->name.view())});
  }
  return ending;
}

int BarPicturesOf(const BeamBuildout& beam) {
  constexpr int kPerJoint = 4;
  return kFirstRunsOn * beam.end[beam.firstEnd].barsRunOn + kSecondRunsOn * beam.end[1 - beam.firstEnd].barsRunOn + kPerJoint * beam.joint;
}

void BuildBeamLines(const BeamBuildout& beam, std::span<const EndingBeam> ending, const EstimationSpec& spec, BuildoutSheet& sheet) {
  for (std::size_t face = 0; face < 4; ++face) {
    if (beam.thickness[face] != 0) AddFace(beam, face, sheet);
  }
  Deduct(beam, ending, sheet);
  if (beam.bars) AddBeamBars(beam, spec, sheet);
  for (BuildoutLineRecord& line : sheet.lines) SetBarPictures(line, BarPicturesOf(beam));
}

}  // namespace takeoff
