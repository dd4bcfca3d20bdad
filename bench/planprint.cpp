// How long a storey with 500 members of each kind takes from its request to the finished PDF
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "building.h"
#include "plan/storey/print_request.h"
#include "planprint/jobs.h"
#include "platform/qt/printer.h"

namespace {

constexpr int kMembers = 500, kAcross = 25, kSpan = 600;  // a span in units of 5 mm

class FullStorey {
 public:
  FullStorey() : building(2, 1) {
    (void)!chdir(building.folder.c_str());
    OpenProject({}, building.folder, "library", 0);
    building.Change<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextSection[KeyPlan::kFoundationBeams] = 2; });
    building.Change<BeamSectionRecord>("r-a.dat", [](BeamSectionRecord& section) { section = GirderSection(); });
    Fill(kColumnFile, [](int x, int y) { return ColumnAt(x, y); });
    Fill(kBeamFile, [](int x, int y) {
      BeamPlacementRecord beam = GirderBetween(x, y, x + kSpan, y);
      beam.sectionWord = kFoundationBeam * 256 + 1;
      return beam;
    });
    Fill(kSlabFile, [](int x, int y) { return SlabBetween(x, y, x + kSpan, y + kSpan); });
    Fill(kIsolatedFootingFile, [](int x, int y) { return PadAt(x, y); });
    Fill(kContinuousFootingFile, [](int x, int y) { return StripBetween(x, y, x, y + kSpan); });
    Fill(kWallFile, [](int x, int y) { return WallUnder(x, y, x + kSpan); });

    std::string formulas;
    for (int i = 0; i < 6 * kMembers; ++i) formulas += Format("1,,%d,,%d,G1,0.400*0.800*5.400,,,,\r\n", i / kMembers + 1, i % kMembers + 1);
    platform::Replace("conc_a.csv", std::as_bytes(std::span(formulas)));
  }

  const BenchBuilding building;

 private:
  template <class Make>
  void Fill(const PlacementFile& file, Make make) const {  // the foundation storey, with its numbers in the detail list
    const int first =
        building.Change<StoreyBlockHeader>(file.name, [](auto& header) { header.lastInUse = header.first + kMembers - 1; }).first;
    platform::File members = platform::File::Existing(file.name), numbers = platform::File::New(file.memberIndex);
    for (int i = 0; i < kMembers; ++i) {
      auto member = make(i % kAcross * kSpan, i / kAcross * kSpan);
      MemberIndexEntry number{};
      number.page = i / 5 + 1, number.sequence = i + 1;
      members.Write((first - 1LL + i) * file.recordSize, BytesOf(member));
      numbers.Write((first - 1LL + i) * static_cast<long long>(sizeof number), BytesOf(number));
    }
  }
};

void Print(benchmark::State& state, plan::PrintChoice choice) {
  const FullStorey storey;
  plan::PlanState screen;
  screen.currentStorey = 0;
  screen.scope = {{-3000, -3000}, 0.011, {0, 0, 1366, 740}};
  plan::WritePlanPrintRequest({}, plan::FillPlanPrintRequest(screen, choice));
  platform::ChoosePdf();
  for (auto _ : state) {
    const auto printer = platform::MakePrinter("print");
    const auto order = planprint::ReadOrder({}, storey.building.folder);
    if (!order || !printer->SetUp() || !planprint::PrintJobs(*printer, *order)) state.SkipWithError("not printed");
  }
}
constexpr int kEveryKind = 63;
BENCHMARK_CAPTURE(Print, ThePlan, {})->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Print, NumbersFormulasAndSixLists,
                  {plan::PrintChoice::DetailNumbers, {true, true, true, true, true, true}, false, kEveryKind, kEveryKind})
    ->Unit(benchmark::kMillisecond);

}  // namespace
