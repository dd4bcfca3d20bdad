#include "takeoffcalc/beam/beam_step.h"

#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"
#include "tests/takeoffcalc/movement.h"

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
  void PlaceColumns(int storey = 2) const {
    project.Register(kColumnSections, ColumnSection());
    for (const int x : {0, 1200}) project.Place(kColumnFile, storey, ColumnAt(x, 0));
  }
  platform::Bench bench;
  FrameProject project;
};

BeamSectionRecord WithoutBars(int arrangement, std::array<int, 3> width, std::array<int, 3> depth) {
  BeamSectionRecord section = GirderSection();
  section.arrangement = static_cast<BeamArrangement>(arrangement);
  std::copy(width.begin(), width.end(), section.width);
  std::copy(depth.begin(), depth.end(), section.depth);
  section.mainBars[0][0][0] = section.mainBars[0][2][0] = section.stirrups[0][0] = {};
  return section;
}

// ---- a frame of random members on a grid of 6000 mm

class RandomFrame {
 public:
  explicit RandomFrame(unsigned seed) : random_(seed) {
    for (int i = 0; i < 16; ++i) {
      const int x = 1200 * (i % 4), y = 1200 * (i / 4);
      if (Below(4) != 0) columns_.push_back(ColumnAt(x, y));
      if (Below(3) != 0) above_.push_back(ColumnAt(x, y));
      if (i % 4 < 3 && Below(5) != 0) AddBeam(x, y, x + 1200, y);
      if (i / 4 < 3 && Below(5) != 0) AddBeam(x, y, x, y + 1200);
      if (i % 4 < 3 && i / 4 < 3 && Below(2)) {
        slabs_.push_back(SlabBetween(x, y, x + 1200, y + 1200));
        slabs_.back().level = -20 * Below(3);
      }
      if (i % 4 < 3 && Below(3) == 0) walls_.push_back(WallUnder(x, y, x + 1200));
    }
  }
  void Place(const FrameProject& project, const Movement& move, int storey = 2) const {
    const auto all = [&](const PlacementFile& file, int storey, const auto& members) {
      project.Clear(file, storey);
      for (const auto& member : move.All(members)) project.Place(file, storey, member);
    };
    all(kColumnFile, storey, columns_);
    all(kColumnFile, storey + 1, above_);
    all(kBeamFile, storey, beams_);
    all(kSlabFile, storey, slabs_);
    all(kWallFile, storey, walls_);
  }

 private:
  int Below(int n) { return static_cast<int>(random_() % static_cast<unsigned>(n)); }
  void AddBeam(int x1, int y1, int x2, int y2) {
    BeamPlacementRecord beam = GirderBetween(x1, y1, x2, y2);
    beam.sectionWord = (Below(3) != 0 ? 5 : 6) * 256 + 1 + Below(5);
    beam.level = -10 * Below(3);
    beam.haunchStart = 20 * Below(8);
    beam.haunchEnd = 20 * Below(8);
    beam.turned = static_cast<unsigned char>(2 * Below(2));
    beam.side1Formwork = static_cast<std::uint16_t>(1 + Below(2));
    beam.topBarLengthAtStart = static_cast<std::uint16_t>(Below(4) == 0 ? 1800 : 0);
    beam.jointCode = static_cast<std::uint16_t>(Below(6));
    beams_.push_back(beam);
  }
  std::mt19937 random_;
  std::vector<ColumnPlacementRecord> columns_, above_;
  std::vector<BeamPlacementRecord> beams_;
  std::vector<SlabPlacementRecord> slabs_;
  std::vector<WallPlacementRecord> walls_;
};

BeamSectionRecord SectionOfArrangement(int arrangement) {  // with other bars and sizes in each position
  BeamSectionRecord section = GirderSection();
  section.name.set(Format("G%d", arrangement));
  section.arrangement = static_cast<BeamArrangement>(arrangement);
  for (int i = 0; i < 3; ++i) {
    section.width[i] = 400 + 50 * (i == 1 ? 0 : i);
    section.depth[i] = 700 + 50 * i % 100;
    section.mainBars[0][0][i] = Bars(4 + i, 22);
    section.mainBars[0][2][i] = Bars(5 - i, 22);
    section.mainBars[1][0][i] = Bars(2 * i, 19);
    section.stirrups[0][i] = Bars(1, 10);
    section.stirrupPiece[0][i].length = 2200;
    section.stirrupPitch[0][i] = 100 + 50 * i;
    section.webBars[i] = Bars(2, 10);
    section.ties[i] = 110;
    section.tiePitch[i] = 1000;
  }
  return section;
}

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

