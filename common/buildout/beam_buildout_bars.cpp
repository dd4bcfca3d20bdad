#include "common/buildout/beam_buildout_bars.h"

#include "common/buildout/buildout_bars.h"
#include "common/members/bar_sizes.h"
#include "common/rules/splices.h"

namespace takeoff {
namespace {

using Stirrups = BeamBuildout::Stirrups;

bool HasJoint(const BeamBuildout& beam) { return beam.joint != BeamBuildout::kNoJoint; }
std::size_t InForce(const BeamBuildout& beam) { return beam.sizes.arrangement == BeamArrangement::Uniform ? 0 : 1; }

// ---- the zones of the stirrups

struct Section {
  Mm width, depth;
  bool operator==(const Section&) const = default;
};
Section At(const BeamBuildout& beam, std::size_t i) { return {beam.sizes.width[i], beam.sizes.depth[i]}; }
Section Mean(Section a, Section b) { return {(a.width + b.width) / 2, (a.depth + b.depth) / 2}; }

bool HasAllPitches(const BeamBuildout& beam) {
  const std::array stirrups = StirrupsInForce(beam);
  const auto set = [&](std::size_t zones) {
    return std::all_of(stirrups.begin(), stirrups.begin() + zones, [](Stirrups at) { return at.pitch > 0; });
  };
  switch (beam.sizes.arrangement) {
    case BeamArrangement::Uniform: return set(1);
    case BeamArrangement::TipAndRoot:
    case BeamArrangement::EndsAndCentre: return set(2);
    case BeamArrangement::OuterCentreInner:
    case BeamArrangement::LeftCentreRight: return set(3);
    default: return false;
  }
}

std::array<Mm, 2> EndZonesOf(const BeamBuildout& beam) {
  const bool haunched =
      At(beam, 0) != At(beam, 1) || (beam.sizes.arrangement != BeamArrangement::EndsAndCentre && At(beam, 2) != At(beam, 1));
  const Mm quarter = RoundHalfUp(beam.length * 0.25);
  return haunched ? std::array{beam.end[0].haunch, beam.end[1].haunch} : std::array{quarter, quarter};
}

class Zones {
 public:
  Zones(const BeamBuildout& beam, const EstimationSpec& spec) : beam_(beam), spec_(spec), stirrups_(StirrupsInForce(beam)) {}
  StirrupZones OfWholeLength(Section section) const { return {{{}, Zone(section, stirrups_[0], beam_.length, 1), {}}}; }
  StirrupZones OfTaper() const;
  StirrupZones OfEndsAndCentre() const;

 private:
  int Twice() const { return beam_.joint == BeamBuildout::kType2 ? 2 : 1; }
  Mm LengthAround(Section section, int diameter) const;
  StirrupZone Zone(Section section, Stirrups bars, Mm along, int closing) const {
    return {bars, LengthAround(section, bars.diameter), CountAtPitch(along, bars.pitch, {1, closing}) * Twice()};
  }

