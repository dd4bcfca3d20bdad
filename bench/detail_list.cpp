// How long the longest volume of a detail list takes, from its files to the PDF
#include <benchmark/benchmark.h>

#include "building.h"
#include "common/records/results.h"
#include "platform/qt/printer.h"
#include "report/output.h"
#include "tallyprint/reports/catalogue.h"

namespace {

constexpr int kPages = DetailPageMap::kPages, kLines = DetailPageMap::kPageLines;

TakeoffDetailRecord RowOf(int i) {  // of a column: every second one begins a member
  TakeoffDetailRecord row{};
  row.lineType = 1;
  if (i % 2 == 0) row.symbol.set("C1"), row.places = 4;
  row.concreteKind = row.concreteCount = row.formworkKind = 1;
  row.concreteWidth = row.concreteHeight = row.formworkWidth = 600;
  row.concreteLength = row.formworkLength = 3500;
  row.formworkCount = 4;
  row.concreteVolume = 1.26, row.formworkArea = 8.40;
  row.barCode = 5, row.barMembers = 4, row.barsPerMember = 4, row.barLength = 3500, row.anchorage = 700, row.extraLength = 220;
  row.barName = 6, row.barShape = 22, row.equalWelds = 8;
  row.barMetres = 70.72;
  return row;
}

template <class R>
void Store(const std::string& folder, const char* file, const std::vector<R>& records) {
  platform::Replace(PathOf(folder, file), std::as_bytes(std::span(records)));
}

void VolumeOfFiveHundredPages(benchmark::State& state) {
  const BenchBuilding building(1);
  std::vector<TakeoffDetailRecord> rows;
  std::vector<DetailPageMap> map(1);
  for (int slot = 0; slot < kPages * kLines; ++slot) {
    map[0].lineCode[slot] = 200, map[0].record[slot] = slot + 1;
    rows.push_back(RowOf(slot));
  }
  Store(building.folder, "d-h01.dat", map);
  Store(building.folder, "D-TRN.DAT", rows);
  Store(building.folder, "D-MID.DAT", std::vector<TakeoffSubtotalRecord>());
  Store(building.folder, "D-CMT.DAT", std::vector<TakeoffFormulaRecord>());
  Session session;
  session.drive.projectFolder.set(building.folder);
  StoreyBlockLimits limits;
  ReadKeyPlan({}, building.folder, session.plan, limits);
  ReadSpecFile({}, building.folder, session.spec);
  session.options.word[0] = 1, session.options.word[1] = kPages * kLines + 1;

  platform::ChoosePdf();
  const auto printer = platform::MakePrinter(building.folder);
  printer->SetUp();
  for (auto _ : state) {
    report::PrintOutput output(*printer, report::TallyGrids({printer->HorzRes(), printer->VertRes()}));
    if (RunReport({}, session, kDetailVolume1, {}, output) != report::Outcome::Done) state.SkipWithError("not printed");
  }
}
BENCHMARK(VolumeOfFiveHundredPages)->Unit(benchmark::kMillisecond);

}  // namespace
