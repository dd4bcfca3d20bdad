#include "common/bars/beam_bars.h"

#include <cstring>

#include "common/bars/beam_bar_ends.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"

namespace takeoff {
namespace {

using Layers = BarWord[3][4][3];          // [layer][two kinds of top bars, two of bottom bars][position in the section]
using Set = Layers BeamSectionRecord::*;  // its own bars, or those of its post-cast part

struct Bars {
  int count = 0, diameter = 0, group = 0;
};

// Where the next section holds as its first kind what this one holds as its second, the kinds change places
BarWord BarsBeyond(const BeamSpan& span, std::size_t end, Set set, std::size_t layer, std::size_t kind) {
  const BeamEnd& at = span.ends[end];
  if (!at.next || at.nextPosition == 0 || span.precast) return {};
  const Layers &own = span.beam->section->*set, &next = at.next->section->*set;
  const std::size_t position = static_cast<std::size_t>(at.nextPosition) - 1, first = kind / 2 * 2;
  const int diameter = next[layer][first][position].bars.Diameter();
  const bool exchanged = diameter != 0 && diameter == own[layer][first + 1][position].bars.Diameter();
  return next[layer][exchanged ? kind ^ 1 : kind][position];
}

// ---- mechanical joints and anchor plates

int JointsWithinColumns(int places, int run) {  // there each bar that runs on has one
  const bool start = run == kThroughOpen || run == kThroughOpenStart || run == kStartOpen || run == kStartCentreOpen;
  const bool end = run == kThroughOpen || run == kThroughOpenEnd || run == kEndOpen || run == kCentreEndOpen;
  return (places != BarJoints::kEnd && start) + (places != BarJoints::kStart && end);
}

int JointsOf(const BeamBars& beam, int run, const RunLength& bar) {
  const int places = beam.span.joints.places;
  if (places == BarJoints::kNone) return 0;
  if (beam.jointFrom < 0) return places == BarJoints::kMiddle ? 0 : JointsWithinColumns(places, run);
  const int all = places == BarJoints::kBothEnds ? 2 : 1;
  if (run <= kThroughAnchored) return all;
  const Mm from = beam.jointFrom, reach = bar.length + bar.end2, rest = beam.length - reach;  // of a bar from its face
  if (places == BarJoints::kMiddle) return run == kCentre || run >= kStartCentreOpen || beam.length / 2 < reach;
  if (run == kCentre) return (rest - bar.end1) / 2 >= from ? 0 : all;
  if (places == BarJoints::kBothEnds) return from < reach || rest < from;
  const bool fromStart = run <= kStartStep || run == kStartCentreOpen || run == kStartCentreAnchored;
  return fromStart == (places == BarJoints::kStart) ? from < reach : rest < from;
}

// ---- main bars

// As the estimation specification tells its rules apart
enum Storeys {
  kTopStorey = EstimationSpec::kPlatesTopStorey,
  kGeneralStorey = EstimationSpec::kPlatesGeneralStorey,
  kFoundation = EstimationSpec::kPlatesFoundation
};

class MainBars {
 public:
  MainBars(const BeamBars& beam, std::vector<BarPart>& rows) : beam_(beam), span_(beam.span), supports_(beam.span), rows_(rows) {}
  void AddLayers(Set set, bool alone);
  void AddWebBars();

 private:
  struct Zones {
    std::array<Bars, 3> bars;   // at the start, in the middle, at the end
    std::array<int, 2> open{};  // that run on at the start and at the end
    BeamBar bar;
    bool Empty() const { return bars[0].count + bars[1].count + bars[2].count == 0; }
  };
  Storeys StoreysOf() const;
  template <class WordAt>
  Zones ZonesOf(BeamBar::Place place, bool alone, WordAt wordAt) const;
  int OpenAt(std::size_t end, const Bars& zone, Bars next) const;
  std::array<Mm, 2> ZoneLengths(BeamBar::Place place) const;
  std::array<RunLength, kBarRuns> Lengths(BeamBar bar, std::array<int, kBarRuns>& counts, bool alone) const;
  double Splices(BeamBar bar, int run, const RunLength& length) const;
  int Position(BeamBar::Place place, int run) const;
  int Plates(BeamBar::Place place, int run) const;
  void Add(const Zones& zones, bool alone);

