// How long the plan editor takes to answer a key when a storey holds 500 members of each kind
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "building.h"
#include "planedit/buildout/buildout_job.h"
#include "planedit/dialogs/walls/wall_dialog.h"
#include "planedit/window/plan_editor.h"
#include "ui/messages.h"

namespace {

constexpr int kMembers = 500, kAcross = 25, kSpan = 600;  // a span in units of 5 mm

class FullStorey {
 public:
  FullStorey() : building_(2, 1) {
    building_.Change<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
      plan.nextSection[KeyPlan::kFoundationBeams] = 2;
      plan.x.line[1] = kAcross * kSpan;
      plan.y.line[1] = kMembers / kAcross * kSpan;
    });
    (void)!chdir(building_.folder.c_str());
    OpenProject({}, building_.folder, "library", 0);
    building_.Change<BeamSectionRecord>("r-a.dat", [](BeamSectionRecord& section) { section = GirderSection(); });
    editor = StartPlanedit();
    editor->Create();
    platform::HandleMessages(1500);
    editor->State().currentStorey = 0;
    editor->ReloadStorey();
    Fill();
    Answer(plan::kZoomOut);
  }
  void Answer(int command) {  // and show what it changes
    editor->Key(command);
    platform::HandleMessages();
  }

  std::unique_ptr<Cad_1> editor;

 private:
  void Fill() {
    plan::StoreyTables& now = editor->State().now;
    const auto fill = [](auto& table, auto make) {
      using Record = decltype(make(0, 0));
      for (int i = 0; i < kMembers; ++i) static_cast<Record&>(table[i]) = make(i % kAcross * kSpan, i / kAcross * kSpan);
      table.used = kMembers;
    };
    fill(now.columns, [](int x, int y) { return ColumnAt(x, y); });
    fill(now.beams, [](int x, int y) { return GirderBetween(x, y, x + kSpan, y); });
    fill(now.slabs, [](int x, int y) { return SlabBetween(x, y, x + kSpan, y + kSpan); });
    fill(now.isolatedFootings, [](int x, int y) { return PadAt(x, y); });
    fill(now.continuousFootings, [](int x, int y) { return StripBetween(x, y, x, y + kSpan); });
    fill(now.walls, [](int x, int y) { return WallUnder(x, y, x + kSpan); });
    for (int i = 0; i < kMembers; ++i) now.beams[i].sectionWord = kFoundationBeam * 256 + 1;
  }
  BenchBuilding building_;
};
FullStorey& Storey() {
  static FullStorey& storey = *new FullStorey;
  return storey;
}

void TheWholePlanIsDrawnAnew(benchmark::State& state) {
  FullStorey& storey = Storey();
  for (auto _ : state) storey.Answer(plan::kZoomOut);
}
BENCHMARK(TheWholePlanIsDrawnAnew)->Unit(benchmark::kMillisecond);

void TheMarkerGoesToTheNextLine(benchmark::State& state) {
  Storey().Answer(plan::kF2);
  int step = plan::kRight;
  for (auto _ : state) {
    Storey().Answer(step);
    step = step == plan::kRight ? plan::kLeft : plan::kRight;
  }
  Storey().Answer(plan::kEscape);
}
BENCHMARK(TheMarkerGoesToTheNextLine)->Unit(benchmark::kMillisecond);

