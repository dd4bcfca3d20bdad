#include "tallyprint/data/session.h"

#include <algorithm>

#include "common/files/damage.h"
#include "common/files/takeoff_mark.h"
#include "common/records/tally.h"

namespace {

// Files of an older version have no counters of the build-out tables.
void CompleteCounters(TakeoffOptions& options) {
  for (int word = TakeoffOptions::BuildoutPageSlots; word <= TakeoffOptions::StoreyBuildoutGrand; ++word)
    if (options.word[word] == 0) options.word[word] = 1;
}

// A counter beyond the capacity of its file would print empty pages without end: it counts nothing. False: there was none.
bool DropImpossibleCounters(TakeoffOptions& options) {
  using enum TakeoffOptions::Word;
  constexpr int kVolumes = 10, kGroups = 5, kListLines = DetailPageMap::kSlots;
  constexpr int kGrandRows = GrandTallyTable::kRows, kCountedByPages = 2 * kGrandRows;  // these count more rows than a page has
  constexpr struct {
    int first, count, capacity;
  } kCounters[] = {
      // clang-format off
      {PageMapSlots,        kVolumes,    kListLines},
      {Volume99Lines,       1,           kListLines},
      {BuildoutPageSlots,   1,           BuildoutPageMap::kSlots},
      {MemberTally,         kGroups,     IntermediateTallyTable::kRows},
      {StoreyTally,         kGroups,     IntermediateTallyTable::kRows},
      {MemberBuildoutTally, 1,           IntermediateTallyTable::kRows},
      {StoreyBuildoutTally, 1,           IntermediateTallyTable::kRows},
      {MemberGroupGrand,    kGroups + 1, kGrandRows},  // with that of all groups
      {StoreyGroupGrand,    kGroups + 1, kGrandRows},
      {MemberConcreteGrand, 2,           kCountedByPages},  // with that by storey
      {MemberBuildoutGrand, 1,           kCountedByPages},
      {StoreyBuildoutGrand, 1,           kCountedByPages},
      // clang-format on
  };
  bool dropped = false;
  for (const auto& [first, count, capacity] : kCounters) {
    for (I32& next : std::span(options.word + first, static_cast<std::size_t>(count))) {
      if (next >= 0 && next <= capacity + 1) continue;
      next = first == MemberConcreteGrand ? 0 : 1;  // these two count lines, the others hold the next free one
      dropped = true;
    }
  }
  return dropped;
}

void StorePrintChoices(const TakeoffOptions& chosen, TakeoffOptions& stored) {
  using enum TakeoffOptions::Word;
  for (const int word : {PrintFont, BarUnit, PrintOptions, PrintSelection}) stored.word[word] = chosen.word[word];
}

}  // namespace

bool OpenSession(Owner owner, Session& session) {
  if (!ReadDrvFile(owner, session.drive) || !CheckFoldersAreWritable(owner, session.Folder())) return false;
  session.drive.tallyprint = owner.window;
  UpdateRecord<DriveSettings>(owner, "drv.dat", [&](DriveSettings& drive) { drive.tallyprint = owner.window; });
  ReadUsrFile(owner, session.user);
  StoreyBlockLimits limits;
  if (!ReadKeyPlan(owner, session.Folder(), session.plan, limits)) return false;
  ReloadOptions(owner, session);
  ReadKojFile(owner, session.Folder(), session.project);
  return ReadSpecFile(owner, session.Folder(), session.spec);
}

bool ReloadOptions(Owner owner, Session& session) {
  const long long mark = TakeoffMark(session.Folder());  // first: a take-off that begins now will be noticed
  const bool read = ReadTakeoffOptions(owner, session.Folder(), session.options);
  if (read) session.takeoffMark = mark;
  session.hasOptions |= read;
  CompleteCounters(session.options);
  if (DropImpossibleCounters(session.options)) ShowFileError(owner, PathOf(session.Folder(), "d-hir.dat"), FileFault::Read);
  return read;
}

Renewal RenewSession(Owner owner, Session& session) {
  Session now = session;
  StoreyBlockLimits limits;
  if (!ReadKeyPlan(owner, now.Folder(), now.plan, limits) || !ReadSpecFile(owner, now.Folder(), now.spec) || !ReloadOptions(owner, now))
    return Renewal::Failed;
  now.plan.displayFont = session.plan.displayFont;
  now.plan.printed = session.plan.printed;
  now.spec.excludeBlocks = session.spec.excludeBlocks;
  StorePrintChoices(session.options, now.options);
  const bool same =
      now.takeoffMark == session.takeoffMark && std::ranges::equal(now.options.word, session.options.word, std::equal_to<int>());
  session = now;
  return same ? Renewal::Same : Renewal::OtherResults;
}

bool IsCurrent(const Session& session) { return TakeoffMark(session.Folder()) == session.takeoffMark; }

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
  UpdateRecord<EstimationSpec>(owner, PathOf(session.Folder(), "ksn.dat"), storeSpec);
}

std::vector<int> TabGroups(const TakeoffOptions& options) {
  std::vector<int> groups;
  for (int group = 1; group <= 5; ++group)
    if (options.word[TakeoffOptions::MemberTally + group - 1] > 1) groups.push_back(group);
  return groups;
}
