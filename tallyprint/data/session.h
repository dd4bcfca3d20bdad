// What tallyprint holds of the project while it runs
#pragma once
#include <string>
#include <vector>

#include "common/files/record_files.h"

struct Session {
  DriveSettings drive{};
  UserSettings user{};
  KeyPlan plan{};
  ProjectRecord project{};
  EstimationSpec spec{};
  TakeoffOptions options{};

  std::string Folder() const { return std::string(drive.projectFolder.view()); }
  bool TallyPerStorey() const { return options.word[TakeoffOptions::TallyOptions] & 1; }        // the tables by member
  bool ConcreteApart() const { return (options.word[TakeoffOptions::TallyOptions] & 2) != 0; }  // from the bars, in the grand tables
};

// Reads everything and publishes the main window in drv.dat. false: told why, the program ends and writes nothing.
bool OpenSession(Owner owner, Session& session);
bool ReloadOptions(Owner owner, Session& session);  // after a tally

std::vector<int> TabGroups(const TakeoffOptions& options);  // the rebar groups 1 to 5 that have a tab, in its order
