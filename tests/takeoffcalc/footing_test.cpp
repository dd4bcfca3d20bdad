#include "takeoffcalc/foundation/foundation_step.h"

#include <random>

#include "common/geometry/plan_shape.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

using Rows = std::vector<std::string>;
using namespace takeoff;

class FootingTest : public testing::Test {
 protected:
  static void Run(const FrameProject& project, bool formulas = false, int choice = 1) {
    constexpr int kPads = TakeoffOptions::KindPending, kStrips = kPads + 1;
    project.StartRun({kPads, kStrips}, formulas);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[kPads] = options.word[kStrips] = choice; });
    engine::TakeoffEngineState pads, strips;
    pads.folder = strips.folder = project.folder;
    foundation::TakeoffPadFootings(pads);
    foundation::TakeoffStripFootings(strips);
  }
  void Run(bool formulas = false, int choice = 1) { Run(project, formulas, choice); }
  // "member formwork" of the rows that other members take off
  Rows Deductions() const {
    Rows deductions;
    for (const std::string& row : project.Rows()) {
      const std::size_t from = row.find('|', row.find('|') + 1) + 1;
      if (row.find(",-", from) != std::string::npos)
        deductions.push_back(row.substr(0, row.find('|')) + " " + row.substr(from, row.rfind('|') - from));
    }
    return deductions;
  }
  platform::Bench bench;
  FrameProject project;
};

std::string BarsIn(const std::string& row) { return row.substr(row.rfind('|') + 1); }

// ---- a foundation of random members

class RandomFoundation {
 public:
  explicit RandomFoundation(unsigned seed) : random_(seed) {
    for (int i = 0; i < 12; ++i) {
      const int x = Grid(), y = Grid();
      pads_.push_back(PadAt(x, y, 1 + Below(3)));
      pads_.back().level = -20 * (4 + Below(4));
      if (Below(2)) columns_.push_back(ColumnAt(x + 10 * Below(3), y));
    }
    for (int i = 0; i < 12; ++i) {
      const int x = Grid(), y = Grid(), length = 600 * (1 + Below(3));
      const bool alongX = Below(2) != 0;
      strips_.push_back(StripBetween(x, y, alongX ? x + length : x, alongX ? y : y + length, Below(2) != 0, Below(2) != 0));
      strips_.back().section = 1 + Below(2);
      strips_.back().level = -240 - 20 * Below(3);
      beams_.push_back(GirderBetween(x, y, x + 1200, y));
      beams_.back().sectionWord = (Below(2) ? 3 : 5) * 256 + 1;
      beams_.back().level = -20 * Below(4);
    }
    for (int i = 0; i < 4; ++i) {
      const int x = Grid(), y = Grid();
      slabs_.push_back(SlabBetween(x, y, x + 1200, y + 1200));
      slabs_.back().level = -20 * Below(4);
    }
  }
  void Place(const FrameProject& project, const Movement& move, int layer = 1) const {
    const auto all = [&](const PlacementFile& file, const auto& members) {
      project.Clear(file, layer);
      for (const auto& member : move.All(members)) project.Place(file, layer, member);
    };
    all(kIsolatedFootingFile, pads_);
    all(kContinuousFootingFile, strips_);
    all(kColumnFile, columns_);
    all(kBeamFile, beams_);
    all(kSlabFile, slabs_);
  }

 private:
  int Below(int n) { return static_cast<int>(random_() % static_cast<unsigned>(n)); }
  int Grid() { return 600 * Below(5); }
  std::mt19937 random_;
  std::vector<IsolatedFootingPlacementRecord> pads_;
  std::vector<ContinuousFootingPlacementRecord> strips_;
  std::vector<ColumnPlacementRecord> columns_;
  std::vector<BeamPlacementRecord> beams_;
  std::vector<SlabPlacementRecord> slabs_;
};

void RegisterSections(const FrameProject& project) {
  IsolatedFootingSectionRecord pad = PadSection();
  project.Register(kSectionFiles[0], pad);
  pad.slopeHeight = 400;
  pad.verticalBarDiameter = 10;
  pad.verticalBarPitch = 300;
  project.Register(kSectionFiles[0], pad, 2);
  pad.shape = ColumnShape::CutCorners;
  pad.cutX[0] = pad.cutY[0] = 300;
  project.Register(kSectionFiles[0], pad, 3);
  ContinuousFootingSectionRecord strip = StripSection();
  project.Register(kSectionFiles[1], strip);
  strip.stemMainBars[0][1] = 522;
  strip.secondBarsAlong[1] = 313;
  project.Register(kSectionFiles[1], strip, 2);
  strip.haunchHeight = 0;
  strip.stemHeight = 900;
  project.Register(kSectionFiles[1], strip, 3);
  project.Register(kSectionFiles[2], GirderSection());
  project.Register(kColumnSections, ColumnSection());
  project.Register(kGirderSections, GirderSection());
  SlabSectionRecord slab = {};
  slab.name.set("S1");
  slab.thickness = 200;
  project.Register(kSectionFiles[6], slab);
}

}  // namespace

