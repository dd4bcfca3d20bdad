// What isolated and continuous footings have in common
#pragma once
#include "common/members/members.h"
#include "takeoffcalc/engine/quantities.h"

namespace foundation {

using namespace engine;

constexpr int kFormworkKind = 1;  // of all faces of footings
inline Mm SizeOf(const I32& mm) { return std::max(WithinReach(mm), 0); }

// Faces that are steep enough, or all of them, by the choice in the estimation specification
bool SlopeTakesFormwork(const EstimationSpec& spec, Mm rise, Mm run);

// The columns that may stand on the isolated footings of a layer: its own, and where it has none, those of the storey above
class FootingColumns {
 public:
  FootingColumns() = default;
  FootingColumns(const TakeoffEngineState& e, int layer, Mm thickening);  // of the layer's own
  Box On(const Box& footing) const;                                       // around all of them; empty when they are larger than the footing
  Box TakeFor(const Box& footing);                                        // the same; no other footing gets them

 private:
  struct Column {
    Box box;
    bool taken = false;
  };
  std::size_t StoreyOn(const Box& footing) const;
  std::array<std::vector<Column>, 2> storeys_;
};

FormulaText& AddSlant(FormulaText& text, Mm slant, Mm x, Mm y);  // "0.762=√(0.700²+0.300²)"

struct BarEnd {
  Mm hook = 0, length = 0;
};
BarEnd EndOf(const TakeoffEngineState& e, const FootingBarEnd& entered, int diameter);

// One row of equal bars with its splices; nothing without bars or without a diameter that is in use
void AddBaseBar(TakeoffEngineState& e, int diameter, BarPart bar);

}  // namespace foundation
