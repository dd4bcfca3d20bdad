#include "common/buildout/beam_buildout.h"

#include <cmath>

#include "common/buildout/buildout_bars.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"

namespace takeoff {
namespace {

enum Arrangement { kUniform = 1, kEndsAndCentre = 2, kOuterCentreInner = 3, kTipAndRoot = 4, kLeftCentreRight = 5 };
enum BarKind { kMainBars = 1, kStirrups = 3, kWebBars = 4, kTies = 5 };

// ---- concrete and formwork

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
    if (beam.sizes.arrangement == kEndsAndCentre) outer = size[0];
    if (beam.sizes.arrangement == kOuterCentreInner) outer = size[end.goesOn ? 2 : 0];
    if (beam.sizes.arrangement == kLeftCentreRight) outer = size[2 * i];
    area += 0.5 * end.haunch * (outer - size[1]);
  }
  return RoundHalfUp(area * beam.thickness[face] * 1e-7) / 100.0;
}

void AddFace(const BeamBuildout& beam, std::size_t face, BuildoutSheet& sheet) {
  const Mm thickness = beam.thickness[face];
  const auto& size = OnSide(face) ? beam.sizes.depth : beam.sizes.width;
  const Mm across = beam.sizes.arrangement == kTipAndRoot ? (size[0] + size[1]) / 2 : size[1];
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

// ---- bars

class Bars {
 public:
  Bars(const BeamBuildout& beam, const EstimationSpec& spec, BuildoutSheet& sheet) : beam_(beam), spec_(spec), sheet_(sheet) {}
  int MainBars() const;
  void AddMainBars(int count);
  void AddStirrups();
  void AddWebBarsAndTies();

 private:
  struct Zone {
    Mm length = 0;  // of a stirrup
    int count = 0;
  };
  struct Section {
    Mm width, depth;
    bool operator==(const Section&) const = default;
  };
  using Stirrups = BeamBuildout::Stirrups;
  Mm Anchorage(int symbol, int diameter) const {
    return static_cast<Mm>(AnchorageLengthForSymbol(spec_, symbol, diameter, beam_.strength, 0, 0, 0));
  }
  void Add(BuildoutBar bar) { AddBuildoutBar(sheet_, bar, spec_, WeldLimit::Beams); }
  void AddStirrups(Mm length, int count) {
    if (length > 0) Add({kStirrups, stirrups_[0].diameter, length, 0, 0, 0, count});
  }
  Section At(std::size_t i) const { return {beam_.sizes.width[i], beam_.sizes.depth[i]}; }
  Section Mean(std::size_t i, std::size_t j) const { return {(At(i).width + At(j).width) / 2, (At(i).depth + At(j).depth) / 2}; }
  Mm LengthAround(Section section, int diameter) const;
  int Twice() const { return beam_.joint == BeamBuildout::kType2 ? 2 : 1; }
  int Count(Mm zone, Mm pitch, int closing) const { return CountAtPitch(zone, pitch, {1, closing}) * Twice(); }
  void AddUniform();
  void AddTapering();
  void AddInZones();
  void AddPiece(const std::array<Zone, 3>& zones, const std::array<Mm, 2>& ends, const std::array<Stirrups, 2>& atEnd);

  const BeamBuildout& beam_;
  const EstimationSpec& spec_;
  BuildoutSheet& sheet_;
  std::array<Stirrups, 3> stirrups_;
};

int Bars::MainBars() const {
  if (beam_.entered.mainBars != 0) return beam_.entered.mainBars;
  if (beam_.joint != BeamBuildout::kNoJoint) return beam_.joint == BeamBuildout::kType2 ? 2 : 1;
  constexpr Mm kWide = 350;
  const BuiltOutSides sides(beam_.thickness, beam_.sizes.width[0], beam_.sizes.depth[0]);
  const int onSides = (sides.thickness[0] != 0) + (sides.thickness[2] != 0), across = sides.count - onSides;
  const int inRow = beam_.sizes.width[0] > kWide ? 3 : 2;
  return across == 0 ? 2 * onSides : across == 2 ? 2 * inRow : inRow + onSides;
}

void Bars::AddMainBars(int count) {
  if (beam_.mainBar == 0) return;
  const int usual = beam_.joint != BeamBuildout::kNoJoint ? 13 : BuildoutMainBarSize(spec_, BuildoutBars::Beams, beam_.mainBar);
  BuildoutBar bar{kMainBars, beam_.entered.mainBar != 0 ? beam_.entered.mainBar : usual, beam_.Length(), 0, 0, 0, count};
  if (beam_.piece != 0) bar.length += *std::ranges::max_element(beam_.thickness) * (beam_.piece < 0 ? 2 : 1);
  const auto reach = [&](const BeamBuildout::End& end) { return end.barsRunOn ? end.support : Anchorage(1, bar.diameter); };
  bar.anchorage1 = reach(beam_.end[beam_.firstEnd]);
  bar.anchorage2 = reach(beam_.end[1 - beam_.firstEnd]);
  if (beam_.end[0].barsRunOn || beam_.end[1].barsRunOn) {
    bar.weldsPerBar = bar.length < 5000 ? 0.5 : bar.length < 10000 ? 1 : 2;
  } else {
    bar.weldsPerBar = CountGeneralSplices(spec_, bar.diameter, bar.length + bar.anchorage1 + bar.anchorage2);
  }
  if (!IsWelded(spec_, WeldLimit::Beams, 0, bar.diameter))
    bar.lap = TotalLap(bar.weldsPerBar, Anchorage(3, bar.diameter), LapRounding::Cut);
  Add(bar);
}

Mm Bars::LengthAround(Section section, int diameter) const {
  if (section.width == 0 || section.depth == 0 || diameter == 0) return 0;
  const Mm anchorage = Anchorage(1, diameter);
  if (beam_.joint != BeamBuildout::kNoJoint) return 2 * anchorage + beam_.thickness[1];
  const BuiltOutSides sides(beam_.thickness, section.width, section.depth);
  const int legs = sides.count == 0 || sides.count == 4 ? 0 : sides.opposite ? 4 : 2;
  return sides.lengths + sides.twice + legs * anchorage;
}

// A part of the beam has its part of the stirrups
void Bars::AddUniform() {
  const int count = Count(beam_.length, stirrups_[0].pitch, 1);
  const auto part = static_cast<int>(beam_.piece == 0 || beam_.length <= 0 ? count : std::int64_t{beam_.Length()} * count / beam_.length);
  const Section section = beam_.sizes.arrangement == kUniform ? At(0) : Mean(0, 1);
  AddStirrups(LengthAround(section, stirrups_[0].diameter), part);
}

void Bars::AddTapering() {
  if (stirrups_[0].pitch == stirrups_[1].pitch) return AddUniform();
  const int parts = spec_.cantilever.rootLength;
  const Mm root = RoundHalfUp(parts == CantileverRules::kHalf ? beam_.length * 0.5 : beam_.length / 3.0 * 2);
  const auto step = [&](Mm from, Mm to) { return parts == 0 ? 0 : std::abs((to - from) / parts); };
  const Section tip = At(0), foot = At(1), step1{step(tip.width, foot.width), step(tip.depth, foot.depth)};
  const Section outer{(step1.width + 2 * tip.width) / 2, (step1.depth + 2 * tip.depth) / 2};
  const Section inner{(step1.width + tip.width + foot.width) / 2, (step1.depth + tip.depth + foot.depth) / 2};
  const Zone start{LengthAround(outer, stirrups_[0].diameter), Count(beam_.length - root, stirrups_[0].pitch, 1)};
  const Zone end{LengthAround(inner, stirrups_[1].diameter), Count(root, stirrups_[1].pitch, 0)};
  if (start.length == end.length) {
    const std::int64_t both = start.count + end.count;
    AddStirrups(start.length, static_cast<int>(beam_.piece == 0 || beam_.length <= 0 ? both : both * beam_.Length() / beam_.length));
  } else if (beam_.piece == 0) {
    AddStirrups(start.length, start.count);
    AddStirrups(end.length, end.count);
  } else {
    AddStirrups(end.length, beam_.Length() / stirrups_[1].pitch + 1);
  }
}

void Bars::AddInZones() {
  const int arrangement = beam_.sizes.arrangement;
  const Section centre = At(1);
  const bool haunched = At(0) != centre || (arrangement != kEndsAndCentre && At(2) != centre);
  const Mm quarter = RoundHalfUp(beam_.length * 0.25);
  std::array<Mm, 2> ends;
  std::array<Section, 2> section;
  std::array<Stirrups, 2> atEnd;
  for (std::size_t i = 0; i < 2; ++i) {
    const bool inner = arrangement == kOuterCentreInner ? beam_.end[i].goesOn : arrangement == kLeftCentreRight && i == 1;
    ends[i] = haunched ? beam_.end[i].haunch : quarter;
    section[i] = inner ? Mean(1, 2) : Mean(0, 1);
    atEnd[i] = stirrups_[inner ? 2 : 0];
  }
  const auto& [first, last] = atEnd;
  const bool alike = first.pitch == stirrups_[1].pitch && last.pitch == first.pitch && section[0] == centre && section[1] == centre;
  const bool sameEnds = first.pitch == last.pitch && section[0] == section[1] && ends[0] == ends[1] &&
                        (arrangement == kOuterCentreInner || first.diameter == last.diameter);

  std::array<Zone, 3> zones;
  zones[0] = {LengthAround(section[0], first.diameter), Count(ends[0], first.pitch, 0)};
  zones[1] = {LengthAround(centre, stirrups_[1].diameter), Count(beam_.length - ends[0] - ends[1], stirrups_[1].pitch, 1)};
  zones[2] = {LengthAround(section[1], last.diameter), Count(ends[1], last.pitch, 0)};
  if (arrangement == kEndsAndCentre ? alike : sameEnds) {  // both ends share their stirrups
    const int shared = CountAtPitch(ends[0] + ends[1], first.pitch, {1, 0});
    zones[2].count = Twice() == 2 ? shared : shared / 2;
    zones[0].count = Twice() == 2 ? shared : shared - zones[2].count;
  }
  if (alike) zones[1].count = CountAtPitch(beam_.length, first.pitch, kBuildoutBars) * Twice() - zones[0].count - zones[2].count;
  if (beam_.piece != 0) return AddPiece(zones, ends, atEnd);
  if (zones[0].length == zones[1].length && zones[1].length == zones[2].length) {
    AddStirrups(zones[1].length, zones[0].count + zones[1].count + zones[2].count);
  } else if (arrangement == kEndsAndCentre) {
    AddStirrups(zones[0].length, zones[0].count + zones[2].count);
    AddStirrups(zones[1].length, zones[1].count);
  } else {
    for (const Zone& zone : zones) AddStirrups(zone.length, zone.count);
  }
}

// From one end of the beam as far as the piece reaches, or somewhere in the middle
void Bars::AddPiece(const std::array<Zone, 3>& zones, const std::array<Mm, 2>& ends, const std::array<Stirrups, 2>& atEnd) {
  const Mm piece = beam_.Length(), pitch = stirrups_[1].pitch;
  const auto count = [](Mm length, Mm at) { return length > 0 ? CountAtPitch(length, at, kBuildoutBars) : 0; };
  if (beam_.piece < 0) return AddStirrups(zones[1].length, count(piece, pitch));

  const std::size_t at = beam_.pieceAtStart ? 0 : 1;
  const Zone &own = zones[2 * at], &centre = zones[1];
  const Mm ownPitch = atEnd[at].pitch, otherPitch = atEnd[1 - at].pitch;
  const Mm toCentre = ends[at], beyondCentre = beam_.length - ends[1 - at], middle = beyondCentre - toCentre;
  const bool onEnd = piece <= toCentre, onCentre = !onEnd && piece <= beyondCentre, twoSections = beam_.sizes.arrangement == kEndsAndCentre;
  if (own.length == centre.length && zones[0].length == zones[2].length) {
    const Mm outside = piece - middle;
    const int beyond = twoSections ? count(outside, ownPitch) : count(outside / 2, ownPitch) + count(outside / 2, otherPitch);
    AddStirrups(centre.length, onEnd      ? count(piece, ownPitch)
                               : onCentre ? own.count + count(piece - toCentre, pitch)
                                          : centre.count + beyond);
    return;
  }
  const int further = twoSections && !onEnd && !onCentre ? count(piece - beyondCentre, ownPitch) : 0;
  AddStirrups(own.length, onEnd ? count(piece, ownPitch) : own.count + further);
  if (!onEnd) AddStirrups(centre.length, onCentre ? count(piece - toCentre, pitch) : centre.count);
}

void Bars::AddStirrups() {
  constexpr Stirrups kAtJoint{10, 200};
  stirrups_ = beam_.stirrups;
  if (stirrups_[0].diameter == 0) return;
  for (Stirrups& stirrups : stirrups_) {
    if (beam_.joint != BeamBuildout::kNoJoint) stirrups = kAtJoint;
    if (beam_.entered.stirrup != 0) stirrups.diameter = beam_.entered.stirrup;
    if (beam_.entered.stirrupPitch != 0) stirrups.pitch = beam_.entered.stirrupPitch;
  }
  const bool atStart = stirrups_[0].pitch > 0, inCentre = atStart && stirrups_[1].pitch > 0, atEnd = inCentre && stirrups_[2].pitch > 0;
  switch (beam_.sizes.arrangement) {
    case kUniform: return atStart ? AddUniform() : void();
    case kTipAndRoot: return inCentre ? AddTapering() : void();
    case kEndsAndCentre: return inCentre ? AddInZones() : void();
    case kOuterCentreInner:
    case kLeftCentreRight: return atEnd ? AddInZones() : void();
  }
}

void Bars::AddWebBarsAndTies() {
  constexpr Mm kAnchorage = 30, kLap = 150;
  const auto& entered = beam_.entered;
  const Mm left = beam_.thickness[0], right = beam_.thickness[2], length = beam_.Length();
  const bool thick = left >= kLeastForBars || right >= kLeastForBars;
  const bool needed = (beam_.webBar != 0 && thick) || entered.webBars != 0 || (entered.mainBars != 0 && (left != 0 || right != 0));
  if (!needed) return;
  const std::size_t in = beam_.sizes.arrangement == kUniform ? 0 : 1;
  const Mm depth = beam_.sizes.depth[in];
  int rows = entered.webBars != 0 ? entered.webBars : depth < 600 ? 0 : depth < 900 ? 1 : depth < 1200 ? 2 : 3;
  const int diameter = entered.webBar != 0 ? entered.webBar : beam_.webBar;
  const Mm lap = TotalLap(CountGeneralSplices(spec_, diameter, length + 2 * kAnchorage), kLap, LapRounding::Cut);
  const int both = left >= kLeastForBars && right >= kLeastForBars ? 2 : 1;
  Add({kWebBars, diameter, length, kAnchorage, kAnchorage, lap, rows * both, CountGeneralSplices(spec_, diameter, length)});

  if (left == 0 && right == 0) rows = (rows + 1) / 2;
  const int tie = entered.tie != 0 ? entered.tie : beam_.ties.diameter;
  const Mm pitch = entered.tiePitch != 0 ? entered.tiePitch : beam_.ties.pitch, across = beam_.sizes.width[in] + left + right;
  if (rows == 0 || pitch <= 0 || across <= 0) return;
  const int count = WithinReach(std::int64_t{CountAtPitch(length, pitch, kBuildoutBars)} * (entered.ties != 0 ? entered.ties : rows));
  Add({kTies, tie, across, 0, 0, 0, count, CountGeneralSplices(spec_, tie, across)});
}

}  // namespace