TEST_F(FootingTest, IsolatedFootingsAreTakenOffToTheLastBar) {
  PlaceSmallBuilding(project);
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"F1|1,4,2000,1500,600=7.20|1,8,2000,600=9.60|2:4*11*(1900+0+0+0)=83.60 9/39 w0",
                                  "||1,8,1500,600=7.20|2:4*14*(1400+0+0+0)=78.40 11/38 w0"}));
  EXPECT_EQ(project.Lines(), "101 101, 0 0, 500 1, 0 0, 200 2, 200 3, 600 0, 300 1, ");
  const auto sum = project.Get<TakeoffSubtotalRecord>("D-MID.DAT");
  EXPECT_DOUBLE_EQ(sum.concreteVolume, 7.20);
  EXPECT_DOUBLE_EQ(sum.formworkArea, 16.80);
  EXPECT_DOUBLE_EQ(sum.bars[1], 162.00);
  const std::string csv = project.Text("conc_a.csv"), line = "1,基礎階,4,独立基礎,  1,F1,2.000*1.500*0.600,,,,\r\n";
  EXPECT_TRUE(csv.starts_with(line)) << csv;
  EXPECT_EQ(csv.size(), 4 * line.size());
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(FootingTest, EachShapeShowsHowItsSizesCameAbout) {
  const struct {
    ColumnShape shape;
    int cutX[3], cutY[3];
    Rows rows, concrete, formwork;
  } cases[] = {
      {ColumnShape::CutCorners,
       {200, 200, 300},
       {200, 200, 100},
       {"F1|1,1,0,0,0=1.77|1,1,6682,600=4.01|1:1*64*(600+0+0+0)=38.40 5/25 w0"},
       {" 1.77=0.600x2.945", "     ! 2.945=2.000x1.500-0.100x0.300/2-2x0.200^/2"},
       {"W 6.682=2x(2.000+1.500)+0.316-0.100-0.300+2x(0.283", "     -2x0.200)"}},
      {ColumnShape::NotchedCorners,
       {200, 200, 300},
       {200, 200, 100},
       {"F1|1,1,0,0,0=1.73|1,1,7000,600=4.20|1:1*64*(600+0+0+0)=38.40 5/25 w0"},
       {" 1.73=0.600x2.890", "     ! 2.890=2.000x1.500-0.100x0.300-2x0.200^"},
       {"W 7.000=2x(2.000+1.500)"}},
      {ColumnShape::Hexagon,
       {},
       {},
       {"F1|1,1,0,0,0=4.74|1,1,10500,600=6.30|1:1*169*(600+0+0+0)=101.40 5/25 w0"},
       {" 4.74=0.600x7.902", "     ! 7.902=(2.000^+4x2.000x1.500+1.500^)x√3/4"},
       {"W 10.500=3x(2.000+1.500)"}},
      {ColumnShape::Trapezoid,
       {50, 1650},
       {},
       {"F1|1,1,0,0,0=1.89|1,1,7161,600=4.30|1:1*64*(600+0+0+0)=38.40 5/25 w0"},
       {" 1.89=0.600x3.150   ! 3.150=2.000x(1.500+1.650)/2"},
       {"W 7.161=1.500+1.650+2.001+2.010"}},  // a square as large measures 1774.8 mm: 7 spaces, no more
      {ColumnShape::NotchedCorners,
       {300},
       {},
       {"F1|1,1,2000,1500,600=1.80|1,2,2000,600=2.40|1:1*63*(600+0+0+0)=37.80 5/25 w0", "||1,2,1500,600=1.80|"},
       {},
       {}},                                       // no notch
      {ColumnShape::Circle, {}, {}, {}, {}, {}},  // is not taken off
  };
  project.Place(kIsolatedFootingFile, 1, PadAt(0, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(static_cast<int>(c.shape));
    IsolatedFootingSectionRecord section = PadSection();
    section.shape = c.shape;
    section.bars[0] = section.bars[2] = 0;
    section.verticalBarDiameter = 10;
    section.verticalBarPitch = 250;
    for (int i = 0; i < 3; ++i) section.cutX[i] = c.cutX[i], section.cutY[i] = c.cutY[i];
    project.Register(kSectionFiles[0], section);
    Run(true);
    EXPECT_EQ(project.Rows(), c.rows);
    EXPECT_EQ(project.Formulas(0), c.concrete);
    Rows formwork = project.Formulas(1);
    formwork.resize(std::min(formwork.size(), c.formwork.size()));
    EXPECT_EQ(formwork, c.formwork);
  }
}

TEST_F(FootingTest, SlopesRiseToTheColumns) {
  const struct {
    const char* what;
    int slope, topFormwork;
    std::vector<int> columns;  // their storeys
    Rows rows, formulas;
    int thickening = 0;
  } cases[] = {
      {"steep",
       300,
       0,
       {1},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(3320+0+0+0)=33.20 11/38 w0",
        "|1,1,0,0,0=0.56|1,1,0,0=3.96|1:1*121*(740+0+0+0)=89.54 5/25 w0"},
       {" 3.96=4x(0.600+2.000)x0.762/2", "  ! 0.762=√(0.700^+0.300^)  ! 0.700=(2.000-0.600)/2"}},
      {"to the column of the next storey, which is not thicker",
       300,
       0,
       {2},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(3320+0+0+0)=33.20 11/38 w0",
        "|1,1,0,0,0=0.56|1,1,0,0=3.96|1:1*121*(740+0+0+0)=89.54 5/25 w0"},
       {" 3.96=4x(0.600+2.000)x0.762/2", "  ! 0.762=√(0.700^+0.300^)  ! 0.700=(2.000-0.600)/2"},
       50},
      {"its own column counts, with its thickening",
       300,
       0,
       {1, 2},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(3340+0+0+0)=33.40 11/38 w0",
        "|1,1,0,0,0=0.59|1,1,0,0=3.87|1:1*121*(750+0+0+0)=90.75 5/25 w0"},
       {" 3.87=4x(0.700+2.000)x0.716/2", "  ! 0.716=√(0.650^+0.300^)  ! 0.650=(2.000-0.700)/2"},
       50},
      {"flat enough to do without",
       100,
       0,
       {1},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(3220+0+0+0)=32.20 11/38 w0",
        "|1,1,0,0,0=0.19||1:1*121*(650+0+0+0)=78.65 5/25 w0"},
       {}},
      {"a flat top that takes formwork",
       0,
       1,
       {1},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(1400+0+0+0)=14.00 11/38 w0",
        "||1,1,0,0=3.64|1:1*121*(600+0+0+0)=72.60 5/25 w0"},
       {" 3.64=4.000-0.360  ! 0.360=0.600^"}},
      {"nothing stands on it",
       300,
       0,
       {},
       {"F1|1,1,2000,2000,600=2.40|1,4,2000,600=4.80|2:1*10*(3280+0+0+0)=32.80 11/38 w0", "|||1:1*121*(700+0+0+0)=84.70 5/25 w0"},
       {}},
  };
  project.Register(kColumnSections, ColumnSection());
  project.Place(kIsolatedFootingFile, 1, PadAt(0, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    IsolatedFootingSectionRecord section = PadSection();
    section.sizeY = 2000;
    section.slopeHeight = c.slope;
    section.bars[0] = 0;
    section.bars[2] = 1013;
    section.verticalBarDiameter = 10;
    section.verticalBarPitch = 200;
    project.Register(kSectionFiles[0], section);
    for (const int storey : {1, 2}) project.Clear(kColumnFile, storey);
    for (const int storey : c.columns) project.Place(kColumnFile, storey, ColumnAt(0, 0));
    project.Edit<KeyPlan>("kpl.dat", [&](KeyPlan& plan) { plan.columnThickening = c.thickening; });
    project.Spec([&](EstimationSpec& spec) { spec.footingTopFormwork = c.topFormwork; });
    Run(true);
    EXPECT_EQ(project.Rows(), c.rows);
    EXPECT_EQ(project.Formulas(), c.formulas);
  }
}

