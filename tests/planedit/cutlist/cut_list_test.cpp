// The cut list of a beam beside the detail list of the same beam
#include "tests/planedit/cutlist/cut_list.h"
#include "takeoffcalc/beam/beam_step.h"

namespace {

constexpr int kFoundationStorey = 1;

LengthSpec Length(int mm) { return LengthSpec::Of(LengthSpec::kMillimetres, mm); }

BeamSectionRecord EndsAndCentre() {  // top 5 / 3-D22, bottom 3 / 4-D22, stirrups at 100 / 200, web bars and ties
  BeamSectionRecord section = GirderSection();
  section.name.set("G2");
  section.arrangement = BeamArrangement::EndsAndCentre;
  for (const int at : {0, 1}) {
    section.width[at] = 400;
    section.depth[at] = 800;
    section.mainBars[0][0][at] = Bars(5 - 2 * at, 22);
    section.mainBars[0][2][at] = Bars(3 + at, 22);
    section.stirrups[0][at] = Bars(1, 10);
    section.stirrupPiece[0][at].length = 2200;
    section.stirrupPitch[0][at] = 100 + 100 * at;
    section.webBars[at] = Bars(2, 10);
    section.ties[at] = 110;
    section.tiePitch[at] = 1000;
  }
  return section;
}

class CutListFigures : public CutListTest {
 protected:
  std::string DetailList() {
    Keys("[Esc]");
    End();
    project.StartRun({TakeoffOptions::KindPending + 4});
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    beams::TakeoffBeams(e);
    std::string text;
    for (const std::string& row : project.Rows()) text += row + '\n';
    return text;
  }
};

// ---- whole lists

TEST_F(CutListFigures, AGirderOfTheSmallBuilding) {
  project.Spec(SetSmallSpecification);
  PlaceSmallBuilding(project);
  Start();
  Keys("[Shift+F9]3000→\n");
  EXPECT_TRUE(Shown());
  EXPECT_EQ(Readable(project.Text(kFile)),
            "        上端筋 <   4>  D22 5.400 +  0.750 +  0.750          =  6.900   4本\r\n"
            "        下端筋 <   4>  D22 5.400 +  0.750 +  0.750          =  6.900   4本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  27本\r\n");
  EXPECT_TRUE(Has(DetailList(), "*28*(2200+", 2));  // with a closing one, along x and along y
}

TEST_F(CutListFigures, TheMiddleOfThreeBays) {
  Row(EndsAndCentre(), 3);
  EXPECT_EQ(Pick(9000),
            "        上端筋 <   1>  D22 5.400 +  0.300 +  0.300          =  6.000   3本\r\n"
            "        ﾄｯﾌﾟ上 < 101>  D22 1.350 +  0.300 +  0.330          =  1.980   4本\r\n"
            "        下端筋 <   1>  D22 5.400 +  0.300 +  0.300          =  6.000   3本\r\n"
            "        下端筋 <   8>  D22 2.700 +  0.330 +  0.330          =  3.360   1本\r\n"
            "        腹　筋 <   1>  D10 5.400 +  0.300 +  0.300 +  0.350 =  6.350   2本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  27本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  14本\r\n"
            "        巾止め <  37>  D10 0.400                            =  0.400   6本\r\n");
  const std::string detail = DetailList();
  for (const char* row : {":1*4*(1350+300+330+0)", ":1*27*(2200+", ":1*15*(2200+", ":1*7*(400+"}) EXPECT_TRUE(Has(detail, row)) << row;
}

TEST_F(CutListFigures, ACantileveringGirder) {
  BeamSectionRecord section = GirderSection();
  section.arrangement = BeamArrangement::TipAndRoot;
  for (const int at : {0, 1}) {  // tip and root
    section.width[at] = 300;
    section.depth[at] = 600;
    section.mainBars[0][0][at] = Bars(2 + 2 * at, 19);
    section.mainBars[0][2][at] = Bars(2, 19);
    section.stirrups[0][at] = Bars(1, 10);
    section.stirrupPiece[0][at].length = 1600;
    section.stirrupPitch[0][at] = 200;
  }
  Row(section, 1, 1200, [](BeamPlacementRecord& beam) { beam.outline[2] = beam.axis[2] = beam.axisLength = 460; });
  EXPECT_EQ(Pick(),
            "        上端筋 <   2>  D19 2.000 +  0.670                   =  2.670   2本\r\n"
            "        上端筋 <  13>  D19 1.000 +  0.670 +  0.290          =  1.960   2本\r\n"
            "        下端筋 <   2>  D19 2.000 +  0.670                   =  2.670   2本\r\n"
            "        肋　筋 <  32>  D10 1.600                            =  1.600  10本\r\n");
  const std::string detail = DetailList();
  EXPECT_TRUE(Has(detail, "*2*(2000+670+670+0)", 2));
  EXPECT_TRUE(Has(detail, "*11*(1600+"));
}

TEST_F(CutListFigures, AnObliqueAndACurvedGirder) {
  project.Register(kGirderSections, EndsAndCentre());
  for (const auto& [x, y] : {std::pair{0, 0}, {1200, 900}, {2400, 900}}) project.Place(kColumnFile, storey, ColumnAt(x, y));
  Start();
  Keys("[F2][F5]");
  const auto set = [&](plan::PickMode way, plan::Point to, const char* keys) {
    editor->State().pickMode = way;
    Keys("\n");
    editor->State().marker = to;
    Keys(keys);
  };
  set(plan::PickMode::BeamLine, {6000, 4500}, "\n1\n\n");
  set(plan::PickMode::BeamArc, {12000, 4500}, "\n1\n\n1500\n");
  Keys("[Esc][Shift+F9]");
  EXPECT_EQ(Pick(2000, 1500),  // 7500 less two half columns
            "        上端筋 <   4>  D22 6.900 +  0.770 +  0.770          =  8.440   3本\r\n"
            "        ﾄｯﾌﾟ上 < 102>  D22 1.730 +  0.770 +  0.330          =  2.830   4本\r\n"
            "        下端筋 <   4>  D22 6.900 +  0.770 +  0.770          =  8.440   3本\r\n"
            "        下端筋 <   8>  D22 3.440 +  0.330 +  0.330          =  4.100   1本\r\n"
            "        腹　筋 <   1>  D10 6.900 +  0.300 +  0.300 +  0.350 =  7.850   2本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  35本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  18本\r\n"
            "        巾止め <  37>  D10 0.400                            =  0.400   7本\r\n");
  Keys("[Esc]");
  EXPECT_EQ(Pick(9000, 6000),  // 106.26 degrees of 3750
            "        上端筋 <   4>  D22 6.955 +  0.770 +  0.770          =  8.495   3本\r\n"
            "        ﾄｯﾌﾟ上 < 102>  D22 1.740 +  0.770 +  0.330          =  2.840   4本\r\n"
            "        下端筋 <   4>  D22 6.955 +  0.770 +  0.770          =  8.495   3本\r\n"
            "        下端筋 <   8>  D22 3.475 +  0.330 +  0.330          =  4.135   1本\r\n"
            "        腹　筋 <   1>  D10 6.955 +  0.300 +  0.300 +  0.350 =  7.905   2本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  35本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  18本\r\n"
            "        巾止め <  37>  D10 0.400                            =  0.400   7本\r\n");
}

TEST_F(CutListFigures, AFoundationBeamOnTwoEqualFootings) {
  storey = kFoundationStorey;
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.columnThickening = 100; });
  project.Spec([](EstimationSpec& spec) {
    JointRules& joint = spec.joint;
    joint.endBars[0] = 2;
    joint.endDiameter[0] = 13;
    joint.inBeam[0] = Length(400);
    joint.inFooting[0] = joint.addedInFooting[0] = Length(100);
  });
  Row(GirderSection());
  for (const int x : {0, 1200}) {
    IsolatedFootingPlacementRecord footing = PadAt(x, 0);
    footing.level = -380;  // its top lies 500 mm below the beam
    project.Place(kIsolatedFootingFile, 1, footing);
  }
  EXPECT_EQ(Pick(),
            "        上端筋 <   4>  D22 5.400 +  0.770 +  0.770          =  6.940   4本\r\n"
            "        下端筋 <   4>  D22 5.400 +  0.770 +  0.770          =  6.940   4本\r\n"
            "        肋　筋 <  32>  D10 2.200                            =  2.200  26本\r\n"
            "        \r\n"
            "        縦端部 <  24>  D13 0.500 +  0.400 +  0.700          =  1.600   4本\r\n");
  EXPECT_TRUE(Has(DetailList(), ":2*2*(500+400+700+0)"));
}

