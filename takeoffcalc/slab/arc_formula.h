// The area between an arc and its chord, as formulas show it
#pragma once
#include "takeoffcalc/engine/formula.h"

namespace slabs {

struct ArcShape {
  takeoff::Mm radius, arc, chord, rise;
};
// "{2.500x(4.636-4.000)+4.000x1.000}/2"
inline engine::FormulaText& AddArcArea(engine::FormulaText& text, const ArcShape& s) {
  text.Text("{").Metres(s.radius).Times().Text("(").Metres(s.arc).Text("-").Metres(s.chord).Text(")+");
  return text.Metres(s.chord).Times().Metres(s.rise).Text("}/2");
}

}  // namespace slabs