TEST_F(BeamTest, ConcreteFollowsTheSectionAlongTheBeam) {
  const struct {
    const char* what;
    BeamSectionRecord section;
    int columns, haunch;
    Rows rows, formulas;
    int alongTheSlope = 0;
  } cases[] = {
      {"wider at its root",
       WithoutBars(4, {300, 400}, {600, 600}),
       1,
       0,
       {"G1|1,2,0,0,0=2.52|1,2,0,0=18.60|"},
       {" 2.52=6.000x(0.300+0.400)x0.600/2x2"}},
      {"wider and deeper",
       WithoutBars(4, {300, 400}, {500, 600}),
       1,
       0,
       {"G1|1,2,0,0,0=2.32|1,2,0,0=17.40|"},
       {" 2.32=6.000x{(2x0.300+0.400)x0.500+(0.300+2x0.400", "     )x0.600}/6x2"}},
      {"deeper ends",
       WithoutBars(2, {400, 400}, {800, 600}),
       2,
       1000,
       {"G1|1,2,400,600,6000=2.88|1,2,0,0=19.20|", "  ﾊﾝﾁ|1,2,0,0,0=0.16|1,2,0,0=0.80|"},
       {" 0.16=2x(0.800-0.600)x0.400x1.000/2x2"}},
      {"larger ends",
       WithoutBars(2, {500, 400}, {800, 600}),
       2,
       1000,
       {"G1|1,2,400,600,6000=2.88|1,2,0,0=19.20|", "  ﾊﾝﾁ|1,2,0,0,0=0.12|1,2,0,0=0.80|", "|1,2,0,0,0=0.19|1,2,0,0=0.20|"},
       {" 0.12=2x(0.500-0.400)x0.600x1.000/2x2", " 0.19=2x1.000x0.200x(0.400+2x0.500)/6x2"}},
      {"their faces measured along the slope: 1010 at the sides, 1040 below",
       WithoutBars(2, {700, 400}, {900, 600}),
       2,
       1000,
       {"G1|1,2,400,600,6000=2.88|1,2,0,0=19.31|", "  ﾊﾝﾁ|1,2,0,0,0=0.36|1,2,0,0=1.21|", "|1,2,0,0,0=0.36|1,2,0,0=0.62|"},
       {" 0.36=2x(0.700-0.400)x0.600x1.000/2x2", " 0.36=2x1.000x0.300x(0.400+2x0.700)/6x2"},
       1},
      {"one larger end",
       WithoutBars(5, {400, 400, 500}, {600, 600, 600}),
       2,
       1000,
       {"G1|1,2,400,600,6000=2.88|1,2,0,0=19.20|", "  ﾊﾝﾁ|1,2,0,0,0=0.06|1,2,0,0=0.10|"},
       {" 0.06=(0.500-0.400)x0.600x1.000/2x2"}},
  };
  project.Register(kColumnSections, ColumnSection());
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Register(kGirderSections, c.section);
    project.Spec([&](EstimationSpec& spec) { spec.haunchElongation = c.alongTheSlope; });
    project.Clear(kColumnFile, 2);
    project.Clear(kBeamFile, 2);
    for (const int y : {0, 1200}) {
      for (int i = 0; i < c.columns; ++i) project.Place(kColumnFile, 2, ColumnAt(1320 * (1 - i), y));
      BeamPlacementRecord beam = GirderBetween(0, y, 1320, y);
      beam.haunchStart = beam.haunchEnd = c.haunch / 5;
      project.Place(kBeamFile, 2, beam);
    }
    Run(true);
    EXPECT_EQ(project.Rows(), c.rows);
    EXPECT_EQ(project.Formulas(0), c.formulas);
  }
}

