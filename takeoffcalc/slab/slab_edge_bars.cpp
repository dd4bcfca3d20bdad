// Bars beside the edges of a panel, and the strip that is cast along the free edges of a cantilever
#include <bit>
#include <utility>

#include "common/bars/stirrups.h"
#include "common/members/bar_sizes.h"
#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/slab/bar_runs.h"
#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

struct LineBars {
  int diameter, count, name;
  Mm anchorage;
};

Mm Length(const TakeoffEngineState& e, LengthSpec rule, int diameter, bool slab = true) {
  return RoundHalfUp(EvaluateLengthSpec(e.spec, rule, {.diameter = diameter, .strength = e.group.strength, .inSlab = slab}));
}

void AddLine(TakeoffEngineState& e, const LineBars& bars, Mm length, std::array<bool, 2> anchored) {
  constexpr int kShapes[] = {kThroughOpen, kThroughOpenEnd, kThroughAnchored};  // by anchored ends
  BarPart row;
  row.code = FindDiameterIndex(bars.diameter, 0, e.spec);
  if (row.code == 0 || bars.count <= 0 || length <= 0) return;
  row.members = e.group.count;
  row.length = length;
  row.end1 = anchored[0] ? bars.anchorage : 0;
  row.end2 = anchored[1] ? bars.anchorage : 0;
  row.perMember = bars.count;
  row.nameCode = bars.name;
  row.positionCode = kShapes[(row.end1 != 0) + (row.end2 != 0)];
  AddSplices(row, CountGeneralSplices(e.spec, bars.diameter, length), IsWelded(e.spec, WeldLimit::Slabs, 0, bars.diameter),
             Length(e, e.spec.slab.lap, bars.diameter), LapRounding::Nearest);
  row.metres = BarMetres(row, StockRule::PerBar, StockFromSize(e.options));
  e.rows.AddBar() = row;
}

// They are anchored in the members at the ends of the edge
void AddBeside(TakeoffEngineState& e, const Panel& panel, std::size_t edge, int edges, LineBars bars) {
  bars.count *= edges;
  AddLine(e, bars, panel.edges[edge].length, {panel.edges[(edge + 1) % 4].IsHeld(), panel.edges[(edge + 3) % 4].IsHeld()});
}

void AddAlongFreeEdges(TakeoffEngineState& e, const SlabGroup& group, const LineBars& bars) {
  if (group.First().IsArc()) return AddLine(e, bars, group.freeLength, {true, true});
  for (std::size_t i = 0; i < 4; ++i) AddBeside(e, group.First(), i, group.freeEdges[i], bars);
}

void AddAlongCarriedEdges(TakeoffEngineState& e, const SlabGroup& group) {
  constexpr Mm kLong = 1000;
  constexpr int kThin = 14, kThicker = 16;
  const CountedBars<I32> support = group.Section().supportEdgeBars;
  const Panel& panel = group.First();
  const auto bars = [&](int diameter) {
    return LineBars{diameter, support.Count(), kCarrierBar, Length(e, e.spec.slab.supportAnchorage, diameter)};
  };
  if (panel.IsArc()) {
    const bool held = panel.edges[0].IsHeld();
    if (group.OfCantilever()) AddLine(e, bars(support.Diameter()), panel.arc.chord, {held, held});
    return;
  }
  for (std::size_t i = 0; i < 4; ++i) {
    const auto isLong = [&](std::size_t edge) { return panel.edges[edge % 4].length > kLong; };
    const bool thicker = group.Cantilever() && group.Shape() != MemberShape::Triangle && isLong(i) && isLong(i + 1) && isLong(i + 3);
    AddBeside(e, panel, i, group.carriedEdges[i], bars(thicker && support.Diameter() < kThin ? kThicker : support.Diameter()));
  }
}

// ---- the strip

struct Strip {
  explicit Strip(const CantileverSectionRecord& section);
  struct Band {
    Mm width, depth;
  };
  std::array<Band, 2> bands;
  StirrupBars stirrups;
  std::array<CountedBars<I32>, 2> barsAlong;
  CountedBars<I32> ties;
  Mm tiePitch;
};

