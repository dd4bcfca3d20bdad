#include "takeoffcalc/columns/column_step.h"

#include "common/geometry/plan_shape.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"

namespace {

constexpr int kPending = TakeoffOptions::KindPending + 3;
using Rows = std::vector<std::string>;
using namespace takeoff;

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
  std::string BuildoutLines(int record) const { return project.BuildoutLines("f-c.dat", record); }
  platform::Bench bench;
  FrameProject project;
};

Rows BarsIn(Rows rows) {
  for (std::string& row : rows) row.erase(0, row.rfind('|') + 1);
  return rows;
}

ColumnPlacementRecord BuiltOut(int x, int thickness) {
  ColumnPlacementRecord column = ColumnAt(x, 0);
  column.buildoutThickness[0] = thickness;
  return column;
}

void PlaceFoundationBeam(const FrameProject& project, int depth) {  // beside a column on a footing whose top lies 900 mm down
  BeamSectionRecord section = GirderSection();
  section.depth[0] = depth;
  project.Register(kSectionFiles[2], section);
  project.Register(kSectionFiles[0], PadSection());
  IsolatedFootingPlacementRecord footing = PadAt(1200, 0);
  footing.level = -300;
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.sectionWord = 3 * 256 + 1;
  project.Place(kIsolatedFootingFile, 1, footing);
  project.Place(kColumnFile, 1, ColumnAt(1200, 0));
  project.Place(kBeamFile, 1, beam);
}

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

