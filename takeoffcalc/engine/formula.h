// The texts that show how a quantity came about
#pragma once
#include "takeoffcalc/engine/state.h"

namespace engine {

class FormulaText {
 public:
  explicit FormulaText(double value);  // StartFormula
  FormulaText& Text(const char* literal);
  FormulaText& Metres(Mm v);  // FormatThousandths
  FormulaText& Times();
  FormulaText& Squared();     // 0xF544, 0xF545
  FormulaText& Count(int n);  // AppendFormulaCount
  void Flush(TakeoffEngineState& e, Column column);
};

}  // namespace engine
