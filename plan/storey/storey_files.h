// The files of placed members: a storey is read whole and written whole
#pragma once
#include <array>

#include "common/files/buildout_files.h"
#include "common/files/change_together.h"
#include "plan/model/plan_state.h"

namespace plan {

GridLists CollectGrid(const PlanState& state);  // anew: lines of the building, auxiliary lines, and what the members lie on

bool ReadSections(Owner owner, const PlanState& state, int storey, Sections& sections);  // false: told

// At the start: the files that are missing, and f-trn.tmp as a copy of F-TRN.DAT, in which the lines are worked on
bool CreateBuildoutFiles(Owner owner, Folder folder);

class StoreyFiles {  // held open while the editor runs, so that no other program changes them
 public:
  StoreyFiles(Owner owner, std::string folder) : owner_(owner), folder_(std::move(folder)) {}

  bool Open();  // all or none; false: told
  void Close() { files_ = {}; }
  bool IsOpen() const { return static_cast<bool>(files_[0]); }
  ChangeTogether::Held Held();  // for those who read or write them meanwhile

  bool ReadStorey(PlanState& state, int storey);  // into `now`, and the one below; false: told, nothing has changed
  bool LoadLowerStorey(PlanState& state);         // nothing when it is loaded
  bool LoadUpperStorey(PlanState& state);
  bool ReadMembers(const PlanState& state, int storey, StoreyTables& tables);  // of any storey, with its sections, without build-out lines
  bool ReadWhole(const PlanState& state, int storey, StoreyTables& tables);    // with them

  // Members in their order, their build-out and what was worked on in `lines`. False: told, the files are as before.
  bool WriteStorey(PlanState& state, BuildoutFiles& lines, PlanState* above = nullptr);  // another storey that has changed with it

 private:
  bool Follow(bool saving);  // to the files that bear the names now, when others took the place of these; no save into other data
  bool Store(std::span<PlanState* const> storeys, BuildoutFiles& lines);
  bool LoadNeighbour(PlanState& state, int storey, int& loaded, StoreyTables& tables);

  Owner owner_;
  std::string folder_;
  std::array<platform::File, 7> files_;  // in the order of kPlacementFiles, then the second opening values of walls
};

}  // namespace plan
