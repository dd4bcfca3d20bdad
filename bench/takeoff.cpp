// How long a step of the take-off takes, from one storey to as many as a project may have
#include <benchmark/benchmark.h>

#include "building.h"
#include "takeoffcalc/columns/column_step.h"

namespace {

void ColumnStep(benchmark::State& state) {  // 300 columns a storey among 400 girders, 300 slabs and 205 walls
  const BenchBuilding building(static_cast<int>(state.range(0)));
  int rows = 0;
  for (auto _ : state) {
    state.PauseTiming();
    building.StartRun(TakeoffOptions::KindPending + 3);
    state.ResumeTiming();
    engine::TakeoffEngineState e;
    e.folder = building.folder;
    columns::TakeoffColumns(e);
    rows = e.options.word[TakeoffOptions::NextDetail] - 1;
  }
  state.counters["records"] = rows;
}
BENCHMARK(ColumnStep)->Arg(1)->Arg(10)->Arg(51)->Unit(benchmark::kMillisecond);

}  // namespace