TEST_F(BeamTest, EachFaceHasItsKindOfFormwork) {
  struct Face {
    int side, soffit, width;
  };
  const struct {
    const char* what;
    Face left, right;
    int adjust, ends;
    Rows rows;
    std::optional<int> wallAt = {};  // its middle, from that of the beam
  } cases[] = {
      {"one kind", {1, 1, 0}, {1, 1, 0}, 0, 0, {"1,1,0,0=10.80|"}},
      {"the soffit in another kind", {1, 3, 0}, {1, 3, 0}, 0, 0, {"1,1,1600,5400=8.64|", "3,1,400,5400=2.16|"}},
      {"in two kinds", {1, 3, 0}, {1, 5, 0}, 0, 0, {"1,1,1600,5400=8.64|", "3,1,200,5400=1.08|", "5,1,200,5400=1.08|"}},
      {"a wall that is flush with the right side leaves nothing of that part",
       {1, 3, 0},
       {1, 5, 0},
       0,
       0,
       {"1,1,1600,5400=8.64|", "3,1,310,5400=1.67|", "5,1,90,5400=0.49|", "3,-1,90,5400=-0.49|", "5,-1,90,5400=-0.49|"},
       -22},
      {"two sides with their parts of the soffit", {2, 2, 0}, {1, 1, 0}, 0, 0, {"1,1,0,0=5.40|", "2,1,0,0=5.40|"}},
      {"without a soffit", {1, 0, 0}, {2, 0, 0}, 0, 0, {"1,1,800,5400=4.32|", "2,1,800,5400=4.32|"}},
      {"a strip less", {1, 1, 0}, {1, 1, 0}, -100, 0, {"1,1,0,0=10.80|", "1,-1,100,5400=-0.54|"}},
      {"both end faces", {1, 1, 0}, {1, 1, 0}, 0, 1, {"1,1,0,0=10.80|", "1,2,400,800=0.64|"}},
  };
  project.Register(kGirderSections, WithoutBars(1, {400}, {800}));
  project.Register(kSectionFiles[7], WallSection());
  PlaceColumns();
  const int record = project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
    const auto word = [](int value) { return static_cast<std::uint16_t>(value); };
    beam.side1Formwork = word(c.left.side), beam.soffit1Formwork = word(c.left.soffit), beam.soffit1Width = word(c.left.width);
    beam.side2Formwork = word(c.right.side), beam.soffit2Formwork = word(c.right.soffit), beam.soffit2Width = word(c.right.width);
    beam.adjustFormwork = c.adjust != 0;
    beam.adjustWidth = static_cast<std::int16_t>(c.adjust);
    beam.endFormwork = static_cast<signed char>(c.ends), beam.endFormworkAtBoth = 1;
    project.Clear(kWallFile, 2);
    if (c.wallAt) project.Place(kWallFile, 2, WallUnder(0, *c.wallAt, 1200));
    project.Put("U-G.DAT", record, beam);
    Run();
    Rows rows;
    for (const std::string& row : project.Rows()) rows.push_back(row.substr(row.find('|', row.find('|') + 1) + 1));
    EXPECT_EQ(rows, c.rows);
  }
}

TEST_F(BeamTest, ACurvedBeamShowsHowLongItIs) {
  project.Register(kGirderSections, WithoutBars(1, {400}, {800}));
  PlaceColumns();
  BeamPlacementRecord arc = GirderBetween(0, 0, 1200, 0);
  const int circle[] = {600, -800, 53, 127};
  std::copy_n(circle, 4, arc.outline);
  arc.alignment = kCentred, arc.shape = MemberShape::Arc;
  arc.haunchStart = 1000;  // radius and rise
  arc.haunchEnd = 200;
  arc.arcExtension[0] = 50;
  project.Place(kBeamFile, 2, arc);
  Run(true);
  EXPECT_EQ(project.Rows(), (Rows{"G1|1,1,400,800,6485=2.08|1,1,0,0=12.97|"}));
  EXPECT_EQ(project.Formulas(0), (Rows{"L 6.485=2x3.1416x5.000x73.74ﾟ/360ﾟ+0.050", "     ! 5.000=(1.000^+6.000^/4)/(2x1.000)",
                                       "     ! 73.74ﾟ=180ﾟ-2xarcsin{(5.000-1.000)/5.000}"}));
  EXPECT_TRUE(project.Text("conc_a.csv").starts_with("2,1F,2,梁,  1,G1,0.400*0.800*6.485,L 6.485=2"));
  EXPECT_EQ(project.Get<TakeoffPositionRecord>("D-TRN.DAT").memberKindCode, 506);
}

TEST_F(BeamTest, ASlabCoversTheSideAtWhichItLies) {
  BeamPlacementRecord straight = GirderBetween(0, 0, 1200, 0);
  straight.side2Formwork = 2;
  BeamPlacementRecord sloping = straight, arc = straight;
  sloping.extensionRate = arc.extensionRate = 11000;
  const int circle[] = {600, -800, 53, 127}, chord[] = {0, 0, 1200, 0};
  std::copy_n(circle, 4, arc.outline);
  arc.alignment = kCentred, arc.shape = MemberShape::Arc;
  SlabPlacementRecord segment = SlabBetween(0, 0, 1200, 1200);
  std::copy_n(chord, 4, segment.reference);
  segment.shape = MemberShape::Arc;
  arc.haunchStart = segment.arcRadius = 1000;
  arc.haunchEnd = segment.arcRise = 200;
  const struct {
    const char* what;
    BeamPlacementRecord beam;
    SlabPlacementRecord slab;
    const char* joint;
  } cases[] = {
      {"above it on the plan", straight, SlabBetween(0, 0, 1200, 1200), "S1||1,-1,5400,150=-0.81|"},
      {"below it", straight, SlabBetween(0, -1200, 1200, 0), "S1||2,-1,5400,150=-0.81|"},
      {"a sloping beam is longer", sloping, SlabBetween(0, 0, 1200, 1200), "S1||1,-1,5940,150=-0.89|"},
      {"a sloping arc too, but only once", arc, segment, "S1||1,-1,7079,150=-1.06|"},
  };
  PlaceSmallBuilding(project);
  project.Register(kGirderSections, WithoutBars(1, {400}, {800}));
  for (const auto& c : cases) {
    for (const PlacementFile* file : {&kBeamFile, &kSlabFile, &kWallFile}) project.Clear(*file, 2);
    project.Place(kBeamFile, 2, c.beam);
    project.Place(kSlabFile, 2, c.slab);
    Run();
    EXPECT_EQ(project.Rows().back(), c.joint) << c.what;
  }
}

