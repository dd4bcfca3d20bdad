#include "plan/storey/storey_files.h"

#include "common/buildout/line_store.h"
#include "common/files/damage.h"
#include "common/index/member_index.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/sorts.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

constexpr const char *kLines = "F-TRN.DAT", *kWorkLines = "f-trn.tmp";
constexpr std::size_t kWallMarks = 6;
constexpr int kLargestBlock = 2000;  // members of a kind in one storey: the print request has no room for more

template <class T>
std::span<const std::byte> BytesOf(const std::vector<T>& records) {
  return std::as_bytes(std::span(records));
}

// Each kind of member with its file, its index of the detail list and the length of the section names kept beside it
template <class Act>
bool ForEachKind(StoreyTables& storey, Act act) {
  return act(storey.columns, ColumnPlacementRecord{}, 0, idx_uc(), 7) && act(storey.beams, BeamPlacementRecord{}, 1, idx_ug(), 7) &&
         act(storey.slabs, SlabPlacementRecord{}, 2, idx_us(), 7) &&
         act(storey.isolatedFootings, IsolatedFootingPlacementRecord{}, 3, idx_uf(), 0) &&
         act(storey.continuousFootings, ContinuousFootingPlacementRecord{}, 4, idx_uj(), 0) &&
         act(storey.walls, WallPlacementRecord{}, 5, idx_uw(), 8);
}

template <class R>
bool ReadSectionFile(Owner owner, const PlanState& state, int kind, int first, std::vector<R>& sections) {
  const SectionFile& file = kSectionFiles[kind];
  const std::string name = PathOf(state.folder, file.name);
  platform::File opened = OpenDataFile(owner, name);
  if (!opened) return false;
  if (!HoldsAllSections(opened, file, state.keyPlan)) return ShowFileError(owner, name, FileFault::Read), false;
  sections.assign(static_cast<std::size_t>(std::clamp(state.keyPlan.nextSection[kind] - 1, 0, file.capacity - first)), R{});
  opened.Read(static_cast<long long>(first) * file.recordSize, std::as_writable_bytes(std::span(sections)));
  return true;
}

// A damaged file is no empty storey, and what is left of it is not written over. False: told.
bool CheckPlacements(Owner owner, const PlanState& state, std::span<platform::File> files) {
  for (std::size_t kind = 0; kind < std::size(kPlacementFiles); ++kind) {
    if (HoldsAllBlocks(files[kind], kPlacementFiles[kind], state.keyPlan)) continue;
    ShowFileError(owner, PathOf(state.folder, kPlacementFiles[kind].name), FileFault::Read);
    return false;
  }
  return true;
}

// As it is stored: the section's name beside the lines of a member, nothing in a free record but lines to be used again
template <class Row>
BuildoutIndexRecord StoredIndex(const Sections& sections, const Row& member, std::size_t nameLength) {
  BuildoutIndexRecord index = member.buildout;
  const auto* section = SectionWord(member) != 0 ? sections.Of(member) : nullptr;
  if (SectionWord(member) == 0 || index.inUse[0] == 0) std::ranges::fill(index.inUse, kFree);  // zeros would pass for a loss
  index.zero = 0;
  index.sectionName = {};
  if (section) index.sectionName.set(CutText(section->name.view(), nameLength));
  return index;
}

