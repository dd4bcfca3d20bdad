#include "gridedit/reblock.h"

#include <algorithm>
#include <deque>
#include <numeric>
#include <optional>

#include "common/files/change_together.h"
#include "common/files/damage.h"
#include "common/files/new_project.h"
#include "common/files/replace_together.h"
#include "common/files/storey_range.h"
#include "common/records/member_files.h"
#include "gridedit/own_words.h"

namespace {

using Bytes = std::vector<std::byte>;
constexpr const char *kKeyPlan = "kpl.dat", *kProject = "koj.dat", *kOptions = "d-hir.dat";

struct Beside {  // a file that goes record for record with the placements
  const char* name;
  int recordSize;
  bool headers;  // its first records are those of the placement file
};
std::vector<Beside> FilesOf(const PlacementFile& kind) {
  std::vector<Beside> files = {{kind.name, kind.recordSize, true}, {kind.memberIndex, sizeof(MemberIndexEntry), false}};
  if (kind.buildoutIndex) files.push_back({kind.buildoutIndex, sizeof(BuildoutIndexRecord), true});
  if (&kind == &kWallFile) files.push_back({kWallSupplementFile, sizeof(WallSupplementRecord), false});
  return files;
}

struct Layout {  // the blocks of one placement file
  const PlacementFile* kind;
  std::vector<StoreyRange> before, after;  // `before`: of those that stay
};

bool TooMany(Owner owner, const PlacementFile& kind) {
  constexpr const char* kMembers[] = {"柱", "梁", "スラブ", "独立基礎", "連続基礎", "壁"};  // as kPlacementFiles
  const std::string members = kMembers[&kind - kPlacementFiles];
  platform::Box(owner, "現在登録されている" + members + "を全てコンバート出来ません。", "Error！");
  return false;
}

// New files are written beside the old ones. Those stay open until all are replaced, so that nobody changes them meanwhile.
class Renewal {
 public:
  Renewal(Owner owner, Folder folder) : owner_(owner), folder_(folder) {}
  ~Renewal() { RemoveWorkFiles(folder_, names_); }
  bool ReadWhole(const char* name, std::size_t atLeast, Bytes& whole, std::size_t& read);
  bool Write(const char* name, const Bytes& whole);
  bool Plan(const PlacementFile& kind, const KeyPlan& before, int blocks);
  bool MoveMembers();
  bool MoveSections(const SectionFile& kind, int sections, int storeysBefore, int storeys);
  bool Finish();
  bool Fail(std::string_view name, FileFault fault) {
    ShowFileError(owner_, PathOf(folder_, name), fault);
    return false;
  }

 private:
  platform::File* Hold(const char* name);  // nullptr: told
  bool Move(const Layout& layout, const Beside& beside);