TEST_F(BeamTest, WhereTwoBeamsMeetTheWiderOneCarriesAThird) {
  BeamSectionRecord wider = GirderSection();
  wider.width[0] = 500;
  project.Register(kGirderSections, wider, 2);
  for (const int kind : {4, 5}) project.Register(kSectionFiles[kind], GirderSection());
  project.Register(kColumnSections, ColumnSection());
  project.Place(kColumnFile, 2, ColumnAt(1200, 1200));
  project.Spec([](EstimationSpec& spec) { spec.beam.type[BeamRules::kTop] = rule::kFromThreeQuarters; });
  BeamPlacementRecord below = GirderBetween(0, 0, 0, 1200), above = GirderBetween(0, 1200, 0, 2400),
                      third = GirderBetween(0, 1200, 1200, 1200);
  below.outline[3] = above.outline[1] = 1200;
  above.sectionWord = above.sectionWord + 1;
  third.sectionWord = 6 * 256 + 1;
  std::vector<Rows> found;
  for (const auto& line : {std::array{below, above}, {above, below}}) {
    project.Clear(kBeamFile, 2);
    for (const auto& beam : line) project.Place(kBeamFile, 2, beam);
    project.Place(kBeamFile, 2, third);
    Run();
    found.push_back(project.Rows());
  }
  EXPECT_EQ(found[0], found[1]);
}

TEST_F(BeamTest, AnEnteredAnchorageOfNothingSetsABeamApart) {
  BeamSectionRecord section = WithoutBars(1, {400}, {800});
  section.webBars[0] = Bars(2, 10);
  PlaceSmallBuilding(project);
  project.Register(kGirderSections, section);
  project.Spec([](EstimationSpec& spec) {
    spec.girder.anchorage[GirderRules::kWeb] = Millimetres(300);
    spec.girder.lap[rule::kWebBars] = Millimetres(350);
  });
  for (const PlacementFile* file : {&kBeamFile, &kSlabFile, &kWallFile}) project.Clear(*file, 2);
  BeamPlacementRecord entered = GirderBetween(0, 1200, 1200, 1200);
  entered.webBarAnchorageEntered = 1;
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  project.Place(kBeamFile, 2, entered);
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|1:1*2*(5400+300+300+350)=12.70 4/1 w0",
                                  "G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|1:1*2*(5400+0+0+0)=10.80 4/1 w0"}));
}

TEST_F(BeamTest, PrecastBeamsKeepTheirBarsWithinThemselves) {  // two in a row, between columns
  const struct {
    const SectionFile& sections;
    int family;
    const char *top, *bottom;
  } cases[] = {{kGirderSections, 5, "(5400+250+250+0)=47.20 1/4", "(5400+150+150+0)=45.60 2/4"},  // as below columns without a width
               {kSectionFiles[5], 6, "(5400+200+200+0)=46.40 1/4", "(5400+100+100+0)=44.80 2/4"}};
  project.Spec([](EstimationSpec& spec) {
    spec.girder.type[GirderRules::kTop] = rule::kFromThreeQuarters;
    spec.girder.anchorage[GirderRules::kTop] = Millimetres(250), spec.girder.anchorage[GirderRules::kBottom] = Millimetres(150);
    spec.beam.anchorage[BeamRules::kTop] = Millimetres(200), spec.beam.anchorage[BeamRules::kBottom] = Millimetres(100);
  });
  BeamSectionRecord section = GirderSection();
  section.stirrups[0][0] = {};
  section.precast = 1;
  PlaceColumns();
  project.Place(kColumnFile, 2, ColumnAt(2400, 0));
  for (const auto& c : cases) {
    project.Register(c.sections, section);
    project.Clear(kBeamFile, 2);
    for (const int x : {0, 1200}) {
      BeamPlacementRecord beam = GirderBetween(x, 0, x + 1200, 0);
      beam.sectionWord = c.family * 256 + 1;
      project.Place(kBeamFile, 2, beam);
    }
    Run();
    EXPECT_EQ(project.Rows(),
              (Rows{Format("G1|1,2,400,800,5400=3.46|1,2,0,0=21.60|5:2*4*%s w0", c.top), Format("|||5:2*4*%s w0", c.bottom)}));
  }
}

