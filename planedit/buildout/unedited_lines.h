// Worked-out lines that nobody has edited follow their member, also those that no take-off renews (データ固定): into another section,
// and from the member of which they were copied to their own. What the estimator has made of them stays.
#pragma once
#include "common/buildout/buildout_sheet.h"
#include "plan/engine/cad_sub.h"

namespace plan {

// All need the storeys below and above, and the work copy of the lines
bool HasLinesOfAnotherSection(const PlanState& state);  // does a member of the current kind have fixed ones?
void RenewLinesOfAnotherSection(PlanState& state, BuildoutFiles& files);
void CopyBuildout(PlanState& state, Cad_Sub& engine, BuildoutFiles& files, int from, int to);  // members of the current kind, by slots

class LinesOfCopiedWalls {  // made before walls are copied; afterwards the copies have been fitted to what stands around them
 public:
  LinesOfCopiedWalls(const PlanState& state, const std::vector<int>& walls);                     // by numbers; 0: none
  void Renew(PlanState& state, BuildoutFiles& files, const std::vector<Segment>& copies) const;  // the lines on which they stand

 private:
  std::vector<takeoff::BuildoutSheet> then_;
};

}  // namespace plan
