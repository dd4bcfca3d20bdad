#include "tallyprint/data/tables.h"

#include <algorithm>
#include <cmath>

#include "common/core/number.h"
#include "tallyprint/data/load.h"
#include "tallyprint/data/merge.h"

namespace {

bool ArePossible(const F64& quantity) { return std::abs(quantity) < 1e12; }  // also false for what is no number
template <class T, std::size_t N>
bool ArePossible(const T (&quantities)[N]) {
  return std::ranges::all_of(quantities, [](const T& each) { return ArePossible(each); });
}

template <class Table>
bool IsSound(const Table& table, std::size_t bytes) {  // what follows the bars may be missing in an older file
  if (bytes < offsetof(Table, bars) + sizeof table.bars || !ArePossible(table.bars)) return false;
  if constexpr (requires { table.columns; })
    return ArePossible(table.columns.concrete) && ArePossible(table.columns.formwork);
  else
    return ArePossible(table.concrete) && ArePossible(table.formwork);
}

template <class Table>
std::unique_ptr<Table> Load(Owner owner, Folder folder, const std::string& name) {
  auto table = std::make_unique<Table>();
  std::size_t size = 0;
  if (!LoadWhole(owner, folder, name, [&](std::size_t bytes) { return size = bytes, BytesOf(*table); })) return nullptr;
  if (IsSound(*table, size)) return table;
  TellReadError(owner, name);
  return nullptr;
}

template <class Table>
std::unique_ptr<Table> LoadIfThere(Owner owner, Folder folder, const std::string& name) {
  if (platform::Exists(PathOf(folder, name))) return Load<Table>(owner, folder, name);
  platform::Box(owner, name + " がありません！", "ERROR !");
  return nullptr;
}

std::string Name(const char* pattern, TallyBy by, int group = 0) { return Format(pattern, static_cast<int>(by), group + 1); }

}  // namespace

std::unique_ptr<IntermediateTallyTable> LoadIntermediateIndex(Owner owner, Folder folder, TallyBy by, int group) {
  return Load<IntermediateTallyTable>(owner, folder, Name("d-mk%d%d.dat", by, group));
}
std::unique_ptr<GroupGrandTallyTable> LoadGroupGrandTally(Owner owner, Folder folder, TallyBy by, int group) {
  return Load<GroupGrandTallyTable>(owner, folder, Name("d-gk%d%d.dat", by, group));
}
std::unique_ptr<GrandTallyTable> LoadGrandTally(Owner owner, Folder folder, TallyBy by) {
  return LoadIfThere<GrandTallyTable>(owner, folder, Name("D-GK%d.DAT", by));
}

std::unique_ptr<IntermediateTallyTable> LoadBuildoutIntermediateIndex(Owner owner, Folder folder, TallyBy by) {
  return Load<IntermediateTallyTable>(owner, folder, Name("f-mk%d.dat", by));
}
std::unique_ptr<GroupGrandTallyTable> LoadBuildoutGroupGrandTally(Owner owner, Folder folder, TallyBy by) {
  return LoadIfThere<GroupGrandTallyTable>(owner, folder, Name("F-GK%d1.DAT", by));
}
std::unique_ptr<BuildoutGrandTallyTable> LoadBuildoutGrandTally(Owner owner, Folder folder, TallyBy by) {
  return LoadIfThere<BuildoutGrandTallyTable>(owner, folder, Name("F-GK%d.DAT", by));
}

std::unique_ptr<GrandTallyTable> LoadStoreyBars(Owner owner, const Session& session, std::span<const int> groups) {
  if (session.ConcreteApart()) return Load<GrandTallyTable>(owner, session.Folder(), "d-gk2.dat");
  auto storeys = std::make_unique<StoreyAccumulators>();
  for (const int group : groups) {
    const auto table = LoadGroupGrandTally(owner, session.Folder(), TallyBy::Storey, group);
    if (!table) return nullptr;
    AddGroupRebarToStoreys(*table, group, session.spec.highStrengthCount[group], *storeys);
  }
  auto merged = std::make_unique<GrandTallyTable>();
  PaginateAllGroupsList(*storeys, *merged);
  return merged;
}
