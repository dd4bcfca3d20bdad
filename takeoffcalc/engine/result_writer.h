// Writes detail lines, subtotals, formulas and their order of printing
#pragma once
#include <memory>

#include "common/index/member_index.h"
#include "takeoffcalc/engine/state.h"

namespace engine {

class ResultWriter {
 public:
  explicit ResultWriter(TakeoffEngineState& engine);  // continues where the last step ended
  ~ResultWriter();
  bool Open();  // the files that the run needs; false: told in a box

  // Before the rows of a block: a change of storey or tally group writes the subtotals and asks for a new heading.
  void ChangeTallyGroup();
  // The rows and formulas of the group: heading, positions (key[positionColumn] X, the one before it Y; 0: none), lines.
  void EmitMemberResult(int positionColumn = 0);
  // Single items, before EmitMemberResult: the heading tells their storeys.
  void WriteSingleItemHeading(int lastStorey, int places);
  void WriteComment(std::string_view text);  // only when formulas are chosen
  void FlushSubtotals();
  void AskForHeading();  // of the next block

  DetailPosition Position() const;  // where the next line stands
  bool Finish(int pendingWord);     // ends the step, also after a stop; false: its results could not be stored

 private:
  struct Core;
  std::unique_ptr<Core> core_;
};

}  // namespace engine