TEST_F(BeamTest, AFoundationBeamEndsAtTheThickerColumnsAndHasItsOwnRulesOnFootings) {
  BeamSectionRecord section = WithoutBars(1, {400}, {800});
  section.mainBars[0][0][0] = Bars(4, 22);
  project.Register(kSectionFiles[2], section);
  project.Register(kSectionFiles[0], PadSection());
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.columnThickening = 10; });
  project.Spec([](EstimationSpec& spec) {
    using Rules = FoundationBeamRules;
    spec.foundationBeam.anchorage[Rules::kOffGround][Rules::kTopEnding] = Millimetres(500);
    spec.foundationBeam.anchorage[Rules::kOnGround][Rules::kTopEnding] = Millimetres(700);
  });
  PlaceColumns(1);
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.sectionWord = 3 * 256 + 1;
  beam.level = 40;  // its underside is that of the footings
  project.Place(kBeamFile, 1, beam);
  Run();
  EXPECT_EQ(project.Rows(), Rows{"G1|1,1,400,800,5380=1.72|1,1,0,0=10.76|5:1*4*(5400+500+500+0)=25.60 1/4 w0"});
  for (const int x : {0, 1200}) project.Place(kIsolatedFootingFile, 1, PadAt(x, 0));
  Run();
  EXPECT_EQ(project.Rows().at(0), "G1|1,1,400,800,5380=1.72|1,1,0,0=10.76|5:1*4*(5400+700+700+0)=27.20 1/4 w0");
}

TEST_F(BeamTest, ADiagonalBeamIsTakenOffAsAStraightOne) {
  const auto diagonal = [](int family, int x1, int y1, int x2, int y2, int trim) {
    BeamPlacementRecord beam = GirderBetween(x1, y1, x1 + 1200, y1);
    const int axis[] = {x1, y1, x2, y2}, outline[] = {40, 0, trim, trim};
    std::copy_n(axis, 4, beam.axis);
    std::copy_n(outline, 4, beam.outline);
    beam.sectionWord = family * 256 + 1;
    return beam;
  };
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  project.Register(kSectionFiles[2], WithoutBars(1, {400}, {800}));
  project.Register(kSectionFiles[0], PadSection());
  SlabSectionRecord slab = {};
  slab.name.set("S1");
  slab.thickness = 150;
  project.Register(kSectionFiles[6], slab);
  for (const int storey : {1, 2}) {
    project.Place(kColumnFile, storey, ColumnAt(0, 0));
    project.Place(kColumnFile, storey, ColumnAt(720, 960));
  }
  project.Place(kBeamFile, 2, diagonal(5, 0, 0, 720, 960, 60));
  SlabPlacementRecord triangle = {};
  triangle.section = 1;
  triangle.shape = MemberShape::Triangle;
  const int corners[] = {0, 0, 720, 960, 0, 960};
  std::copy_n(corners, 4, triangle.reference);
  std::copy_n(corners + 4, 2, triangle.outline);
  project.Place(kSlabFile, 2, triangle);
  BeamPlacementRecord foundation = diagonal(3, 0, 0, 720, 960, 60);
  foundation.level = 40;  // 600 mm within the footings
  project.Place(kBeamFile, 1, foundation);
  for (const auto& [x, y] : {std::pair{0, 0}, {720, 960}}) project.Place(kIsolatedFootingFile, 1, PadAt(x, y));
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|", "[補強]|||", "F1|1,-2,400,600,450=-0.22|1,-4,600,450=-1.08|",
                                  "G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|5:1*4*(5400+750+750+0)=27.60 1/4 w0",
                                  "S1||1,-1,5400,150=-0.81|5:1*4*(5400+750+750+0)=27.60 2/4 w0", "|||1:1*28*(2200+0+0+0)=61.60 3/32 w0"}));
  EXPECT_EQ(project.Get<TakeoffPositionRecord>("D-TRN.DAT").memberKindCode, 502);
}

