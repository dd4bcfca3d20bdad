// The bars of a panel: they lie along its short and its long side, at the top and at the bottom
#include <cmath>

#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/slab/bar_runs.h"
#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

struct AnchorageRule {
  int type;  // rule::Type
  LengthSpec length, added;
};

AnchorageRule RuleAt(const EstimationSpec& spec, bool mat, Edge::Condition condition, int layer) {
  if (mat) return {spec.baseSlab.type[layer], spec.baseSlab.anchorage[layer], spec.baseSlab.added[layer]};
  const int edge = std::min<int>(condition - Edge::kOnMember, SlabRules::kCantileverRoot);  // they come in the same order
  return {spec.slab.type[edge][layer], spec.slab.anchorage[edge][layer], spec.slab.added[edge][layer]};
}

enum class Haunch { None, Flat, Steep };
struct MatHaunch {  // of a foundation slab, below its beams
  Haunch kind = Haunch::None;
  Mm slant = 0;
};

MatHaunch HaunchOf(const SlabGroup& group) {
  const Mm depth = WithinReach(group.Section().haunchDepth), width = WithinReach(group.Section().haunchWidth);
  if (!group.First().slab->carriesColumns || depth <= 0 || width <= 0) return {};
  return {3LL * depth >= width ? Haunch::Steep : Haunch::Flat, RoundHalfUp(std::hypot(depth, width))};
}

class Bars {  // of one set, along one side
 public:
  Bars(const TakeoffEngineState& e, const SlabGroup& group, std::size_t set, std::size_t direction);
  std::vector<BarPart> Rows();

 private:
  struct Held {  // one end of the bars
    const Edge& edge;
    Mm half;
    bool open;  // it runs on, or ends where the slab does
  };
  PitchedBars BarsIn(int layer, SlabPart part) const {
    return BarsOf(group_.Section(), set_, along_, static_cast<std::size_t>(layer), part);
  }
  Mm Rule(LengthSpec rule, int diameter, bool hook = false) const {
    return RoundToTens(
        EvaluateLengthSpec(e_.spec, rule, {.diameter = diameter, .strength = e_.group.strength, .hooked = hook, .inSlab = true}));
  }
  Mm HalfThickness() const { return HalfOf(group_.thickness); }
  Mm Bend(int layer) const;
  Mm FreeLength(int layer, int diameter) const;
  Mm Anchorage(const Held& end, int layer, int diameter) const;
  ZoneEnd LengthsAt(const Held& end, int layer, int diameter) const;
  void AddHaunchBars(BarRuns& runs) const;
  void AddAlike();
  void AddMiddleStrip();
  void Add(int diameter, BarName name, int layer, int atEnds, int inCentre);

  const TakeoffEngineState& e_;
  const SlabGroup& group_;
  const std::size_t set_, along_;
  const Mm span_, laid_;  // length of the bars, and of the edge along which they lie beside each other
  const Mm endZone_;
  const std::array<Held, 2> ends_;
  const bool mat_;
  const MatHaunch haunch_;
  std::vector<BarPart> rows_;
};

bool IsAlike(const SlabSectionRecord& section, std::size_t set) {  // everywhere
  for (std::size_t row = 0; row < 4; ++row) {
    const auto alike = [](const auto& zones) { return zones[0] == zones[1] && zones[1] == zones[2]; };
    if (!alike(section.barCode[set][row]) || !alike(section.barPitch[set][row])) return false;
  }
  return true;
}

std::size_t SideOf(const SlabGroup& group, std::size_t direction) {
  return direction ^ (group.shortSide < group.longSide ? 0 : 1) ^ (group.First().turned ? 1 : 0);
}

Bars::Bars(const TakeoffEngineState& e, const SlabGroup& group, std::size_t set, std::size_t direction)
    : e_(e),
      group_(group),
      set_(set),
      along_(SideOf(group, direction)),
      span_(direction == 0 ? group.shortSide : group.longSide),
      laid_(direction == 0 ? group.longSide : group.shortSide),
      endZone_(group.kind == kZonedSlab && IsAlike(group.Section(), set) ? 0 : group.endZone),
      ends_([&]() -> std::array<Held, 2> {
        const auto held = [&](std::size_t i) {
          const Edge& edge = group.First().edges[i];
          return Held{edge, RoundHalfUp(edge.carrier * 0.5), edge.condition == Edge::kFree || edge.condition == Edge::kGoesOn};
        };
        return {held(direction + 2), held(direction)};
      }()),
      mat_(group.First().slab->carriesColumns),
      haunch_(HaunchOf(group)) {}