TEST_F(ColumnTest, TwoColumnsOfAFrameAreOneGroup) {
  project.Register(kGirderSections, GirderSection());
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  project.Place(kColumnFile, 2, ColumnAt(1200, 0));
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  Run();
  EXPECT_EQ(project.Rows(),
            (Rows{"C1|1,2,600,600,3500=2.52|1,8,600,3500=16.80|5:2*4*(3500+700+220+0)=35.36 6/22 w16",
                  "|||5:2*4*(3500+700+0+0)=33.60 6/21 w16", "|||1:2*28*(2200+0+0+0)=123.20 7/32 w0", "G1||1,-2,400,800=-0.64|"}));
  const auto positions = project.Get<TakeoffPositionRecord>("D-TRN.DAT");
  EXPECT_EQ(positions.gridCode[0].x, 101);
  EXPECT_EQ(positions.gridCode[1].x, 202);
  EXPECT_EQ(positions.gridCode[1].y, 101);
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

TEST_F(ColumnTest, EachShapeShowsHowItsConcreteCameAbout) {
  const struct {
    ColumnShape shape;
    int cut;
    const char *row, *formula;
  } cases[] = {
      {ColumnShape::CutCorners, 50, "C1|1,2,0,0,0=2.49|1,8,600,3500=16.80|", "C1,1.24=3.500x(0.600x0.600-4x0.050x0.050/2),,,,"},
      {ColumnShape::NotchedCorners, 50, "C1|1,2,0,0,0=2.45|1,8,600,3500=16.80|", "C1,1.23=3.500x(0.600x0.600-4x0.050x0.050),,,,"},
      {ColumnShape::Circle, 0, "C1|1,2,0,0,0=1.98|1,2,1885,3500=13.20|", "C1,0.99=3.500x3.1416x0.600^/4,,,,"},
      {ColumnShape::Hexagon, 0, nullptr, nullptr},  // is never taken off
  };
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  project.Place(kColumnFile, 2, ColumnAt(1200, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(static_cast<int>(c.shape));
    ColumnSectionRecord section = ColumnSection();
    section.shape = c.shape;
    section.hoops[0] = section.mainBars[0][0] = section.mainBars[0][1] = {};
    for (int i = 0; i < 4; ++i) section.cutX[i] = section.cutY[i] = c.cut;
    project.Register(kColumnSections, section);
    Run(true);
    EXPECT_EQ(project.Rows(), c.row ? Rows{c.row} : Rows{});
    std::string csv = project.Text("conc_a.csv");
    for (std::size_t at; (at = csv.find('\xF5')) != std::string::npos;) csv.replace(at, 2, csv[at + 1] == '\x44' ? "x" : "^");
    const std::string line = c.formula ? std::string(",柱,  1,") + c.formula : "";
    EXPECT_NE(csv.find(line), std::string::npos) << csv;
  }
}

TEST_F(ColumnTest, MainBarsOfAColumnThatStandsAlone) {
  using Section = ColumnSectionRecord;
  const struct {
    const char* what;
    void (*change)(Section&, EstimationSpec&);
    int stock;
    Rows rows;
  } cases[] = {
      {"thin bars are lapped; a second line, and bars in the core",
       [](Section& s, EstimationSpec& spec) {
         s.mainBars[0][0] = s.mainBars[0][1] = Bars(8, 16);
         s.mainBars[0][2] = s.mainBars[0][3] = Bars(2, 13);
         s.mainBars[1][0] = s.mainBars[1][1] = Bars(4, 19);
         spec.column.lap = Millimetres(400);
       },
       0,
       {"3:1*4*(3500+700+160+400)=19.04 6/22 w0", "3:1*4*(3500+700+0+400)=18.40 6/21 w0", "2:1*2*(3500+700+0+400)=9.20 6/21 w0",
        "4:1*4*(3500+700+190+0)=17.56 6/22 w8"}},
      {"more bars at the foot",
       [](Section& s, EstimationSpec& spec) { s.mainBars[0][1] = Bars(12, 22), spec.column.footExtra = Millimetres(300); },
       0,
       {"5:1*4*(3500+700+220+0)=17.68 6/22 w8", "5:1*4*(3500+700+0+0)=16.80 6/21 w8", "5:1*4*(1750+700+300+0)=11.00 19/21 w0"}},
      {"bars of another group, in stock lengths",
       [](Section& s, EstimationSpec&) {
         s.mainBars[0][0] = s.mainBars[0][1] = Bars(4, 22);
         s.mainBars[0][2] = s.mainBars[0][3] = Bars(2, 22, 1);
       },
       105,
       {"5:1*4*(3500+700+220+0)=18.00 6/22 w8", "65541:1*2*(3500+700+0+0)=9.00 6/21 w4"}},
      {"half a splice a storey is half a weld",
       [](Section&, EstimationSpec& spec) { spec.splice.column.perStorey = 5; },
       0,
       {"5:1*4*(3500+700+220+0)=17.68 6/22 w4", "5:1*4*(3500+700+0+0)=16.80 6/21 w4"}},
      {"all hooked, with anchor plates at both ends",
       [](Section&, EstimationSpec& spec) {
         spec.column.allHooked = 1, spec.columnPlates = EstimationSpec::kPlatesAtTop | EstimationSpec::kPlatesAtFoundation;
       },
       0,
       {"5:1*8*(3500+700+220+0)=35.36 6/22 w16 a16"}},
  };
  project.Place(kColumnFile, 2, ColumnAt(0, 0));
  for (const auto& c : cases) {
    Section section = ColumnSection();
    section.hoops[0] = {};
    project.Spec([&](EstimationSpec& spec) { SetSmallSpecification(spec), spec.splice.column.perStorey = 10, c.change(section, spec); });
    project.Register(kColumnSections, section);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = c.stock; });
    Run();
    EXPECT_EQ(BarsIn(project.Rows()), c.rows) << c.what;
  }
  EXPECT_EQ(project.Get<TakeoffSubtotalRecord>("D-MID.DAT").anchorPlates[4], 16);
}

