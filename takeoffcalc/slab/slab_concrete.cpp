#include "common/geometry/number_texts.h"
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

std::string Metres(Mm length) { return FormatThousandths(length); }

void AddBody(TakeoffEngineState& e, const SlabGroup& group, Mm thickness) {
  const auto& [base, sides] = group.First().trapezoid;
  const int count = e.group.count;
  if (sides[0] == sides[1]) {  // rectangles have none
    if (AddBox(e, count, group.longSide, group.shortSide, thickness)) e.csv.AddSizes(group.longSide, group.shortSide, thickness);
    return;
  }
  AddOwnVolume(e, CubicMetres(sides[0] + sides[1], base, thickness) / 2,
               [&](FormulaText& text) { AddTrapezoid(text, group.First().trapezoid).Times().Metres(thickness); });
}

void AddArc(TakeoffEngineState& e, const SlabGroup& group) {
  const ArcSlab& arc = group.First().arc;
  const int count = e.group.count;
  const double m3 = arc.Area() * group.thickness * 0.001;
  if (!e.rows.AddConcrete({e.group.concreteKind, count, 0, 0, 0, 0, count * m3})) return;
  FormulaText text(e.rows.concrete.back().m3, m3);
  AddArcArea(text, ShapeOf(arc)).Times().Metres(group.thickness).Count(count);
  text.Text("   ! ").Metres(arc.radius).Text("=(").Metres(arc.axisRise).Squared().Text("+").Metres(arc.axisChord).Squared();
  text.Text("/4)/(2").Times().Metres(arc.axisRise).Text(")");
  if (arc.inset != 0) text.Text("-").Metres(arc.inset);
  text.FlushBody(e);

  FormulaText angle("     ! ");
  angle.Metres(arc.length).Text("=2").Times().Text("3.1416").Times().Metres(arc.radius).Times().Metres(arc.angle).Text("/360");
  angle.Text("   ! ").Metres(arc.angle).Text("=180-2").Times().Text("arcsin{(").Metres(arc.radius).Text("-").Metres(arc.rise);
  angle.Text(")/").Metres(arc.radius).Text("}").FlushBody(e);
}

void AddDroppedTip(TakeoffEngineState& e, const SlabGroup& group) {
  const CantileverSectionRecord section = group.AsCantilever();
  const Mm root = group.thickness, tip = WithinReach(section.tipThickness), drop = WithinReach(section.dropThickness),
           width = WithinReach(section.dropWidth), longSide = group.longSide;
  const double m3 = CubicMetres(longSide, group.shortSide, (root + drop) * 0.5) - CubicMetres(longSide, width, drop - tip);
  if (m3 <= 0 || !e.rows.AddConcrete({e.group.concreteKind, e.group.count, 0, 0, 0, 0, e.group.count * m3})) return;
  e.csv.AddText(Metres(longSide) + '*' + Metres(group.shortSide) + "*(" + Metres(root) + '+' + Metres(drop) + ")/2-" + Metres(longSide) +
                '*' + Metres(width) + "*(" + Metres(drop) + '-' + Metres(tip) + ')');
}

void AddHaunch(TakeoffEngineState& e, const SlabGroup& group) {
  const Mm depth = WithinReach(group.Section().haunchDepth), width = WithinReach(group.Section().haunchWidth);
  const double m3 = CubicMetres(width, depth, group.haunchLength) / 2;
  if (depth <= 0 || m3 <= 0 || !e.rows.AddConcrete({e.group.concreteKind, e.group.count, 0, 0, 0, 0, e.group.count * m3})) return;
  e.csv.AddText(Metres(width) + '*' + Metres(depth) + '*' + Metres(group.haunchLength) + "/2");
}

struct FootingInside {
  double area;
  int section;
  Mm longer, shorter, depth;
  std::string_view name;
  auto operator<=>(const FootingInside&) const = default;
};

}  // namespace

void AddConcrete(TakeoffEngineState& e, const SlabGroup& group) {
  if (!e.run.materials.concrete || group.kind > kCantileverSlab) return;
  if (group.First().IsArc()) {
    AddArc(e, group);
  } else if (!group.Cantilever()) {
    AddBody(e, group, group.thickness);
  } else if (group.variant == kDropAtTip) {
    AddDroppedTip(e, group);
  } else {
    AddBody(e, group, group.MeanThickness());
  }
  if (!group.Cantilever()) AddHaunch(e, group);
}

void DeductFootings(TakeoffEngineState& e, const SlabGroup& group, const std::vector<PlacedPad>& pads) {
  if (!e.run.materials.concrete || group.Shape() != MemberShape::Rectangle) return;
  WorkRuns<FootingInside> footings;
  for (const Panel* panel : group.panels) {
    const Box slab = panel->slab->box;
    const Band levels{panel->slab->top, panel->slab->top - group.thickness};
    for (const PlacedPad& pad : pads) {
      const Mm depth = BandOverlap(levels, {pad.bottom + WithinReach(pad.section->baseHeight), pad.bottom});
      if (depth == 0 || !Overlap(slab, pad.box)) continue;
      const Mm x = std::min(slab.high.x, pad.box.high.x) - std::max(slab.low.x, pad.box.low.x);
      const Mm y = std::min(slab.high.y, pad.box.high.y) - std::max(slab.low.y, pad.box.low.y);
      footings.Add({SquareMetres(x, y), pad.record->section, std::max(x, y), std::min(x, y), depth, pad.section->name.view()});
    }
  }
  footings.ForEachRun([&](const FootingInside& footing, int count) {
    if (AddBox(e, -count, footing.longer, footing.shorter, footing.depth)) e.rows.NameDeduction(Column::Concrete, footing.name, 0);
  });
}

}  // namespace slabs