void ThePanelOfAMemberOpens(benchmark::State& state) {
  Storey().Answer(plan::kF2);
  for (auto _ : state) {
    Storey().Answer(plan::kEnter);
    state.PauseTiming();
    platform::Close(platform::FindTopLevel("部材のセット"));
    platform::HandleMessages(10);
    state.ResumeTiming();
  }
  Storey().Answer(plan::kEscape);
}
BENCHMARK(ThePanelOfAMemberOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

void AGirderIsSetAgain(benchmark::State& state) {
  Storey().Answer(plan::kF2);
  Storey().Answer(plan::kF4 + 1);
  for (auto _ : state) {
    state.PauseTiming();
    for (const int key : {plan::kEnter, plan::kRight, plan::kEnter}) Storey().Answer(key);
    state.ResumeTiming();
    platform::Send(Storey().editor->Handle(), {UM_CHILD_RESULT, 201, 2});
    platform::HandleMessages();
    state.PauseTiming();
    platform::Close(platform::FindTopLevel("部材のセット"));
    platform::HandleMessages(10);
    Storey().Answer(plan::kLeft);
    state.ResumeTiming();
  }
}
BENCHMARK(AGirderIsSetAgain)->Unit(benchmark::kMillisecond)->Iterations(50);

void ACutListOpens(benchmark::State& state) {
  FullStorey& storey = Storey();
  plan::PlanState& plan = storey.editor->State();
  storey.Answer(plan::kShiftF9);
  const plan::Point marker = std::exchange(plan.marker, {plan::ToMm(kSpan / 2), 0});
  for (auto _ : state) {
    storey.Answer(plan::kEnter);
    state.PauseTiming();
    const platform::Window list = platform::FindTopLevel("【 G1 】");
    if (!list) state.SkipWithError("no list");
    platform::Close(list);
    platform::HandleMessages(10);
    state.ResumeTiming();
  }
  plan.marker = marker;
  storey.Answer(plan::kEscape);
}
BENCHMARK(ACutListOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

void SlabsAreSetOverTheWholeStorey(benchmark::State& state) {  // picked from outside: no line of members runs right through
  Cad_1& editor = *Storey().editor;
  const plan::SlabTable before = editor.State().now.slabs;
  const plan::Point beyond{plan::ToMm((kAcross + 1) * kSpan), plan::ToMm((kMembers / kAcross - 2) * kSpan)};
  for (auto _ : state) {
    editor.State().now.slabs.used = 0;
    editor.Engine().PlaceSlabs({.corners = {plan::Point{-1000, -1000}, beyond}, .section = 1});
  }
  state.counters["slabs"] = editor.State().now.slabs.used;
  editor.State().now.slabs = before;
}
BENCHMARK(SlabsAreSetOverTheWholeStorey)->Unit(benchmark::kMillisecond);

void TheStoreyIsSaved(benchmark::State& state) {  // with one column that has changed
  for (auto _ : state) {
    I32& height = Storey().editor->State().now.columns[0].height;
    height = height + 1;
    Storey().editor->State().modified = true;
    if (!Storey().editor->SaveStorey()) state.SkipWithError("not saved");
  }
}
BENCHMARK(TheStoreyIsSaved)->Unit(benchmark::kMillisecond);

void LossesAreLookedFor(benchmark::State& state) {  // at the start, and after another program has had the files
  for (auto _ : state) Storey().editor->Opened().RenewLines();
}
BENCHMARK(LossesAreLookedFor)->Unit(benchmark::kMillisecond);

ui::Dialog& OpenWallDialog() {  // on a line of 25 bays
  Cad_1& editor = *Storey().editor;
  editor.State().picked = {2, {plan::Point{0, plan::ToMm(kSpan)}, plan::Point{plan::ToMm(kAcross * kSpan), plan::ToMm(kSpan)}}};
  ui::Dialog& dialog = editor.Open(std::make_unique<Cad_17>(editor));
  platform::HandleMessages();
  return dialog;
}

void TheWallDialogOpens(benchmark::State& state) {
  for (auto _ : state) {
    ui::Dialog& dialog = OpenWallDialog();
    state.PauseTiming();
    dialog.Close();
    platform::HandleMessages(10);
    state.ResumeTiming();
  }
}
BENCHMARK(TheWallDialogOpens)->Unit(benchmark::kMillisecond)->Iterations(30);

// The keys by which a wall is registered again, in turn; the one that the argument names is timed
void AKeyInTheWallDialog(benchmark::State& state) {
  const struct {
    const char *what, *typed;
    int command;
  } keys[] = {{"division", "2", kEnter},
              {"section", "1", kEnter},
              {"to the openings", nullptr, wall_dialog::kNextGroup},
              {"other side", nullptr, wall_dialog::kReverse},
              {"register", nullptr, kF10}};
  state.SetLabel(keys[state.range(0)].what);
  ui::Dialog& dialog = OpenWallDialog();
  for (auto _ : state) {
    for (const auto& key : keys) {
      const bool timed = &key - keys == state.range(0);
      if (!timed) state.PauseTiming();
      if (key.typed) dialog.SetText(dialog.Focused(), key.typed);
      dialog.Key(key.command);
      platform::HandleMessages();
      if (!timed) state.ResumeTiming();
    }
  }
  dialog.Close();
  platform::HandleMessages(10);
}
BENCHMARK(AKeyInTheWallDialog)->Unit(benchmark::kMillisecond)->Iterations(20)->DenseRange(0, 4);

template <class Entered>
void AllAreBuiltOutInOneBatch(benchmark::State& state, plan::MemberKind kind, const Entered& entered) {
  Cad_1& editor = *Storey().editor;
  for (plan::Column& column : editor.State().now.columns.Used()) column.height = kSpan;  // or they have no lines
  editor.LoadNeighbours();
  editor.State().currentKind = kind;
  editor.State().hits.clear();
  for (int member = 1; member <= kMembers; ++member) editor.State().hits.push_back({member});
  for (auto _ : state) plan::BuildoutJob({}, editor.State(), editor.Lines()).TakeOff(entered, {1});
  state.counters["lines in all"] = editor.Lines().LineCount();
}
template <class Record>
Record Thicker() {
  Record member{};
  member.buildoutThickness[0] = member.buildoutThickness[1] = 100;
  return member;
}
BENCHMARK_CAPTURE(AllAreBuiltOutInOneBatch, columns, plan::MemberKind::Column, Thicker<ColumnPlacementRecord>())
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AllAreBuiltOutInOneBatch, beams, plan::MemberKind::Beam, Thicker<BeamPlacementRecord>())->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AllAreBuiltOutInOneBatch, walls, plan::MemberKind::Wall, Thicker<WallPlacementRecord>())->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AllAreBuiltOutInOneBatch, slabs, plan::MemberKind::Slab, takeoff::SlabOpenings{.size = 600, .second = 400, .count = 2})
    ->Unit(benchmark::kMillisecond);

}  // namespace