TEST_F(ColumnTest, ConcreteAndFormworkEndAtOtherMembers) {
  const struct {
    const char* what;
    void (*build)(const FrameProject&);  // beside a column at 0, 0 of the first floor
    Rows rows;
  } cases[] = {
      {"a girder as wide as the column counts however small its joint is",
       [](const FrameProject& p) {
         BeamSectionRecord wide = GirderSection();
         wide.width[0] = 600;
         p.Register(kGirderSections, wide);
         p.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
         p.Spec([](EstimationSpec& spec) { spec.jointDeductionLimit[EstimationSpec::kBeamJoints] = 1; });
       },
       {"C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|", "G1||1,-1,600,800=-0.48|"}},
      {"a wall with a door at the column",
       [](const FrameProject& p) {
         WallPlacementRecord wall = WallUnder(0, 0, 1200);
         wall.opening[1][0][0] = 900;
         wall.opening[2][0][0] = 2000;
         p.Place(kWallFile, 2, wall);
       },
       {"C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|", "W1||1,-1,180,700=-0.13|"}},
      {"a stud column ends below the girder, and as the lower one comes first",
       [](const FrameProject& p) {
         ColumnPlacementRecord stud = ColumnAt(1200, 0);
         stud.studColumn = 1;
         p.Place(kColumnFile, 2, stud);
         p.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
       },
       {"C1|1,1,600,600,2700=0.97|1,4,600,2700=6.48|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|", "G1||1,-1,400,800=-0.32|"}},
      {"a lower column, one of other concrete, and a dummy",
       [](const FrameProject& p) {
         ColumnPlacementRecord low = ColumnAt(1200, 0), other = ColumnAt(0, 1200), dummy = ColumnAt(1200, 1200);
         low.height = 400;
         other.concreteKind.value = 2;
         dummy.dummy = true;
         for (const auto& column : {low, other, dummy}) p.Place(kColumnFile, 2, column);
       },
       {"C1|1,1,600,600,2000=0.72|1,4,600,2000=4.80|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|",
        "C1|2,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"a foundation beam that reaches into the footing",
       [](const FrameProject& p) { PlaceFoundationBeam(p, 1200); },
       {"C1|1,1,600,600,900=0.32|1,4,600,900=2.16|", "G1||1,-1,400,900=-0.36|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"a low gap above the footing, which only the foundation beam fills",
       [](const FrameProject& p) {
         PlaceFoundationBeam(p, 800);
         p.Place(kBeamFile, 1, GirderBetween(1200, 0, 2400, 0));
         p.Spec([](EstimationSpec& spec) { spec.joint.upperBound = 100; });
       },
       {"C1|1,1,600,600,900=0.32|1,4,600,900=2.16|", "G1||1,-1,400,900=-0.36|", "G1||1,-1,400,800=-0.32|",
        "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"foundation beams that run through it and end there: it goes down to the lower one, though that was placed last",
       [](const FrameProject& p) {
         p.Register(kSectionFiles[2], GirderSection());
         p.Place(kColumnFile, 1, ColumnAt(1200, 0));
         for (const int x : {0, 1200}) {
           BeamPlacementRecord beam = GirderBetween(x, 0, x + 1200, 0);
           beam.sectionWord = 3 * 256 + 1;
           beam.priority = 1;
           beam.level = x == 0 ? 0 : -100;
           p.Place(kBeamFile, 1, beam);
         }
       },
       {"C1|1,1,600,600,500=0.18|1,4,600,500=1.20|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"the inner end of a girder, which goes on as a cantilever",
       [](const FrameProject& p) {
         BeamSectionRecord section = GirderSection();
         section.arrangement = BeamArrangement::OuterCentreInner;
         const int depths[] = {800, 700, 500};
         for (int i = 0; i < 3; ++i) section.width[i] = 400, section.depth[i] = depths[i];
         p.Register(kGirderSections, section);
         section.arrangement = BeamArrangement::TipAndRoot;
         p.Register(kGirderSections, section, 2);
         BeamPlacementRecord cantilever = GirderBetween(-400, 0, 0, 0);
         cantilever.sectionWord = 5 * 256 + 2;
         for (const auto& placed : {GirderBetween(0, 0, 1200, 0), cantilever}) p.Place(kBeamFile, 2, placed);
       },
       {"C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|", "G1||1,-1,400,500=-0.20|", "G1||1,-1,400,700=-0.28|"}},
      {"a continuous footing: the column stands on its haunch, between two pieces of its stem",
       [](const FrameProject& p) {
         ContinuousFootingPlacementRecord left = StripBetween(0, 0, 1200, 0), right = StripBetween(1200, 0, 2400, 0);
         left.stemOutline[2] = 1140, right.stemOutline[0] = 1260;
         for (const auto& footing : {left, right}) p.Place(kContinuousFootingFile, 1, footing);
         p.Place(kColumnFile, 1, ColumnAt(1200, 0));
       },
       {"C1|1,1,600,600,700=0.25|1,4,600,700=1.68|", "J1||1,-2,400,700=-0.56|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"on top of a stem, where two pieces meet, only the girder covers it",
       [](const FrameProject& p) {
         for (const int x : {600, 1200}) {
           ContinuousFootingPlacementRecord piece = StripBetween(x, 0, x + 600, 0);
           piece.level = -360;
           p.Place(kContinuousFootingFile, 1, piece);
         }
         p.Place(kColumnFile, 1, ColumnAt(1200, 0));
         p.Place(kBeamFile, 1, GirderBetween(1200, 0, 2400, 0));
       },
       {"C1|1,1,600,600,600=0.22|1,4,600,600=1.44|", "G1||1,-1,400,600=-0.24|", "C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
      {"on top of a stem that runs through it has no joint",
       [](const FrameProject& p) {
         p.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 2400, 0));
         p.Place(kColumnFile, 1, ColumnAt(1200, 0));
       },
       {"C1|1,1,600,600,3500=1.26|1,4,600,3500=8.40|"}},
  };
  ColumnSectionRecord section = ColumnSection();
  section.hoops[0] = section.mainBars[0][0] = section.mainBars[0][1] = {};
  project.Register(kColumnSections, section);
  project.Register(kSectionFiles[1], StripSection());
  project.Register(kSectionFiles[7], WallSection());
  for (const auto& c : cases) {
    for (const PlacementFile* file : {&kColumnFile, &kBeamFile, &kWallFile}) project.Clear(*file, 2);
    for (const PlacementFile* file : {&kColumnFile, &kBeamFile, &kIsolatedFootingFile, &kContinuousFootingFile}) project.Clear(*file, 1);
    project.Spec(SetSmallSpecification);
    project.Register(kGirderSections, GirderSection());
    project.Place(kColumnFile, 2, ColumnAt(0, 0));
    c.build(project);
    Run();
    EXPECT_EQ(project.Rows(), c.rows) << c.what;
  }
}

TEST_F(ColumnTest, MainBarsFollowTheColumnsAboveAndBelow) {
  FrameProject tall(3);
  const auto take = [&](BarWord foot, BarWord head, BarWord above) {  // of the middle storey
    ColumnSectionRecord section = ColumnSection();
    section.hoops[0] = {};
    section.mainBars[0][1] = foot;
    section.mainBars[0][0] = head;
    tall.Register(kColumnSections, section);
    section.mainBars[0][0] = section.mainBars[0][1] = Bars(8, 22);
    tall.Register(kColumnSections, section, 2);
    section.mainBars[0][0] = section.mainBars[0][1] = above;
    tall.Register(kColumnSections, section, 3);
    tall.StartRun({kPending});
    tall.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
      options.word[TakeoffOptions::FirstStorey] = options.word[TakeoffOptions::LastStorey] = 3;
      options.word[TakeoffOptions::TakeConcrete] = options.word[TakeoffOptions::TakeFormwork] = 0;
    });
    engine::TakeoffEngineState e;
    e.folder = tall.folder;
    columns::TakeoffColumns(e);
    return BarsIn(tall.Rows());
  };
  tall.Spec([](EstimationSpec& spec) {
    spec.splice.weldDifference = 3;  // D25 on D22 is welded, D29 is not
    spec.column.footExtra = spec.column.headExtra = Millimetres(300);
  });
  for (const int storey : {2, 3, 4}) tall.Place(kColumnFile, storey, ColumnAt(0, 0, storey == 3 ? 1 : storey == 2 ? 2 : 3));

  struct Case {
    const char* what;
    BarWord foot, head, above;
    Rows rows;
  };
  const Case cases[] = {
      {"equal bars run through", Bars(8, 22), Bars(8, 22), Bars(8, 22), {"5:1*8*(3500+0+0+0)=28.00 6/21 w16"}},
      {"four end below a weaker column",
       Bars(8, 22),
       Bars(8, 22),
       Bars(4, 22),
       {"5:1*4*(3500+0+0+0)=14.00 6/21 w8", "5:1*4*(3500+0+700+0)=16.80 6/21 w8"}},
      {"four begin above a weaker column",
       Bars(12, 22),
       Bars(12, 22),
       Bars(12, 22),
       {"5:1*8*(3500+0+0+0)=28.00 6/21 w16", "5:1*4*(3500+700+0+0)=16.80 6/21 w8"}},
      {"more bars at the head than at the foot",
       Bars(8, 22),
       Bars(12, 22),
       Bars(12, 22),
       {"5:1*8*(3500+0+0+0)=28.00 6/21 w16", "5:1*4*(1750+0+300+0)=8.20 18/21 w0"}},
      {"one size thinner than below", Bars(8, 19), Bars(8, 19), Bars(8, 19), {"4:1*8*(2500+0+0+0)=20.00 6/21 w16"}},
      {"a stronger column above", Bars(8, 22), Bars(8, 22), Bars(8, 25), {"5:1*8*(3500+0+1000+0)=36.00 6/21 w16"}},
  };
  for (const Case& c : cases) EXPECT_EQ(take(c.foot, c.head, c.above), c.rows) << c.what;

  tall.Register(kGirderSections, GirderSection());
  for (const int storey : {2, 3}) tall.Place(kBeamFile, storey, GirderBetween(0, 0, 1200, 0));
  tall.Spec([](EstimationSpec& spec) {
    spec.column.added[ColumnRules::kStoreyAbove] = Millimetres(300);
    spec.column.added[ColumnRules::kStoreyBelow] = Millimetres(200);
  });
  tall.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::UnequalWelds] = 1; });
  const Case withGirders[] = {
      {"anchorages go through the girders",
       Bars(12, 22),
       Bars(12, 22),
       Bars(8, 22),
       {"5:1*8*(3500+0+0+0)=28.00 6/21 w16", "5:1*4*(3500+1000+300+0)=19.20 6/21 w8"}},
      {"head bars begin in the middle of the clear height",
       Bars(8, 22),
       Bars(12, 22),
       Bars(12, 22),
       {"5:1*8*(3500+0+0+0)=28.00 6/21 w16", "5:1*4*(2150+0+300+0)=9.80 18/21 w0"}},
      {"too thin to be welded to those below", Bars(8, 16), Bars(8, 16), Bars(8, 16), {"3:1*8*(3500+1000+0+0)=36.00 6/21 w0"}},
      {"welds of unequal bars are told apart", Bars(8, 19), Bars(8, 19), Bars(8, 19), {"4:1*8*(2500+0+0+0)=20.00 6/21 w16 u16"}},
  };
  for (const Case& c : withGirders) EXPECT_EQ(take(c.foot, c.head, c.above), c.rows) << c.what;
  const auto welds = tall.Get<TakeoffSubtotalRecord>("D-MID.DAT", 2);
  EXPECT_EQ(welds.rowCode, 7);
  EXPECT_EQ(welds.bars[3], 8);
}

