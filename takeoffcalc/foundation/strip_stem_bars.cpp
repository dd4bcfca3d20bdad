// Main bars run through the stem and, where the next piece has the same, beyond its ends; stirrups and ties stand at a pitch
#include "common/bars/bar_zones.h"
#include "common/bars/stirrups.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/foundation/strip_group.h"

namespace strip {
namespace {

using Section = ContinuousFootingSectionRecord;
constexpr std::size_t kMiddle = 1;  // of three zones: it stands for the whole piece

struct Line {  // main bars of one place in the stem: two at its top, two at its foot, and those at its sides
  enum Place { kTop, kTop2, kFoot, kFoot2, kSide } place;
  int bars = 0, diameter = 0;
  bool AtFoot() const { return place == kFoot || place == kFoot2; }
};
constexpr std::array kPlaces{Line::kTop, Line::kTop2, Line::kFoot, Line::kFoot2, Line::kSide};

Line LineOf(const EstimationSpec& spec, const Section& section, Line::Place place, std::size_t zone) {
  const auto& zones = place == Line::kSide ? section.stemFifthBars : section.stemMainBars[place];
  const CountedBars bars = zones[zone] != 0 ? zones[zone] : zones[kMiddle];
  const bool inUse = bars.Count() > 0 && FindDiameterIndex(bars.Diameter(), 0, spec) != 0;
  return {place, inUse ? bars.Count() : 0, bars.Diameter()};
}

class StemBars {
 public:
  StemBars(TakeoffEngineState& e, const StripGroup& group, Line line) : e_(e), group_(group), line_(line) {}
  void Add();

 private:
  Mm Rule(LengthSpec rule, bool hook = false) const {
    return RoundHalfUp(EvaluateLengthSpec(e_.spec, rule, {.diameter = line_.diameter, .strength = e_.group.strength, .hooked = hook}));
  }
  int RunningOn(const End& end) const;
  Mm Anchorage(const End& end) const;
  void AddRow(int bars, int position, std::array<bool, 2> anchored);

  TakeoffEngineState& e_;
  const StripGroup& group_;
  Line line_;
};

int StemBars::RunningOn(const End& end) const {
  if (end.meets == End::kNone) return line_.bars;
  if (!end.next || !(line_.AtFoot() ? end.haunchRunsOn : end.topRunsOn)) return 0;
  const Line next = LineOf(e_.spec, end.next->Section(), line_.place, 0);
  return next.diameter == line_.diameter ? std::min(next.bars, line_.bars) : 0;
}

Mm StemBars::Anchorage(const End& end) const {
  constexpr auto kBlock = FoundationBeamRules::kOnGround;
  const FoundationBeamRules& rules = e_.spec.foundationBeam;
  const bool side = line_.place == Line::kSide;
  const auto row = side ? FoundationBeamRules::kWeb : rules.RowOf(line_.AtFoot() ? rule::kBottom : rule::kTop, end.next != nullptr);
  const LengthSpec anchorage = rules.anchorage[kBlock][row], more = side ? LengthSpec{} : rules.Added(kBlock, row);
  const bool hook = anchorage.IsHook() || more.IsHook();
  const double within = Rule(anchorage, hook) + Rule(more, hook) + ShareOfSupport(rules.type[kBlock][row], end.carrierWidth);
  const double least = side ? 0 : end.carrierWidth * (rules.leastFrom == rule::kBeyondHalf ? 0.5 : 0.75) + Rule(rules.least);
  return RoundToTens(std::max(within, least));
}

void StemBars::AddRow(int bars, int position, std::array<bool, 2> anchored) {
  if (bars == 0) return;
  const std::array<End, 2>& ends = group_.First().ends;
  const auto extension = [&](std::size_t i) {
    const Mm half = HalfOf(ends[i].width);
    return anchored[i] || (half == 0 && !ends[i].next) ? Anchorage(ends[i]) : half;
  };
  const bool side = line_.place == Line::kSide;
  BarPart row;
  row.code = FindDiameterIndex(line_.diameter, 0, e_.spec);
  row.members = e_.group.count;
  row.length = group_.stemLength != 0 ? group_.stemLength : group_.baseLength;
  row.end1 = extension(0);
  row.end2 = extension(1);
  row.perMember = bars;
  row.nameCode = side ? kWebBar : line_.AtFoot() ? kBottomBar : kTopBar;
  row.positionCode = position;

  const bool stepped = !ends[0].topRunsOn && !ends[0].haunchRunsOn && !ends[1].topRunsOn && !ends[1].haunchRunsOn;
  const bool alone = side || stepped || ends[0].width == 0 || ends[1].width == 0;
  const double splices = alone ? CountGeneralSplices(e_.spec, line_.diameter, row.length + row.end1 + row.end2)
                               : CountFoundationBeamSplices(e_.spec, line_.diameter, row.length);
  AddSplices(row, splices, IsWelded(e_.spec, WeldLimit::General, 0, line_.diameter),
             Rule(e_.spec.foundationBeam.lap[side ? rule::kWebBars : rule::kMainBars]), LapRounding::NearestTen);
  row.metres = BarMetres(row, StockRule::PerBar, StockFromSize(e_.options));
  if (row.metres != 0) e_.rows.AddBar() = row;
}

void StemBars::Add() {
  const std::array<End, 2>& ends = group_.First().ends;
  const int start = RunningOn(ends[0]), end = RunningOn(ends[1]), both = std::min(start, end);
  AddRow(both, kThroughOpen, {false, false});
  AddRow(end - both, kThroughOpenEnd, {true, false});
  AddRow(start - both, kThroughOpenStart, {false, true});
  AddRow(line_.bars - std::max(start, end), kThroughAnchored, {true, true});
}

// ---- bars at a pitch

void AddStirrups(TakeoffEngineState& e, const StripGroup& group, std::size_t set) {
  constexpr int kKinds = 20;
  const Section& section = group.Section();
  const StirrupBars bars = StirrupsOf(section.stemStirrups[set][kMiddle], section.stemStirrupPiece[set][kMiddle],
                                      section.stemStirrupPitch[set][kMiddle], kKinds);
  const auto row = StirrupRow(e.spec, bars, CountAtPitch(group.stemLength, bars.pitch, kStirrups), e.group.count, StockFromSize(e.options));
  if (row && row->metres != 0) e.rows.AddBar() = *row;
}

void AddTies(TakeoffEngineState& e, const StripGroup& group) {
  constexpr Mm kLeast = 10;
  const CountedBars ties = group.Section().stemTies[kMiddle];
  const Mm pitch = group.Section().stemTiePitch[kMiddle];
  BarPart row;
  row.code = FindDiameterIndex(ties.Diameter(), 0, e.spec);
  if (row.code == 0 || pitch < kLeast) return;
  row.members = e.group.count;
  row.length = group.stemWidth;
  row.perMember = WithinReach(std::int64_t{CountAtPitch(group.baseLength, pitch, kStirrups)} * ties.Count());
  row.nameCode = kTie;
  row.positionCode = kTieShape;
  row.metres = BarMetres(row, StockRule::OnTotal, StockFromSize(e.options));
  if (row.metres != 0) e.rows.AddBar() = row;
}

}  // namespace

void AddStemBars(TakeoffEngineState& e, const StripGroup& group) {
  if (!e.run.materials.bars) return;
  for (const Line::Place place : kPlaces) {
    const Line line = LineOf(e.spec, group.Section(), place, kMiddle);
    if (line.bars != 0) StemBars(e, group, line).Add();
  }
  for (const std::size_t set : {0u, 1u}) AddStirrups(e, group, set);
  AddTies(e, group);
}

}  // namespace strip