Mm Bars::Bend(int layer) const {
  const int bend = e_.spec.slab.type[SlabRules::kTip][layer];
  return bend == rule::kPlusDepth ? group_.thickness : bend == rule::kPlusHalfDepth ? HalfThickness() : 0;
}

Mm Bars::FreeLength(int layer, int diameter) const {
  if (group_.Cantilever()) {
    const auto& [top, bottom, width, stirrups, bars, ties] = group_.AsCantilever().bars[set_];
    return WithinReach((layer == 0 ? top : bottom).tipLength);
  }
  return (mat_ ? 0 : Rule(e_.spec.slab.anchorage[SlabRules::kTip][layer], diameter)) + Bend(layer);
}

Mm Bars::Anchorage(const Held& end, int layer, int diameter) const {
  const Edge::Condition condition = end.edge.condition;
  if (condition == Edge::kFree || condition == Edge::kGoesOn) return 0;
  const auto [type, anchorage, addition] = RuleAt(e_.spec, mat_, condition, layer);
  const bool hook = anchorage.IsHook() || addition.IsHook();
  const double support = ShareOfSupport(type, end.edge.carrier, 0.5);
  const Mm length = Rule(anchorage, diameter, hook) + Rule(addition, diameter, hook) + RoundHalfUp(support);
  return mat_ ? std::max(length, end.half + Rule(e_.spec.baseSlab.least, diameter)) : length;
}

ZoneEnd Bars::LengthsAt(const Held& end, int layer, int diameter) const {
  const bool free = end.edge.condition == Edge::kFree && end.edge.carrier == 0;
  const Mm anchorage = Anchorage(end, layer, diameter), extra = Rule(e_.spec.slab.extra, diameter);
  ZoneEnd lengths{RoundToTens(end.half), anchorage, end.half, anchorage, extra, extra};
  if (free) {
    lengths.throughOpen = FreeLength(layer, diameter);
    if (!group_.Cantilever()) lengths.zoneOpen = Bend(layer);
  }
  if (!mat_) return lengths;
  const BaseSlabRules& rules = e_.spec.baseSlab;
  const rule::End at = end.open ? rule::kContinuous : rule::kEnding;
  lengths.centre = Rule(rules.extra[rule::kTop][at], diameter);
  lengths.inner = Rule(rules.extra[rule::kBottom][at], diameter);
  if (layer == 0 && haunch_.kind != Haunch::None && end.edge.IsHeld())
    lengths.throughAnchored = lengths.zoneAnchored = Rule(haunch_.kind == Haunch::Flat ? rules.haunchBend : rules.topAtHaunch, diameter);
  return lengths;
}

// Top bars at a haunch below a beam: they follow it where it is flat; where it is steep, they stop, and others lie along it
void Bars::AddHaunchBars(BarRuns& runs) const {
  if (haunch_.kind == Haunch::None) return;
  const bool start = ends_[0].edge.IsHeld(), end = ends_[1].edge.IsHeld();
  if (haunch_.kind == Haunch::Flat) {
    enum Shapes { kAtStart = 80, kAtEnd = 81, kAnchoredAtStart = 82, kAnchoredAtEnd = 83, kAtBoth = 84 };
    if (start) runs.position[kThroughOpenEnd] = kAtStart;
    if (end) runs.position[kThroughOpenStart] = kAtEnd;
    if (start || end) runs.position[kThroughAnchored] = start && end ? kAtBoth : start ? kAnchoredAtStart : kAnchoredAtEnd;
    return;
  }
  auto& count = runs.count;
  int atStart = 0, atEnd = 0;
  if (start) atStart = count[kThroughOpenEnd] + count[kThroughAnchored] + count[kStartAnchored];
  if (end) atEnd = count[kThroughOpenStart] + count[kThroughAnchored] + count[kEndAnchored];
  count[kStartStep] = start && atStart == 0 ? atEnd : atStart;
  count[kEndStep] = end && atEnd == 0 ? atStart : atEnd;
  runs.length[kStartStep] = runs.length[kEndStep] = {haunch_.slant, Rule(e_.spec.baseSlab.haunchInBeam, runs.diameter),
                                                     Rule(e_.spec.baseSlab.haunchInSlab, runs.diameter)};
}