TEST_F(BeamTest, BeamsAndWallsCoverTheFacesOfOthers) {
  PlaceSmallBuilding(project);
  project.Clear(kSlabFile, 2);
  project.Clear(kWallFile, 2);
  BeamSectionRecord section = WithoutBars(1, {300}, {500});
  section.name.set("B1");
  project.Register(kSectionFiles[5], section);
  BeamPlacementRecord small = GirderBetween(600, 0, 600, 1200);
  small.sectionWord = 6 * 256 + 1;
  const int outline[] = {570, 40, 630, 1160};
  std::copy_n(outline, 4, small.outline);
  project.Place(kBeamFile, 2, small);
  WallPlacementRecord wall = WallUnder(0, 0, 1200);
  wall.opening[1][0][0] = 900;  // a door up to the girder, and a window
  wall.opening[2][0][0] = 2700;
  wall.opening[1][1][0] = 1000;
  wall.opening[2][1][0] = 1000;
  project.Place(kWallFile, 2, wall);
  const auto deductions = [&] {
    Run();
    Rows rows;
    for (const std::string& row : project.Rows()) {
      const std::size_t at = row.find(",-");
      if (at != std::string::npos) rows.push_back(row.substr(0, row.find('|')) + " " + row.substr(at - 1, row.rfind('|') - at + 1));
    }
    return rows;
  };
  EXPECT_EQ(deductions(), (Rows{"B1 1,-2,300,500=-0.30", "W1 1,-1,180,4500=-0.81"}));
  project.Spec([](EstimationSpec& spec) { spec.jointDeductionLimit[1] = 1; });
  EXPECT_EQ(deductions(), (Rows{"W1 1,-1,180,4500=-0.81"}));
}

TEST_F(BeamTest, FoundationBeamsJoinTheirFootings) {
  enum Footing { kPadsAtItsEnds, kPadInTheSpan, kStrip };
  const struct {
    const char* what;
    int top;  // of the beam, whose underside lies 800 mm lower
    Rows rows;
    int slope = 100;
    Footing on = kPadsAtItsEnds;
  } cases[] = {
      {"the footing lies lower",
       260,
       {"[補強]|||", "F1|1,2,0,0,0=0.25|1,4,0,0=1.26|3:2*3*(1000+2000+1400+0)=26.40 36/24 w0",
        "||1,2,500,400=0.40|2:2*8*(500+300+300+0)=17.60 33/21 w0", "|||1:2*5*(700+350+0+0)=10.50 34/64 w0"}},
      {"a little lower", 190, {"[補強]|||", "F1|1,2,0,0,0=0.06|1,4,0,0=0.28|2:2*2*(150+500+700+0)=5.40 36/24 w0", "||1,2,150,400=0.12|"}},
      {"too low to be joined", 400, {}},
      {"the beam runs through it", 100, {"[補強]|||", "F1|1,-2,0,0,0=-0.20|1,-4,0,0=-0.98|"}},
      {"it reaches out below it", 0, {"[補強]|||", "F1|1,-2,400,600,700=-0.34|1,-4,600,700=-1.68|"}, 0},
      {"it lies on the base", 160, {"[補強]|||", "F1|1,-2,0,0,0=-0.08|1,-4,0,0=-0.42|"}, 300},
      {"its underside lies within the slope",
       170,
       {"[補強]|||", "F1|1,-2,0,0,0=-0.01|1,-4,0,0=-0.04|2:2*2*(50+500+700+0)=5.00 36/24 w0", "|1,2,0,0,0=0.01|1,4,0,0=0.04|",
        "||1,2,50,400=0.04|"}},
      {"a footing within the span is filled up all round, to the middle of its slope",
       260,
       {"[補強]|||", "F1|1,1,400,450,2000=0.36|1,1,450,4800=2.16|2:1*20*(450+300+300+0)=21.00 33/21 w0",
        "|||1:1*4*(2000+0+0+0)=8.00 34/64 w0"},
       100,
       kPadInTheSpan},
      {"it reaches 300 mm into a continuous footing", -40, {"[補強]|||", "J1|1,-1,400,300,5400=-0.65|1,-2,300,5400=-3.24|"}, 0, kStrip},
      {"it reaches out below a continuous footing", -100, {"[補強]|||", "J1|1,-1,400,500,5400=-1.08|1,-2,500,5400=-5.40|"}, 0, kStrip},
      {"only into its haunch",
       10,
       {"[補強]|||", "J1|1,-1,400,50,5400=-0.11|1,-2,50,5400=-0.54|2:1*2*(150+500+400+0)=2.10 36/24 w0"},
       0,
       kStrip},
  };
  project.Spec([](EstimationSpec& spec) {
    const auto low = JointRules::kLowStep, high = JointRules::kHighStep;
    JointRules& rules = spec.joint;
    rules.middleBound = 200, rules.upperBound = 600;
    rules.endBars[low] = 2, rules.endDiameter[low] = 13;
    rules.endBars[high] = 3, rules.endDiameter[high] = 16, rules.endType[high] = JointRules::kRoundBeam;
    rules.inBeam[low] = Millimetres(500);
    rules.inFooting[low] = rules.inFooting[high] = Millimetres(400);
    rules.addedInFooting[low] = rules.addedInFooting[high] = Millimetres(100);
    rules.upright.count[high] = 2, rules.upright.diameter[high] = 13, rules.upright.pitch[high] = 200;
    rules.upright.anchorage[high] = Millimetres(300);
    rules.level.count[high] = 1, rules.level.diameter[high] = 10, rules.level.pitch[high] = 150;
    rules.level.anchorage[high] = Millimetres(350);
  });
  IsolatedFootingSectionRecord footing = PadSection();
  project.Register(kSectionFiles[2], WithoutBars(1, {400}, {800}));
  ContinuousFootingSectionRecord strip = StripSection();
  strip.stemHeight = 0;  // its haunch lies between 900 and 700 mm down
  project.Register(kSectionFiles[1], strip);
  PlaceColumns(1);
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.sectionWord = 3 * 256 + 1;
  const int record = project.Place(kBeamFile, 1, beam);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    footing.slopeHeight = c.slope;
    project.Register(kSectionFiles[0], footing);
    for (const PlacementFile* file : {&kIsolatedFootingFile, &kContinuousFootingFile}) project.Clear(*file, 1);
    if (c.on == kPadsAtItsEnds)
      for (const int x : {0, 1200}) project.Place(kIsolatedFootingFile, 1, PadAt(x, 0));
    if (c.on == kPadInTheSpan) project.Place(kIsolatedFootingFile, 1, PadAt(600, 0));
    if (c.on == kStrip) project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0));
    beam.level = c.top;
    project.Put("U-G.DAT", record, beam);
    Run();
    Rows rows = project.Rows();
    rows.erase(rows.begin());
    EXPECT_EQ(rows, c.rows);
  }
}

