// Writes detail lines, subtotals, formulas and their order of printing
#pragma once
#include <memory>

#include "common/index/member_index.h"
#include "takeoffcalc/engine/state.h"

namespace engine {

// All lines of a step are gathered in memory and stored together by Finish: a step is either whole in the files or, when
// one of them cannot be written, not there at all.
class ResultWriter {
 public:
  explicit ResultWriter(TakeoffEngineState& engine);  // of which the options are read: it continues where the last step ended
  ~ResultWriter();
  bool Open();  // false: a file is missing or in use, which was told

  // Before the rows of a block: a change of storey or tally group writes the subtotals and asks for a new heading.
  void ChangeTallyGroup();
  void AskForHeading();
  // The rows and formulas of the block below their heading, those of a group of members also below the places where these stand
  void EmitMemberResult(bool withPlaces = false);
  void FlushSubtotals();

  // Single items, before EmitMemberResult; `places` as if the item were a group: it keeps room on the page.
  void WriteSingleItemHeading(int lastStorey, int places);
  void WriteComment(std::string_view text);  // when formulas are chosen

  void AddConcreteFormulaLine(std::string_view line);  // to conc_a.csv, where the run has one
  DetailPosition Position() const;                     // where the next line stands
  bool Finish(int pendingWord);                        // ends the step, also after a stop; false: it was not stored

 private:
  struct Core;
  std::unique_ptr<Core> core_;
};

}  // namespace engine