// `atEnds`, `inCentre`: how many there are in these zones of their span
void Bars::Add(int diameter, BarName name, int layer, int atEnds, int inCentre) {
  constexpr int kMatBentShapes = 44;
  BarRuns runs(diameter, name);
  const auto open = [&](const Held& end) {
    const bool stops = end.edge.condition == Edge::kFree && name == kShoulderBar;
    return end.open && !stops ? atEnds : 0;
  };
  runs.count = SplitBarRuns(atEnds, inCentre, atEnds, open(ends_[0]), open(ends_[1]));
  Mm through = span_ + (name == kBentBar ? group_.thickness : 0);
  if (group_.Cantilever() && group_.variant == kHalfAtBottom && layer == 1) through -= span_ / 2;
  if (group_.Cantilever() && group_.variant == kDropAtTip && layer == 0) through -= WithinReach(group_.AsCantilever().dropWidth);
  runs.length = RunLengths(std::max(through, 0), endZone_, span_ - 2 * endZone_, endZone_, LengthsAt(ends_[0], layer, diameter),
                           LengthsAt(ends_[1], layer, diameter));
  if (mat_) {
    for (int& shape : runs.position) shape += name == kBentBar ? kMatBentShapes : kMatShapes;
    if (layer == 0) AddHaunchBars(runs);
  }
  const bool runsOn = ends_[0].edge.condition == Edge::kGoesOn || ends_[1].edge.condition == Edge::kGoesOn;
  for (std::size_t i = 1; i < kBarRuns; ++i) {
    const auto& [length, end1, end2] = runs.length[i];
    if (i > kThroughAnchored || !runsOn || group_.Cantilever()) {
      runs.splices[i] = CountGeneralSplices(e_.spec, diameter, length + end1 + end2);
    } else {
      runs.splices[i] = mat_ ? CountFoundationBeamSplices(e_.spec, diameter, span_) : CountSlabSplices(e_.spec, span_);
    }
  }
  AddRuns(e_, runs, {IsWelded(e_.spec, WeldLimit::Slabs, 0, diameter), Rule(e_.spec.slab.lap, diameter), LapRounding::NearestTen}, rows_);
}

void Bars::AddAlike() {  // over the whole span; of a zoned slab, in the strips along its edges
  for (const int layer : {0, 1}) {
    const PitchedBars bars = BarsIn(layer, SlabPart::Edges);
    if (!bars.Exist()) continue;
    const int strip = CountAtPitch(endZone_ != 0 ? endZone_ : laid_, bars.pitch, kZoneBars);
    const int count = endZone_ != 0 ? 2 * std::max(strip - 1, 0) : strip;  // the last one belongs to the middle strip
    const BarTurn turn = bars.second != 0 ? LaidInTurn(count, OddBar::Second) : BarTurn{count, 0};
    const BarName name = layer == 0 ? kTopBar : kBottomBar;
    Add(bars.first, name, layer, turn.first, turn.first);
    Add(bars.second, name, layer, turn.second, turn.second);
  }
}

// Top bars go down in the centre where just these are missing at the top and more at the bottom; all else is laid as it was typed
std::vector<BarSet> BentSetsAsTyped(const ZonedBars& bars) {
  std::vector<BarSet> sets = BentBarSetsOf(bars);
  if (sets.empty()) return sets;
  const auto& [top, bottom] = bars.atEnds;
  const auto& [topCentre, bottomCentre] = bars.inCentre;
  const auto half = [&](const PitchedBars& laid) { return laid.pitch == 2 * top.pitch; };
  const int other = bottomCentre.second != 0 ? bottomCentre.second : bottomCentre.first;
  const bool down = std::minmax(bottomCentre.first, other) == std::minmax(sets[1].diameter, sets[2].diameter);
  const bool fits = down && bottomCentre.pitch == top.pitch && half(bottom) && (!topCentre.Exist() || half(topCentre));
  return fits ? sets : std::vector<BarSet>();
}

