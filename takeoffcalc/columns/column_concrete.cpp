#include "takeoffcalc/columns/column_group.h"

namespace columns {
namespace {

void AddCutFormula(FormulaText& text, const ColumnGroup& group) {
  text.Text("(").Metres(group.width).Times().Metres(group.depth);
  for (auto cut = group.cuts.begin(); cut != group.cuts.end();) {
    const auto end = std::upper_bound(cut, group.cuts.end(), *cut);
    text.Text("-");
    if (end - cut > 1) text.Number(static_cast<int>(end - cut)).Times();
    text.Metres(cut->shorter).Times().Metres(cut->longer);
    if (group.section.shape == ColumnShape::CutCorners) text.Text("/2");
    cut = end;
  }
  text.Text(")");
}

}  // namespace

void AddConcrete(TakeoffEngineState& e, const ColumnGroup& group) {
  if (!e.run.materials.concrete) return;
  const ColumnShape shape = group.section.shape;
  const Mm height = group.Height();
  const double area = SectionArea(shape, group.width * 0.001, group.depth * 0.001, 0, group.cuts);
  const double m3 = area * height * 0.001;
  ConcretePart part{e.group.concreteKind, e.group.count, 0, 0, 0, 0, m3 * e.group.count};
  if (shape == ColumnShape::Rectangle) {
    part.a = group.width;
    part.b = group.depth;
    part.c = height;
  }
  if (!e.rows.AddConcrete(part)) return;
  if (shape == ColumnShape::Rectangle) {
    e.csv.AddSizes(group.width, group.depth, height);
    return;
  }
  FormulaText text(e.rows.concrete.back().m3, m3);
  text.Metres(height).Times();
  if (shape == ColumnShape::Circle) {
    text.Text("3.1416").Times().Metres(group.width).Squared().Text("/4");
  } else {
    AddCutFormula(text, group);
  }
  text.Count(e.group.count).FlushBody(e);
}

}  // namespace columns