TEST_F(FootingTest, BarsOfFootingsFollowTheirEnds) {
  const struct {
    const char* what;
    int bars, length, mode, end, stock;
    const char* row;
  } cases[] = {
      {"ends in millimetres, with hooks of 180 degrees", 1213, 1800, 0, 30150, 0, "2:1*12*(1800+260+300+0)=28.32 9/39 w0"},
      {"ends of ten diameters", 1213, 1800, 1, 10, 0, "2:1*12*(1800+0+260+0)=24.72 9/39 w0"},
      {"ends as anchored bars", 1213, 1800, 2, 1, 0, "2:1*12*(1800+0+780+0)=30.96 9/39 w0"},
      {"laps above six metres", 1013, 6500, 0, 0, 0, "2:1*10*(6500+0+0+460)=69.60 9/39 w0"},
      {"thick bars are welded", 1019, 7500, 0, 0, 0, "4:1*10*(7500+0+0+0)=75.00 9/39 w20"},
      {"stock lengths", 1213, 2300, 0, 0, 102, "2:1*12*(2300+0+0+0)=30.00 9/39 w0"},
      {"stock lengths of larger bars", 1213, 2300, 0, 0, 103, "2:1*12*(2300+0+0+0)=27.60 9/39 w0"},
      {"no count", 13, 1800, 0, 0, 0, ""},
      {"a diameter that is not in use", 1214, 1800, 0, 0, 0, ""},
  };
  project.Place(kIsolatedFootingFile, 1, PadAt(0, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    IsolatedFootingSectionRecord section = PadSection();
    section.bars[0] = c.bars;
    section.barLength[0] = c.length;
    section.bars[2] = 0;
    section.barEnd[0].mode = static_cast<std::uint16_t>(c.mode);
    section.barEnd[0].hookAndValue = static_cast<std::uint16_t>(c.end);
    project.Register(kSectionFiles[0], section);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = c.stock; });
    Run();
    EXPECT_EQ(BarsIn(project.Rows()[0]), c.row);
  }

  IsolatedFootingSectionRecord section = PadSection();  // a bar round it has a lap rule of its own
  section.bars[0] = section.bars[2] = 0;
  section.perimeterBars = 213;
  project.Register(kSectionFiles[0], section);
  project.Spec([](EstimationSpec& spec) { spec.pad.perimeterLap = Millimetres(400); });
  Run();
  EXPECT_EQ(BarsIn(project.Rows()[0]), "2:1*2*(7000+0+0+400)=14.80 30/32 w0");
}

