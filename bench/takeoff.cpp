// How long the take-off takes, whole and step by step, from one storey to as many as a project may have
#include <benchmark/benchmark.h>

#include "building.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/steps.h"

namespace {

enum Kind { kPads = 1, kStrips = 2, kColumns = 4, kBeams = 5, kSlabs = 6, kWalls = 7 };  // as TakeoffStep::number

void Measure(benchmark::State& state, const BenchBuilding& building, const std::vector<Kind>& kinds) {
  std::vector<const TakeoffStep*> steps;
  for (const TakeoffStep& step : TakeoffSteps())
    if (std::ranges::count(kinds, step.number) != 0) steps.push_back(&step);
  int rows = 0;
  for (auto _ : state) {
    state.PauseTiming();
    std::vector<int> pending;
    for (const TakeoffStep* step : steps) pending.push_back(step->pendingWord);
    building.StartRun(pending);
    state.ResumeTiming();
    const auto project = std::make_shared<engine::ProjectSnapshot>(Owner(), building.folder);  // as a run does
    for (const TakeoffStep* step : steps) {
      engine::TakeoffEngineState e;
      e.folder = building.folder;
      e.project = project;
      step->takeOff(e);
      rows = e.options.word[TakeoffOptions::NextDetail] - 1;
    }
  }
  state.counters["records"] = rows;
}

void WholeRun(benchmark::State& state) {  // every member that 51 storeys can hold, and the footings of four layers
  Measure(state, BenchBuilding(static_cast<int>(state.range(0)), 4), {kPads, kStrips, kColumns, kBeams, kSlabs, kWalls});
}
BENCHMARK(WholeRun)->Arg(5)->Arg(20)->Arg(51)->Unit(benchmark::kMillisecond);

void ColumnStep(benchmark::State& state) {  // 300 columns a storey among 400 girders, 300 slabs and 205 walls
  Measure(state, BenchBuilding(static_cast<int>(state.range(0))), {kColumns});
}
BENCHMARK(ColumnStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void BeamStep(benchmark::State& state) { Measure(state, BenchBuilding(static_cast<int>(state.range(0))), {kBeams}); }
BENCHMARK(BeamStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void SlabStep(benchmark::State& state) { Measure(state, BenchBuilding(static_cast<int>(state.range(0))), {kSlabs}); }
BENCHMARK(SlabStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void WallStep(benchmark::State& state) {  // each with a door, and with all that meets it
  const BenchBuilding building(static_cast<int>(state.range(0)));
  building.Change<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) { spec.wallToWallJoint = 1; });
  Measure(state, building, {kWalls});
}
BENCHMARK(WallStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void PadStep(benchmark::State& state) {  // 500 isolated footings a layer, as many continuous ones and the members above
  Measure(state, BenchBuilding(51, static_cast<int>(state.range(0))), {kPads});
}
BENCHMARK(PadStep)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

void StripStep(benchmark::State& state) { Measure(state, BenchBuilding(51, static_cast<int>(state.range(0))), {kStrips}); }
BENCHMARK(StripStep)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

}  // namespace
