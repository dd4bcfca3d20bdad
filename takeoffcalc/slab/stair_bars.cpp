#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/slab/stair_parts.h"

namespace stairs {
namespace {

struct CountedBars {
  int diameter;
  BarName name;
  int atEnds, inCentre;
};

void AddSets(TakeoffEngineState& e, const BarLayer& layer, const std::vector<CountedBars>& sets) {
  std::vector<BarPart> rows;
  for (const CountedBars& set : sets) {
    if (set.diameter == 0) continue;
    const StairRules& rules = e.spec.stair;
    const rule::Layer side = set.name == kBottomBar ? rule::kBottom : rule::kTop;
    const LengthSpec rule = layer.main ? rules.main[side] : rules.across[side];
    const Mm addition = layer.main ? WithinReach(rules.mainAdded[side]) : 0;
    const Mm anchorage = RuleLength(e, rule, set.diameter, true) + addition, extra = RuleLength(e, rules.extra, set.diameter, true);
    const ZoneEnd end{0, anchorage, 0, anchorage, extra, extra};

    BarRuns runs(set.diameter, set.name);
    if (!layer.main && layer.slabStair) runs.name += kDistributionTopBar - kTopBar;
    const auto open = [&](std::size_t i) { return layer.anchored[i] ? 0 : set.atEnds; };
    runs.count = SplitBarRuns(set.atEnds, set.inCentre, set.atEnds, open(0), open(1));
    runs.length = RunLengths(layer.length + (set.name == kBentBar ? layer.thickness : 0), layer.endZone, layer.length - 2 * layer.endZone,
                             layer.endZone, end, end);
    for (std::size_t i = 1; i < kBarRuns; ++i) {
      const auto& [length, end1, end2] = runs.length[i];
      runs.splices[i] = CountGeneralSplices(e.spec, set.diameter, length + end1 + end2);
    }
    AddRuns(
        e, runs,
        {IsWelded(e.spec, WeldLimit::General, 0, set.diameter), RuleLength(e, e.spec.slab.lap, set.diameter, true), LapRounding::Nearest},
        rows);
  }
  for (int pass = 0; pass < 2; ++pass) MergeBarRows(rows, 0, StockFromSize(e.options));  // as in slabs
  e.rows.bars.insert(e.rows.bars.end(), rows.begin(), rows.end());
}

}  // namespace

Mm RuleLength(const TakeoffEngineState& e, LengthSpec rule, int diameter, bool slab) {
  return static_cast<Mm>(EvaluateLengthSpec(e.spec, rule, {.diameter = diameter, .strength = e.group.strength, .inSlab = slab}));
}

void AddStairBars(TakeoffEngineState& e, const StairBars& bars) {
  BarPart row;
  row.code = FindDiameterIndex(bars.diameter, 0, e.spec);
  row.members = bars.members;
  row.length = bars.length;
  row.end1 = bars.ends[0];
  row.end2 = bars.ends[1];
  row.perMember = bars.count;
  row.nameCode = bars.name;
  row.positionCode = bars.position;
  AddSplices(row, CountGeneralSplices(e.spec, bars.diameter, row.length + row.end1 + row.end2),
             IsWelded(e.spec, WeldLimit::General, 0, bars.diameter), RuleLength(e, e.spec.stair.lap, bars.diameter), LapRounding::UpToTen);
  row.metres = BarMetres(row, StockRule::PerBar, StockFromSize(e.options));
  if (bars.diameter != 0 && row.metres > 0) e.rows.AddBar() = row;
}

void AddLayer(TakeoffEngineState& e, const BarLayer& layer, const std::array<PitchedBars, 2>& bars) {
  std::vector<CountedBars> sets;
  for (const BarName name : {kTopBar, kBottomBar}) {
    const PitchedBars& laid = bars[name == kBottomBar];
    const int count = CountAcross(layer.width, laid.pitch);
    const BarTurn turn = laid.second != 0 ? LaidInTurn(count, OddBar::Second) : BarTurn{count, 0};
    sets.push_back({laid.first, name, turn.first, turn.first});
    sets.push_back({laid.second, name, turn.second, turn.second});
  }
  AddSets(e, layer, sets);
}

void AddZonedLayer(TakeoffEngineState& e, const BarLayer& layer, const ZonedBars& bars, bool bent) {
  std::vector<BarSet> sets;
  if (bent) sets = BentBarSetsOf(bars);
  const bool bends = !sets.empty();
  if (!bends) sets = BarSetsOf(bars);
  std::vector<CountedBars> counted;
  for (const BarSet& set : sets) {
    const int more = !bends ? 0 : set.name == kBottomBar ? 1 : set.name == kTopBar ? -1 : -2;  // straight ones lie along the sides
    const auto count = [&](Mm pitch) { return pitch == 0 ? 0 : std::max(CountAcross(layer.width, pitch) + more, 0); };
    const int atEnds = count(set.endPitch);
    counted.push_back({set.diameter, set.name, atEnds, layer.endZone != 0 ? count(set.centrePitch) : atEnds});
  }
  AddSets(e, layer, counted);
}

}  // namespace stairs
