// How long a tally takes when the take-off has written as many subtotals as it can
#include <benchmark/benchmark.h>

#include "common/core/number.h"
#include "common/files/new_project.h"
#include "companions/tallyrun/store.h"
#include "folder.h"

namespace {

constexpr int kSubtotals = 14000, kSlots = 22500, kPerHeading = 9;

void StoreTakeoff(const std::string& folder) {
  std::vector<TakeoffSubtotalRecord> records(kSubtotals);
  const auto map = std::make_unique<DetailPageMap>();
  int slot = 0;
  for (int i = 0; i < kSubtotals; ++i) {
    if (i % kPerHeading == 0) {
      const int cell = i / kPerHeading;  // one storey after the other, all its categories
      map->lineCode[slot] = 100 + cell % 31;
      map->record[slot++] = (cell / 31 + 1) * 101;
    }
    TakeoffSubtotalRecord& record = records[static_cast<std::size_t>(i)];
    record.concreteKind = record.formworkKind = i % 8 + 1;
    record.concreteVolume = record.formworkArea = i * 0.01;
    record.rowCode = static_cast<std::uint16_t>(tally::Sums::kBarKinds[static_cast<std::size_t>(i) % 11]);
    record.barGroup = static_cast<std::uint16_t>(i % 5);
    for (F64& bars : record.bars) bars = i * 0.1;
    map->lineCode[slot] = 300;
    map->record[slot++] = i + 1;
  }
  platform::Replace(PathOf(folder, "D-MID.DAT"), std::as_bytes(std::span(records)));
  platform::Replace(PathOf(folder, "d-h01.dat"), BytesOf(*map));
  UpdateRecord<TakeoffOptions>({}, PathOf(folder, "d-hir.dat"), [&](TakeoffOptions& options) {
    options.word[TakeoffOptions::PageMapSlots] = slot + 1;
    options.word[TakeoffOptions::NextSubtotal] = kSubtotals + 1;
  });
}

void FullTally(benchmark::State& state) {
  const BenchFolder place;
  const std::string folder = place.folder + "/project";
  CreateProject({}, {folder, place.folder + "/library", "ベンチ", 0, kMostStoreys, 0, 1});
  StoreTakeoff(folder);
  for (auto _ : state) {
    tally::Project project;
    project.folder = folder;
    if (tally::LoadProject(project).state != tally::Loaded::Done) return state.SkipWithError("not readable");
    const tally::Tally tally = tally::MakeTally(project.source, false);
    if (state.range(0) && !tally::StoreTables(project, tally).empty()) return state.SkipWithError("not writable");
    state.counters["subtotals"] = static_cast<double>(project.source.subtotals.size());
  }
}
BENCHMARK(FullTally)->Arg(0)->Arg(1)->ArgName("written")->Unit(benchmark::kMillisecond);

}  // namespace
