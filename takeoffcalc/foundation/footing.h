// What isolated and continuous footings have in common
#pragma once
#include "common/members/members.h"
#include "takeoffcalc/engine/quantities.h"

namespace foundation {

using namespace engine;

constexpr int kFormworkKind = 1;                 // of all faces of footings
constexpr int kPadFamily = 1, kStripFamily = 2;  // a neighbour is family * 256 + section, as a beam's section word
inline Mm SizeOf(const I32& mm) { return std::max(WithinReach(mm), 0); }

// Faces that are steep enough, or all of them, by the choice in the estimation specification
bool SlopeTakesFormwork(const EstimationSpec& spec, Mm rise, Mm run);
Box ColumnsOn(const Box& footing, const std::vector<Box>& columns);  // around all of them; empty when they are larger than the footing

FormulaText& AddSlant(FormulaText& text, Mm slant, Mm x, Mm y);  // "0.762=√(0.700²+0.300²)"

struct BarEnd {
  Mm hook = 0, length = 0;
};
BarEnd EndOf(const TakeoffEngineState& e, const ExtensionWord& word, int diameter);

// One row of equal bars with its splices; nothing without bars or without a diameter that is in use
enum BarName { kUpright = 5, kBase = 9, kDiagonal = 10, kSkirt = 11, kPerimeter = 30, kOther = 40 };  // as the list calls them
void AddBaseBar(TakeoffEngineState& e, int diameter, BarPart bar);

}  // namespace foundation