  const Owner owner_;
  const std::string folder_;
  std::deque<std::pair<std::string, platform::File>> held_;
  std::vector<Layout> layouts_;
  std::vector<std::string> names_;
};

platform::File* Renewal::Hold(const char* name) {
  for (auto& [held, file] : held_)
    if (held == name) return &file;
  platform::File file = OpenDataFile(owner_, PathOf(folder_, name));
  return file ? &held_.emplace_back(name, std::move(file)).second : nullptr;
}

bool Renewal::ReadWhole(const char* name, std::size_t atLeast, Bytes& whole, std::size_t& read) {
  platform::File* file = Hold(name);
  if (!file) return false;
  read = static_cast<std::size_t>(file->Size());
  whole.resize(std::max(read, atLeast));
  return file->Read(0, std::span(whole).first(read)) == read || Fail(name, FileFault::Read);
}

bool Renewal::Write(const char* name, const Bytes& whole) {
  names_.emplace_back(name);
  return platform::Replace(PathOf(folder_, WorkName(name)), whole) || Fail(WorkName(name), FileFault::Write);
}

bool Renewal::Plan(const PlacementFile& kind, const KeyPlan& before, int blocks) {
  platform::File* file = Hold(kind.name);
  if (!file) return false;
  if (!HoldsAllBlocks(*file, kind, before)) return Fail(kind.name, FileFault::Read);  // there may be members in it
  const int blocksBefore = kind.Blocks(before);
  Layout layout{&kind, {}, {}};
  std::vector<Block> old;
  for (int k = 0; k < std::min(blocksBefore, blocks); ++k) {
    const StoreyRange range = ReadStoreyRange(*file, k, blocksBefore, kind.recordSize);
    layout.before.push_back(range);
    old.push_back({range.Size(), range.InUse()});
  }
  int first = blocks + 1;
  for (const int size : BlockSizes(kind.capacity, blocks, old)) {
    const std::size_t k = layout.after.size();
    const int inUse = k < old.size() ? old[k].inUse : 0;
    layout.after.push_back({first, first + size - 1, first + inUse - 1});
    first += size;
  }
  if (layout.after.empty()) return TooMany(owner_, kind);
  layouts_.push_back(std::move(layout));
  return true;
}

bool Renewal::MoveMembers() {
  for (const Layout& layout : layouts_)
    for (const Beside& beside : FilesOf(*layout.kind))
      if (platform::Exists(PathOf(folder_, beside.name)) && !Move(layout, beside)) return false;
  return true;
}

bool Renewal::Move(const Layout& layout, const Beside& beside) {
  platform::File* file = Hold(beside.name);
  if (!file) return false;
  const std::size_t size = static_cast<std::size_t>(beside.recordSize);
  Bytes whole(static_cast<std::size_t>(layout.kind->capacity) * size);
  for (std::size_t k = 0; beside.headers && k < layout.after.size(); ++k) {
    StoreyBlockHeader& header = *reinterpret_cast<StoreyBlockHeader*>(&whole[k * size]);
    header.first = layout.after[k].first;
    header.last = layout.after[k].last;
    header.lastInUse = layout.after[k].lastInUse;
  }
  for (std::size_t k = 0; k < layout.before.size(); ++k) {
    const StoreyRange &from = layout.before[k], &to = layout.after[k];
    if (from.InUse() <= 0) continue;
    const long long at = (from.first - 1LL) * beside.recordSize;
    const auto records =
        std::span(whole).subspan((static_cast<std::size_t>(to.first) - 1) * size, static_cast<std::size_t>(from.InUse()) * size);
    const long long there = std::clamp<long long>(file->Size() - at, 0, static_cast<long long>(records.size()));
    const bool lost = beside.headers && there < std::ssize(records);  // the other files may end early
    if (lost || file->Read(at, records) != static_cast<std::size_t>(there)) return Fail(beside.name, FileFault::Read);
  }
  return Write(beside.name, whole);
}

bool Renewal::MoveSections(const SectionFile& kind, int sections, int storeysBefore, int storeys) {
  platform::File* file = Hold(kind.name);
  if (!file) return false;
  const auto at = [&](int storey, int ofStoreys) {
    return static_cast<std::size_t>(SectionRecord(storey, SectionBlockSize(ofStoreys), 0)) * static_cast<std::size_t>(kind.recordSize);
  };
  const std::size_t size = static_cast<std::size_t>(std::max(sections, 0)) * static_cast<std::size_t>(kind.recordSize);
  Bytes whole(static_cast<std::size_t>(kind.capacity) * static_cast<std::size_t>(kind.recordSize));
  for (int k = 0; k < std::min(storeysBefore, storeys); ++k)
    if (file->Read(static_cast<long long>(at(k, storeysBefore)), std::span(whole).subspan(at(k, storeys), size)) != size)
      return Fail(kind.name, FileFault::Read);
  return Write(kind.name, whole);
}

bool Renewal::Finish() {
  const Replacing result = ReplaceTogether(folder_, names_);
  if (result != Replacing::Undone) names_.clear();  // no longer ours to remove
  return result == Replacing::Done || Fail(kKeyPlan, FileFault::Write);
}

bool SectionsFit(Owner owner, const KeyPlan& plan, int storeys) {
  const int most = SectionBlockSize(storeys);
  const bool columns = plan.nextSection[&kColumnSections - kSectionFiles] - 1 <= most;
  if (columns && plan.nextSection[&kGirderSections - kSectionFiles] - 1 <= most) return true;
  platform::Beep();
  platform::Box(owner, std::string(columns ? "梁" : "柱") + " 断面の登録数を全てコンバート出来ません。！", "Error !");
  return false;
}

void SetCounts(KeyPlan& plan, const StoreyCounts& counts) {
  for (int k = counts.foundationLayers; k < plan.foundationLayers; ++k) plan.foundationDepth[k] = 0;
  for (int k = Storeys(plan) + 1; k <= counts.Storeys(); ++k)  // at once: other programs list the storeys up to one without a name
    plan.storeyName[k].set(DefaultStoreyName(k, plan.basements));
  for (int k = counts.Storeys() + 1; k <= Storeys(plan); ++k) {
    plan.storeyName[k].set("");
    plan.height[k - 1] = 0;
    plan.concrete[k] = plan.columnConcrete[k] = 0;
  }
  plan.penthouses = counts.penthouses;
  plan.aboveGround = counts.aboveGround;
  plan.basements = counts.basements;
  plan.foundationLayers = counts.foundationLayers;
}

template <class R>
bool Change(Renewal& files, const char* name, R& image, const auto& change) {  // `change` gets the record as the file holds it
  Bytes whole;
  std::size_t read = 0;
  if (!files.ReadWhole(name, sizeof(R), whole, read)) return false;
  R& record = *reinterpret_cast<R*>(whole.data());
  if (!change(record, read)) return files.Fail(name, FileFault::Read);
  image = record;
  return files.Write(name, whole);
}

}  // namespace