TEST_F(CutListFigures, DeductionsHighStrengthBarsAndThePostcastPart) {
  project.Spec([](EstimationSpec& spec) {
    spec.bend.shear[BendRules::kDeeperHaunch] = BendRules::kStronger;
    spec.highStrengthCount[0] = 1;
    spec.tallyColumn[0][EstimationSpec::kStandardDiameters].set("13");
    spec.hoopSymbol[0].set("U");
  });
  BeamSectionRecord section = EndsAndCentre();
  section.depth[0] = 900;
  section.stirrups[0][1] = Bars(1, 13, 5);
  section.postcastTallyGroup = 5;
  for (const int at : {0, 1}) section.postcastMainBars[0][0][at] = section.postcastMainBars[0][2][at] = Bars(2, 19);
  Row(section, 1, 1200, [](BeamPlacementRecord& beam) { beam.haunchStart = beam.haunchEnd = 140; });
  const std::string list = Pick();
  EXPECT_EQ(list.substr(list.find("        肋　筋")),
            "        肋　筋 <  32>  D10 2.200                            =  2.200  14本\r\n"
            "        肋　筋 <  32>   U13 2.200                            =  2.200  20本\r\n"
            "        補強筋 <  32>  D10 2.200                            =  2.200  -2本\r\n"
            "        補強筋 <  32>  D13 2.200                            =  2.200   2本\r\n"
            "        巾止め <  37>  D10 0.400                            =  0.400   6本\r\n"
            "後打PC  上端筋 <   4>  D19 5.400 +  0.670 +  0.670          =  6.740   2本\r\n"
            "        下端筋 <   4>  D19 5.400 +  0.670 +  0.670          =  6.740   2本\r\n");
}