void SetStorey(ChangeTogether& change, PlanState& state) {
  ForEachKind(state.now, [&](auto& members, auto record, std::size_t kind, auto, std::size_t nameLength) {
    const PlacementFile& file = kPlacementFiles[kind];
    const StoreyRange& block = members.block;
    if (members.slots.empty()) return true;
    const auto set = [&](const char* name, const auto& records) {
      change.Set(name, (block.first - 1LL) * static_cast<long long>(sizeof records[0]), BytesOf(records));
    };
    std::vector<decltype(record)> records(members.Used().begin(), members.Used().end());
    std::vector<MemberIndexEntry> details;
    for (const auto& member : members.Used()) details.push_back(member.detail);
    set(file.name, records);
    if (platform::Exists(PathOf(state.folder, file.memberIndex))) set(file.memberIndex, details);
    if constexpr (requires { members[0].buildout; }) {
      std::vector<BuildoutIndexRecord> indexes;
      for (const auto& member : members.slots) indexes.push_back(StoredIndex(state.now.sections, member, nameLength));
      set(file.buildoutIndex, indexes);
    }
    if constexpr (requires { members[0].supplement; }) {
      std::vector<WallSupplementRecord> marks;
      for (const auto& wall : members.Used()) marks.push_back(wall.supplement);
      set(kWallSupplementFile, marks);
    }
    StoreyBlockHeader header{};
    header.first = block.first;
    header.last = block.last;
    header.lastInUse = members.block.lastInUse = block.first - 1 + members.used;
    change.Set(file.name, static_cast<long long>(state.currentStorey) * file.recordSize, std::as_bytes(std::span(&header, 1)));
    return true;
  });
}

}  // namespace

GridLists CollectGrid(const PlanState& state) {
  const KeyPlan& building = state.keyPlan;
  const StoreyTables& storey = state.now;
  GridLists grid;
  for (int line = 0; line <= building.x.spans; ++line) grid.Add(Point{ToMm(building.x.line[line]), 0});
  for (int line = 0; line <= building.y.spans; ++line) grid.Add(Point{0, ToMm(building.y.line[line])});
  const AuxLineTable& lines = state.AuxLines();
  for (std::size_t line = 0; line < std::size(lines.kind); ++line) {
    if (lines.kind[line] == AuxLineTable::kAtX) grid.Add(Point{lines.coordinate[line], 0});
    if (lines.kind[line] == AuxLineTable::kAtY) grid.Add(Point{0, lines.coordinate[line]});
  }
  for (const Column& column : storey.columns.Used()) grid.Add(Point{ToMm(column.referenceX), ToMm(column.referenceY)});
  for (const Beam& beam : storey.beams.Used()) grid.Add(LineOf(beam.axis));
  for (const ContinuousFooting& footing : storey.continuousFootings.Used()) grid.Add(LineOf(footing.axis));
  for (const Wall& wall : storey.walls.Used()) grid.Add(LineOf(wall.axis));
  for (const Slab& slab : storey.slabs.Used()) grid.Add(LineOf(slab.reference));
  return grid;
}

bool ReadSections(Owner owner, const PlanState& state, int storey, Sections& sections) {
  const int columns = storey * state.blocks.columnSections, girders = storey * state.blocks.girderSections;
  return ReadSectionFile(owner, state, 0, 0, sections.isolatedFootings) &&
         ReadSectionFile(owner, state, 1, 0, sections.continuousFootings) &&
         ReadSectionFile(owner, state, 2, 0, sections.foundationBeams) && ReadSectionFile(owner, state, 3, columns, sections.columns) &&
         (storey == 0 || ReadSectionFile(owner, state, 4, girders, sections.girders)) &&
         ReadSectionFile(owner, state, 5, 0, sections.smallBeams) && ReadSectionFile(owner, state, 6, 0, sections.slabs) &&
         ReadSectionFile(owner, state, 7, 0, sections.walls);
}

bool StoreyFiles::Open() {
  std::array<platform::File, 7> files;
  for (std::size_t kind = 0; kind < kWallMarks; ++kind) {
    files[kind] = OpenDataFile(owner_, PathOf(folder_, kPlacementFiles[kind].name));
    if (!files[kind]) return false;
  }
  files[kWallMarks] = CreateMarkFiles(owner_, files[5], 1, folder_);
  if (!files[kWallMarks]) return false;
  files_ = std::move(files);
  return true;
}