  const BeamBuildout& beam_;
  const EstimationSpec& spec_;
  const std::array<Stirrups, 3> stirrups_;
};

Mm Zones::LengthAround(Section section, int diameter) const {
  if (section.width == 0 || section.depth == 0 || diameter == 0) return 0;
  const Mm anchorage = BuildoutAnchorageLength(spec_, diameter, beam_.strength);
  if (HasJoint(beam_)) return 2 * anchorage + beam_.thickness[1];
  const BuiltOutSides sides(beam_.thickness, section.width, section.depth);
  const int legs = sides.count == 0 || sides.count == 4 ? 0 : sides.opposite ? 4 : 2;
  return sides.lengths + sides.twice + legs * anchorage;
}

StirrupZones Zones::OfTaper() const {
  const Section tip = At(beam_, 0), foot = At(beam_, 1);
  if (stirrups_[0].pitch == stirrups_[1].pitch) return OfWholeLength(Mean(tip, foot));  // two at a joint, as in any beam
  const int parts = spec_.cantilever.rootLength;
  const Mm root = RoundHalfUp(parts == CantileverRules::kHalf ? beam_.length * 0.5 : beam_.length / 3.0 * 2);
  const auto stepOf = [&](Mm from, Mm to) { return parts == 0 ? 0 : std::abs((to - from) / parts); };
  const Section step{stepOf(tip.width, foot.width), stepOf(tip.depth, foot.depth)};
  const Section outer{(step.width + 2 * tip.width) / 2, (step.depth + 2 * tip.depth) / 2};
  const Section inner{(step.width + tip.width + foot.width) / 2, (step.depth + tip.depth + foot.depth) / 2};
  return {{Zone(outer, stirrups_[0], beam_.length - root, 1), {}, Zone(inner, stirrups_[1], root, 0)}};
}

StirrupZones Zones::OfEndsAndCentre() const {
  const BeamArrangement arrangement = beam_.sizes.arrangement;
  const Section centre = At(beam_, 1);
  const std::array ends = EndZonesOf(beam_);
  std::array<Section, 2> section;
  StirrupZones zones;
  for (std::size_t i = 0; i < 2; ++i) {
    const bool inner =
        arrangement == BeamArrangement::OuterCentreInner ? beam_.end[i].goesOn : arrangement == BeamArrangement::LeftCentreRight && i == 1;
    section[i] = Mean(centre, At(beam_, inner ? 2 : 0));
    zones[2 * i] = Zone(section[i], stirrups_[inner ? 2 : 0], ends[i], 0);
  }
  zones[1] = Zone(centre, stirrups_[1], beam_.length - ends[0] - ends[1], 1);

  const Stirrups first = zones[0].bars, last = zones[2].bars;
  const bool alike = first.pitch == stirrups_[1].pitch && last.pitch == first.pitch && section[0] == centre && section[1] == centre;
  const bool sameEnds = first.pitch == last.pitch && section[0] == section[1] && ends[0] == ends[1] &&
                        (arrangement == BeamArrangement::OuterCentreInner || first.diameter == last.diameter);
  if (arrangement == BeamArrangement::EndsAndCentre ? alike : sameEnds) {  // both ends share their stirrups
    const int shared = CountAtPitch(ends[0] + ends[1], first.pitch, {1, 0});
    zones[2].count = Twice() == 2 ? shared : shared / 2;
    zones[0].count = Twice() == 2 ? shared : shared - zones[2].count;
  }
  if (alike) zones[1].count = CountAtPitch(beam_.length, first.pitch, kBuildoutBars) * Twice() - zones[0].count - zones[2].count;
  return zones;
}

// ---- lines

class Lines {
 public:
  Lines(const BeamBuildout& beam, const EstimationSpec& spec, BuildoutSheet& sheet) : beam_(beam), spec_(spec), sheet_(sheet) {}
  void AddMainBars();
  void AddStirrups();
  void AddWebBarsAndTies();

 private:
  void Add(BuildoutBar bar) { AddBuildoutBar(sheet_, bar, spec_, WeldLimit::Beams); }
  void AddStirrups(Mm length, int count) {
    if (length > 0) Add({kAddedStirrup, StirrupsInForce(beam_)[0].diameter, length, 0, 0, 0, count});
  }
  void AddTapering(const StirrupZone& tip, const StirrupZone& root);
  void AddPiece(const StirrupZones& zones);

