#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

struct Faces {  // panels with one kind of formwork
  int bottom = 0, side = 0, top = 0;
};

std::array<Faces, 13> FacesOf(const SlabGroup& group) {  // by kind
  std::array<Faces, 13> faces;
  for (const Panel* panel : group.panels) {
    const SlabPlacementRecord& record = *panel->slab->record;
    const auto count = [&](int kind, int Faces::*face) {
      if (IsFormwork(kind)) ++(faces[static_cast<std::size_t>(kind)].*face);
    };
    count(record.bottomFormwork, &Faces::bottom);
    count(record.sideFormwork, &Faces::side);
    count(record.topFormwork, &Faces::top);
  }
  return faces;
}

void AddFlatFace(TakeoffEngineState& e, const SlabGroup& group, int kind, int count) {
  const Panel& panel = group.First();
  const auto& [base, sides] = panel.trapezoid;
  if (count == 0) return;
  if (panel.IsArc()) {
    AddArea(e, kind, count, panel.arc.Area(), [&](FormulaText& text) { AddArcArea(text, ShapeOf(panel.arc)); });
  } else if (sides[0] == sides[1]) {
    AddFace(e, kind, count, group.longSide, group.shortSide);
  } else {
    AddArea(e, kind, count, SquareMetres(sides[0] + sides[1], base) / 2, [&](FormulaText& text) { AddTrapezoid(text, panel.trapezoid); });
  }
}

void AddSides(TakeoffEngineState& e, const SlabGroup& group, int kind, int count) {
  const Panel& panel = group.First();
  if (panel.IsArc()) {
    if (panel.edges[0].carrier <= 0) AddFace(e, kind, count, panel.arc.length, group.thickness);
    return;
  }
  for (std::size_t i = 0; i < 4; ++i) {
    const Mm length = panel.edges[i].length;
    const bool slopes = group.Shape() != MemberShape::Rectangle || length < group.longSide;  // from the root to the tip
    const Mm height = !group.Cantilever() ? group.thickness : slopes ? group.MeanThickness() : group.TipThickness();
    int whole = group.freeEdges[i];
    for (const Edge& edge : panel.edges) {
      if (whole == 0 || edge.length != length || edge.beside == 0) continue;
      AddFace(e, kind, count, length - edge.beside, height);
      --whole;
    }
    if (whole != 0) AddFace(e, kind, count * whole, length, height);
  }
}

}  // namespace

void AddFormwork(TakeoffEngineState& e, const SlabGroup& group) {
  if (!e.run.materials.formwork || group.Shape() > MemberShape::Arc) return;
  const std::array faces = FacesOf(group);
  for (int kind = 1; kind < static_cast<int>(faces.size()); ++kind) {
    const auto& [bottom, side, top] = faces[static_cast<std::size_t>(kind)];
    AddFlatFace(e, group, kind, bottom);
    AddSides(e, group, kind, side);
    AddFlatFace(e, group, kind, top);
  }
}

}  // namespace slabs