TEST_F(ColumnTest, FoundationColumnsStandInTheirFootings) {
  ColumnSectionRecord section = ColumnSection();
  section.hoops[4] = section.hoops[0];
  section.hoopPiece[4] = section.hoopPiece[0];
  section.hoopPitch[4] = 100;
  project.Register(kColumnSections, section);
  IsolatedFootingSectionRecord footing = {};
  footing.name.set("F1");
  footing.baseHeight = 600;
  project.Register(kSectionFiles[0], footing);
  IsolatedFootingPlacementRecord placed = {};
  placed.section = 1;
  placed.outline[0] = placed.outline[1] = -200;
  placed.outline[2] = placed.outline[3] = 200;
  placed.level = -300;
  const int record = project.Place(kIsolatedFootingFile, 1, placed);
  project.Place(kColumnFile, 1, ColumnAt(0, 0));
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.columnThickening = 10; });
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::FoundationColumnGroup] = 9; });
  project.Spec([](EstimationSpec& spec) { spec.column.added[ColumnRules::kFooting] = Millimetres(200); });
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"C1|1,1,620,620,900=0.35|1,4,620,900=2.23|5:1*4*(0+1700+220+0)=7.68 6/22 w0",
                                  "|||5:1*4*(0+1700+0+0)=6.80 6/24 w0", "|||1:1*16*(2200+0+0+0)=35.20 7/32 w0"}));
  EXPECT_TRUE(project.Lines().starts_with("109 101, "));

  for (const auto& [level, bars] :  // from 3 m on the bars are spliced
       {std::pair{-558, "5:1*4*(0+2990+0+0)=11.96 6/24 w0"}, {-560, "5:1*4*(0+3000+0+0)=12.00 6/24 w8"}}) {
    placed.level = level;
    project.Put("u-f.dat", record, placed);
    Run();
    EXPECT_EQ(BarsIn(project.Rows()).at(1), bars);
  }
}

