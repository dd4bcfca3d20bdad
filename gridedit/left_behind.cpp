#include "gridedit/left_behind.h"

#include <algorithm>
#include <utility>

#include "common/files/old_sizes.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "common/records/proposals.h"
#include "platform/desktop.h"

namespace {

bool HasMembers(Folder folder, const PlacementFile& kind, const KeyPlan& plan, int first = 0) {  // from this storey or layer up
  platform::File file = platform::File::ReadOnly(PathOf(folder, kind.name));
  for (int block = first; file && block < kind.Blocks(plan); ++block)
    if (ReadStoreyRange(file, block, kind.Blocks(plan), kind.recordSize).InUse() > 0) return true;
  return false;
}

bool HasSections(Folder folder, const SectionFile& kind, const KeyPlan& plan, int first) {
  platform::File file = platform::File::ReadOnly(PathOf(folder, kind.name));
  const int blockSize = SectionBlockSize(Storeys(plan) + 1), size = kind.recordSize;
  std::vector<std::byte> sections(static_cast<std::size_t>(std::max(plan.nextSection[&kind - kSectionFiles] - 1, 0) * size));
  for (int storey = first; file && storey <= Storeys(plan); ++storey) {
    file.Read((SectionRecord(storey, blockSize, 1) - 1LL) * size, sections);
    if (std::ranges::any_of(sections, [](std::byte byte) { return byte != std::byte{}; })) return true;
  }
  return false;
}

int FirstOther(const StoreyCounts& before, const StoreyCounts& now) {  // the lowest storey that is no longer the same one
  if (before.basements != now.basements) return 1;
  const int groundFloor = now.basements + 1;
  if (before.aboveGround != now.aboveGround) return groundFloor + std::min(before.aboveGround, now.aboveGround);
  return groundFloor + now.aboveGround + std::min(before.penthouses, now.penthouses);
}

bool Differ(const I32* before, const I32* now, int count) { return !std::equal(before, before + count, now, std::equal_to<int>()); }
bool Moved(const GridAxis& before, const GridAxis& now) {
  return now.spans < before.spans || Differ(before.line, now.line, before.spans + 1);
}

bool WallsKeepHeights(Folder folder, const KeyPlan& before, const KeyPlan& now) {
  platform::File file = platform::File::ReadOnly(PathOf(folder, kWallFile.name));
  for (int storey = 1; file && storey <= std::min(Storeys(before), Storeys(now)); ++storey) {
    const bool differ = before.height[storey - 1] != now.height[storey - 1];
    if (differ && ReadStoreyRange(file, storey, kWallFile.Blocks(now), kWallFile.recordSize).InUse() > 0) return true;
  }
  return false;
}

bool HasWallsWithoutFrames(Folder folder, const KeyPlan& plan) {
  std::vector<WallSectionRecord> sections(static_cast<std::size_t>(std::max(plan.nextSection[KeyPlan::kWalls] - 1, 0)));
  platform::File::ReadOnly(PathOf(folder, kSectionFiles[KeyPlan::kWalls].name)).Read(0, std::as_writable_bytes(std::span(sections)));
  return std::ranges::any_of(sections, [](const WallSectionRecord& section) { return section.bearing != 0; });
}

}  // namespace

void MarkWhatIsLeftBehind(const Session& session) {
  const KeyPlan &before = session.saved, &now = session.plan;
  const bool otherRoof = BuildingHeight::Of(before) != BuildingHeight::Of(now) && HasWallsWithoutFrames(session.Folder(), now);
  if (otherRoof || WallsKeepHeights(session.Folder(), before, now)) MarkOldSizes(session.Folder());
}

void TellWhatIsLeftBehind(Owner owner, Session& session) {
  const KeyPlan before = std::exchange(session.saved, session.plan), now = session.plan;
  const std::string folder = session.Folder();
  const auto placed = [&](const PlacementFile& kind) { return HasMembers(folder, kind, now); };
  const auto tell = [&](const char* text) { platform::Box(owner, text, "注　意！", platform::Icon::Information); };
  if ((Moved(before.x, now.x) || Moved(before.y, now.y)) && std::ranges::any_of(kPlacementFiles, placed))
    tell("スパンが変わりました。配置済みの部材は、元の位置のままです。\n\n拾い出しの前に、伏図入力で部材をセットし直して下さい。");
  if (Differ(before.foundationDepth, now.foundationDepth, std::min<int>(before.foundationLayers, now.foundationLayers)) &&
      (placed(kIsolatedFootingFile) || placed(kContinuousFootingFile)))
    tell("基礎深さが変わりました。配置済みの基礎は、元の深さのままです。\n\n拾い出しの前に、伏図入力の [F8] 基礎深さ で変更して下さい。");
  if (WallsKeepHeights(folder, before, now)) TellOfOldSizes(owner, "階高が変わりました。配置済みの壁は、元の高さのままです。");
}

bool MayChangeStoreys(Owner owner, Folder folder, const KeyPlan& plan, const StoreyCounts& counts) {
  const int first = FirstOther(CountsOf(plan), counts);
  const auto placed = [&](const PlacementFile& kind) {
    return HasMembers(folder, kind, plan, kind.perLayer ? counts.foundationLayers : first);
  };
  if (std::ranges::none_of(kPlacementFiles, placed) && !HasSections(folder, kColumnSections, plan, first) &&
      !HasSections(folder, kGirderSections, plan, first))
    return true;
  return platform::Ask(owner,
                       "部材と断面は、下から数えて同じ位置の階（層）に残ります。\n"
                       "階（層）が減ると、上の階（層）のものは削除されます。\n\n階数を変更しますか？",
                       "注　意！", platform::Icon::Question, platform::OnEnter::No);
}
