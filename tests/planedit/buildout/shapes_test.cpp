// Build-outs of oblique and curved members, set and built out by keys
#include "tests/planedit/buildout/estimator.h"

namespace {

using plan::PickMode;

class Shapes : public testing::Test, public Estimator {
 protected:
  static constexpr plan::Point kX1Y1{0, 0}, kX1Y2{0, 6000}, kX2Y2{6000, 6000}, kCrown{3000, 7500};  // of an arc over Y2

  Shapes() { StartMemberSet(); }
  void At(plan::Point marker, std::string_view keys) {
    editor->State().marker = marker;
    Type(keys);
  }
  void Set(PickMode way, plan::Point from, plan::Point to, std::string_view keys) {
    editor->State().pickMode = way;
    At(from, "\n");
    At(to, keys);
  }
  template <class Row>
  static Row& Last(plan::MemberTable<Row>& members) {
    return members[members.used - 1];
  }
};

TEST_F(Shapes, AnObliqueGirderWithAnotherOneAtItsRight) {
  Type(kBeams);
  Set(PickMode::BeamLine, kX1Y1, kX2Y2, "\n1\n\n");
  const plan::Beam& oblique = Last(Now().beams);
  Set(PickMode::BeamLine, {3000, 3000}, {6000, 3000}, "\n1\n\n");
  SwitchMode(kBeams);
  At({1500, 1500}, "\n[Alt+A]100\n\n150\n\n\n[F10]");
  EXPECT_EQ(LinesOf(oblique), (Texts{"100*800*7885=0.63 100*7885 1=0.79 1: 4 D16 (7885+480+480+560)",  // 8485 less two half columns
                                     "150*800*7885=0.95 150*7885 1=1.18 3: 41 D10 (3300+0+0+0)", "400*800*150=-0.04 -G1"}));
}

TEST_F(Shapes, ACurvedGirderHasItsFirstFaceAndSlabInside) {
  Type(kBeams);
  Set(PickMode::BeamArc, kX1Y2, kX2Y2, "\n1\n\n1500\n");
  plan::Beam& arc = Last(Now().beams);
  arc.side1Formwork = arc.soffit1Formwork = 2;  // outside
  SwitchMode(kBeams);
  At(kCrown, "\n[Alt+A]60\n200\n\n\n\n\n150\n0\n[F10]");                                          // a slab of 150 inside, none outside
  EXPECT_EQ(LinesOf(arc), (Texts{"60*1000*6955=0.42 60*6955 1=0.42 1: 3 D16 (6955+480+480+560)",  // 106.26 degrees of 3750
                                 "200*400*6955=0.56 50*6955 1=0.35 3: 36 D10 (1400+0+0+0)", " 200*6955 1=1.39"}));
  const takeoff::MemberLines lines = *takeoff::ReadLines(arc.buildout, editor->Lines());
  EXPECT_EQ((std::array<int, 3>{lines[0].formworkKind, lines[1].formworkKind, lines[2].formworkKind}), (std::array{1, 1, 2}));
}

TEST_F(Shapes, APartOfACurvedWallHasTheFormworkOfItsFace) {
  Type(kWalls);
  Set(PickMode::WallArc, kX1Y2, kX2Y2, "\n\n1500\n1\n1\n[F10][F10]");
  plan::Wall& wall = Last(Now().walls);
  wall.formwork = 0x32000;  // inside, outside
  SwitchMode(kWalls);
  At(kCrown, "\n[Alt+A]60\n1000\n800\n\n\n[F10]");
  EXPECT_EQ(LinesOf(wall), (Texts{"1000*800*60=0.05 60*2600 1=0.16 6: 6 D10 (920+300+300+0)", " 7: 5 D10 (1120+300+300+0)"}));
  EXPECT_EQ(takeoff::ReadLines(wall.buildout, editor->Lines())->front().formworkKind, 3);
}

}  // namespace