TEST_F(ColumnTest, BuildoutsGiveWayToGirdersAndWalls) {
  PlaceSmallBuilding(project);
  ColumnPlacementRecord column = ColumnAt(0, 0);
  column.buildoutThickness[1] = column.buildoutThickness[2] = 100;  // above and at the right
  column.buildoutFlags.flags = 2;                                   // without bars
  const int first = project.Get<StoreyBlockHeader>("u-c.dat", 1).last + 1;
  project.Put("u-c.dat", first, column);
  Run();
  EXPECT_EQ(BuildoutLines(first), "1: 0.25 0.70 0.00; 2: 0.21 0.70 0.00; 3: -0.03 0.00 0.00; 4: -0.03 0.00 0.00; 5: -0.04 0.00 0.00; ");
  EXPECT_EQ(project.Get<BuildoutLineRecord>("F-TRN.DAT", 5).name.view(), "-W1");

  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::TakeConcrete] = 0; });
  Run();
  EXPECT_EQ(BuildoutLines(first),
            "1: 0.00 0.70 0.00; 2: 0.00 0.70 0.00; 3 free 0.00 0.00 0.00; 4 free 0.00 0.00 0.00; 5 free 0.00 0.00 0.00; ");
}

TEST_F(ColumnTest, BuildoutLinesKeepTheirNumbers) {
  ColumnSectionRecord round = ColumnSection();
  round.shape = ColumnShape::Circle;
  round.mainBars[0][0] = round.mainBars[0][1] = round.hoops[0] = {};
  project.Register(kColumnSections, round, 2);
  ColumnPlacementRecord ring = BuiltOut(0, 100);
  ring.section = 2;
  ring.height = 600;
  const int first = project.Place(kColumnFile, 2, ring), second = project.Place(kColumnFile, 2, BuiltOut(1200, 60));
  Run();
  EXPECT_EQ(BuildoutLines(first), "1: 0.66 1.89 0.00; ");
  EXPECT_EQ(BuildoutLines(second), "2: 0.13 0.42 0.00; ");
  EXPECT_EQ(project.Get<TakeoffSubtotalRecord>("D-MID.DAT").formworkArea, 8.40 + 5.66);  // build-outs are counted apart

  Run();
  EXPECT_EQ(BuildoutLines(first), "1: 0.66 1.89 0.00; ");
  project.Put("u-c.dat", first, BuiltOut(0, 0));
  Run();
  EXPECT_EQ(BuildoutLines(first), "1 free 0.00 0.00 0.00; ");
  project.Put("u-c.dat", first, ring);
  Run();
  EXPECT_EQ(BuildoutLines(first), "1: 0.66 1.89 0.00; ");
  EXPECT_EQ(project.Text("F-TRN.DAT").size(), 2 * sizeof(BuildoutLineRecord));

  BuildoutIndexRecord damaged = {};
  damaged.computedLine[0] = 3;  // there are two lines
  project.Put("f-c.dat", first, damaged);
  project.Put("u-c.dat", second, BuiltOut(1200, 65));
  const std::string index = project.Text("f-c.dat");
  Run();
  EXPECT_EQ(bench.Boxes(), "Error !: ふかしインデックスの値が異常です！(C2)\n");
  EXPECT_TRUE(project.Text("f-c.dat") == index);
  EXPECT_EQ(BuildoutLines(second), "2: 0.14 0.46 0.00; ");  // the others go on
}

