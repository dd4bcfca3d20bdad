// Quantities that need a formula, as their sizes do not stand in the row
#pragma once
#include "takeoffcalc/engine/formula.h"

namespace engine {

inline double CubicMetres(double a, double b, double c) { return a * b * c * 1e-9; }  // of millimetres
inline double SquareMetres(double a, double b) { return a * b * 1e-6; }
inline bool IsFormwork(int kind) { return kind >= 1 && kind <= 12; }

// `write` adds what stands behind the "="; `places` multiplies the quantity, a negative one takes it off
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

}  // namespace engine