TEST_F(FootingTest, NeighboursCoverTheFacesOfIsolatedFootings) {
  RegisterSections(project);
  project.Place(kColumnFile, 1, ColumnAt(0, 0));
  const auto girder = [](int from, int level) {
    BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
    beam.outline[0] = from;
    beam.level = level;
    return beam;
  };
  const auto oblique = [] {  // through the footing's centre
    BeamPlacementRecord beam = GirderBetween(-600, -600, 600, -600);
    const int axis[] = {-600, -600, 600, 600}, outline[] = {40, 0, 0, 0};
    std::copy_n(axis, 4, beam.axis);
    std::copy_n(outline, 4, beam.outline);
    return beam;
  };
  BeamPlacementRecord alongY = GirderBetween(0, 0, 0, 1200);
  alongY.level = 160;
  BeamPlacementRecord foundationBeam = girder(60, 162);
  foundationBeam.sectionWord = 3 * 256 + 1;
  using Beams = std::vector<BeamPlacementRecord>;
  using Slabs = std::vector<SlabPlacementRecord>;
  const struct {
    const char* what;
    Beams beams;
    Slabs slabs;
    int topFormwork, gap, limit;
    Rows deductions;
    int section = 1;
  } cases[] = {
      {"a girder at one side", {girder(60, 0)}, {}, 0, 0, 0, {"G1 1,-1,400,600=-0.24"}},
      {"a girder that runs through", {girder(-900, 0)}, {}, 0, 0, 0, {"G1 1,-2,400,600=-0.48"}},
      {"one across", {oblique()}, {}, 0, 0, 0, {"G1 1,-2,400,600=-0.48"}},
      {"no more than the limit", {girder(-900, 0)}, {}, 0, 0, 1, {}},
      {"a girder on the top", {girder(60, 160)}, {}, 0, 0, 0, {}},
      {"a top that takes formwork", {girder(60, 160)}, {}, 1, 0, 0, {"G1 1,-1,700,400=-0.28"}},
      {"with a gap below it", {girder(60, 162)}, {}, 1, 0, 0, {}},
      {"with a low gap", {girder(60, 162)}, {}, 1, 10, 0, {}},
      {"which a foundation beam fills", {foundationBeam}, {}, 1, 10, 0, {"G1 1,-1,700,400=-0.28"}},
      {"one through the base and half the slope of 806",
       {girder(60, 40)},
       {},
       0,
       0,
       0,
       {"G1 1,-1,400,600=-0.24", " 1,-1,400,403=-0.16"},
       2},
      {"one over the other slope", {alongY}, {}, 0, 0, 0, {"G1 1,-1,400,602=-0.24"}, 2},
      {"within a slab", {}, {SlabBetween(-1000, -1000, 1000, 1000)}, 0, 0, 0, {"S1 1,-2,1500,200=-0.60", "S1 1,-2,2000,200=-0.80"}},
      {"at a corner of a slab", {}, {SlabBetween(0, 0, 1000, 1000)}, 0, 0, 0, {"S1 1,-1,1350,200=-0.27"}},
      {"at the end of a narrow slab", {}, {SlabBetween(0, -100, 1000, 100)}, 0, 0, 0, {"S1 1,-1,600,200=-0.12"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Clear(kBeamFile, 1);
    project.Clear(kSlabFile, 1);
    project.Clear(kIsolatedFootingFile, 1);
    project.Place(kIsolatedFootingFile, 1, PadAt(0, 0, c.section));
    for (const auto& beam : c.beams) project.Place(kBeamFile, 1, beam);
    for (const auto& slab : c.slabs) project.Place(kSlabFile, 1, slab);
    project.Spec([&](EstimationSpec& spec) {
      spec.footingTopFormwork = c.topFormwork;
      spec.joint.upperBound = c.gap;
      spec.jointDeductionLimit[0] = c.limit;
    });
    Run();
    EXPECT_EQ(Deductions(), c.deductions);
  }
}

TEST_F(FootingTest, AStraightPieceIsTakenOffToTheLastBar) {
  project.Register(kSectionFiles[1], StripSection());
  project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0));
  Run(true);
  EXPECT_EQ(project.Rows(), (Rows{"J1|1,1,1200,300,6800=2.45|1,2,300,6800=4.08|5:1*3*(6000+0+0+0)=18.00 1/1 w0",
                                  "|1,1,0,0,0=1.03|1,1,0,0=5.76|5:1*3*(6000+0+0+0)=18.00 2/1 w0",
                                  "|1,1,400,700,6000=1.68|1,2,700,6000=8.40|1:1*24*(2600+0+0+0)=62.40 3/32 w0",
                                  "||1,2,700,400=0.56|2:1*35*(1200+0+0+0)=42.00 9/92 w0",
                                  "||1,2,300,1200=0.72|1:1*5*(6800+0+0+350)=35.75 9/93 w0", "||1,2,0,0=0.72|"}));
  EXPECT_EQ(project.Formulas(0), (Rows{" 1.03=0.200x{(2x1.200+0.400)x6.800+(1.200+2x0.400", "     )x6.000}/6"}));
  EXPECT_EQ(project.Formulas(), (Rows{" 5.76=2x0.450x6.400  ! 0.450=√(0.200^+0.400^)", "     ! 6.400=(6.800+6.000)/2",
                                      " 0.72=(0.400+1.200)x0.450/2x2", "     ! 0.450=√(0.200^+0.400^)"}));
  const std::string csv = project.Text("conc_a.csv");
  EXPECT_TRUE(csv.starts_with("1,基礎階,5,連続基礎,  1,J1,1.200*0.300*6.800,1.03=0.200")) << csv;
  EXPECT_TRUE(csv.ends_with(",0.400*0.700*6.000,\r\n")) << csv;
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(FootingTest, AHaunchWithoutAStemRisesToItsFoundationBeam) {
  ContinuousFootingSectionRecord section = StripSection();
  section.stemHeight = section.stemWidth = 0;
  project.Register(kSectionFiles[1], section);
  project.Register(kSectionFiles[2], GirderSection());
  BeamPlacementRecord beam = GirderBetween(0, 0, 1200, 0);
  beam.sectionWord = 3 * 256 + 1;
  project.Place(kBeamFile, 1, beam);
  project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0));
  Run(true);
  EXPECT_EQ(project.Formulas(0), Rows{" 1.09=0.200x(1.200+0.400)/2x6.800"});
}