  const BeamBuildout& beam_;
  const EstimationSpec& spec_;
  BuildoutSheet& sheet_;
};

void Lines::AddMainBars() {
  if (beam_.mainBar == 0) return;
  const BuildoutBar bar = MainBarsOf(beam_, spec_);
  const bool runsOn = beam_.end[0].barsRunOn || beam_.end[1].barsRunOn;
  const double shared = bar.length < 5000 ? 0.5 : bar.length < 10000 ? 1 : 2;  // with the next beam
  Add(Spliced(bar, runsOn ? shared : CountGeneralSplices(spec_, bar.diameter, bar.length + bar.anchorage1 + bar.anchorage2), beam_, spec_));
}

void Lines::AddStirrups() {
  if (!HasAllPitches(beam_)) return;
  const StirrupZones zones = BeamStirrupZones(beam_, spec_);
  const auto& [start, centre, end] = zones;
  if (start.bars.pitch == 0) return AddStirrups(centre.length, ShareOfPiece(beam_, centre.count));
  if (centre.bars.pitch == 0) return AddTapering(start, end);
  if (beam_.piece != 0) return AddPiece(zones);
  if (start.length == centre.length && centre.length == end.length) {
    AddStirrups(centre.length, start.count + centre.count + end.count);
  } else if (beam_.sizes.arrangement == BeamArrangement::EndsAndCentre) {
    AddStirrups(start.length, start.count + end.count);
    AddStirrups(centre.length, centre.count);
  } else {
    for (const StirrupZone& zone : zones) AddStirrups(zone.length, zone.count);
  }
}

void Lines::AddTapering(const StirrupZone& tip, const StirrupZone& root) {
  if (tip.length == root.length) return AddStirrups(tip.length, ShareOfPiece(beam_, tip.count + root.count));
  if (beam_.piece != 0) return AddStirrups(root.length, beam_.Length() / root.bars.pitch + 1);
  AddStirrups(tip.length, tip.count);
  AddStirrups(root.length, root.count);
}

// From one end of the beam as far as the piece reaches, or somewhere in the middle
void Lines::AddPiece(const StirrupZones& zones) {
  const StirrupZone& centre = zones[1];
  const Mm piece = beam_.Length(), pitch = centre.bars.pitch;
  const auto count = [](Mm length, Mm at) { return length > 0 ? CountAtPitch(length, at, kBuildoutBars) : 0; };
  if (beam_.piece < 0) return AddStirrups(centre.length, count(piece, pitch));

  const std::size_t at = beam_.pieceAtStart ? 0 : 1;
  const std::array ends = EndZonesOf(beam_);
  const StirrupZone& own = zones[2 * at];
  const Mm ownPitch = own.bars.pitch, otherPitch = zones[2 - 2 * at].bars.pitch;
  const Mm toCentre = ends[at], beyondCentre = beam_.length - ends[1 - at], middle = beyondCentre - toCentre;
  const bool onEnd = piece <= toCentre, onCentre = !onEnd && piece <= beyondCentre,
             twoSections = beam_.sizes.arrangement == BeamArrangement::EndsAndCentre;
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

void Lines::AddWebBarsAndTies() {
  const auto& entered = beam_.entered;
  const Mm left = beam_.thickness[0], right = beam_.thickness[2], length = beam_.Length();
  const bool thick = left >= kLeastForBars || right >= kLeastForBars;
  const bool needed = (beam_.webBar != 0 && thick) || entered.webBars != 0 || (entered.mainBars != 0 && (left != 0 || right != 0));
  if (!needed) return;
  int rows = WebBarRows(beam_);
  const int diameter = entered.webBar != 0 ? entered.webBar : beam_.webBar;
  const Mm lap = TotalLap(CountGeneralSplices(spec_, diameter, length + 2 * kWebBarAnchorage), kWebBarLap, LapRounding::Cut);
  const int both = left >= kLeastForBars && right >= kLeastForBars ? 2 : 1;
  Add({kAddedWebBar, diameter, length, kWebBarAnchorage, kWebBarAnchorage, lap, rows * both, CountGeneralSplices(spec_, diameter, length)});

  if (left == 0 && right == 0) rows = (rows + 1) / 2;
  const int tie = entered.tie != 0 ? entered.tie : beam_.ties.diameter;
  const Mm pitch = entered.tiePitch != 0 ? entered.tiePitch : beam_.ties.pitch, across = TieLength(beam_);
  if (rows == 0 || pitch <= 0 || across <= 0) return;
  const int count = WithinReach(std::int64_t{CountAtPitch(length, pitch, kBuildoutBars)} * (entered.ties != 0 ? entered.ties : rows));
  Add({kAddedTie, tie, across, 0, 0, 0, count, CountGeneralSplices(spec_, tie, across)});
}

}  // namespace

void AddBeamBars(const BeamBuildout& beam, const EstimationSpec& spec, BuildoutSheet& sheet) {
  if (MainBarCount(beam) == 0) return;
  Lines lines(beam, spec, sheet);
  lines.AddMainBars();
  lines.AddStirrups();
  lines.AddWebBarsAndTies();
}

bool RulesOutJoint(const BeamPlacementRecord& beam) {
  const auto& faces = beam.buildoutThickness;
  return faces[0] >= kLeastForBars || faces[2] >= kLeastForBars || faces[3] >= kLeastForBars;
}

int MainBarCount(const BeamBuildout& beam) {
  if (beam.entered.mainBars != 0) return beam.entered.mainBars;
  if (HasJoint(beam)) return beam.joint == BeamBuildout::kType2 ? 2 : 1;
  constexpr Mm kWide = 350;
  const BuiltOutSides sides(beam.thickness, beam.sizes.width[0], beam.sizes.depth[0]);
  const int onSides = (sides.thickness[0] != 0) + (sides.thickness[2] != 0), across = sides.count - onSides;
  const int inRow = beam.sizes.width[0] > kWide ? 3 : 2;
  return across == 0 ? 2 * onSides : across == 2 ? 2 * inRow : inRow + onSides;
}

BuildoutBar MainBarsOf(const BeamBuildout& beam, const EstimationSpec& spec) {
  constexpr int kAtJoint = 13;
  const int usual = HasJoint(beam) ? kAtJoint : BuildoutMainBarSize(spec, BuildoutBars::Beams, beam.mainBar);
  BuildoutBar bar{kAddedMain, beam.entered.mainBar != 0 ? beam.entered.mainBar : usual, beam.Length(), 0, 0, 0, MainBarCount(beam)};
  if (beam.piece != 0) bar.length += *std::ranges::max_element(beam.thickness) * (beam.piece < 0 ? 2 : 1);
  const auto reach = [&](const BeamBuildout::End& end) {
    return end.barsRunOn ? end.support : BuildoutAnchorageLength(spec, bar.diameter, beam.strength);
  };
  bar.anchorage1 = reach(beam.end[beam.firstEnd]);
  bar.anchorage2 = reach(beam.end[1 - beam.firstEnd]);
  return bar;
}

BuildoutBar Spliced(BuildoutBar bar, double splices, const BeamBuildout& beam, const EstimationSpec& spec) {
  bar.weldsPerBar = splices;
  if (!IsWelded(spec, WeldLimit::Beams, 0, bar.diameter))
    bar.lap = TotalLap(splices, BuildoutLapLength(spec, bar.diameter, beam.strength), LapRounding::Cut);
  return bar;
}

std::array<Stirrups, 3> StirrupsInForce(const BeamBuildout& beam) {
  constexpr Stirrups kAtJoint{10, 200};
  if (beam.stirrups[0].diameter == 0) return {};
  std::array inForce = beam.stirrups;
  for (Stirrups& stirrups : inForce) {
    if (HasJoint(beam)) stirrups = kAtJoint;
    if (beam.entered.stirrup != 0) stirrups.diameter = beam.entered.stirrup;
    if (beam.entered.stirrupPitch != 0) stirrups.pitch = beam.entered.stirrupPitch;
  }
  return inForce;
}

bool StirrupsFitSection(const BeamBuildout& beam) {
  return HasAllPitches(beam) || std::ranges::all_of(StirrupsInForce(beam), [](Stirrups at) { return at.pitch == 0; });
}

StirrupZones BeamStirrupZones(const BeamBuildout& beam, const EstimationSpec& spec) {
  if (!HasAllPitches(beam)) return {};
  const Zones zones(beam, spec);
  if (beam.sizes.arrangement == BeamArrangement::Uniform) return zones.OfWholeLength(At(beam, 0));
  return beam.sizes.arrangement == BeamArrangement::TipAndRoot ? zones.OfTaper() : zones.OfEndsAndCentre();
}

int ShareOfPiece(const BeamBuildout& beam, int count) {
  return beam.piece == 0 || beam.length <= 0 ? count : WithinReach(std::int64_t{beam.Length()} * count / beam.length);
}

int WebBarRows(const BeamBuildout& beam) {
  const Mm depth = beam.sizes.depth[InForce(beam)];
  return beam.entered.webBars != 0 ? beam.entered.webBars : depth < 600 ? 0 : depth < 900 ? 1 : depth < 1200 ? 2 : 3;
}

Mm TieLength(const BeamBuildout& beam) { return beam.sizes.width[InForce(beam)] + beam.thickness[0] + beam.thickness[2]; }

}  // namespace takeoff