void Bars::AddMiddleStrip() {
  ZonedBars zones;
  for (const int layer : {0, 1}) {
    const auto i = static_cast<std::size_t>(layer);
    zones.atEnds[i] = BarsIn(layer, SlabPart::AtSupports);
    zones.inCentre[i] = BarsIn(layer, SlabPart::Centre);
  }
  std::vector<BarSet> sets;
  const bool bent = group_.kind == kBentSlab;
  if (bent && mat_) {  // the ground presses from below: its bars go up between the beams
    sets = BentSetsAsTyped({zones.inCentre, zones.atEnds});
    for (BarSet& set : sets) std::swap(set.endPitch, set.centrePitch);
  } else if (bent) {
    sets = BentSetsAsTyped(zones);
  }
  if (sets.empty()) sets = BarSetsOf(zones);
  const Mm strip = laid_ - 2 * endZone_;
  for (const BarSet& set : sets)
    Add(set.diameter, set.name, set.name == kBottomBar, CountAtPitch(strip, set.endPitch, kZoneBars),
        CountAtPitch(strip, set.centrePitch, kZoneBars));
  if (!bent || rows_.empty()) return;
  int thickest = 0;
  for (const std::size_t layer : {0u, 1u}) {
    const PitchedBars bars = BarsOf(group_.Section(), set_, 0, layer, SlabPart::AtSupports);
    thickest = std::max({thickest, bars.first, bars.second});
  }
  Add(thickest, kShoulderBar, 0, 2, 2);  // one at each line of bends
}

std::vector<BarPart> Bars::Rows() {
  AddAlike();
  if (endZone_ != 0) AddMiddleStrip();
  for (int pass = 0; pass < 2; ++pass) MergeBarRows(rows_, 0, StockFromSize(e_.options));  // then the pairs of both layers
  return std::move(rows_);
}

// Below those that stand there, with an empty row between them. Further sets have a name of their own
void Append(TakeoffEngineState& e, const std::vector<BarPart>& rows, bool named) {
  if (rows.empty()) return;
  MemberRowTables& table = e.rows;
  const auto next = [&]() -> RowHead& { return table.Head(static_cast<int>(table.bars.size())); };
  if (!table.bars.empty()) table.AddBar();
  while (named && !next().symbol.empty()) table.AddBar();
  if (named) next() = {"その他", '+', 0};
  table.bars.insert(table.bars.end(), rows.begin(), rows.end());
}

void AddGridBars(TakeoffEngineState& e, const SlabGroup& group) {
  const Mm pitch = WithinReach(group.Section().gridBarPitch);
  const auto across = [&](Mm side) { return std::int64_t{CountAtPitch(side, pitch, kHoops)}; };
  BarPart bar;
  bar.code = FindDiameterIndex(group.Section().gridBarDiameter, 0, e.spec);
  bar.members = e.group.count;
  bar.length = group.thickness;
  bar.perMember = WithinReach(across(group.longSide) * across(group.shortSide));
  bar.nameCode = kTie;
  bar.positionCode = kSpacerShape;
  bar.metres = BarMetres(bar, StockRule::OnTotal, StockFromSize(e.options));
  if (bar.code != 0 && bar.metres != 0) e.rows.AddBar() = bar;
}

}  // namespace

void AddBars(TakeoffEngineState& e, const SlabGroup& group) {
  if (!e.run.materials.bars) return;
  for (const std::size_t set : {0u, 1u}) {
    bool named = set != 0;
    for (const std::size_t direction : {0u, 1u}) {
      const std::vector<BarPart> rows = Bars(e, group, set, direction).Rows();
      Append(e, rows, named);
      named = named && rows.empty();
    }
    if (set == 0 && group.First().IsArc() && !e.rows.bars.empty()) {
      FormulaText text("Y' ");
      text.Metres(group.shortSide).Text("=");
      AddArcArea(text, ShapeOf(group.First().arc)).Text("/").Metres(group.longSide).Flush(e, Column::Bars);
    }
    if (set == 0 && !group.OfCantilever()) AddGridBars(e, group);
    AddEdgeBars(e, group, set);
  }
}

}  // namespace slabs
