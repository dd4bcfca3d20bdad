// One group of equal slab panels, and the quantities that are worked out for it
#pragma once
#include <span>

#include "takeoffcalc/engine/quantities.h"
#include "takeoffcalc/slab/arc_formula.h"
#include "takeoffcalc/slab/slab_panel.h"

namespace slabs {

struct SlabGroup {
  explicit SlabGroup(std::span<const Panel* const> panels);
  const Panel& First() const { return *panels[0]; }
  const SlabSectionRecord& Section() const { return *First().slab->section; }
  MemberShape Shape() const { return First().slab->shape; }
  bool OfCantilever() const { return Section().kindCode.Kind() == kCantileverSlab; }  // an arc of it is laid out as a plain slab
  bool Cantilever() const { return kind == kCantileverSlab; }
  CantileverSectionRecord AsCantilever() const { return ::AsCantilever(Section()); }
  Mm TipThickness() const { return WithinReach(variant == kDropAtTip ? AsCantilever().dropThickness : AsCantilever().tipThickness); }
  Mm MeanThickness() const { return RoundHalfUp((thickness + WithinReach(AsCantilever().tipThickness)) * 0.5); }
  template <class Take>
  void ForEachFreeEdge(Take take) const {  // take(length, edges)
    if (First().IsArc() && freeLength > 0) take(freeLength, 1);
    for (std::size_t i = 0; i < 4; ++i) {
      if (freeEdges[i] != 0) take(First().edges[i].length, freeEdges[i]);
    }
  }

  std::span<const Panel* const> panels;
  SlabKind kind = kPlainSlab;
  CantileverVariant variant = kPlainTip;
  Mm thickness;                    // of a cantilever at its root
  Mm longSide = 0, shortSide = 0;  // of a rectangle as large as the panel
  // Edges of each length: those as long as an earlier one are counted there
  std::array<int, 4> freeEdges{}, carriedEdges{};
  Mm freeLength = 0;    // of all free edges
  Mm haunchLength = 0;  // along the members that carry it
  Mm endZone = 0;       // where zoned slabs have other bars
};

void AddConcrete(TakeoffEngineState& e, const SlabGroup& group);
void DeductFootings(TakeoffEngineState& e, const SlabGroup& group, const std::vector<PlacedPad>& pads);  // what they have already
void AddFormwork(TakeoffEngineState& e, const SlabGroup& group);
void AddBars(TakeoffEngineState& e, const SlabGroup& group);
void AddEdgeBars(TakeoffEngineState& e, const SlabGroup& group, std::size_t set);  // along free and carried edges

// Cast along the free edges of a cantilever, and taken off on its own
bool HasEdgeStrip(const SlabGroup& group);
void AddEdgeStrip(TakeoffEngineState& e, const SlabGroup& group);

// Formulas
FormulaText& AddTrapezoid(FormulaText& text, const Trapezoid& slab);  // "(4.000+2.000)x3.000/2"
inline ArcShape ShapeOf(const ArcSlab& arc) { return {arc.radius, arc.length, arc.chord, arc.rise}; }

}  // namespace slabs
