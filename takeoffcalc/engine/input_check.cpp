#include "takeoffcalc/engine/input_check.h"

#include <algorithm>
#include <set>

#include "common/buildout/losses.h"
#include "common/files/buildout_files.h"
#include "common/files/damage.h"
#include "common/files/storey_range.h"
#include "common/records/single_items.h"

namespace engine {

namespace {

using platform::File;
using Options = TakeoffOptions;

template <class R>
std::vector<R> ReadRecords(File& file, int first, int count) {  // from 1; as many of them as there are
  return ReadStorey<R>(file, {first, first + count - 1, first + count - 1});
}

// ---- what placed members have lost

bool CheckLosses(Owner owner, Folder folder, const KeyPlan& plan) {
  const takeoff::Losses losses = takeoff::FindLosses(folder, plan);
  if (losses.unopened) return ShowFileError(owner, PathOf(folder, losses.unopened), FileFault::Open), false;
  if (losses.cutIndex) return ShowFileError(owner, PathOf(folder, losses.cutIndex), FileFault::Read), false;
  if (losses.AreForGood()) return platform::Beep(), platform::Box(owner, losses.Text(plan), "Error !"), false;
  if (!losses.all.empty() && !platform::Ask(owner, losses.Text(plan) + "続けますか？", "警告！")) return false;
  return BuildoutFiles(owner, "", PathOf(folder, "F-TRN.DAT")).FillUpTo(losses.highestLine);
}

// ---- items that stand on no plan

template <class R>
bool CheckItems(Owner owner, Folder folder, const char* name, int next) {
  return next <= 1 || CheckFile(owner, folder, name, [&](File& file) { return HoldsRecords(file, next - 1, sizeof(R)); });
}

bool HoldsLines(const std::vector<BuildoutLineRecord>& lines, const std::set<int>& named) {
  if (named.empty()) return true;
  if (*named.begin() < 1 || *named.rbegin() > std::ssize(lines)) return false;
  return !std::ranges::all_of(named, [&](int line) { return IsZero(lines[static_cast<std::size_t>(line) - 1]); });
}

std::vector<BuildoutLineRecord> ReadLines(File& file) {
  return ReadRecords<BuildoutLineRecord>(file, 1, static_cast<int>(file.Size() / static_cast<long long>(sizeof(BuildoutLineRecord))));
}

bool CheckMiscItems(Owner owner, Folder folder, int next) {
  if (next <= 1) return true;
  std::set<int> named;
  const auto readItems = [&](File& file) {
    if (!HoldsRecords(file, next - 1, sizeof(SingleMiscIndexRecord))) return false;
    for (const auto& item : ReadRecords<SingleMiscIndexRecord>(file, 1, next - 1))
      for (std::size_t set = 0; set < std::size(item.line) && !item.name.view().empty(); ++set)
        for (std::size_t i = 0; i < std::size(item.line[set]); ++i)
          if (item.inUse[set][i] == '1') named.insert(item.line[set][i]);
    return true;
  };
  return CheckFile(owner, folder, "zindx.dat", readItems) &&
         CheckFile(owner, folder, "z-trn.dat", [&](File& file) { return HoldsLines(ReadLines(file), named); });
}

}  // namespace

bool CheckSettings(Owner owner, Folder folder) {
  return CheckFile(owner, folder, "kpl.dat", IsWholePlan) && CheckFile(owner, folder, "ksn.dat", IsWholeSpec);
}

bool CheckInput(Owner owner, Folder folder, const TakeoffOptions& chosen) {
  KeyPlan plan{};
  StoreyBlockLimits limits{};
  if (!CheckSettings(owner, folder) || !ReadKeyPlan(owner, folder, plan, limits)) return false;
  // Members are deducted from each other: those that were not chosen count, too.
  if (!CheckMemberFiles(owner, folder, plan) || !CheckFittings(owner, folder, plan)) return false;
  constexpr int kMiscItems = Options::KindChoice + Options::kMiscItems;
  return (chosen.word[Options::TakeStairs] == 0 || CheckItems<StairRecord>(owner, folder, "Q-K.DAT", plan.nextStair)) &&
         (chosen.word[Options::TakeSingleWalls] == 0 || CheckItems<SingleWallRecord>(owner, folder, "q-w.dat", plan.nextSingleWall)) &&
         (chosen.word[kMiscItems] == 0 || CheckMiscItems(owner, folder, plan.nextMiscItem)) && CheckLosses(owner, folder, plan);
}

}  // namespace engine
