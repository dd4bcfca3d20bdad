#include "takeoffcalc/beam/beam_step.h"

#include "tests/takeoffcalc/frame.h"

namespace {

constexpr int kPending = TakeoffOptions::KindPending + 4;
using Rows = std::vector<std::string>;

class BeamTest : public testing::Test {
 protected:
  engine::EngineStatus Run(bool formulas = false) {
    project.StartRun({kPending}, formulas);
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    beams::TakeoffBeams(e);
    return e.status;
  }
  platform::Bench bench;
  FrameProject project;
};

}  // namespace

TEST_F(BeamTest, AGirderIsTakenOffToTheLastBar) {
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  project.Place(kColumnFile, 2, ColumnAt(1200, 0));
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  Run(true);
  EXPECT_EQ(project.Rows(), (Rows{"G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|5:1*4*(5400+750+750+0)=27.60 1/4 w0",
                                  "|||5:1*4*(5400+750+750+0)=27.60 2/4 w0", "|||1:1*28*(2200+0+0+0)=61.60 3/32 w0"}));
  EXPECT_EQ(project.Formulas(), (Rows{"10.80=(2x0.800+0.400)x5.400"}));
  EXPECT_EQ(project.Lines(), "104 202, 0 0, 500 1, 0 0, 200 2, 200 3, 200 4, 0 0, 400 1, 600 0, 300 1, ");
  EXPECT_EQ(project.Text("conc_a.csv"), "2,1F,2,梁,  1,G1,0.400*0.800*5.400,,,,\r\n");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(BeamTest, SlabsAndWallsCoverTheirJoints) {
  PlaceSmallBuilding(project);
  Run();
  const std::string girder = "G1|1,2,400,800,5400=3.46|1,2,0,0=21.60|5:2*4*(5400+750+750+0)=55.20 1/4 w0";
  const std::string bottom = "S1||1,-2,5400,150=-1.62|5:2*4*(5400+750+750+0)=55.20 2/4 w0";
  const std::string stirrups = "|||1:2*28*(2200+0+0+0)=123.20 3/32 w0";
  EXPECT_EQ(project.Rows(), (Rows{girder, bottom, stirrups, "W1||1,-1,180,5400=-0.97|", girder, bottom, stirrups}));
  const auto sum = project.Get<TakeoffSubtotalRecord>("D-MID.DAT");
  EXPECT_DOUBLE_EQ(sum.concreteVolume, 6.92);
  EXPECT_DOUBLE_EQ(sum.formworkArea, 38.99);
  EXPECT_DOUBLE_EQ(sum.bars[0], 246.40);
  EXPECT_DOUBLE_EQ(sum.bars[4], 220.80);

  project.Spec([](EstimationSpec& spec) { std::fill_n(spec.jointDeductionLimit, 3, I32{}), spec.jointDeductionLimit[2] = 1; });
  Run();  // of walls only joints above 1 m2 count, of slabs all
  EXPECT_DOUBLE_EQ(project.Get<TakeoffSubtotalRecord>("D-MID.DAT").formworkArea, 39.96);
}