bool StoreyFiles::Follow(bool saving) {
  const auto whole = [](platform::File& file) {
    std::vector<std::byte> bytes(static_cast<std::size_t>(file.Size()));
    bytes.resize(file.Read(0, bytes));
    return bytes;
  };
  for (std::size_t kind = 0; kind < files_.size(); ++kind) {
    if (files_[kind].BearsItsName()) continue;
    const std::string name = PathOf(folder_, kind == kWallMarks ? kWallSupplementFile : kPlacementFiles[kind].name);
    platform::File now = OpenDataFile(owner_, name);
    if (!now) return false;
    if (saving && whole(files_[kind]) != whole(now)) {
      platform::Beep();
      platform::Box(owner_,
                    "部材ファイルが、他のプログラムで別のデータに置き換えられています。\n\n" + name + "\n\nこの階は、保存していません。",
                    "Error !");
      return false;
    }
    files_[kind] = std::move(now);
  }
  return true;
}

bool StoreyFiles::ReadMembers(const PlanState& state, int storey, StoreyTables& tables) {
  if (!CheckPlacements(owner_, state, files_)) return false;
  const bool read = ForEachKind(tables, [&](auto& members, auto record, std::size_t kind, auto, std::size_t) {
    const PlacementFile& file = kPlacementFiles[kind];
    members.block = ReadStoreyRange(files_[kind], storey, file.Blocks(state.keyPlan), file.recordSize);
    if (!HoldsAllBlocks(files_[kind], file, state.keyPlan) || members.block.Size() > kLargestBlock)
      return ShowFileError(owner_, PathOf(folder_, file.name), FileFault::Read), false;
    const auto records = ::ReadStorey<decltype(record)>(files_[kind], members.block);
    members.slots.assign(static_cast<std::size_t>(members.block.Size()), {});
    members.used = static_cast<int>(records.size());
    for (std::size_t i = 0; i < records.size(); ++i) static_cast<decltype(record)&>(members.slots[i]) = records[i];
    if (members.used == std::max(members.block.InUse(), 0)) return true;
    ShowFileError(owner_, PathOf(folder_, file.name), FileFault::Read);
    return false;
  });
  if (!read) return false;
  const StoreyRange& walls = tables.walls.block;
  const auto marks = ::ReadStorey<WallSupplementRecord>(files_[kWallMarks], walls);
  if (std::ssize(marks) < walls.InUse()) return ShowFileError(owner_, PathOf(folder_, kWallSupplementFile), FileFault::Read), false;
  for (std::size_t i = 0; i < marks.size(); ++i) tables.walls.slots[i].supplement = marks[i];
  return ReadSections(owner_, state, storey, tables.sections);
}

bool StoreyFiles::ReadWhole(const PlanState& state, int storey, StoreyTables& tables) {
  return ReadMembers(state, storey, tables) && ForEachKind(tables, [&](auto& members, auto, std::size_t kind, auto detail, std::size_t) {
           const StoreyRange& block = members.block;
           detail.SetRange(block.first, block.last, block.lastInUse);
           detail.Read(owner_, folder_, state.keyPlan);
           for (int slot = 0; slot < members.used; ++slot) members[slot].detail = detail.entries[static_cast<std::size_t>(slot)];
           if constexpr (requires { members[0].buildout; }) {
             if (members.slots.empty()) return true;
             BuildoutFiles indexes(owner_, PathOf(folder_, kPlacementFiles[kind].buildoutIndex), "");
             const std::vector<BuildoutIndexRecord> stored = indexes.ReadIndexes(block.first, members.Capacity());
             if (stored.size() != members.slots.size()) return false;  // else the lines of its members would be lost at the next save
             for (std::size_t i = 0; i < stored.size(); ++i) {
               auto& slot = members.slots[i];
               slot.buildout = stored[i];
               if (SectionWord(slot) == 0) std::ranges::replace(slot.buildout.inUse, kInUse, kFree);  // the next member inherits no lines
             }
           }
           return true;
         });
}

