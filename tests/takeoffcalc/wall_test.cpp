#include "takeoffcalc/wall/wall_step.h"

#include "tests/takeoffcalc/damage.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

using Rows = std::vector<std::string>;
constexpr int kWalls = TakeoffOptions::KindPending + 7, kSingleWalls = TakeoffOptions::KindPending + 9;

WallSectionRecord WallSection() {  // W1: 180 thick, D13 upright and D10 level at 200
  WallSectionRecord section = {};
  section.name.set("W1");
  section.thickness = 180;
  section.typeCode = 1;
  section.verticalBars[0] = 1300;
  section.horizontalBars[0] = 1000;
  section.spacing[0] = section.spacing[2] = 200;
  section.tallyGroup = 7;
  return section;
}

WallPlacementRecord FreeWall() {  // 5000 x 3000, along x
  WallPlacementRecord wall = WallUnder(-60, 0, 1060);
  const int outline[] = {0, -18, 1000, 18}, axis[] = {0, 0, 1000, 0};
  std::copy_n(outline, 4, wall.outline);
  std::copy_n(axis, 4, wall.axis);
  wall.length = 1000;
  wall.height = 600;
  wall.topLevel = 0;
  wall.formwork = 0x11110;
  wall.edgeJointsAndForm = 1;
  return wall;
}

class WallTest : public testing::Test {
 protected:
  WallTest() { project.Register(kSectionFiles[7], WallSection()); }
  void Run(bool formulas = false) { Run(project, formulas); }
  static void Run(const FrameProject& project, bool formulas = false) {
    project.StartRun({kWalls, kSingleWalls}, formulas);
    for (const auto step : {walls::TakeoffWalls, walls::TakeoffSingleWalls}) {
      engine::TakeoffEngineState e;
      e.folder = project.folder;
      step(e);
    }
  }
  platform::Bench bench;
  FrameProject project;
};

}  // namespace

TEST_F(WallTest, AWallIsTakenOffToTheLastBar) {
  project.Place(kWallFile, 2, FreeWall());
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"W1|1,1,5000,3000,180=2.70|1,2,180,3000=1.08|2:1*26*(3000+0+0+500)=91.00 31/92 w0",
                                  "||1,2,5000,3000=30.00|1:1*16*(5000+0+0+0)=80.00 32/93 w0"}));

  PlaceSmallBuilding(project);
  project.Clear(kWallFile, 2);
  project.Place(kWallFile, 2, WallUnder(0, 0, 1200));
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"W1|1,1,5400,2700,180=2.62|1,2,5400,2700=29.16|2:1*28*(2700+400+400+500)=112.00 31/92 w0",
                                  "|||1:1*15*(5400+400+400+500)=100.50 32/93 w0"}));
  EXPECT_EQ(project.Lines(), "107 202, 0 0, 500 1, 0 0, 200 2, 200 3, 600 0, 300 1, ");
  EXPECT_EQ(project.Text("conc_a.csv"), "2,1F,6,壁,  1,W1,5.400*2.700*0.180,,,,\r\n");
  EXPECT_EQ(bench.Boxes(), "");
}
