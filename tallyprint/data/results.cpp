#include "tallyprint/data/results.h"

#include <bit>
#include <set>

#include "common/core/number.h"
#include "common/files/takeoff_mark.h"
#include "common/records/member_files.h"
#include "tallyprint/data/load.h"

namespace {

template <class R>
bool Load(Owner owner, Folder folder, const std::string& name, Records<R>& to) {
  auto records = LoadRecords<R>(owner, folder, name);
  if (records) to = Records<R>(std::move(*records));
  return records.has_value();
}

template <class R>
R RecordAt(platform::File& file, int index) {  // from 0; empty when there is none
  R record{};
  file.Read(index * static_cast<long long>(sizeof(R)), std::as_writable_bytes(std::span(&record, 1)));
  return record;
}

int KindCode(platform::File& members, int kind, int index) {
  switch (kind) {
    case 1: return RecordAt<ColumnPlacementRecord>(members, index).buildoutKindCode;
    case 2: return RecordAt<BeamPlacementRecord>(members, index).buildoutKindCode;
    case 3: return RecordAt<SlabPlacementRecord>(members, index).buildoutKindCode;
    default: return RecordAt<WallPlacementRecord>(members, index).buildoutKindCode;
  }
}

bool LoadMembers(Owner owner, Folder folder, int kind, const std::set<int>& numbers, std::map<int, BuildoutMember>& to) {
  const PlacementFile& files = kPlacementFiles[kind - 1];
  const auto indexes = LoadRecords<BuildoutIndexRecord>(owner, folder, files.buildoutIndex);
  if (!indexes) return false;
  platform::File members = platform::File::ReadOnly(PathOf(folder, files.name));  // planedit keeps it as long as it runs
  platform::File places = OpenPatiently(PathOf(folder, files.memberIndex));
  for (const int number : numbers) {
    const int index = number & 0xFFFF;
    if (static_cast<std::size_t>(index) >= indexes->size()) continue;
    const MemberIndexEntry place = RecordAt<MemberIndexEntry>(places, index);
    to[number] = {kind, std::string((*indexes)[static_cast<std::size_t>(index)].sectionName.view()), KindCode(members, kind, index),
                  place.page, place.sequence};
  }
  return true;
}

}  // namespace

std::unique_ptr<DetailVolume> LoadDetailVolume(Owner owner, Folder folder, int volume) {
  auto loaded = std::make_unique<DetailVolume>();
  const bool last = volume == 99;
  const bool complete = LoadRecord(owner, folder, Format("d-h%02d.dat", volume), loaded->map) &&
                        Load(owner, folder, last ? "d-t99.dat" : "d-trn.dat", loaded->details) &&
                        Load(owner, folder, last ? "d-m99.dat" : "d-mid.dat", loaded->subtotals) &&
                        Load(owner, folder, last ? "d-c99.dat" : "d-cmt.dat", loaded->formulas);
  return complete ? std::move(loaded) : nullptr;
}

TakeoffPositionRecord Position(const TakeoffDetailRecord& record) { return std::bit_cast<TakeoffPositionRecord>(record); }

const TakeoffSubtotalRecord* TallySubtotals::Find(const IntermediateTallyTable::Row& line) {
  constexpr int kVolume99 = 11, kBuildouts = 12;
  const int volume = line.recordId / 10000;
  return Find(volume == kVolume99 ? volume99_ : volume == kBuildouts ? buildouts_ : takeoff_, line.record);
}
const TakeoffSubtotalRecord* TallySubtotals::FindBuildout(int record) { return Find(buildouts_, record); }

const TakeoffSubtotalRecord* TallySubtotals::Find(File& file, int record) {
  if (!file.records) Load(owner_, folder_, file.name, file.records.emplace());
  return file.records->Find(record);
}

std::string Comment(const BuildoutLineRecord& line) {
  struct Layout {
    I32 kind, flags;
    Sjis<150> text;
  };
  return std::string(std::bit_cast<Layout>(line).text.view());
}

std::unique_ptr<BuildoutList> LoadBuildoutList(Owner owner, Folder folder) {
  if (const std::string fault = FaultOfBuildoutLines(folder); !fault.empty()) {
    platform::Box(owner, fault, "注　意！", platform::Icon::Information);
    return nullptr;
  }
  auto list = std::make_unique<BuildoutList>();
  if (!LoadRecord(owner, folder, "F-HED.DAT", list->map) || !Load(owner, folder, "F-TRN.DAT", list->lines) ||
      !Load(owner, folder, "f-mid.dat", list->subtotals))
    return nullptr;
  std::map<int, std::set<int>> titles;  // by member kind
  for (int slot = 0; slot < BuildoutPageMap::kSlots; ++slot)
    if (list->map.lineCode[slot] / 100 % 10 == 5) titles[list->map.record[slot] >> 16].insert(list->map.record[slot]);
  for (const auto& [kind, numbers] : titles) {
    const bool known = kind >= 1 && kind <= 6 && kPlacementFiles[kind - 1].buildoutIndex;
    if (known && !LoadMembers(owner, folder, kind, numbers, list->members)) return nullptr;
  }
  return list;
}
