#include "takeoffcalc/slab/slab_group.h"

namespace slabs {
namespace {

Mm MeanOf(const std::array<Mm, 2>& sides) { return RoundHalfUp((sides[0] + sides[1]) * 0.5); }

int OpenEdges(const Panel& panel, std::size_t first) {  // of a pair: free, or going on without a member between
  return !panel.edges[first].IsHeld() + !panel.edges[first + 2].IsHeld();
}

}  // namespace

SlabGroup::SlabGroup(std::span<const Panel* const> all) : panels(all), thickness(First().slab->thickness) {
  const Panel& panel = First();
  if (panel.IsArc()) {
    longSide = panel.arc.chord;
    if (longSide > 0) shortSide = RoundHalfUp(panel.arc.Area() / longSide * 1e6);
    if (panel.edges[0].condition == Edge::kFree) freeLength = panel.arc.length;
    return;
  }
  kind = Section().kindCode.Kind();
  variant = Section().kindCode.Variant();
  if (Shape() == MemberShape::Triangle || Shape() == MemberShape::Quadrilateral) {
    longSide = std::max(panel.trapezoid.base, MeanOf(panel.trapezoid.sides));
    shortSide = std::min(panel.trapezoid.base, MeanOf(panel.trapezoid.sides));
  } else {
    longSide = panel.edges[0].length;
    shortSide = panel.edges[1].length;
  }

  for (std::size_t i = 0; i < 4; ++i) {
    const Edge& edge = panel.edges[i];
    std::size_t at = 0;
    while (panel.edges[at].length != edge.length) ++at;
    const bool free = edge.condition == Edge::kFree;
    freeEdges[at] += free;
    carriedEdges[at] += !free && edge.carrier != 0;
    if (free) freeLength = WithinReach(std::int64_t{freeLength} + edge.length);
  }
  const int longOpen = OpenEdges(panel, 0), shortOpen = OpenEdges(panel, 1);
  const std::int64_t haunch = WithinReach(Section().haunchWidth);
  haunchLength = WithinReach(std::int64_t{longSide} * (2 - longOpen) + std::int64_t{shortSide} * (2 - shortOpen) -
                             (2 - longOpen) * (2 - shortOpen) * haunch);

  constexpr Mm kLeastZone = 100, kLeastCentre = 200;
  const Mm quarter = RoundHalfUp((longOpen == 1 && shortOpen == 0 ? longSide : shortSide) * 0.25);
  const bool zoned = (kind == kZonedSlab || kind == kBentSlab) && quarter >= kLeastZone && shortSide - 2 * quarter >= kLeastCentre;
  endZone = zoned ? quarter : 0;
}

FormulaText& AddTrapezoid(FormulaText& text, const Trapezoid& slab) {
  const auto& [one, other] = slab.sides;
  const bool both = one != 0 && other != 0;
  text.Text(both ? "(" : "").Metres(one != 0 ? one : other);
  if (both) text.Text("+").Metres(other).Text(")");
  return text.Times().Metres(slab.base).Text("/2");
}

}  // namespace slabs
