// How long a step of the take-off takes, from one storey to as many as a project may have
#include <benchmark/benchmark.h>

#include "building.h"
#include "takeoffcalc/beam/beam_step.h"
#include "takeoffcalc/columns/column_step.h"
#include "takeoffcalc/foundation/foundation_step.h"
#include "takeoffcalc/slab/slab_step.h"
#include "takeoffcalc/wall/wall_step.h"

namespace {

void Measure(benchmark::State& state, const BenchBuilding& building, int pendingWord, void (*takeoff)(engine::TakeoffEngineState&)) {
  int rows = 0;
  for (auto _ : state) {
    state.PauseTiming();
    building.StartRun(pendingWord);
    state.ResumeTiming();
    engine::TakeoffEngineState e;
    e.folder = building.folder;
    takeoff(e);
    rows = e.options.word[TakeoffOptions::NextDetail] - 1;
  }
  state.counters["records"] = rows;
}

void ColumnStep(benchmark::State& state) {  // 300 columns a storey among 400 girders, 300 slabs and 205 walls
  Measure(state, BenchBuilding(static_cast<int>(state.range(0))), TakeoffOptions::KindPending + 3, columns::TakeoffColumns);
}
BENCHMARK(ColumnStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void BeamStep(benchmark::State& state) {
  Measure(state, BenchBuilding(static_cast<int>(state.range(0))), TakeoffOptions::KindPending + 4, beams::TakeoffBeams);
}
BENCHMARK(BeamStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void SlabStep(benchmark::State& state) {
  Measure(state, BenchBuilding(static_cast<int>(state.range(0))), TakeoffOptions::KindPending + 6, slabs::TakeoffSlabs);
}
BENCHMARK(SlabStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void WallStep(benchmark::State& state) {  // each with a door, and with all that meets it
  const BenchBuilding building(static_cast<int>(state.range(0)));
  building.Change<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) { spec.wallToWallJoint = 1; });
  Measure(state, building, TakeoffOptions::KindPending + 7, walls::TakeoffWalls);
}
BENCHMARK(WallStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

void PadStep(benchmark::State& state) {  // 500 isolated footings a layer, as many continuous ones and the members above
  Measure(state, BenchBuilding(51, static_cast<int>(state.range(0))), TakeoffOptions::KindPending, foundation::TakeoffPadFootings);
}
BENCHMARK(PadStep)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

void StripStep(benchmark::State& state) {
  Measure(state, BenchBuilding(51, static_cast<int>(state.range(0))), TakeoffOptions::KindPending + 1, foundation::TakeoffStripFootings);
}
BENCHMARK(StripStep)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

}  // namespace
