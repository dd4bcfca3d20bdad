// How long a dialog program takes from its start until it has been painted. It is the menu of the suite, in a program of its own.
#include <benchmark/benchmark.h>
#include <sys/wait.h>

#include "companions/launcher/launcher.h"
#include "folder.h"

namespace {

struct SeenMenu : Launcher {
  void EvPaint(ui::Canvas&) override { platform::Quit(); }
};

void MenuUntilItsFirstPaint(benchmark::State& state) {
  const BenchFolder place;
  for (auto _ : state) {
    int status = -1;
    waitpid(platform::Start("bench_start", "menu").process, &status, 0);
    if (status != 0) return state.SkipWithError("not shown");
  }
}
BENCHMARK(MenuUntilItsFirstPaint)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

int main(int count, char** arguments) {
  if (count == 2 && std::string_view(arguments[1]) == "menu") {
    SeenMenu menu;
    menu.Create();
    return platform::Run();
  }
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}