TEST_F(FootingTest, BarsOfTheBaseAndOfTheHaunch) {
  using Section = ContinuousFootingSectionRecord;
  const struct {
    const char* what;
    void (*change)(Section&);
    bool branch;  // another footing ends at its side
    Rows bars;
  } cases[] = {
      {"the bars along the branch reach across, in place of those across",
       [](Section&) {},
       true,
       {"2:1*59*(1200+0+0+0)=70.80 9/92 w0", "1:1*5*(12800+0+0+700)=67.50 9/93 w0", "2:1*30*(1200+0+0+0)=36.00 9/92 w0",
        "1:1*5*(7000+0+0+350)=36.75 9/93 w0"}},
      {"ties, and bars that follow the haunch",
       [](Section& s) {
         s.transverseBars = s.barsAlong[0] = 0;
         s.stemTies[1] = 110, s.stemTiePitch[1] = 1000;
         s.haunchBars = 1000, s.haunchPitch = 200;
       },
       false,
       {"1:1*13*(400+0+0+0)=5.20 5/37 w0", "1:1*65*(1900+0+0+0)=123.50 11/38 w0"}},
      {"bars round the base, and upright ones",
       [](Section& s) {
         s.transverseBars = s.barsAlong[0] = 0;
         s.perimeterCount = 2, s.perimeterDiameter = 13;
         s.verticalDiameter = 10, s.verticalPitch = 400;
       },
       false,
       {"2:1*2*(28000+0+0+0)=56.00 30/94 w0", "1:1*32*(400+0+0+0)=12.80 5/25 w0"}},
  };
  for (const auto& c : cases) {
    Section section = StripSection();
    section.stemMainBars[0][1] = section.stemMainBars[2][1] = 0;
    section.stemStirrups[0][1] = {};
    c.change(section);
    project.Register(kSectionFiles[1], section);
    project.Clear(kContinuousFootingFile, 1);
    project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 2400, 0));
    if (c.branch) project.Place(kContinuousFootingFile, 1, StripBetween(1200, 0, 1200, 1200, true));
    Run();
    Rows bars;
    for (const std::string& row : project.Rows()) {
      if (!BarsIn(row).empty()) bars.push_back(BarsIn(row));
    }
    EXPECT_EQ(bars, c.bars) << c.what;
  }
}

