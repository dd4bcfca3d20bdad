#include "common/files/damage.h"

#include <unistd.h>

#include <algorithm>
#include <memory>

#include "common/files/storey_range.h"
#include "platform/charset.h"

bool IsWholePlan(platform::File& file) {
  KeyPlan plan{};
  return file.Read(0, BytesOf(plan)) >= kLeastPlanBytes && !IsZero(plan) && !BoundLengths(plan);
}

bool IsWholeSpec(platform::File& file) {
  const auto spec = std::make_unique<EstimationSpec>();
  if (file.Read(0, BytesOf(*spec)) < kLeastSpecBytes) return false;
  const auto isPossible = [](int bars) { return bars >= 0 && bars <= EstimationSpec::kHighStrengthBars; };
  return std::ranges::all_of(spec->highStrengthCount, isPossible) && !IsZero(spec->diameterBound) && !IsZero(spec->diameter) &&
         !IsZero(spec->unitWeight) && !IsZero(spec->tallyColumn) && !IsZero(spec->tallyColumnWeight);
}

bool HoldsAllBlocks(platform::File& file, const PlacementFile& kind, const KeyPlan& plan) {
  const int blocks = kind.Blocks(plan);
  for (int block = 0; block < blocks; ++block) {
    StoreyBlockHeader header{};
    file.Read(static_cast<long long>(block) * kind.recordSize, BytesOf(header));
    const StoreyRange range = RangeOf(header, blocks, file.Size() / kind.recordSize);
    if (range.Size() == 0 || range.lastInUse != header.lastInUse) return false;
  }
  return true;
}

bool HoldsAllSections(platform::File& file, const SectionFile& kind, const KeyPlan& plan) {
  const int storeys = kind.perStorey ? Storeys(plan) + 1 : 1, blockSize = kind.perStorey ? SectionBlockSize(storeys) : kind.capacity;
  const int registered = std::min(plan.nextSection[&kind - kSectionFiles] - 1, blockSize);
  return registered <= 0 || HoldsRecords(file, SectionRecord(storeys - 1, blockSize, registered), kind.recordSize);
}

bool HoldsRecords(platform::File& file, int count, int recordSize) {
  if (file.Size() / recordSize < count) return false;
  std::vector<std::byte> record(static_cast<std::size_t>(recordSize));
  for (long long i = 0; i < count; ++i) {
    if (file.Read(i * recordSize, record) != record.size()) return false;
    if (std::ranges::any_of(record, [](std::byte byte) { return byte != std::byte{}; })) return true;
  }
  return count <= 0;
}

bool CheckFile(Owner owner, Folder folder, std::string_view name, const std::function<bool(platform::File&)>& isSound) {
  const std::string fullName = PathOf(folder, name);
  platform::File file = OpenDataFile(owner, fullName);
  if (!file) return false;
  if (isSound(file)) return true;
  file = {};  // not held while the box is open
  ShowFileError(owner, fullName, FileFault::Read);
  return false;
}

bool CheckFittings(Owner owner, Folder folder, const KeyPlan& plan) {
  const int tables = RegisteredFittings(plan) > 0 ? 1 : 0;
  return CheckFile(owner, folder, "r-t.dat", [&](platform::File& file) { return HoldsRecords(file, tables, sizeof(FittingTable)); });
}

bool CheckMemberFiles(Owner owner, Folder folder, const KeyPlan& plan) {
  for (const PlacementFile& kind : kPlacementFiles)
    if (!CheckFile(owner, folder, kind.name, [&](platform::File& file) { return HoldsAllBlocks(file, kind, plan); })) return false;
  for (const SectionFile& kind : kSectionFiles)
    if (!CheckFile(owner, folder, kind.name, [&](platform::File& file) { return HoldsAllSections(file, kind, plan); })) return false;
  return true;
}

bool BoundLengths(KeyPlan& plan) {
  constexpr int kMost = 1'000'000;  // units of 5 mm; thirty of the longest spans have 600,000
  bool changed = false;
  const auto bound = [&](std::span<I32> lengths) {
    for (I32& length : lengths) {
      changed |= length < -kMost || length > kMost;
      length = std::clamp<int>(length, -kMost, kMost);
    }
  };
  bound(plan.height);
  bound(plan.foundationDepth);
  bound(plan.x.line);
  bound(plan.y.line);
  bound({&plan.columnThickening, 1});
  return changed;
}

bool CheckFoldersAreWritable(Owner owner, Folder project) {
  const auto tell = [&](const char* what, std::string_view name) {
    platform::Beep();
    platform::Box(owner, std::string(what) + "には書き込み出来ません。\n\n" + std::string(name), "Error !");
    return false;
  };
  const std::unique_ptr<char, void (*)(void*)> current(getcwd(nullptr, 0), free);
  if (platform::IsWriteProtected(".")) return tell("このフォルダー", platform::FromUtf8(current ? current.get() : "."));
  if (platform::IsWriteProtected(project)) return tell("このフォルダー", project);
  std::vector<const char*> names = {"koj.dat", "kpl.dat", "ksn.dat", "d-hir.dat", "r-t.dat", "F-TRN.DAT"};
  for (const PlacementFile& kind : kPlacementFiles) names.push_back(kind.name);
  for (const SectionFile& kind : kSectionFiles) names.push_back(kind.name);
  for (const char* name : names)
    if (!project.empty() && platform::IsWriteProtected(PathOf(project, name))) return tell("このファイル", PathOf(project, name));
  return true;
}