BeamBuildout BuildoutOf(const PlacedBeam& beam, const StoreyMembers& storey, const BeamPlace& place, const EstimationSpec& spec) {
  const BeamPlacementRecord& record = *beam.record;
  const BeamSectionRecord& section = *beam.section;
  BeamBuildout buildout;
  for (std::size_t i = 0; i < 4; ++i) buildout.thickness[i] = std::max(WithinReach(record.buildoutThickness[i]), 0);
  buildout.sizes = beam.sizes;
  buildout.length = BeamLength(record);
  buildout.piece = WithinReach(record.pieceLength);
  constexpr int kPieceAtStart = 16, kFirstRunsOn = 2, kSecondRunsOn = 1, kMost = 2;
  buildout.pieceAtStart = record.pieceFromStart != 0 || (record.buildoutRunFlags & kPieceAtStart) != 0;
  buildout.straight = beam.outline.straight;
  const int joint = record.buildoutMode & 15;
  buildout.joint = joint <= kMost ? static_cast<BeamBuildout::Joint>(joint) : BeamBuildout::kNoJoint;
  buildout.side = {{{record.side1Formwork, record.soffit1Formwork, record.slabThickness[0]},
                    {record.side2Formwork, record.soffit2Formwork, record.slabThickness[1]}}};
  if (joint != 0) buildout.side[0].slab = buildout.side[1].slab = 0;
  if (!buildout.straight) std::swap(buildout.side[0], buildout.side[1]);  // its formwork begins outside, its build-out inside
  buildout.concreteKind = record.concreteKind != 0 ? int{record.concreteKind} : place.concreteKind;
  buildout.strength = place.strength;
  buildout.formwork = (record.buildoutFlags.flags & 4) == 0;
  buildout.bars = (record.buildoutFlags.flags & 2) == 0;

  if (buildout.straight) {
    buildout.firstEnd = beam.outline.cls == LineClass::Vertical ? 1 : 0;
    for (std::size_t i = 0; i < 2; ++i) {
      const BeamMeeting meeting = MeetingAt(beam, i, storey, spec);
      const int runsOn = i == buildout.firstEnd ? kFirstRunsOn : kSecondRunsOn;
      buildout.end[i] = {ToMm(i == 0 ? record.haunchStart : record.haunchEnd), meeting.next != nullptr,
                         (record.buildoutRunFlags & runsOn) != 0, meeting.half};
    }
  }
  buildout.mainBar = section.mainBars[0][0][0].bars % 100;
  const bool turned = beam.sizes.arrangement == kLeftCentreRight && static_cast<signed char>(record.dummyAndDigit % 256) != 0;
  for (std::size_t i = 0; i < 3; ++i) {
    const std::size_t at = turned ? 2 - i : i;
    buildout.stirrups[i] = {BuildoutHoopSize(section.stirrups[0][at]), section.stirrupPitch[0][at] % 10000};
  }
  buildout.webBar = section.webBars[0].bars % 100;
  for (std::size_t i = 3; i-- > 0;) {
    if (section.ties[i] != 0) buildout.ties = {section.ties[i] % 100, section.tiePitch[i]};
  }
  buildout.entered = {record.extraMainBars / 100,   record.extraMainBars % 100, record.extraStirrups / 10000,
                      record.extraStirrups % 10000, record.extraWebBars / 100,  record.extraWebBars % 100,
                      record.extraTies / 10000,     record.extraTies % 10000,   record.extraTieCount};
  return buildout;
}

std::vector<EndingBeam> BeamsEndingAt(const PlacedBeam& beam, const StoreyMembers& storey) {
  std::vector<EndingBeam> ending;
  const bool dummy = beam.record->dummyAndDigit / 256 != 0;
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

void BuildBeamLines(const BeamBuildout& beam, std::span<const EndingBeam> ending, const EstimationSpec& spec, BuildoutSheet& sheet) {
  for (std::size_t face = 0; face < 4; ++face) {
    if (beam.thickness[face] != 0) AddFace(beam, face, sheet);
  }
  Deduct(beam, ending, sheet);
  Bars bars(beam, spec, sheet);
  const int mainBars = beam.bars ? bars.MainBars() : 0;
  if (mainBars == 0) return;
  bars.AddMainBars(mainBars);
  bars.AddStirrups();
  bars.AddWebBarsAndTies();
}

}  // namespace takeoff