TEST_F(ColumnTest, AnExistingColumnIsBuiltOutAlsoWithoutNewOnes) {
  ColumnPlacementRecord existing = BuiltOut(0, 60);
  existing.dummy = true;
  const int place = project.Place(kColumnFile, 2, existing);
  Run();
  EXPECT_EQ(BuildoutLines(place), "1: 0.13 0.42 0.00; ");
  EXPECT_EQ(project.Rows(), Rows{});
}

TEST_F(ColumnTest, HoopsFollowTheirKind) {
  PlaceSmallBuilding(project);
  const struct {
    const char* what;
    int set, kind, diameter, pieces, pitch, stock;
    const char* row;  // of one column in four
    int group = 0;
  } cases[] = {
      {"common", 0, 1, 13, 0, 100, 0, "2:4*28*(2200+0+0+0)=246.40 7/32 w0"},
      {"a spiral has three more turns", 0, 18, 13, 0, 100, 0, "102:4*31*(2200+0+0+0)=272.80 7/51 w0"},
      {"two of a kind at each level", 0, 2, 13, 2, 100, 0, "2:4*56*(2200+0+0+0)=492.80 7/16 w0"},
      {"welded ones are counted by their pieces", 0, 20, 13, 2, 100, 0, "202:4*28*(2200+0+0+0)=246.40 53/99 w0"},
      {"the last set of the clear height", 3, 1, 13, 0, 200, 0, "2:4*15*(2200+0+0+0)=132.00 7/32 w0"},
      {"in the joint", 4, 1, 13, 0, 150, 0, "2:4*6*(2200+0+0+0)=52.80 7/32 w0"},
      {"stock lengths", 4, 1, 13, 0, 150, 102, "2:4*6*(2200+0+0+0)=53.00 7/32 w0"},
      {"stock lengths of larger bars", 4, 1, 13, 0, 150, 103, "2:4*6*(2200+0+0+0)=52.80 7/32 w0"},
      {"high-strength ones that are not in use", 0, 1, 16, 0, 100, 0, nullptr, 5},
      {"no pitch", 0, 1, 13, 0, 0, 0, nullptr},
      {"a diameter that is not in use", 0, 1, 14, 0, 100, 0, nullptr},
      {"high-strength ones, welded", 0, 20, 13, 1, 100, 0, "327902:4*28*(2200+0+0+0)=246.40 53/99 w0", 5},
  };
  project.Spec([](EstimationSpec& spec) {
    spec.highStrengthCount[0] = 2;
    spec.tallyColumn[0][8].set("10"), spec.tallyColumn[0][9].set("13");
  });
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    ColumnSectionRecord section = ColumnSection();
    section.mainBars[0][0] = section.mainBars[0][1] = section.hoops[0] = {};
    section.hoops[c.set] = Bars(c.kind, c.diameter, c.group);
    section.hoopPiece[c.set].length = 2200;
    section.hoopPiece[c.set].count = static_cast<std::uint16_t>(c.pieces);
    section.hoopPitch[c.set] = c.pitch;
    project.Register(kColumnSections, section);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = c.stock; });
    Run();
    const std::string row = project.Rows()[0];
    EXPECT_EQ(row.substr(row.rfind('|') + 1), c.row ? c.row : "");
  }
  const auto sum = project.Get<TakeoffSubtotalRecord>("D-MID.DAT");  // they have their own columns, on the second line
  EXPECT_EQ(sum.rowCode, 11);
  EXPECT_DOUBLE_EQ(sum.bars[1], 246.40);
}

