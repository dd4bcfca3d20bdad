// Writes detail lines, subtotals, formulas and their order of printing
#pragma once
#include "takeoffcalc/engine/state.h"

namespace engine {

class ResultWriter {
 public:
  void EmitMemberResult(int positionColumn);  // page break, heading, position list, rows, formulas
  void FlushSubtotals();
  void PadToPageEnd();
  void WriteSingleItemHeading(int lastStorey);
  int KeepBlockOnPage(int places);
  int NextSlot() const;
  int MapFile() const;
};

}  // namespace engine
