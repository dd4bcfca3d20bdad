// One group of equal beams, and the quantities that are worked out for it
#pragma once
#include <span>

#include "common/takeoff/beam_ends.h"
#include "takeoffcalc/engine/formula.h"

namespace beams {

using namespace engine;

struct StoreyAround {
  StoreyMembers members;
  struct SlabPlace {
    const PlacedSlab* slab;
    Box box;
    Band band;
  };
  std::vector<SlabPlace> slabs;
};

struct BeamGroup {
  std::span<const BeamSpan* const> spans;
  const StoreyAround& storey;
  SpanSizes sizes;
  Mm length;  // between its columns, which are thicker in the ground
  const BeamSpan& First() const { return *spans[0]; }
  const PlacedBeam& Beam() const { return *First().beam; }
  bool Haunched() const { return sizes.width[1] != 0; }  // otherwise it may taper
  Band Levels(const PlacedBeam& beam) const { return {beam.level, beam.level - sizes.MeanDepth()}; }
};

void AddConcrete(TakeoffEngineState& e, const BeamGroup& group);
void AddFormwork(TakeoffEngineState& e, const BeamGroup& group);          // less what slabs cover
void AddHaunches(TakeoffEngineState& e, const BeamGroup& group);          // below all other rows, as the next ones
void DeductBeamsAndWalls(TakeoffEngineState& e, const BeamGroup& group);  // which cover its formwork
void AddJointsWithFootings(TakeoffEngineState& e, const BeamGroup& group, Mm thickening);

void AddHaunchConcrete(TakeoffEngineState& e, const BeamGroup& group);
void AddHaunchFormwork(TakeoffEngineState& e, const BeamGroup& group);

// ---- rows; `places` multiplies the quantity, a negative one takes it off

inline double CubicMetres(double a, double b, double c) { return a * b * c * 1e-9; }
inline double SquareMetres(double a, double b) { return a * b * 1e-6; }
inline bool IsFormwork(int kind) { return kind >= 1 && kind <= 12; }
bool AddFace(TakeoffEngineState& e, int kind, int places, Mm width, Mm length);
void DeductFormwork(TakeoffEngineState& e, std::string_view name, int kind, int places, Mm width, Mm length);  // covered by others

// Quantities that need a formula: `write` adds what stands behind the "="
template <class Write>
void AddVolume(TakeoffEngineState& e, int places, double m3, Write write) {
  if (m3 <= 0 || !e.rows.AddConcrete({e.group.concreteKind, places, 0, 0, 0, 0, m3 * places})) return;
  FormulaText text(e.rows.concrete.back().m3);
  write(text);
  text.Count(places).Flush(e, Column::Concrete);
}
template <class Write>
void AddArea(TakeoffEngineState& e, int kind, int places, double m2, Write write) {
  if (!IsFormwork(kind) || m2 <= 0 || !e.rows.AddFormwork({kind, places, 0, 0, m2 * places})) return;
  FormulaText text(e.rows.formwork.back().m2);
  write(text);
  text.Count(places).Flush(e, Column::Formwork);
}

}  // namespace beams