TEST_F(ColumnTest, AHoopIsStrongerWhereTheColumnNarrows) {
  FrameProject tall(2);
  ColumnSectionRecord wide = ColumnSection();
  wide.sizeX = wide.cutX[0] = 700;
  tall.Register(kColumnSections, wide, 2);
  tall.Place(kColumnFile, 2, ColumnAt(0, 0, 2));
  tall.Place(kColumnFile, 3, ColumnAt(0, 0, 1));
  const struct {
    int rule, diameter;
    Rows rows;
  } cases[] = {{0, 10, {}},
               {1, 10, {"1:-1*1*(2200+0+0+0)=-2.20 13/32 w0", "2:1*1*(2200+0+0+0)=2.20 13/32 w0"}},
               {1, 13, {}},
               {2, 13, {"2:1*1*(2200+0+0+0)=2.20 13/32 w0"}},
               {3, 13, {"2:-1*1*(2200+0+0+0)=-2.20 13/32 w0", "3:1*1*(2200+0+0+0)=2.20 13/32 w0"}}};
  for (const auto& c : cases) {
    ColumnSectionRecord section = ColumnSection();
    section.hoops[0] = Bars(1, c.diameter);
    tall.Register(kColumnSections, section);
    tall.Spec([&](EstimationSpec& spec) { spec.bend.shear[BendRules::kColumnNarrows] = c.rule; });
    tall.StartRun({kPending});
    engine::TakeoffEngineState e;
    e.folder = tall.folder;
    columns::TakeoffColumns(e);
    Rows narrowing;
    for (const std::string& row : tall.Rows()) {
      if (row.find(" 13/") != std::string::npos) narrowing.push_back(row.substr(row.rfind('|') + 1));
    }
    EXPECT_EQ(narrowing, c.rows) << c.rule;
  }
}

