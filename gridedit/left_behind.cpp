#include "gridedit/left_behind.h"

#include <algorithm>

#include "common/files/old_sizes.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "platform/desktop.h"

namespace {

bool HasMembers(Folder folder, const PlacementFile& kind, const KeyPlan& plan) {
  platform::File file = platform::File::ReadOnly(PathOf(folder, kind.name));
  for (int block = 0; file && block < kind.Blocks(plan); ++block)
    if (ReadStoreyRange(file, block, kind.Blocks(plan), kind.recordSize).InUse() > 0) return true;
  return false;
}

bool Differ(const I32* before, const I32* now, int count) { return !std::equal(before, before + count, now, std::equal_to<int>()); }
bool Moved(const GridAxis& before, const GridAxis& now) {
  return Differ(before.line, now.line, std::min<int>(before.spans, now.spans) + 1);
}

}  // namespace

void TellWhatIsLeftBehind(Owner owner, Folder folder, const KeyPlan& before, const KeyPlan& now) {
  const auto placed = [&](const PlacementFile& kind) { return HasMembers(folder, kind, now); };
  const auto tell = [&](const char* text) { platform::Box(owner, text, "注　意！", platform::Icon::Information); };
  if ((Moved(before.x, now.x) || Moved(before.y, now.y)) && std::ranges::any_of(kPlacementFiles, placed))
    tell("スパンが変わりました。配置済みの部材は、元の位置のままです。\n\n拾い出しの前に、伏図入力で部材をセットし直して下さい。");
  if (Differ(before.foundationDepth, now.foundationDepth, std::min<int>(before.foundationLayers, now.foundationLayers)) &&
      (placed(kIsolatedFootingFile) || placed(kContinuousFootingFile)))
    tell("基礎深さが変わりました。配置済みの基礎は、元の深さのままです。\n\n拾い出しの前に、伏図入力の [F8] 基礎深さ で変更して下さい。");
  if (Differ(before.height, now.height, std::min(Storeys(before), Storeys(now))) && placed(kWallFile))
    TellOfOldSizes(owner, "階高が変わりました。配置済みの壁は、元の高さのままです。");
}