TEST_F(BeamTest, SlabsThatLieOnFootingsCoverLessOfABeam) {
  PlaceSmallBuilding(project);
  project.Register(kSectionFiles[2], WithoutBars(1, {400}, {800}));
  PlaceColumns(1);
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.sectionWord = 3 * 256 + 1;
  beam.level = 60;
  project.Place(kBeamFile, 1, beam);
  SlabPlacementRecord slab = SlabBetween(0, 0, 1200, 1200);
  const int record = project.Place(kSlabFile, 1, slab);
  for (const auto& [level, joint] : {std::pair{40, "5400"}, {0, "4000"}}) {  // 700 mm over each footing
    slab.level = level;
    project.Put("U-S.DAT", record, slab);
    Run();
    EXPECT_TRUE(project.Rows().at(1).starts_with(Format("S1||1,-1,%s,150=", joint))) << project.Rows().at(1);
  }
}

TEST_F(BeamTest, ThePostCastPartMayHaveATallyOfItsOwn) {
  BeamSectionRecord section = GirderSection();
  section.stirrups[0][0] = {};
  section.postcastMainBars[0][0][0] = Bars(2, 19);
  project.Register(kGirderSections, section);
  PlaceColumns();
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  Run();
  EXPECT_EQ(project.Rows().size(), 3u);  // with the others
  section.postcastTallyGroup = 9;
  project.Register(kGirderSections, section);
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"G1|1,1,400,800,5400=1.73|1,1,0,0=10.80|5:1*4*(5400+750+750+0)=27.60 1/4 w0",
                                  "|||5:1*4*(5400+750+750+0)=27.60 2/4 w0", "後打PC|||4:1*2*(5400+750+750+0)=13.80 1/4 w0"}));
  EXPECT_EQ(project.Lines(), "104 202, 0 0, 500 1, 0 0, 200 2, 200 3, 600 0, 300 1, 0 0, 109 202, 0 0, 500 4, 0 0, 200 5, 600 0, 300 2, ");
}

TEST_F(BeamTest, BuildoutsAreWorkedOutWithTheBeams) {
  project.Register(kGirderSections, GirderSection());
  PlaceColumns();
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.buildoutThickness[1] = 150;
  beam.slabThickness[0] = beam.slabThickness[1] = 120;
  const int built = project.Place(kBeamFile, 2, beam);
  beam.buildoutFlags.flags = 1;  // stays as it is
  const int fixed = project.Place(kBeamFile, 2, beam);
  Run();
  EXPECT_EQ(project.BuildoutLines("f-g.dat", built), "1: 0.32 0.32 19.08; 2: 0.00 0.00 36.40; ");
  EXPECT_EQ(project.BuildoutLines("f-g.dat", fixed), "");
  beam.buildoutFlags.flags = 2 + 4;  // neither bars nor formwork
  project.Put("U-G.DAT", built, beam);
  Run();
  EXPECT_EQ(project.BuildoutLines("f-g.dat", built), "1: 0.32 0.00 0.00; 2 free 0.00 0.00 0.00; ");
}