// ---- where else the two lists differ

TEST_F(CutListFigures, AGirderOnABeamIsAnchoredAsASmallBeam) {
  Row(GirderSection(), 0);
  project.Place(kBeamFile, storey, GirderBetween(0, 0, 1200, 0));
  project.Place(kBeamFile, storey, GirderBetween(1200, -500, 1200, 500));
  EXPECT_TRUE(Has(Pick(), "下端筋 <   4>  D22 5.400 +  0.440 +  0.440 "));
  EXPECT_TRUE(Has(DetailList(), "(5400+770+770+0)", 2));
}

TEST_F(CutListFigures, BarsThatRunOnAreSplicedByTheClearLength) {
  BeamSectionRecord section = GirderSection();
  section.mainBars[0][0][0] = Bars(4, 16);
  Row(section, 3, 1040);
  EXPECT_TRUE(Has(Pick(7000), "D16 4.600 +  0.300 +  0.300 +  0.280 =  5.480   4本"));
  EXPECT_TRUE(Has(DetailList(), "(4600+300+300+560)"));
}

TEST_F(CutListFigures, EnteredCutOffsShortenTheCentreBars) {
  Row(EndsAndCentre(), 2, 1320,
      [](BeamPlacementRecord& beam) { beam.topBarLengthAtStart = beam.topBarLengthAtEnd = beam.axis[0] == 0 ? 1800 : 3500; });
  EXPECT_TRUE(Has(Pick(), "<   8>  D22 2.400 +  0.330 +  0.330 "));
  Keys("[Esc]");
  EXPECT_TRUE(Has(Pick(9000), "<   8>  D22       +  0.330 +  0.330 "));  // never below nothing
  EXPECT_TRUE(Has(DetailList(), "(3000+330+330+0)", 2));
}

