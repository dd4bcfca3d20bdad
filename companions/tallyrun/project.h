// What a tally reads of the project
#pragma once
#include <string>

#include "common/files/record_files.h"
#include "companions/tallyrun/tables/tally.h"

namespace tally {

struct Project {
  std::string folder;
  TakeoffOptions options{};
  Source source;
  platform::File subtotals;  // D-MID.DAT stays ours until the tally's own records are in it. Not open: there is none yet
};
struct Loaded {
  enum State { Done, InUse, Failed, Refused } state = Done;
  std::string file = {};  // that is to blame. Refused: why these results can't be tallied
};
Loaded LoadProject(Project& project);

}  // namespace tally