TEST_F(ColumnTest, ColumnsAtTheTopMayHaveCages) {
  PlaceSmallBuilding(project);
  ColumnSectionRecord section = ColumnSection();
  section.hoops[0] = {};
  section.mainBars[0][1] = {};
  section.mainBars[0][0] = Bars(6, 22);
  section.mainBars[0][2] = Bars(2, 16);
  project.Register(kColumnSections, section);
  project.Spec([](EstimationSpec& spec) { spec.column.lap = Millimetres(400); });
  ColumnPlacementRecord column = ColumnAt(0, 0);
  column.cageType = 1;
  column.cageBarsAcross[0].value = 3;
  column.cageBarsAlong[1].value = 2;
  project.Put("u-c.dat", project.Get<StoreyBlockHeader>("u-c.dat", 1).last + 1, column);  // the first one of storey 2
  Run();
  Rows cage;
  for (const std::string& row : project.Rows()) {
    if (row.find(" 58/111") != std::string::npos || row.find(":-") != std::string::npos) cage.push_back(row.substr(row.rfind('|') + 1));
  }
  EXPECT_EQ(cage, (Rows{"5:1*3*(600+1200+1200+0)=9.00 58/111 w0", "3:1*2*(600+1200+1200+0)=6.00 58/111 w0",
                        "5:-1*4*(800+0+0+0)=-3.20 6/21 w0", "5:-1*2*(580+0+0+0)=-1.16 6/21 w0", "3:-1*2*(640+0+0+0)=-1.28 6/21 w0"}));
}

TEST_F(ColumnTest, AWallDividesTheFormworkOfAFace) {
  PlaceSmallBuilding(project);  // the wall leaves this column at the right, its girder 10 mm beside the centre
  ColumnPlacementRecord column = ColumnAt(0, 0);
  column.outline[1] = -40;
  column.outline[3] = 80;
  column.face[3].secondFormwork = 2;
  const int first = project.Get<StoreyBlockHeader>("u-c.dat", 1).last + 1;
  project.Put("u-c.dat", first, column);
  for (int other = 1; other < 4; ++other) project.Put("u-c.dat", first + other, ColumnPlacementRecord{});
  Run();
  Rows formwork;
  for (const std::string& row : project.Rows()) {
    const std::size_t from = row.find('|', row.find('|') + 1) + 1;
    formwork.push_back(row.substr(0, row.find('|')) + " " + row.substr(from, row.rfind('|') - from));
  }
  EXPECT_EQ(formwork, (Rows{"C1 1,1,400,3500=1.40", " 1,3,600,3500=6.30", " 2,1,200,3500=0.70", "G1 1,-1,200,800=-0.16",
                            "G1 2,-1,200,800=-0.16", "G1 1,-1,400,800=-0.32", "W1 1,-1,90,2700=-0.24", "W1 2,-1,90,2700=-0.24"}));
}

TEST_F(ColumnTest, DamagedRecordsDoNoHarm) {
  PlaceSmallBuilding(project);
  Damage damage(7);
  for (int round = 0; round < 12; ++round) {
    SCOPED_TRACE(round);
    damage.Place(project);
    Run(round % 2 == 0);
    bench.Boxes();
  }
}
