#include "tallyprint/data/session.h"

namespace {

// Files of an older version have no counters of the build-out tables.
void CompleteCounters(TakeoffOptions& options) {
  for (int word = TakeoffOptions::BuildoutPageSlots; word <= TakeoffOptions::StoreyBuildoutGrand; ++word)
    if (options.word[word] == 0) options.word[word] = 1;
}

void StorePrintChoices(const TakeoffOptions& chosen, TakeoffOptions& stored) {
  using enum TakeoffOptions::Word;
  for (const int word : {PrintFont, BarUnit, PrintOptions, PrintSelection}) stored.word[word] = chosen.word[word];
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
  session.hasSpec = ReadSpecFile(owner, session.Folder(), session.spec);
  return true;
}

bool ReloadOptions(Owner owner, Session& session) {
  const bool read = ReadTakeoffOptions(owner, session.Folder(), session.options);
  session.hasOptions |= read;
  CompleteCounters(session.options);
  return read;
}

bool StoreOptions(Owner owner, const Session& session) {
  return UpdateRecord<TakeoffOptions>(owner, PathOf(session.Folder(), "d-hir.dat"), [&](TakeoffOptions& stored) {
    StorePrintChoices(session.options, stored);
    stored.word[TakeoffOptions::TallyOptions] = session.options.word[TakeoffOptions::TallyOptions];
  });
}

bool StorePlan(Owner owner, const Session& session) {
  return UpdateRecord<KeyPlan>(owner, PathOf(session.Folder(), "kpl.dat"), [&](KeyPlan& stored) {
    stored.displayFont = session.plan.displayFont;
    stored.printed = session.plan.printed;
  });
}

void StoreAtEnd(Owner owner, const Session& session) {
  constexpr int kPrinted = 119;
  const auto storeOptions = [&](TakeoffOptions& stored) {
    StorePrintChoices(session.options, stored);
    stored.word[kPrinted] = 0;
  };
  const auto storeSpec = [&](EstimationSpec& stored) { stored.excludeBlocks = session.spec.excludeBlocks; };
  if (session.hasOptions) UpdateRecord<TakeoffOptions>(owner, PathOf(session.Folder(), "d-hir.dat"), storeOptions);
  if (session.hasSpec) UpdateRecord<EstimationSpec>(owner, PathOf(session.Folder(), "ksn.dat"), storeSpec);
}

std::vector<int> TabGroups(const TakeoffOptions& options) {
  std::vector<int> groups;
  for (int group = 1; group <= 5; ++group)
    if (options.word[TakeoffOptions::MemberTally + group - 1] > 1) groups.push_back(group);
  return groups;
}