  const BeamBars& beam_;
  const BeamSpan& span_;
  BarSupports supports_;
  std::vector<BarPart>& rows_;
};

Storeys MainBars::StoreysOf() const {
  if (span_.beam->family == kFoundationBeam) return kFoundation;
  return span_.beam->family == kGirder && supports_.above[0] != 2 && supports_.above[1] != 2 ? kTopStorey : kGeneralStorey;
}

template <class WordAt>
MainBars::Zones MainBars::ZonesOf(BeamBar::Place place, bool alone, WordAt wordAt) const {
  std::array positions{span_.ends[0].position, span_.centre, span_.ends[1].position};
  const bool everywhereAlike = alone ? supports_.Alike() : !supports_.OneFree();
  if (span_.beam->sizes.arrangement == BeamArrangement::TipAndRoot && everywhereAlike) positions = {2, 2, 2};

  Zones zones{{}, {}, {place, 0, 0}};
  for (std::size_t i = 0; i < 3; ++i) {
    if (positions[i] == 0) continue;
    const BarWord& word = wordAt(static_cast<std::size_t>(positions[i]) - 1);
    zones.bars[i] = {word.bars.Count(), word.bars.Diameter(), word.group};
  }
  if (supports_.OneFree()) zones.bars[1] = zones.bars[supports_.Free(0) ? 2 : 0];
  for (Bars& bars : zones.bars) {
    if (bars.count == 0 || FindDiameterIndex(bars.diameter, bars.group, beam_.spec) == 0) bars = {};
    if (zones.bar.diameter == 0) zones.bar = {place, bars.diameter, bars.group};
  }
  return zones;
}

// How many of the bars run on into the next beam
int MainBars::OpenAt(std::size_t end, const Bars& zone, Bars next) const {
  const auto limitOf = [&](bool topStorey) {
    return CodedCount::Of(beam_.spec.girder.passThrough[topStorey ? GirderRules::kTopStorey : GirderRules::kGeneralStorey]);
  };
  const auto limited = [](int bars, CodedCount limit) {
    switch (limit.code) {
      case rule::kNoneAnchored: return bars;
      case rule::kAllAnchored: return 0;
      case rule::kHalfAnchored: return bars / 2;
      case rule::kThirdAnchored: return 2 * bars / 3;
      default: return std::max(bars - limit.number, 0);
    }
  };
  if (next.diameter != zone.diameter || FindDiameterIndex(next.diameter, next.group, beam_.spec) == 0) return 0;
  const std::size_t other = 1 - end;
  const bool carried = span_.Carrier(end) != Support::None, otherCarried = span_.Carrier(other) != Support::None;
  if (!carried) return next.count;
  const Storeys storeys = StoreysOf();
  if ((otherCarried || span_.ends[other].next) && storeys != kFoundation && limitOf(storeys == kTopStorey).code != rule::kNoneAnchored)
    return limited(next.count, limitOf(supports_.above[end] != 2));
  const CodedCount ofCantilevers = CodedCount::Of(beam_.spec.cantilever.passThrough);
  const bool nextCarried = span_.ends[end].nextFar != Support::None;
  if (otherCarried) return nextCarried ? next.count : std::min(zone.count, limited(next.count, ofCantilevers));
  return nextCarried ? std::min(next.count, limited(zone.count, ofCantilevers)) : 0;
}

std::array<Mm, 2> MainBars::ZoneLengths(BeamBar::Place place) const {
  const Mm length = beam_.length, quarter = RoundToTens(length / 4.0);
  std::array zones{quarter, quarter};
  const std::array carrier{span_.Carrier(0), span_.Carrier(1)};
  if (span_.beam->family == kFoundationBeam || (carrier[0] == carrier[1] && carrier[0] != Support::Beam)) return zones;
  if (carrier[0] != Support::None && carrier[1] != Support::None) {
    for (std::size_t end = 0; end < 2; ++end) {
      if (place == BeamBar::kBottom && beam_.spec.beam.endLength != BeamRules::kQuarter && !span_.ends[end].next)
        zones[end] = RoundToTens(length / 6.0);
    }
    return zones;
  }
  const Mm root = RoundToTens(beam_.spec.cantilever.rootLength == CantileverRules::kHalf ? length / 2.0 : length * 2 / 3.0);
  return carrier[0] != Support::None ? std::array{root, length - root} : std::array{length - root, root};
}

std::array<RunLength, kBarRuns> MainBars::Lengths(BeamBar bar, std::array<int, kBarRuns>& counts, bool alone) const {
  BeamBarEnds ends = BarEndsOf(beam_, supports_, bar);
  const std::array zones = ZoneLengths(bar.place);
  const auto entered = [&](std::size_t end) { return ends.mayBeEntered ? span_.ends[end].topBars : 0; };
  const Mm start = entered(0) != 0 ? entered(0) : zones[0], end = entered(1) != 0 ? entered(1) : zones[1];
  const Mm centre = beam_.list == BarList::Cut ? std::max(span_.length - start - end, 0) : span_.length - zones[0] - zones[1];
  auto runs = RunLengths(span_.length, start, ends.centre ? centre : 0, end, ends.end[0], ends.end[1]);
  if (entered(0) != 0) runs[kStartOpen].end2 = runs[kStartAnchored].end2 = 0;
  if (entered(1) != 0) runs[kEndOpen].end2 = runs[kEndAnchored].end2 = 0;
  if (!ends.steps) return runs;

  const SpanSizes sizes = SizesOf(span_);
  const auto& steps = *ends.steps;
  constexpr BarRun kFlat[] = {kStartAnchored, kEndAnchored}, kStepped[] = {kStartStep, kEndStep};
  for (std::size_t i = 0; i < 2; ++i) {
    runs[kStepped[i]] = {span_.ends[i].haunch, steps[i].anchorage, steps[i].inner};
    if (sizes.Drop(i) > 0) std::swap(counts[kStepped[i]], counts[kFlat[i]]);
  }
  const auto& depth = span_.beam->sizes.depth;
  const BeamArrangement arrangement = span_.beam->sizes.arrangement;
  const bool haunched = arrangement == BeamArrangement::EndsAndCentre
                            ? depth[0] != depth[1]
                            : arrangement != BeamArrangement::Uniform && arrangement != BeamArrangement::TipAndRoot &&
                                  (depth[1] != depth[0] || depth[1] != depth[2]);
  if (haunched && !alone && steps[0].inner != 0) runs[kCentre].end1 = runs[kCentre].end2 = runs[kEndOpen].end1 = steps[0].inner;
  return runs;
}

double MainBars::Splices(BeamBar bar, int run, const RunLength& length) const {
  const auto& [start, end] = span_.ends;
  const WeldedSplices entered = WeldedSplices::Of(span_.beam->record->spliceCounts);
  const int own = bar.place == BeamBar::kTop ? entered.top : entered.bottom;
  if (bar.place != BeamBar::kWeb && run <= kThroughAnchored && own != 0) return own - 1;
  if (bar.place == BeamBar::kWeb || run > kThroughOpenStart || (!start.next && !end.next))
    return CountGeneralSplices(beam_.spec, bar.diameter, length.length + length.end1 + length.end2);
  const bool runsOn = !start.topStops || !start.bottomStops || !end.topStops || !end.bottomStops;
  const bool carried = start.Carrier() != Support::None && end.Carrier() != Support::None;
  const bool fromCentreToCentre = runsOn && carried && beam_.list == BarList::Detail;
  const Mm reach = fromCentreToCentre ? span_.length + (start.supportWidth + end.supportWidth) / 2 : beam_.length;
  return span_.beam->family == kFoundationBeam ? CountFoundationBeamSplices(beam_.spec, bar.diameter, reach)
                                               : CountBeamSplices(beam_.spec, bar.diameter, reach);
}

// At a free end nothing is bent
int MainBars::Position(BeamBar::Place place, int run) const {
  if (place == BeamBar::kWeb) return kThroughOpen;
  if (span_.precast) return run <= kThroughAnchored ? kThroughAnchored : run;
  constexpr int kAtStart[][2] = {{kThroughOpenEnd, kThroughOpen},
                                 {kThroughAnchored, kThroughOpenStart},
                                 {kStartAnchored, kStartOpen},
                                 {kStartCentreAnchored, kStartCentreOpen}};
  constexpr int kAtEnd[][2] = {{kThroughOpenStart, kThroughOpen},
                               {kThroughAnchored, kThroughOpenEnd},
                               {kEndAnchored, kEndOpen},
                               {kCentreEndAnchored, kCentreEndOpen}};
  const auto straighten = [&](const int(&pairs)[4][2]) {
    for (const auto& [bent, straight] : pairs) {
      if (run == bent) return straight;
    }
    return run;
  };
  if (supports_.Free(0)) run = straighten(kAtStart);
  return supports_.Free(1) ? straighten(kAtEnd) : run;
}

// In columns, on the storeys that the estimation specification names; small beams may have them, too
int MainBars::Plates(BeamBar::Place place, int run) const {
  constexpr int kOneEnd[] = {kThroughOpenEnd, kThroughOpenStart, kStartAnchored,       kStartStep,
                             kEndAnchored,    kEndStep,          kStartCentreAnchored, kCentreEndAnchored};
  const auto chosen = [&](int bit) { return (beam_.spec.beamPlates >> bit & 1) != 0; };
  if (place == BeamBar::kWeb || !chosen(StoreysOf() + (place == BeamBar::kBottom))) return 0;
  const bool onColumn = span_.ends[0].column || span_.ends[1].column,
             ownChoice = span_.beam->family == kSmallBeam && chosen(EstimationSpec::kPlatesSmallBeams);
  if (!onColumn && !ownChoice) return 0;
  const int position = Position(place, run);
  const bool bothEnds = position == kThroughAnchored, step = position == kStartStep || position == kEndStep;
  if ((bothEnds || step) && !ownChoice && (span_.Carrier(0) == Support::None || span_.Carrier(1) == Support::None)) return 0;
  return bothEnds ? 2 : std::ranges::count(kOneEnd, position) != 0;
}

void MainBars::Add(const Zones& zones, bool alone) {
  if (zones.Empty()) return;
  const BeamBar bar = zones.bar;
  auto counts = SplitBarRuns(zones.bars[0].count, zones.bars[1].count, zones.bars[2].count, zones.open[0], zones.open[1]);
  const auto lengths = Lengths(bar, counts, alone);
  const bool welded = IsWelded(beam_.spec, WeldLimit::Beams, bar.group, bar.diameter);
  const Mm lap = welded ? 0 : LapOf(beam_, supports_, bar);
  for (std::size_t i = 1; i < kBarRuns; ++i) {
    if (counts[i] == 0) continue;
    const int run = static_cast<int>(i), bars = counts[i] * beam_.members;
    const double splices = Splices(bar, run, lengths[i]);
    BarPart& row = rows_.emplace_back();
    row.code = BarCode{bar.group, BarCode::kOrdinary, FindDiameterIndex(bar.diameter, bar.group, beam_.spec)}.Word();
    row.members = beam_.members;
    row.length = lengths[i].length;
    row.end1 = lengths[i].end1;
    row.end2 = lengths[i].end2;
    row.lap = TotalLap(splices, lap, LapRounding::Cut);
    row.perMember = counts[i];
    const bool ofOneZone = (run >= kStartOpen && run <= kStartStep) || (run >= kEndOpen && run <= kEndStep);
    constexpr int kNames[][2] = {{kTopBar, kTopZoneBar}, {kBottomBar, kBottomZoneBar}, {kWebBar, kEndZoneBar}};
    row.nameCode = kNames[bar.place - 1][ofOneZone];
    row.positionCode = Position(bar.place, run);
    row.welds = welded ? RoundHalfUp(2 * splices) * bars : 0;
    if (bar.place != BeamBar::kWeb) row.joints = JointsOf(beam_, run, lengths[i]) * bars;
    row.plates = Plates(bar.place, run) * bars;
    row.metres = BarMetres(row, StockRule::PerBar, beam_.stockFromSize);
  }
}

void MainBars::AddLayers(Set set, bool alone) {
  const Layers& layers = span_.beam->section->*set;
  for (std::size_t layer = 0; layer < std::size(layers); ++layer) {
    for (std::size_t kind = 0; kind < std::size(layers[layer]); ++kind) {
      const auto place = kind < 2 ? BeamBar::kTop : BeamBar::kBottom;
      Zones zones = ZonesOf(place, alone, [&](std::size_t at) -> const BarWord& { return layers[layer][kind][at]; });
      for (std::size_t end = 0; end < 2; ++end) {
        const BeamEnd& at = span_.ends[end];
        const BarWord next = BarsBeyond(span_, end, set, layer, kind);
        if (!(place == BeamBar::kTop ? at.topStops : at.bottomStops))
          zones.open[end] = OpenAt(end, zones.bars[2 * end], {next.bars.Count(), next.bars.Diameter(), next.group});
      }
      Add(zones, alone);
    }
  }
}

void MainBars::AddWebBars() {
  Add(ZonesOf(BeamBar::kWeb, false, [&](std::size_t at) -> const BarWord& { return span_.beam->section->webBars[at]; }), false);
}

void Merge(const BeamBars& beam, std::vector<BarPart>& rows, std::size_t first) {
  MergeBarRows(rows, first, beam.stockFromSize);
  if (beam.list == BarList::Cut) MergeBarRows(rows, first, beam.stockFromSize);  // the pairs of end bars of several layers
}

// Beams that make a corner hold each other: the bars of the one that runs through begin at the face of the other, as if that carried it
BeamSpan HeldAtCorners(BeamSpan span) {
  for (BeamEnd& end : span.ends) {
    if (!end.corner || span.precast || end.inCorner >= span.length) continue;
    end.beam = end.corner;
    end.supportWidth = end.inCorner;
    span.length -= end.inCorner;
  }
  return span;
}

BeamBars Along(const BeamSpan& span, const BeamBars& of) {
  const Mm length = of.length - (of.span.length - span.length);
  return {of.spec, span, of.members, of.strength, of.withPostcast, length, of.jointFrom, of.stockFromSize, of.list};
}

bool SameWord(const BarWord& a, const BarWord& b) { return a.bars == b.bars && a.group == b.group; }

}  // namespace

bool SameBarsBeyond(const BeamSpan& span, std::size_t end) {
  const BeamEnd& at = span.ends[end];
  if (!at.next || at.position == 0 || at.nextPosition == 0 || span.precast) return false;
  const BeamSectionRecord& section = *span.beam->section;
  const auto own = static_cast<std::size_t>(at.position) - 1, beyond = static_cast<std::size_t>(at.nextPosition) - 1;
  for (const Set set : {&BeamSectionRecord::mainBars, &BeamSectionRecord::postcastMainBars}) {
    const Layers& layers = section.*set;
    for (std::size_t layer = 0; layer < std::size(layers); ++layer) {
      for (std::size_t kind = 0; kind < std::size(layers[layer]); ++kind) {
        if (!SameWord(layers[layer][kind][own], BarsBeyond(span, end, set, layer, kind))) return false;
      }
    }
  }
  return SameWord(section.webBars[own], at.next->section->webBars[beyond]);
}

bool HasPostcastBars(const BeamSectionRecord& section) {
  constexpr decltype(section.postcastMainBars) kNone = {};
  return std::memcmp(section.postcastMainBars, kNone, sizeof kNone) != 0;
}

void AddMainBars(const BeamBars& whole, std::vector<BarPart>& rows) {
  const std::size_t first = rows.size();
  const BeamSpan span = HeldAtCorners(whole.span);
  const BeamBars beam = Along(span, whole);
  MainBars bars(beam, rows);
  bars.AddLayers(&BeamSectionRecord::mainBars, false);
  if (beam.withPostcast) bars.AddLayers(&BeamSectionRecord::postcastMainBars, false);
  Merge(beam, rows, first);
  bars.AddWebBars();
}

void AddPostcastBars(const BeamBars& beam, std::vector<BarPart>& rows) {
  const std::size_t first = rows.size();
  const BeamSpan span = HeldAtCorners(beam.span);
  MainBars(Along(span, beam), rows).AddLayers(&BeamSectionRecord::postcastMainBars, true);
  Merge(beam, rows, first);
}

}  // namespace takeoff
