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
  bool hasOptions = false;    // read; else they are not written either
  long long takeoffMark = 0;  // of the take-off to which the options belong

  std::string Folder() const { return std::string(drive.projectFolder.view()); }
  bool TallyPerStorey() const { return options.word[TakeoffOptions::TallyOptions] & 1; }        // the tables by member
  bool ConcreteApart() const { return (options.word[TakeoffOptions::TallyOptions] & 2) != 0; }  // from the bars, in the grand tables
};

// Reads everything and publishes the main window in drv.dat. false: told why, the program ends and writes nothing.
bool OpenSession(Owner owner, Session& session);
bool ReloadOptions(Owner owner, Session& session);  // after a tally
// Other programs may have run meanwhile: reads anew all but its own words. Failed: told why; it stays as it was.
enum class Renewal { Same, OtherResults, Failed };
Renewal RenewSession(Owner owner, Session& session);
bool IsCurrent(const Session& session);  // no other take-off has begun: what is read now belongs to what was read before

// Its own words go into fresh copies of the records. false: told.
bool StoreOptions(Owner owner, const Session& session);  // also those of the tally, which other programs change, too
bool StorePlan(Owner owner, const Session& session);     // date of the print, size of the texts on the screen
void StoreAtEnd(Owner owner, const Session& session);

std::vector<int> TabGroups(const TakeoffOptions& options);  // the rebar groups 1 to 5 that have a tab, in its order