bool StoreyFiles::ReadStorey(PlanState& state, int storey) {
  StoreyTables tables, below;
  if (!IsOpen() || !Follow(false) || !ReadWhole(state, storey, tables)) return false;
  if (storey > 0 && !ReadMembers(state, storey - 1, below)) return false;
  state.now = std::move(tables);
  state.below = std::move(below);  // walls stand on it
  state.currentStorey = storey;
  state.grid = CollectGrid(state);
  state.modified = false;
  state.storeyBelow = storey - 1;
  state.storeyAbove = -1;
  return true;
}

bool StoreyFiles::LoadNeighbour(PlanState& state, int storey, int& loaded, StoreyTables& tables) {
  if (loaded == storey) return true;
  StoreyTables fresh;
  const bool exists = storey >= 0 && storey <= Storeys(state.keyPlan);
  if (exists && (!IsOpen() || !ReadMembers(state, storey, fresh))) return false;
  tables = std::move(fresh);
  loaded = storey;
  return true;
}

bool StoreyFiles::LoadLowerStorey(PlanState& state) {
  return LoadNeighbour(state, state.currentStorey - 1, state.storeyBelow, state.below);
}

bool StoreyFiles::LoadUpperStorey(PlanState& state) {
  return LoadNeighbour(state, state.currentStorey + 1, state.storeyAbove, state.above);
}

bool StoreyFiles::WriteStorey(PlanState& state, BuildoutFiles& lines, PlanState* above) {
  if (!IsOpen() || !Follow(true) || !CheckPlacements(owner_, state, files_)) return false;
  std::vector<PlanState*> storeys{&state};
  if (above) storeys.push_back(above);
  for (PlanState* const storey : storeys) {
    SortForStoring(storey->now);
    NoteKindCodes(storey->now);
  }
  if (!Store(storeys, lines)) return false;
  state.modified = false;
  return true;
}

ChangeTogether::Held StoreyFiles::Held() {
  return [this](std::string_view name) {
    for (std::size_t kind = 0; kind < kWallMarks; ++kind)
      if (name == kPlacementFiles[kind].name) return &files_[kind];
    return name == kWallSupplementFile ? &files_[kWallMarks] : nullptr;
  };
}

bool StoreyFiles::Store(std::span<PlanState* const> storeys, BuildoutFiles& lines) {
  ChangeTogether change(folder_, Held());

  std::vector<BuildoutLineRecord> worked;
  for (int number = 1, count = lines.LineCount(); number <= count; ++number) {
    const std::optional<BuildoutLineRecord> line = lines.ReadLine(number);
    if (!line) return false;  // told
    worked.push_back(*line);
  }
  change.Set(kLines, 0, BytesOf(worked));

  for (PlanState* const storey : storeys) SetStorey(change, *storey);
  if (change.Store()) return true;
  const std::string& missing = change.Missing();
  ShowFileError(owner_, PathOf(folder_, missing.empty() ? "u-c.dat" : missing), missing.empty() ? FileFault::Write : FileFault::Open);
  return false;
}

bool CreateBuildoutFiles(Owner owner, Folder folder) {
  const auto create = [&](const char* name, std::size_t size) {
    const std::string path = PathOf(folder, name);
    return platform::Exists(path) || platform::Replace(path, std::vector<std::byte>(size));
  };
  for (const PlacementFile& file : kPlacementFiles) {
    create(file.memberIndex, file.capacity * sizeof(MemberIndexEntry));
    if (!file.buildoutIndex || create(file.buildoutIndex, file.capacity * sizeof(BuildoutIndexRecord))) continue;
    platform::Beep();
    platform::Box(owner, file.buildoutIndex, "File Creat Error !");
  }
  std::vector<std::byte> lines;
  const bool there = create(kLines, 0);
  if (platform::File file = there ? OpenDataFile(owner, PathOf(folder, kLines)) : platform::File()) {
    lines.resize(static_cast<std::size_t>(file.Size()));
    if (file.Read(0, lines) == lines.size() && platform::Replace(PathOf(folder, kWorkLines), lines)) return true;
  }
  platform::Beep();
  platform::Box(owner, "雑ファイル作成エラー", "Error !");
  return false;
}

}  // namespace plan
