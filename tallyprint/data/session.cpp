#include "tallyprint/data/session.h"

namespace {

// Files of an older version have no counters of the build-out tables.
void CompleteCounters(TakeoffOptions& options) {
  for (int word = TakeoffOptions::BuildoutPageSlots; word <= TakeoffOptions::StoreyBuildoutGrand; ++word)
    if (options.word[word] == 0) options.word[word] = 1;
}

}  // namespace

bool OpenSession(Owner owner, Session& session) {
  if (!ReadDrvFile(owner, session.drive)) return false;
  session.drive.tallyprint = owner.window;
  UpdateRecord<DriveSettings>(owner, "drv.dat", [&](DriveSettings& drive) { drive.tallyprint = owner.window; });
  ReadUsrFile(owner, session.user);
  StoreyBlockLimits limits;
  if (!ReadKeyPlan(owner, session.Folder(), session.plan, limits)) return false;
  ReloadOptions(owner, session);
  ReadKojFile(owner, session.Folder(), session.project);
  ReadSpecFile(owner, session.Folder(), session.spec);
  return true;
}

bool ReloadOptions(Owner owner, Session& session) {
  const bool read = ReadTakeoffOptions(owner, session.Folder(), session.options);
  CompleteCounters(session.options);
  return read;
}

std::vector<int> TabGroups(const TakeoffOptions& options) {
  std::vector<int> groups;
  for (int group = 1; group <= 5; ++group)
    if (options.word[TakeoffOptions::MemberTally + group - 1] > 1) groups.push_back(group);
  return groups;
}
