// The texts that show how a quantity came about
#pragma once
#include "takeoffcalc/engine/state.h"

namespace engine {

class FormulaText {
 public:
  explicit FormulaText(double value) : FormulaText(value, value) {}  // "12.60="
  FormulaText(double ofGroup, double ofOne);
  explicit FormulaText(std::string_view start) : text_(start), ofOne_(start) {}
  FormulaText& Text(std::string_view literal);
  FormulaText& Metres(double mm);  // three decimals
  FormulaText& Number(int n);
  FormulaText& Times();  // the multiplication sign of the printers' fonts
  FormulaText& Squared();
  FormulaText& Root();
  FormulaText& Product(double a, double b);          // of two lengths in mm; of equal ones the square
  FormulaText& Count(int n);                         // times n, when it is at least 2
  void Flush(TakeoffEngineState& e, Column column);  // only when formulas are chosen
  void FlushBody(TakeoffEngineState& e);             // the concrete of the members themselves; the line of each has its own
  const std::string& Whole() const { return text_; }

 private:
  std::string text_, ofOne_;  // of the group; of one member
};
std::vector<std::string> CutFormula(std::string text);  // lines of 54 bytes

}  // namespace engine