TEST_F(BeamTest, TotalsDoNotDependOnPlaceDirectionOrGroups) {
  FrameProject tall(3);
  const auto run = [&](int choice, int first = 2, int last = 2) {
    tall.StartRun({kPending});
    tall.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      options.word[kPending] = choice;
      options.word[TakeoffOptions::FirstStorey] = first;
      options.word[TakeoffOptions::LastStorey] = last;
    });
    engine::TakeoffEngineState e;
    e.folder = tall.folder;
    beams::TakeoffBeams(e);
    return tall.Totals();
  };
  PlaceSmallBuilding(tall);
  for (int arrangement = 1; arrangement <= 5; ++arrangement) {
    tall.Register(kGirderSections, SectionOfArrangement(arrangement), arrangement);
    tall.Register(kSectionFiles[5], SectionOfArrangement(arrangement), arrangement);
  }
  tall.Spec([](EstimationSpec& spec) {
    std::mt19937 random(5);
    GirderRules& girder = spec.girder;
    BeamRules& beam = spec.beam;
    CantileverRules& cantilever = spec.cantilever;
    for (const std::span<LengthSpec> rules : std::initializer_list<std::span<LengthSpec>>{girder.anchorage,
                                                                                          girder.added,
                                                                                          girder.extra[0],
                                                                                          girder.extra[1],
                                                                                          {&girder.least, 1},
                                                                                          girder.lap,
                                                                                          beam.anchorage,
                                                                                          beam.added,
                                                                                          beam.extra[0],
                                                                                          beam.extra[1],
                                                                                          beam.lap,
                                                                                          {&beam.topAtCantilever, 1},
                                                                                          cantilever.root,
                                                                                          cantilever.tip,
                                                                                          cantilever.tipAtBeam,
                                                                                          {&cantilever.web, 1},
                                                                                          cantilever.added,
                                                                                          {&cantilever.extra, 1},
                                                                                          cantilever.lap}) {
      for (LengthSpec& length : rules) length = Millimetres(10 * static_cast<int>(random() % 80));
    }
    // At haunches bars that run on beyond the end are told apart from the start
    girder.anchorage[GirderRules::kHaunchInGirder] = girder.added[GirderRules::kHaunchInGirder] = {};
    girder.passThrough[GirderRules::kTopStorey] = CodedCount{rule::kHalfAnchored, 0}.Word();
    cantilever.passThrough = CodedCount{rule::kThirdAnchored, 0}.Word();
    spec.bend.shear[BendRules::kDeeperHaunch] = BendRules::kOneMore;
    spec.bend.step[BendRules::kLevelStep] = spec.bend.step[BendRules::kSideStep] = 60;  // bars pass steps up to it
    spec.beamPlates = 127;
  });
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const RandomFrame frame(seed);
    frame.Place(tall, {"as it is"});
    const std::vector<double> totals = run(1);
    const auto expectSame = [&](const char* what, int choice) {
      const std::vector<double> others = run(choice);
      for (std::size_t i = 0; i < totals.size(); ++i)
        EXPECT_NEAR(others[i], totals[i], 0.1) << what << ", total " << i << ", seed " << seed;
    };
    expectSame("one by one", 2);
    for (const Movement& movement : kMovements) {
      frame.Place(tall, movement);
      expectSame(movement.name, 1);
    }
  }
  RandomFrame(21).Place(tall, {"below"}, 2);
  RandomFrame(22).Place(tall, {"above"}, 3);
  const std::vector<double> lower = run(1), upper = run(1, 3, 3), both = run(1, 2, 3);
  for (std::size_t i = 0; i < both.size(); ++i) EXPECT_NEAR(both[i], lower[i] + upper[i], 1e-6) << i;
  EXPECT_GT(upper[0], 10);
}

TEST_F(BeamTest, DamagedRecordsDoNoHarm) {
  PlaceSmallBuilding(project);
  project.Put(kGirderSections.name, 1, BeamSectionRecord{});  // the other storeys still have it
  Run();
  EXPECT_EQ(project.Rows(), Rows{});
  Damage damage(7);
  for (int round = 0; round < 24; ++round) {
    SCOPED_TRACE(round);
    damage.Place(project);
    Run(round % 2 == 0);
    bench.Boxes();
  }
}
