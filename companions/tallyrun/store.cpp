#include "companions/tallyrun/store.h"

#include "common/core/number.h"
#include "common/files/takeoff_mark.h"

namespace tally {
namespace {

class Writer {
 public:
  explicit Writer(Folder folder) : folder_(folder) {}

  void Write(const std::string& name, std::span<const std::byte> whole) {  // nothing after a failure
    if (!failed.empty()) return;
    const std::string fullName = PathOf(folder_, name);
    platform::File old = OpenPatiently(fullName);  // a report may be reading it
    if (!(old ? old.Replace(whole) : platform::Replace(fullName, whole))) failed = name;
  }
  template <class R>
  void WriteRecords(const std::string& name, const std::vector<R>& records) {
    Write(name, std::as_bytes(std::span(records)));
  }
  template <class Table, class Row>
  void WriteRows(const std::string& name, const std::vector<Row>& rows) {
    const auto table = std::make_unique<Table>();
    for (std::size_t i = 0; i < rows.size(); ++i) table->Set(static_cast<int>(i), rows[i]);
    Write(name, BytesOf(*table));
  }
  void WriteList(const std::string& name, const IntermediateTally& list) {
    const auto table = std::make_unique<IntermediateTallyTable>();
    for (std::size_t i = 0; i < list.rows.size(); ++i) table->Set(static_cast<int>(i), list.rows[i]);
    for (std::size_t i = 0; i < list.totals.size(); ++i) table->SetTotals(static_cast<int>(i) + 1, list.totals[i]);
    Write(name, BytesOf(*table));
  }
  std::string failed;

 private:
  const std::string folder_;
};

bool AddOwnRecords(Project& project, const std::vector<TakeoffSubtotalRecord>& records) {
  platform::File file = std::move(project.subtotals);
  if (!file && records.empty()) return true;
  if (!file) file = platform::File::New(PathOf(project.folder, "D-MID.DAT"));
  const long long end = (project.source.nextRecord - 1LL) * static_cast<long long>(sizeof(TakeoffSubtotalRecord));
  return file && file.Cut(end) && file.Write(end, std::as_bytes(std::span(records)));
}

}  // namespace

bool WithdrawTables(platform::Window owner, Folder folder) {
  return UpdateRecord<TakeoffOptions>(owner, PathOf(folder, "d-hir.dat"), [](TakeoffOptions& options) {
    SetCounters(options, {});
    options.word[TakeoffOptions::TallyVersion] = 1;
  });
}

std::string StoreTables(Project& project, const Tally& tally) {
  if (!AddOwnRecords(project, tally.ownRecords)) return "D-MID.DAT";
  Writer writer(project.folder);
  for (std::size_t group = 0; group < kGroups; ++group) {
    const int number = static_cast<int>(group) + 1;
    writer.WriteList(Format("d-mk1%d.dat", number), tally.member[group]);
    writer.WriteList(Format("d-mk2%d.dat", number), tally.storey[group]);
    writer.WriteRows<GroupGrandTallyTable>(Format("d-gk1%d.dat", number), tally.memberGroupGrand[group]);
    writer.WriteRows<GroupGrandTallyTable>(Format("d-gk2%d.dat", number), tally.storeyGroupGrand[group]);
  }
  writer.WriteRows<GrandTallyTable>("d-gk1.dat", tally.memberGrand);
  writer.WriteRows<GrandTallyTable>("d-gk2.dat", tally.storeyGrand);

  const auto map = std::make_unique<BuildoutPageMap>();
  for (std::size_t slot = 0; slot < tally.buildouts.slots.size(); ++slot) {
    map->lineCode[slot] = tally.buildouts.slots[slot].code;
    map->record[slot] = tally.buildouts.slots[slot].number;
  }
  const auto sources = BuildoutSources(project.folder);
  writer.Write(kBuildoutSources, BytesOf(sources));
  writer.Write("F-HED.DAT", BytesOf(*map));
  writer.WriteRecords("f-mid.dat", tally.buildouts.subtotals);
  writer.WriteList("f-mk1.dat", tally.buildoutMember);
  writer.WriteList("f-mk2.dat", tally.buildoutStorey);
  writer.WriteRows<GroupGrandTallyTable>("f-gk11.dat", tally.buildoutMemberGroupGrand);
  writer.WriteRows<GroupGrandTallyTable>("f-gk21.dat", tally.buildoutStoreyGroupGrand);
  writer.WriteRows<BuildoutGrandTallyTable>("f-gk1.dat", tally.buildoutMemberGrand);
  writer.WriteRows<BuildoutGrandTallyTable>("f-gk2.dat", tally.buildoutStoreyGrand);
  if (!platform::Exists(PathOf(project.folder, "d-m99.dat"))) writer.Write("d-m99.dat", {});  // the spreadsheet needs it
  return writer.failed;
}

bool OfferTables(platform::Window owner, Folder folder, const Tally& tally, bool perStorey) {
  return UpdateRecord<TakeoffOptions>(owner, PathOf(folder, "d-hir.dat"), [&](TakeoffOptions& options) {
    if (!perStorey) options.word[TakeoffOptions::TallyOptions] = options.word[TakeoffOptions::TallyOptions] & ~1;
    SetCounters(options, tally);
    options.word[kTallyPending] = 0;
  });
}

}  // namespace tally