TEST_F(FootingTest, MainBarsRunOnIntoTheNextPiece) {
  const struct {
    const char* what;
    bool column, next;  // at the end of a piece that begins free
    int lower, mostStep, barsOfNext;
    Rows rows;
    int type = 0, leastFrom = 0;
  } cases[] = {
      {"from three quarters of a column", true, false, 0, 0, 322, {"5:1*3*(6000+100+550+0)=19.95 1/3 w0"}, rule::kFromThreeQuarters},
      {"at least that far", true, false, 0, 0, 322, {"5:1*3*(6000+100+450+0)=19.65 1/3 w0"}, 0, rule::kBeyondThreeQuarters},
      {"free ends", false, false, 0, 0, 322, {"5:1*3*(6000+100+100+0)=18.60 1/1 w0"}},
      {"a column", true, false, 0, 0, 322, {"5:1*3*(6000+100+300+0)=19.20 1/3 w0"}},
      {"an equal piece behind a crossing footing", false, true, 0, 0, 322, {"5:1*3*(5800+100+200+0)=18.30 1/1 w0"}},
      {"with fewer bars", false, true, 0, 0, 222, {"5:1*2*(5800+100+200+0)=12.20 1/1 w0", "5:1*1*(5800+100+250+0)=6.15 1/3 w0"}},
      {"with thinner bars", false, true, 0, 0, 319, {"5:1*3*(5800+100+250+0)=18.45 1/3 w0"}},
      {"a lower piece", false, true, 100, 0, 322, {"5:1*3*(5800+100+250+0)=18.45 1/3 w0"}},
      {"a little lower", false, true, 100, 100, 322, {"5:1*3*(5800+100+200+0)=18.30 1/1 w0"}},
  };
  ContinuousFootingSectionRecord section = StripSection();
  section.stemMainBars[2][1] = 0;
  section.stemStirrups[0][1] = {};
  section.transverseBars = section.barsAlong[0] = 0;
  project.Register(kSectionFiles[1], section);
  project.Register(kColumnSections, ColumnSection());
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    section.stemMainBars[0][1] = c.barsOfNext;
    project.Register(kSectionFiles[1], section, 2);
    project.Clear(kContinuousFootingFile, 1);
    project.Clear(kColumnFile, 1);
    project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0, false, c.next));
    if (c.column) project.Place(kColumnFile, 1, ColumnAt(1200, 0));
    if (c.next) {
      ContinuousFootingPlacementRecord next = StripBetween(1200, 0, 2400, 0, true), crossing = StripBetween(1200, -1200, 1200, 1200);
      next.section = crossing.section = 2;
      next.level = next.level - c.lower / 5;
      project.Place(kContinuousFootingFile, 1, next);
      project.Place(kContinuousFootingFile, 1, crossing);
    }
    project.Spec([&](EstimationSpec& spec) {
      using Rules = FoundationBeamRules;
      spec.foundationBeam.type[Rules::kOnGround][Rules::kTopEnding] = c.type;
      spec.foundationBeam.anchorage[Rules::kOnGround][Rules::kTopEnding] = Millimetres(100);
      spec.foundationBeam.anchorage[Rules::kOnGround][Rules::kTopContinuous] = Millimetres(250);
      spec.foundationBeam.leastFrom = c.leastFrom;
      spec.bend.step[BendRules::kLevelStep] = c.mostStep;
    });
    Run();
    Rows rows;
    for (const std::string& row : project.Rows()) {
      if (rows.size() < c.rows.size()) rows.push_back(BarsIn(row));
    }
    EXPECT_EQ(rows, c.rows);
  }
}

TEST_F(FootingTest, APieceEndsAtTheWiderOneOfTwoInLine) {
  ContinuousFootingSectionRecord wider = StripSection();
  project.Register(kSectionFiles[1], wider);
  wider.stemWidth = 600;
  wider.baseWidth = 1400;
  project.Register(kSectionFiles[1], wider, 2);
  ContinuousFootingPlacementRecord left = StripBetween(0, 0, 1200, 0), right = StripBetween(1200, 0, 2400, 0);
  right.section = 2;
  std::vector<Rows> found;
  for (const auto& line : {std::array{left, right}, {right, left}}) {
    project.Clear(kContinuousFootingFile, 1);
    for (const auto& footing : line) project.Place(kContinuousFootingFile, 1, footing);
    project.Place(kContinuousFootingFile, 1, StripBetween(1200, 0, 1200, 1200, true));
    Run();
    found.push_back(project.Rows());
  }
  EXPECT_EQ(found[0], found[1]);
}

