// How long it takes to read all that a full project holds, as the take-off does
#include <benchmark/benchmark.h>

#include "building.h"
#include "common/files/buildout_files.h"
#include "common/files/storey_range.h"
#include "common/index/member_index.h"

namespace {

template <class R>
std::size_t ReadMembers(const std::string& folder, const PlacementFile& kind, const KeyPlan& plan) {
  platform::File file = OpenDataFile({}, PathOf(folder, kind.name));
  BuildoutFiles buildouts({}, kind.buildoutIndex ? PathOf(folder, kind.buildoutIndex) : "", "");
  std::size_t members = 0;
  for (int k = 0; k < kind.Blocks(plan); ++k) {
    const StoreyRange range = ReadStoreyRange(file, k, kind.Blocks(plan), kind.recordSize);
    members += ReadStorey<R>(file, range).size();
    if (kind.buildoutIndex) benchmark::DoNotOptimize(buildouts.ReadIndexes(range.first, range.InUse()).data());
  }
  return members;
}

void AllFilesOfAFullProject(benchmark::State& state) {
  const BenchBuilding building(kMostStoreys + 1);
  const std::string& folder = building.folder;
  std::size_t members = 0;
  for (auto _ : state) {
    KeyPlan plan{};
    StoreyBlockLimits limits{};
    ProjectRecord project{};
    TakeoffOptions options{};
    EstimationSpec spec{};
    FittingTable fittings{};
    if (!ReadKeyPlan({}, folder, plan, limits) || !ReadKojFile({}, folder, project) || !ReadTakeoffOptions({}, folder, options) ||
        !ReadSpecFile({}, folder, spec) || !ReadFittingTable({}, folder, fittings))
      return state.SkipWithError("not readable");
    for (const SectionFile& kind : kSectionFiles) {
      platform::File file = OpenDataFile({}, PathOf(folder, kind.name));
      std::vector<std::byte> sections(static_cast<std::size_t>(file.Size()));
      file.Read(0, sections);
      benchmark::DoNotOptimize(sections.data());
    }
    members = ReadMembers<ColumnPlacementRecord>(folder, kColumnFile, plan) + ReadMembers<BeamPlacementRecord>(folder, kBeamFile, plan) +
              ReadMembers<SlabPlacementRecord>(folder, kSlabFile, plan) + ReadMembers<WallPlacementRecord>(folder, kWallFile, plan) +
              ReadMembers<IsolatedFootingPlacementRecord>(folder, kIsolatedFootingFile, plan) +
              ReadMembers<ContinuousFootingPlacementRecord>(folder, kContinuousFootingFile, plan);
  }
  state.counters["members"] = static_cast<double>(members);
}
BENCHMARK(AllFilesOfAFullProject)->Unit(benchmark::kMillisecond);

}  // namespace
