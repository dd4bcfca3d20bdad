#include "takeoffcalc/columns/column_step.h"

#include "tests/takeoffcalc/frame.h"

namespace {

constexpr int kPending = TakeoffOptions::KindPending + 3;
using Rows = std::vector<std::string>;

class ColumnTest : public testing::Test {
 protected:
  void SetUp() override { project.Register(kColumnSections, ColumnSection()); }
  engine::EngineStatus Run(bool formulas = false) {
    project.StartRun({kPending}, formulas);
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    columns::TakeoffColumns(e);
    return e.status;
  }
  platform::Bench bench;
  FrameProject project;
};

}  // namespace

TEST_F(ColumnTest, ASingleColumnIsTakenOffToTheLastBar) {
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|5:1*4*(3500+700+220+0)=17.68 6/22 w8",
                                  "|||5:1*4*(3500+700+0+0)=16.80 6/21 w8", "|||1:1*36*(2200+0+0+0)=79.20 7/32 w0"}));
  EXPECT_EQ(project.Lines(), "103 202, 0 0, 500 1, 0 0, 200 2, 200 3, 200 4, 600 0, 300 1, 300 2, ");
  EXPECT_EQ(project.Text("conc_a.csv"), "2,1F,1,柱,  1,C1,0.600*0.600*3.500,,,,\r\n");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(ColumnTest, GirdersAndWallsCoverTheirJoints) {
  PlaceSmallBuilding(project);
  Run();
  const Rows expected{"C1|1,4,600,600,3500=5.04|1,16,600,3500=33.60|5:4*4*(3500+700+220+0)=70.72 6/22 w32",
                      "|||5:4*4*(3500+700+0+0)=67.20 6/21 w32", "|||1:4*28*(2200+0+0+0)=246.40 7/32 w0", "G1||1,-8,400,800=-2.56|",
                      "W1||1,-2,180,2700=-0.97|"};
  EXPECT_EQ(project.Rows(), expected);
  const auto lengths = project.Get<TakeoffSubtotalRecord>("D-MID.DAT"), welds = project.Get<TakeoffSubtotalRecord>("D-MID.DAT", 2);
  EXPECT_DOUBLE_EQ(lengths.concreteVolume, 5.04);
  EXPECT_DOUBLE_EQ(lengths.formworkArea, 30.07);
  EXPECT_DOUBLE_EQ(lengths.bars[0], 246.40);
  EXPECT_DOUBLE_EQ(lengths.bars[4], 137.92);
  EXPECT_EQ(welds.bars[4], 32);

  project.Spec([](EstimationSpec& spec) {
    std::fill_n(spec.jointDeductionLimit, 3, I32{}), spec.jointDeductionLimit[1] = spec.jointDeductionLimit[2] = 1;
  });
  Run();  // only joints above 1 m2 count
  EXPECT_EQ(project.Rows().size(), 3u);
}
