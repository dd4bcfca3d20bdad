// Every kind of sheet as PDF, to be looked at: they lie in "pages/plans" where this program was started
#include "plan/storey/aux_lines.h"
#include "planprint/jobs.h"
#include "platform/qt/printer.h"
#include "tests/planprint/large_building.h"

namespace {

using plan::PrintChoice;

const std::string kHere = std::unique_ptr<char, void (*)(void*)>(getcwd(nullptr, 0), free).get();  // before a test changes it

class PlanPages : public testing::Test {
 protected:
  PlanPages() { building.TakeOff(true); }
  void Print(const char* name) {
    platform::ChoosePdf();
    const auto printer = platform::MakePrinter(kHere + "/pages/plans/" + name);
    const auto order = planprint::ReadOrder({}, building.folder);
    EXPECT_TRUE(order && printer->SetUp() && planprint::PrintJobs(*printer, *order)) << name;
    EXPECT_EQ(building.bench.Boxes(), "") << name;
  }
  void Print(const char* name, Screen& screen, const PrintChoice& choice) {
    screen.Request(choice);
    Print(name);
  }

  LargeBuilding building;
};

TEST_F(PlanPages, OfALargeBuilding) {
  {  // one editor at a time holds the project
    Screen foundation(building, 0);
    Print("foundation", foundation, {});
    Print("foundation-numbers", foundation, Numbers({false, false, false, true, true}, 8 + 16));
  }

  Screen floor(building, 1);
  Print("floor", floor, {});
  Print("floor-numbers", floor, Numbers({true, true, true, false, false, true}, 0, 63));
  Print("beam-formulas", floor, Numbers({false, true}, 2));
  floor.state.marker = {LargeBuilding::kRight + 3000, LargeBuilding::kBayY};
  plan::Zoom(floor.state, 1.6);
  floor.state.display.names |= plan::kConcreteNames;
  Print("zoomed", floor, Numbers({true, true, true, false, false, true}, 4));
  floor.state.display = {};
  floor.state.display.joints = floor.state.display.auxiliaryLines = 1;
  floor.state.generalLines.kind[0] = AuxLineTable::kAtX, floor.state.generalLines.coordinate[0] = 32000;
  ASSERT_TRUE(plan::WriteAuxLines({}, floor.state));
  floor.state.mode = plan::Item::Formwork;
  floor.state.currentKind = plan::MemberKind::Beam;
  Print("formwork", floor, {.thickLines = true});

  ASSERT_TRUE(floor.project.Reload() && floor.project.LoadNeighbours());
  for (const auto& [name, line] : {std::pair<const char*, plan::Segment>{"elevation", {{0, 0}, {3 * LargeBuilding::kBayX, 0}}},
                                   {"elevation-across", {{1500, 0}, {1500, LargeBuilding::kTop}}}}) {
    floor.RequestElevation(line);
    Print(name);
  }
}

}  // namespace