StoreyCounts CountsOf(const KeyPlan& plan) { return {plan.penthouses, plan.aboveGround, plan.basements, plan.foundationLayers}; }

std::vector<int> BlockSizes(int capacity, int blocks, std::span<const Block> old) {
  const int room = capacity - blocks, ofNew = MemberBlockSize(capacity, blocks), kept = static_cast<int>(old.size());
  std::vector<int> sizes(static_cast<std::size_t>(blocks), ofNew);
  for (const int least : {ofNew, 0}) {  // old blocks that were cut short for many storeys grow again
    for (std::size_t k = 0; k < old.size(); ++k) sizes[k] = std::max(old[k].size, least);
    if (std::accumulate(sizes.begin(), sizes.end(), 0) <= room) return sizes;
  }
  int left = room - (blocks - kept) * ofNew;
  for (const Block& block : old) left -= block.inUse;  // the old blocks give up free records
  if (left < 0) return {};
  for (std::size_t k = 0; k < old.size(); ++k) sizes[k] = std::min(old[k].size, old[k].inUse + left / kept);
  return std::ranges::count(sizes, 0) == 0 ? sizes : std::vector<int>();  // a block without a record would look damaged
}

bool ChangeStoreyCount(Owner owner, Folder folder, const StoreyCounts& counts, KeyPlan& plan, ProjectRecord& project) {
  FinishChanges(folder);  // a storey that was half saved
  Renewal files(owner, folder);
  KeyPlan oldPlan{}, newPlan{};
  ProjectRecord newProject{};
  TakeoffOptions options{};
  const auto changePlan = [&](KeyPlan& file, std::size_t) {
    if (!HasSoundCounts(file)) return false;
    oldPlan = file;
    TakeKeyPlan(file, plan);
    SetCounts(file, counts);
    return true;
  };
  const auto changeProject = [&](ProjectRecord& file, std::size_t) {
    file.penthouses = counts.penthouses;
    file.aboveGround = counts.aboveGround;
    file.basements = counts.basements;
    return true;
  };
  const auto changeOptions = [&](TakeoffOptions& file, std::size_t read) {
    CompleteOptions(file, read);
    file.word[TakeoffOptions::FirstStorey] = 1;
    file.word[TakeoffOptions::LastStorey] = counts.Storeys() + 1;
    return true;
  };
  if (!Change(files, kKeyPlan, newPlan, changePlan) || !Change(files, kProject, newProject, changeProject)) return false;

  const StoreyCounts before = CountsOf(oldPlan);
  if (before.foundationLayers != counts.foundationLayers)
    for (const PlacementFile* kind : {&kIsolatedFootingFile, &kContinuousFootingFile})
      if (!files.Plan(*kind, oldPlan, counts.foundationLayers)) return false;
  const int storeysBefore = before.Storeys() + 1, storeys = counts.Storeys() + 1;  // with the foundation storey
  if (storeysBefore != storeys) {
    if (!SectionsFit(owner, newPlan, storeys)) return false;
    for (const PlacementFile* kind : {&kColumnFile, &kBeamFile, &kSlabFile, &kWallFile})
      if (!files.Plan(*kind, oldPlan, storeys)) return false;
    for (const SectionFile* kind : {&kColumnSections, &kGirderSections})
      if (!files.MoveSections(*kind, newPlan.nextSection[kind - kSectionFiles] - 1, storeysBefore, storeys)) return false;
    if (!Change(files, kOptions, options, changeOptions)) return false;
  }
  if (!files.MoveMembers() || !files.Finish()) return false;
  plan = newPlan;
  project = newProject;
  return true;
}

void FinishStoreyChange(Folder folder) {
  if (FinishReplacing(folder) == Replacing::Open) return;
  std::vector<std::string> names = {kKeyPlan, kProject, kOptions, kColumnSections.name, kGirderSections.name};
  for (const PlacementFile& kind : kPlacementFiles)
    for (const Beside& beside : FilesOf(kind)) names.emplace_back(beside.name);
  RemoveWorkFiles(folder, names);
}