TEST_F(FootingTest, MeetingFootingsShareFacesAndConcrete) {
  RegisterSections(project);
  const ContinuousFootingPlacementRecord along = StripBetween(0, 0, 2400, 0), joining = StripBetween(1200, 0, 1200, 1200, true);
  ContinuousFootingPlacementRecord lower = along, above = joining, overPad = StripBetween(0, 0, 600, 0), toColumn = overPad;
  lower.level = -300;
  ContinuousFootingPlacementRecord withoutHaunch = lower;
  withoutHaunch.section = 3;
  withoutHaunch.level = -260;
  above.baseOutline[1] = 40;  // over the base of the lower one it runs on to the stem
  overPad.baseOutline[2] = toColumn.baseOutline[2] = 400;
  toColumn.stemOutline[2] = 540;
  const auto pad = [](int section, int level = -200) {
    IsolatedFootingPlacementRecord footing = PadAt(600, 0, section);
    footing.level = level;
    return footing;
  };
  using Strips = std::vector<ContinuousFootingPlacementRecord>;
  using Pads = std::vector<IsolatedFootingPlacementRecord>;
  const struct {
    const char* what;
    Strips strips;
    Pads pads;
    Rows rows, formulas;
  } cases[] = {
      {"one that ends at a side", {along, joining}, {}, {"J1||1,-1,0,0=-1.00|"}, {" 1.00=(1.200x0.300+0.800x0.450+0.400x0.700)"}},
      {"at both sides", {along, joining, StripBetween(1200, -1200, 1200, 0, false, true)}, {}, {"J1||1,-2,0,0=-2.00|"}, {}},
      {"one over the haunch of a lower one",
       {lower, above},
       {},
       {"J1||1,-1,0,0=-0.98|", "J1|1,-1,0,0,0=-0.05|1,-1,0,0=-0.08|"},
       {" 0.98=(1.200x0.450+1.200x0.100+0.800x0.200+0.400", " 0.08=0.200x0.400/2x2"}},
      {"over the base of one without a haunch",
       {withoutHaunch, above},
       {},
       {"J1|1,-1,1200,200,400=-0.10|1,-2,200,400=-0.16|", "J1||1,-1,0,0=-0.76|"},
       {}},
      {"one over an isolated footing", {overPad}, {pad(1)}, {"F1|1,-1,400,300,1000=-0.12|1,-2,300,1000=-0.60|"}, {}},
      {"through one whose top lies halfway up the haunch",
       {along},
       {pad(1, -280)},
       {"F1|1,-1,1000,100,2000=-0.20|1,-2,220,2000=-0.88|", "F1|1,-1,1200,300,2000=-0.72|1,-2,300,2000=-1.20|"},
       {}},
      {"up its slope to the column", {toColumn}, {pad(2)}, {"F1|1,-1,0,0,0=-0.14|1,-1,0,0=-0.70|"}, {" 0.70=(0.300+0.700)x0.700/2x2"}},
  };
  project.Place(kColumnFile, 1, ColumnAt(600, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Clear(kContinuousFootingFile, 1);
    project.Clear(kIsolatedFootingFile, 1);
    for (const auto& strip : c.strips) project.Place(kContinuousFootingFile, 1, strip);
    for (const auto& footing : c.pads) project.Place(kIsolatedFootingFile, 1, footing);
    Run(true);
    Rows rows;
    bool continuous = false;  // they follow the isolated ones
    for (const std::string& row : project.Rows()) {
      continuous = continuous || row.starts_with("J1|1,1,");
      if (continuous && row.find(",-") != std::string::npos) rows.push_back(row);
    }
    EXPECT_EQ(rows, c.rows);
    const Rows formulas = project.Formulas();
    for (const std::string& text : c.formulas)
      EXPECT_NE(std::ranges::find(formulas, text), formulas.end()) << testing::PrintToString(formulas);
  }
}

TEST_F(FootingTest, SlabsCoverTheSidesOfContinuousFootings) {
  RegisterSections(project);
  const auto slab = [](int level, int from) {  // beside the stem of a footing at its upper side
    SlabPlacementRecord placed = SlabBetween(0, 0, 1200, 1200);
    placed.outline[0] = from;
    placed.level = level;
    return placed;
  };
  const struct {
    const char* what;
    SlabPlacementRecord slab;
    int kind, countsOnGround;
    Rows deductions;
  } cases[] = {
      {"at the stem", slab(0, 40), 0, 0, {"S1 1,-1,5600,200=-1.12"}},
      {"at the haunch and the base", slab(-160, 40), 0, 0, {"S1 1,-1,5600,100=-0.56", "S1 1,-1,5600,100=-0.56"}},
      {"below all", slab(-240, 40), 0, 0, {}},
      {"on the ground", slab(0, 40), 200, 0, {}},
      {"on the ground, where it counts", slab(0, 40), 200, 1, {"S1 1,-1,5600,200=-1.12"}},
      {"with a haunch", slab(0, 40), 1, 0, {"S1 1,-1,5600,300=-1.68"}},
      {"a short one", slab(0, 1158), 0, 0, {}},
  };
  project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SlabSectionRecord section = {};
    section.name.set("S1");
    section.thickness = 200;
    section.haunchDepth = c.kind == 1 ? 100 : 0;
    section.kindCode = c.kind;
    project.Register(kSectionFiles[6], section);
    project.Clear(kSlabFile, 1);
    project.Place(kSlabFile, 1, c.slab);
    project.Spec([&](EstimationSpec& spec) { spec.slabOnGroundJoint = c.countsOnGround; });
    Run();
    EXPECT_EQ(Deductions(), c.deductions);
  }
}

TEST_F(FootingTest, ObliquePiecesAreMeasuredAlongTheirAxis) {
  project.Register(kSectionFiles[1], StripSection());
  ContinuousFootingPlacementRecord oblique = StripBetween(0, 0, 1200, 0);
  const int axis[] = {0, 0, 900, 1200}, stem[] = {40, 0, 0, 0}, base[] = {120, 0, -80, -80};
  std::copy_n(axis, 4, oblique.axis);
  std::copy_n(stem, 4, oblique.stemOutline);
  std::copy_n(base, 4, oblique.baseOutline);
  project.Place(kContinuousFootingFile, 1, oblique);
  Run();
  const Rows rows = project.Rows();
  EXPECT_TRUE(rows[0].starts_with("J1|1,1,1200,300,8300=2.99|1,2,300,8300=4.98|5:1*3*(7500+0+0+0)=22.50 1/1")) << rows[0];
  EXPECT_TRUE(rows[2].starts_with("|1,1,400,700,7500=2.10|1,2,700,7500=10.50|")) << rows[2];
}

