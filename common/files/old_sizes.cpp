#include "common/files/old_sizes.h"

#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/desktop.h"

namespace {

constexpr const char *kMark = "refit.due", *kWhatToDo = "\n\n拾い出しの前に、伏図入力で [Shift+F7] 断面変更（全階）を実行して下さい。";

bool HoldsMembers(Folder project) {
  KeyPlan plan{};
  platform::File keyPlan = platform::File::ReadOnly(PathOf(project, "kpl.dat"));
  if (keyPlan.Read(0, BytesOf(plan)) == 0 || !HasSoundCounts(plan)) return true;
  for (const PlacementFile& kind : kPlacementFiles) {
    platform::File file = platform::File::ReadOnly(PathOf(project, kind.name));
    if (!file) return true;  // the plan editor is at work
    for (int block = 0; block < kind.Blocks(plan); ++block)
      if (ReadStoreyRange(file, block, kind.Blocks(plan), kind.recordSize).InUse() > 0) return true;
  }
  return false;
}

}  // namespace

void TellOfOldSizes(Owner owner, std::string_view what) {
  platform::Box(owner, std::string(what) + kWhatToDo, "注　意！", platform::Icon::Information);
}

bool MarkOldSizes(Folder project) {
  const std::string mark = PathOf(project, kMark);
  if (platform::Exists(mark)) return true;
  if (!HoldsMembers(project)) return false;
  platform::Replace(mark, {});
  return true;
}

void EndOldSizes(Folder project) { platform::Remove(PathOf(project, kMark)); }

bool AcceptsOldSizes(Owner owner, Folder project) {
  return !platform::Exists(PathOf(project, kMark)) ||
         platform::Ask(owner, std::string("変更前の寸法や仕様のままの部材が残っています。") + kWhatToDo + "\n\n続けますか？", "警告！",
                       platform::Icon::Question, platform::OnEnter::No);
}