TEST_F(CutListFigures, ANeighbourAloneMakesAnEndContinuing) {
  project.Spec([](EstimationSpec& spec) {
    spec.girder.extra[rule::kTop][rule::kEnding] = Length(300);
    spec.girder.extra[rule::kTop][rule::kContinuous] = Length(500);
  });
  Row(EndsAndCentre(), 2, 1200, [](BeamPlacementRecord& beam) {
    beam.priority = 1;  // nothing carries it
    beam.outline[0] = beam.axis[0];
    beam.outline[2] = beam.axis[2];
  });
  EXPECT_TRUE(Has(Pick(), "D22 1.500          +  0.500          =  2.000   2本"));
  EXPECT_TRUE(Has(DetailList(), "(1500+0+300+0)"));
}

TEST_F(CutListFigures, WithoutAnyFootingAFoundationBeamLiesOnTheGround) {
  storey = kFoundationStorey;
  project.Spec([](EstimationSpec& spec) {
    spec.foundationBeam.anchorage[FoundationBeamRules::kOnGround][FoundationBeamRules::kBottomEnding] = Length(1000);
  });
  Row(GirderSection());
  EXPECT_TRUE(Has(Pick(), "下端筋 <   4>  D22 5.400 +  1.000 +  1.000 "));
  EXPECT_TRUE(Has(DetailList(), "(5400+770+770+0)", 2));
}

TEST_F(CutListFigures, EndBarsOfTwoLayersAreOneLine) {
  BeamSectionRecord section = EndsAndCentre();
  section.mainBars[1][0][0] = Bars(2, 22);
  Row(section);
  EXPECT_TRUE(Has(Pick(), "ﾄｯﾌﾟ上 < 102>  D22 1.350 +  0.770 +  0.330          =  2.450   8本"));
  EXPECT_TRUE(Has(DetailList(), ":1*4*(1350+770+330+0)", 2));
}

TEST_F(CutListFigures, TheSectionOfItsOwnStoreySaysWhatIsPrecast) {
  BeamSectionRecord section = GirderSection();
  section.precast = 1;
  section.postcastTallyGroup = 5;
  section.postcastMainBars[0][0][0] = Bars(2, 19);
  Row(section, 3);
  project.Put(kGirderSections.name, 1, GirderSection());
  const std::string list = Pick(9000);
  EXPECT_TRUE(Has(list, "<   4>  D22 5.400 +  0.770 +  0.770 ", 2));
  EXPECT_TRUE(Has(list, "後打PC"));
  const std::string detail = DetailList();
  EXPECT_TRUE(Has(detail, "(5400+300+300+0)", 3));
  EXPECT_TRUE(Has(detail, "後打PC", 0));
}

// ---- one list after the other

TEST_F(CutListFigures, ABeamThatIsNotTakenOffHasAnEmptyList) {
  Row(GirderSection(), 4, 1200, [](BeamPlacementRecord& beam) {
    if (beam.axis[0] == 1200) beam.dummy = true;
    if (beam.axis[0] == 2400) beam.outline[2] = beam.outline[0] + 1;
    if (beam.axis[0] == 3600) beam.sectionWord = kGirder * 256 + 9;
  });
  for (const auto& [x, name] : {std::pair{9000, "G1"}, {12300, "G1"}, {21000, "??????"}}) {
    EXPECT_NE(Pick(), "");
    Keys("[Esc]");
    EXPECT_EQ(Pick(x), "") << x;
    EXPECT_TRUE(Shown(name)) << x;
    Keys("[Esc]");
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(CutListFigures, EachListFollowsWhatOtherProgramsHaveStored) {
  Row(GirderSection());
  project.Place(kColumnFile, storey + 1, ColumnAt(0, 0));
  EXPECT_TRUE(Has(Pick(), "+  0.770 +  0.770          =  6.940   4本", 2));
  Keys("[Esc]");
  BeamSectionRecord section = GirderSection();
  section.mainBars[0][0][0] = Bars(6, 22);
  project.Register(kGirderSections, section);
  project.Spec([](EstimationSpec& spec) { spec.girder.anchorage[GirderRules::kTop] = Length(900); });  // under a column
  EXPECT_TRUE(Has(Pick(), "上端筋 <   4>  D22 5.400 +  0.900 +  0.770          =  7.070   6本"));
}

}  // namespace
