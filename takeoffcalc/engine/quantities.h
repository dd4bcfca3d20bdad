// Rows of concrete and formwork. `places` multiplies the quantity, a negative one takes it off. false: too little for a row
#pragma once
#include "takeoffcalc/engine/formula.h"

namespace engine {

inline double CubicMetres(double a, double b, double c) { return a * b * c * 1e-9; }  // of millimetres
inline double SquareMetres(double a, double b) { return a * b * 1e-6; }
inline bool IsFormwork(int kind) { return kind >= 1 && kind <= 12; }

inline bool AddBox(TakeoffEngineState& e, int places, Mm a, Mm b, Mm c) {
  return e.rows.AddConcrete({e.group.concreteKind, places, a, b, c, 0, CubicMetres(a, b, c) * places});
}
inline bool AddFace(TakeoffEngineState& e, int kind, int places, Mm width, Mm length) {
  return IsFormwork(kind) && e.rows.AddFormwork({kind, places, width, length, SquareMetres(width, length) * places});
}
// Formwork that other members cover; their name stands before the row
inline void DeductFace(TakeoffEngineState& e, std::string_view member, int kind, int places, Mm width, Mm length) {
  if (AddFace(e, kind, -places, width, length)) e.rows.NameDeduction(Column::Formwork, member, places);
}

// Quantities whose sizes do not tell how they came about: `write` adds what stands behind the "="
template <class Write>
void AddVolume(TakeoffEngineState& e, int places, double m3, Write write) {
  if (m3 <= 0 || !e.rows.AddConcrete({e.group.concreteKind, places, 0, 0, 0, 0, m3 * places})) return;
  FormulaText text(e.rows.concrete.back().m3);
  write(text);
  text.Count(places).Flush(e, Column::Concrete);
}
template <class Write>
void AddOwnVolume(TakeoffEngineState& e, double m3, Write write) {  // of each member of the group
  if (m3 <= 0 || !e.rows.AddConcrete({e.group.concreteKind, e.group.count, 0, 0, 0, 0, m3 * e.group.count})) return;
  FormulaText text(e.rows.concrete.back().m3, m3);
  write(text);
  text.Count(e.group.count).FlushBody(e);
}
template <class Write>
void AddArea(TakeoffEngineState& e, int kind, int places, double m2, Write write) {
  if (!IsFormwork(kind) || m2 <= 0 || !e.rows.AddFormwork({kind, places, 0, 0, m2 * places})) return;
  FormulaText text(e.rows.formwork.back().m2);
  write(text);
  text.Count(places).Flush(e, Column::Formwork);
}

}  // namespace engine