Strip::Strip(const CantileverSectionRecord& section) {
  const CantileverSectionRecord::Bars& bars = section.bars[0];
  const CantileverSectionRecord::Sizes& sizes = section.sizes[0];
  for (std::size_t i = 0; i < 2; ++i) bands[i] = {WithinReach(bars.stripWidth[i]), WithinReach(sizes.stripDepth[i])};
  stirrups = StirrupsOf(bars.stripStirrups, sizes.stripStirrupPiece, sizes.stripStirrupPitch);
  barsAlong = {bars.stripBars[0], bars.stripBars[1]};
  ties = bars.stripTies;
  tiePitch = WithinReach(sizes.stripTiePitch);
}

void AddStripFormwork(TakeoffEngineState& e, const SlabGroup& group, const Strip& strip) {
  for (int kind = 1; IsFormwork(kind); ++kind) {
    const auto isFormed = [&](const Panel* panel) { return panel->slab->record->sideFormwork == kind; };
    const int panels = static_cast<int>(std::ranges::count_if(group.panels, isFormed));
    group.ForEachFreeEdge([&](Mm length, int edges) {
      for (const Strip::Band& band : strip.bands) AddFace(e, kind, 2 * panels * edges, band.depth, length);  // on both sides
      AddFace(e, kind, panels * edges, strip.bands[1].width, length);
    });
  }
}

// Unlike in a beam their pieces never multiply them: with pieces they are welded hoops, whatever their shape
void AddStripStirrups(TakeoffEngineState& e, StirrupBars bars, int count) {
  constexpr int kWeldedHoops = 200;  // in the code of a bar
  const int pieces = std::exchange(bars.pieces, 0);
  std::optional<BarPart> row = StirrupRow(e.spec, bars, count, e.group.count, StockFromSize(e.options));
  if (!row || row->metres == 0) return;
  const bool welded = Stirrup(bars.kind).countsPieces;
  if (pieces != 0 && !welded) row->code += kWeldedHoops;
  row->nameCode = pieces != 0 || welded ? kWeldedHoop : kUprightEndBar;
  row->pieces = WithinReach(std::int64_t{pieces} * count * e.group.count);
  e.rows.AddBar() = *row;
}

void AddStripBars(TakeoffEngineState& e, const SlabGroup& group, const Strip& strip) {
  AddStripStirrups(e, strip.stirrups, CountAtPitch(group.freeLength, strip.stirrups.pitch, kZoneBars));
  for (const CountedBars<I32>& bars : strip.barsAlong)
    AddAlongFreeEdges(e, group,
                      {bars.Diameter(), bars.Count(), kLevelEndBar, Length(e, e.spec.wall.ordinary.level, bars.Diameter(), false)});
  BarPart tie;
  tie.code = FindDiameterIndex(strip.ties.Diameter(), 0, e.spec);
  tie.members = e.group.count;
  tie.length = strip.bands[0].width != 0 ? strip.bands[0].width : strip.bands[1].width;
  tie.perMember = WithinReach(std::int64_t{strip.ties.Count()} * CountAtPitch(group.freeLength, strip.tiePitch, kZoneBars));
  tie.nameCode = kTie;
  tie.positionCode = kTieShape;
  tie.metres = BarMetres(tie, StockRule::OnTotal, StockFromSize(e.options));
  if (tie.code != 0 && tie.metres != 0) e.rows.AddBar() = tie;
}

}  // namespace

void AddEdgeBars(TakeoffEngineState& e, const SlabGroup& group, std::size_t set) {
  if (group.OfCantilever()) {
    const CountedBars<I32> bars = group.AsCantilever().sizes[set].tipBars;
    const Mm anchorage = Length(e, e.spec.slab.anchorage[SlabRules::kCantileverRoot][rule::kTop], bars.Diameter());
    AddAlongFreeEdges(e, group, {bars.Diameter(), bars.Count(), kTipBar, anchorage});
  }
  if (set == 0) AddAlongCarriedEdges(e, group);
}

bool HasEdgeStrip(const SlabGroup& group) {
  return group.OfCantilever() && group.AsCantilever().stripTallyGroup != 0 && group.freeLength != 0;
}

void AddEdgeStrip(TakeoffEngineState& e, const SlabGroup& group) {
  const Strip strip(group.AsCantilever());
  if (e.run.materials.concrete) {
    group.ForEachFreeEdge([&](Mm length, int edges) {
      for (const Strip::Band& band : strip.bands) AddBox(e, edges * e.group.count, band.width, band.depth, length);
    });
  }
  if (e.run.materials.formwork) AddStripFormwork(e, group, strip);
  if (e.run.materials.bars) AddStripBars(e, group, strip);
}

}  // namespace slabs
