#include "takeoffcalc/foundation/footing.h"

#include "common/rules/lengths.h"
#include "common/rules/splices.h"
#include "takeoffcalc/engine/project_snapshot.h"

namespace foundation {

bool SlopeTakesFormwork(const EstimationSpec& spec, Mm rise, Mm run) {
  return rise > 0 && (spec.footingTopFormwork == 1 || (run > 0 && 10LL * rise > 3LL * run));
}

FootingColumns::FootingColumns(const TakeoffEngineState& e, int layer, Mm thickening) {
  const auto in = [&](int storey) { return PlacedIn<ColumnPlacementRecord, ColumnSectionRecord>(*e.project, storey); };
  for (const PlacedColumn& column : in(layer)) storeys_[0].push_back({Widened(column.box, thickening, thickening)});
  for (const PlacedColumn& column : in(layer + 1)) storeys_[1].push_back({column.box});
}

std::size_t FootingColumns::StoreyOn(const Box& footing) const {
  return std::ranges::any_of(storeys_[0], [&](const Column& column) { return Overlap(column.box, footing); }) ? 0 : 1;
}

Box FootingColumns::TakeFor(const Box& footing) {
  const Box all = On(footing);
  for (Column& column : storeys_[StoreyOn(footing)]) column.taken = column.taken || Overlap(column.box, footing);
  return all;
}

Box FootingColumns::On(const Box& footing) const {
  std::vector<Point> corners;
  for (const auto& [box, taken] : storeys_[StoreyOn(footing)]) {
    if (!taken && Overlap(box, footing)) corners.insert(corners.end(), {box.low, box.high});
  }
  const Box all = BoxOf(corners);
  return all.Width() <= footing.Width() && all.Depth() <= footing.Depth() ? all : Box{};
}

FormulaText& AddSlant(FormulaText& text, Mm slant, Mm x, Mm y) {
  return text.Metres(slant).Text("=").Root().Text("(").Metres(x).Squared().Text("+").Metres(y).Squared().Text(")");
}

BarEnd EndOf(const TakeoffEngineState& e, const FootingBarEnd& entered, int diameter) {
  if (FindDiameterIndex(diameter, 0, e.spec) == 0) return {};
  const int hook = entered.Hook(), value = entered.Value();
  BarEnd end{static_cast<Mm>(HookLengthForClass(e.spec, hook, diameter, 0)), 0};
  if (entered.mode == FootingBarEnd::kMillimetres) end.length = value;
  if (entered.mode == FootingBarEnd::kDiameters) end.length = static_cast<Mm>(RoundTo10(value, diameter));
  if (entered.mode == FootingBarEnd::kAnchorage)
    end.length =
        RoundHalfUp(AnchorageLengthForSymbol(e.spec, value, {.diameter = diameter, .strength = e.group.strength, .hooked = hook > 0}));
  return end;
}

void AddBaseBar(TakeoffEngineState& e, int diameter, BarPart bar) {
  bar.code = FindDiameterIndex(diameter, 0, e.spec);
  if (bar.code == 0 || bar.perMember <= 0) return;
  const LengthSpec rule = bar.nameCode == kPerimeterBar ? e.spec.pad.perimeterLap : LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kLap);
  const double lap = EvaluateLengthSpec(e.spec, rule, {diameter, e.group.strength});
  AddSplices(bar, CountGeneralSplices(e.spec, diameter, bar.length + bar.end1 + bar.end2),
             IsWelded(e.spec, WeldLimit::General, 0, diameter), RoundHalfUp(lap), LapRounding::UpToTen);
  bar.metres = BarMetres(bar, bar.nameCode == kTie ? StockRule::OnTotal : StockRule::PerBar, StockFromSize(e.options));
  if (bar.metres != 0) e.rows.AddBar() = bar;
}

}  // namespace foundation