TEST_F(FootingTest, ObliquePiecesInLineHaveNoEndsBetweenThem) {  // where they meet, their axes turn by up to 5 mm
  project.Register(kSectionFiles[1], StripSection());
  for (const std::array<int, 4> axis : {std::array{0, 0, 410, 1128}, std::array{410, 1128, 822, 2255}}) {
    ContinuousFootingPlacementRecord oblique = StripBetween(0, 0, 1200, 0);
    const int stem[] = {40, 0, 0, 0}, base[] = {120, 0, 0, 0};
    std::ranges::copy(axis, oblique.axis);
    std::copy_n(stem, 4, oblique.stemOutline);
    std::copy_n(base, 4, oblique.baseOutline);
    project.Place(kContinuousFootingFile, 1, oblique);
  }
  Run();
  const Rows rows = project.Rows();
  const auto oneFreeEnd = [](const std::string& row) { return row.starts_with("||1,1,300,1200=0.36|"); };
  EXPECT_EQ(std::ranges::count_if(rows, oneFreeEnd), 2) << testing::PrintToString(rows);
}

TEST_F(FootingTest, ObliquePiecesShareTheirConcreteToo) {
  RegisterSections(project);
  ContinuousFootingPlacementRecord oblique = StripBetween(0, 0, 1200, 0);
  const int axis[] = {0, 0, 900, 1200}, stem[] = {40, 0, 0, 0}, base[] = {120, 250, 0, 0};  // the base begins beyond the footing
  std::copy_n(axis, 4, oblique.axis);
  std::copy_n(stem, 4, oblique.stemOutline);
  std::copy_n(base, 4, oblique.baseOutline);
  IsolatedFootingPlacementRecord footing = PadAt(0, 0);
  footing.level = -200;
  project.Place(kIsolatedFootingFile, 1, footing);
  project.Place(kContinuousFootingFile, 1, oblique);
  Run();
  const Rows rows = project.Rows();  // the axis leaves a footing of 2000 x 1500 after 750 / 0.8 = 938 mm; the stem stands 300 in it
  EXPECT_NE(std::ranges::find(rows, "F1|1,-1,400,300,940=-0.11|1,-2,300,940=-0.56|"), rows.end()) << testing::PrintToString(rows);
}

TEST_F(FootingTest, TotalsDoNotDependOnPlaceDirectionOrGroups) {
  RegisterSections(project);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.columnThickening = 20; });
  project.Spec([](EstimationSpec& spec) {
    spec.footingTopFormwork = 1;
    for (int row = 0; row <= FoundationBeamRules::kWeb; ++row) {  // of the stem's bars
      spec.foundationBeam.type[FoundationBeamRules::kOnGround][row] = row % 3;
      spec.foundationBeam.anchorage[FoundationBeamRules::kOnGround][row] = Millimetres(600 + 100 * row);
    }
    spec.foundationBeam.least = Millimetres(700);
    for (const auto bend : {BendRules::kColumnNarrows, BendRules::kLevelStep, BendRules::kSideStep}) spec.bend.step[bend] = 100;
  });
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const RandomFoundation foundation(seed);
    foundation.Place(project, {"as it is"});
    Run();
    const std::vector<double> totals = project.Totals();
    const auto expectSame = [&](const char* what) {
      const std::vector<double> others = project.Totals();
      for (std::size_t i = 0; i < totals.size(); ++i)
        EXPECT_NEAR(others[i], totals[i], 0.06) << what << ", total " << i << ", seed " << seed;
    };
    Run(false, 2);
    expectSame("one by one");
    for (const Movement& movement : kMovements) {
      if (movement.backwards) continue;  // of footings in one place the first one keeps its concrete
      foundation.Place(project, movement);
      Run();
      expectSame(movement.name);
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(FootingTest, ALayerAloneGivesItsPartOfTheWhole) {
  FrameProject layers(2, 2);
  RegisterSections(layers);
  for (const int layer : {1, 2}) RandomFoundation(static_cast<unsigned>(layer)).Place(layers, {"as it is"}, layer);
  const auto totals = [&](int first, int last) {
    layers.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      options.word[TakeoffOptions::FirstStorey] = first;
      options.word[TakeoffOptions::LastStorey] = last;
    });
    Run(layers);
    return layers.Totals();
  };
  const std::vector<double> whole = totals(1, 3), lower = totals(1, 1), upper = totals(2, 2);
  for (std::size_t i = 0; i < whole.size(); ++i) EXPECT_NEAR(whole[i], lower[i] + upper[i], 1e-6) << i;
  EXPECT_GT(upper[0], 10);
  EXPECT_EQ(totals(3, 3)[0], 0);  // above the foundation
}

TEST_F(FootingTest, DamagedRecordsDoNoHarm) {
  Damage damage(3);
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.columnThickening = 100; });
  for (int round = 0; round < 20; ++round) {
    SCOPED_TRACE(round);
    damage.Place(project);
    if (round % 2 == 0) RegisterSections(project);  // sound sections at damaged places
    Run(round % 3 == 0);
    bench.Boxes();
  }
}
