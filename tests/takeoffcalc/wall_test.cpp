#include "takeoffcalc/wall/wall_step.h"

#include <functional>

#include "common/records/packed_words.h"
#include "common/records/single_items.h"
#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

using Rows = std::vector<std::string>;
constexpr int kWalls = TakeoffOptions::KindPending + 7, kSingleWalls = TakeoffOptions::KindPending + 9;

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
  Rows Bars() const {  // with what stands before them, other than the name of the wall
    Rows bars;
    for (const std::string& row : project.Rows()) {
      const std::string name = row.substr(0, row.find('|')), bar = row.substr(row.rfind('|') + 1);
      if (!bar.empty() || !name.empty()) bars.push_back(name.starts_with("W1") ? bar : name + bar);
    }
    return bars;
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

namespace {

void SetOpening(WallPlacementRecord& wall, int n, const std::vector<int>& values) {  // fitting, width, height, position, sill, bars
  int attribute = 0;
  for (const int value : values) wall.opening[attribute++][n % 5][n / 5] = static_cast<std::uint16_t>(value);
}

void RegisterFittings(const FrameProject& project) {  // 1 a door, 2 a round window, 3 a door with a window, 5 with two
  project.Edit<FittingTable>("r-t.dat", [](FittingTable& fittings) {
    const struct {
      const char* name;
      int width, height, sill, shape, sealing;
    } rows[] = {{"SD1", 900, 2000, 0, 1, 0x20001}, {"AW1", 800, 0, 1000, 2, 1},  {"SD2", 1800, 2000, 0, 3, 0x10001},
                {"", 800, 1000, 0, -1, 0},         {"SD3", 3000, 2000, 0, 5, 0}, {"", 600, 900, 0, -1, 0},
                {"", 700, 1100, 0, -1, 0}};
    int i = 0;
    for (const auto& row : rows) {
      fittings.name[i].set(row.name);
      fittings.width[i] = row.width;
      fittings.height[i] = row.height;
      fittings.sill[i] = row.sill;
      fittings.shape[i] = OpeningShape{row.shape};
      fittings.sealing[i++] = row.sealing;
    }
  });
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.nextSection[8] = 8; });
}

}  // namespace

TEST_F(WallTest, OpeningsTakeOffWhatTheyCut) {  // of a wall of 5000 x 3000 that is anchored all round
  RegisterFittings(project);
  const struct {
    const char* what;
    std::vector<std::vector<int>> openings;
    Rows rows, formulas[2];
  } cases[] = {
      {"a door",
       {{1, 900, 2000, 1000, 0}},
       {"SD1|1,-1,900,2000,180=-0.32|1,-2,900,2000=-3.60|2:-1*5*(2000+400+0+500)=-14.50 31/92 w0", "|||1:-1*10*(900+0+0+0)=-9.00 32/93 w0"},
       {}},
      {"at the start of the wall",
       {{0, 900, 2000, 0, 0}},
       {" 開口|1,-1,900,2000,180=-0.32|1,-1,180,2000=-0.36|2:-1*5*(2000+400+0+500)=-14.50 31/92 w0",
        "||1,-2,900,2000=-3.60|1:-1*10*(900+400+0+0)=-13.00 32/93 w0"},
       {}},
      {"two equal windows",
       {{0, 900, 1000, 1000, 800}, {0, 900, 1000, 3000, 700}},
       {" 開口|1,-2,900,1000,180=-0.32|1,-4,900,1000=-3.60|2:-2*5*(1000+0+0+500)=-15.00 31/92 w0", "|||1:-2*5*(900+0+0+0)=-9.00 32/93 w0"},
       {}},
      {"too small, but with bars of its own",
       {{0, 500, 1000, 1000, 800, 213, 113, 299}},
       {" 開口|||2:1*2*(1000+600+600+0)=4.40 33/21 w0", "|||2:1*1*(500+450+450+0)=1.40 34/12 w0", "|||"},
       {}},
      {"round",
       {{2, 800, 0, 1000, 1000}},
       {"AW1|1,-1,0,0,0=-0.09|1,-2,0,0=-1.01|2:-1*4*(708+0+0+500)=-4.83 31/92 w0", "|||1:-1*4*(708+0+0+0)=-2.83 32/93 w0"},
       {{" 0.09=3.1416x0.400^x0.180"}, {" 1.01=3.1416x0.400^x2"}}},
      {"a door with a window beside it",
       {{3, 1800, 2000, 1000, 0}},
       {"SD2|1,-1,0,0,0=-0.47|1,-2,0,0=-5.20|2:-1*3*(2000+400+0+500)=-8.70 31/92 w0", "|||2:-1*5*(1000+0+0+500)=-7.50 31/92 w0",
        "|||1:-1*4*(1800+0+0+0)=-7.20 32/93 w0", "|||1:-1*5*(800+0+0+0)=-4.00 32/93 w0"},
       {{" 0.47=(0.800x2.000+1.000x1.000)x0.180"}, {" 5.20=(0.800x2.000+1.000x1.000)x2"}}},
      {"the other way round, with the window at the start of the wall",
       {{-3, 1800, 2000, 1800, 0}},
       {"SD2|1,-1,0,0,0=-0.47|1,-1,180,1000=-0.18|2:-1*3*(2000+400+0+500)=-8.70 31/92 w0",
        "||1,-2,0,0=-5.20|2:-1*5*(1000+0+0+500)=-7.50 31/92 w0", "|||1:-1*4*(1800+400+0+0)=-8.80 32/93 w0",
        "|||1:-1*5*(800+0+0+0)=-4.00 32/93 w0"},
       {{" 0.47=(0.800x2.000+1.000x1.000)x0.180"}, {" 5.20=(0.800x2.000+1.000x1.000)x2"}}},
      {"windows on both sides",
       {{5, 3000, 2000, 1000, 0}},
       {"SD3|1,-1,0,0,0=-0.85|1,-2,0,0=-9.42|2:-1*9*(2000+400+0+500)=-26.10 31/92 w0", "|||2:-1*4*(1100+0+0+500)=-6.40 31/92 w0",
        "|||2:-1*1*(900+0+0+500)=-1.40 31/92 w0", "|||1:-1*4*(3000+0+0+0)=-12.00 32/93 w0", "|||1:-1*5*(1700+0+0+0)=-8.50 32/93 w0"},
       {{" 0.85=(1.700x2.000+0.700x1.100+0.600x0.900)x0.180"}, {" 9.42=(1.700x2.000+0.700x1.100+0.600x0.900)x2"}}},
  };
  WallSectionRecord section = WallSection();
  section.openingVerticalExtension = 600;
  section.openingHorizontalExtension = 450;
  project.Register(kSectionFiles[7], section);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    WallPlacementRecord wall = FreeWall();
    wall.edgeJointsAndForm = 0x1249;
    int n = 0;
    for (const auto& opening : c.openings) SetOpening(wall, n++, opening);
    project.Clear(kWallFile, 2);
    project.Place(kWallFile, 2, wall);
    Run(true);
    const Rows rows = project.Rows();
    EXPECT_EQ(Rows(rows.begin() + 2, rows.end()), c.rows);
    for (const std::size_t column : {0u, 1u}) EXPECT_EQ(project.Formulas(column), c.formulas[column]);
  }
  EXPECT_EQ(bench.Boxes(), "");
}

static WallPlacementRecord::Dowel Dowel(int diameter, int mode, int spacing, int length) {
  WallPlacementRecord::Dowel dowel;
  dowel.diameter = static_cast<std::uint16_t>(diameter);
  dowel.mode = static_cast<std::uint16_t>(mode);
  dowel.spacing = static_cast<std::uint16_t>(spacing);
  dowel.length = static_cast<std::uint16_t>(length);
  return dowel;
}

TEST_F(WallTest, BarsFollowTheSectionAndTheEdges) {
  using Section = WallSectionRecord;
  using Placed = WallPlacementRecord;
  const struct {
    const char* what;
    void (*change)(Section&, Placed&);
    Rows bars;
  } cases[] = {
      {"two diameters in turn on both faces",
       [](Section& s, Placed&) {
         s.typeCode = 2;
         s.verticalBars[0] = s.verticalBars[1] = 1013;
         s.spacing[1] = 250;
         s.horizontalBars[1] = 1300;
         s.spacing[3] = 10009;
       },
       {"2:1*24*(3000+0+0+500)=84.00 31/92 w0", "1:1*23*(3000+0+0+500)=80.50 31/92 w0", "1:1*16*(5000+0+0+0)=80.00 32/93 w0",
        "2:1*9*(5000+0+0+0)=45.00 32/93 w0"}},
      {"caps at free ends",
       [](Section& s, Placed& w) { s.typeCode = 2, w.sideBarOption = 1, s.verticalBars[0] = 0; },
       {"1:1*16*(5000+0+0+0)=80.00 32/93 w0", "1:1*16*(180+350+350+0)=14.08 54/85 w0"}},
      {"bent twice at free ends",
       [](Section& s, Placed& w) { s.typeCode = 2, w.sideBarOption = 2, s.verticalBars[0] = 0; },
       {"1:1*16*(5000+0+0+0)=80.00 32/93 w0", "1:1*32*(180+0+0+0)=5.76 55/10 w0"}},
      {"bent once at free ends, and not at all at a door",
       [](Section& s, Placed& w) {
         s.typeCode = 2, w.sideBarOption = 3, s.verticalBars[0] = 0;
         s.horizontalBars[1] = 1000, s.spacing[3] = 200;
         SetOpening(w, 0, {0, 900, 2000, 1000, 0});
       },
       {"1:1*32*(5000+0+0+0)=160.00 32/93 w0", "1:1*32*(180+0+0+0)=5.76 55/10 w0", " 開口1:-1*20*(900+0+0+0)=-18.00 32/93 w0"}},
      {"other bars",
       [](Section& s, Placed&) {
         s.otherVerticalBars[0] = 1600;
         s.otherSpacing[0] = 1000;
         s.otherHorizontalBars[1] = 1613;
         s.otherSpacing[3] = 10003;
       },
       {"2:1*26*(3000+0+0+500)=91.00 31/92 w0", "1:1*16*(5000+0+0+0)=80.00 32/93 w0", "その他", "3:1*6*(3000+0+0+500)=21.00 31/92 w0",
        "3:1*2*(5000+0+0+0)=10.00 32/93 w0", "2:1*1*(5000+0+0+0)=5.00 32/93 w0"}},
      {"interrupted bars and ties",
       [](Section& s, Placed&) {
         s.cutBars[0].value = 113;
         s.cutBars[1].value = 210;
         s.cutBarLength[0] = 900;
         s.cutBarLength[1] = 1200;
         s.cutBarPitch[1] = 300;
         s.tieDiameter = 10;
         s.tiePitch = 800;
       },
       {"2:1*26*(3000+0+0+500)=91.00 31/92 w0", "1:1*16*(5000+0+0+0)=80.00 32/93 w0", "2:1*25*(900+0+0+0)=22.50 46/125 w0",
        "1:1*40*(1200+0+0+0)=48.00 46/126 w0", "1:1*40*(180+0+0+0)=7.20 5/37 w0"}},
      {"end bars, dowels and bars that run through",
       [](Section&, Placed& w) {
         w.endVerticalBars[0] = 213;
         w.endVerticalBars[1] = 116;
         w.endHorizontalBars = 213;
         w.dowel[0] = Dowel(13, 0, 400, 700);
         w.dowel[1] = Dowel(10, 1, 3, 600);
         w.thirdDowel = Dowel(16, 0, 2, 500);
         w.throughHorizontalBars = 113;
         w.throughVerticalBars.value = 216;
       },
       {"2:1*26*(3000+0+0+500)=91.00 31/92 w0", "1:1*16*(5000+0+0+0)=80.00 32/93 w0", "2:1*2*(3000+0+0+500)=7.00 36/21 w0",
        "3:1*1*(3000+0+0+500)=3.50 36/21 w0", "2:1*2*(5000+0+0+0)=10.00 37/12 w0", "2:1*14*(700+0+0+0)=9.80 56/27 w0",
        "1:1*3*(600+0+0+0)=1.80 56/27 w0", "3:1*2*(500+0+0+0)=1.00 56/27 w0", "2:1*1*(5000+0+0+0)=5.00 48/12 w0",
        "3:1*2*(3000+0+0+500)=7.00 47/21 w0"}},
      {"extra lengths",
       [](Section&, Placed& w) { w.opening[8][0][0] = 50, w.opening[8][1][0] = static_cast<std::uint16_t>(-100); },
       {"2:1*26*(3000+0+50+500)=92.30 31/92 w0", "1:1*16*(5000+0+-100+0)=78.40 32/93 w0"}},
      {"a hanging wall",
       [](Section&, Placed& w) { w.edgeJointsAndForm = 0x1002; },
       {"2:1*26*(3000+0+400+0)=88.40 31/92 w0", "1:1*16*(5000+0+0+0)=80.00 32/93 w0"}},
      {"welded bars, in a high wall",
       [](Section& s, Placed& w) { s.verticalBars[0] = 1900, w.height = 2800; },
       {"4:1*26*(14000+0+0+0)=364.00 31/92 w104", "1:1*71*(5000+0+0+0)=355.00 32/93 w0"}},
      {"a shear wall",
       [](Section& s, Placed& w) { s.typeCode = 21, w.edgeJointsAndForm = 0x1249; },
       {"2:1*26*(3000+450+450+600)=117.00 31/92 w0", "1:1*16*(5000+450+450+0)=94.40 32/93 w0"}},
      {"a diameter that is not in use, and a pitch above the length",
       [](Section& s, Placed&) { s.horizontalBars[0] = 1014, s.spacing[0] = 5001; },
       {"1:1*16*(5000+0+0+0)=80.00 32/93 w0"}},
  };
  project.Spec([](EstimationSpec& spec) {
    spec.wall.shear.upright = spec.wall.shear.level = Millimetres(450);
    spec.wall.shear.lap = Millimetres(600);
    spec.wall.cap = Millimetres(350);
  });
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    WallSectionRecord section = WallSection();
    WallPlacementRecord wall = FreeWall();
    c.change(section, wall);
    project.Register(kSectionFiles[7], section);
    project.Clear(kWallFile, 2);
    project.Place(kWallFile, 2, wall);
    Run();
    EXPECT_EQ(Bars(), c.bars);
  }
}

static WallPlacementRecord WallBetween(int x1, int y1, int x2, int y2) {  // as FreeWall, from axis to axis
  WallPlacementRecord wall = FreeWall();
  const bool alongX = y1 == y2;
  const int axis[] = {x1, y1, x2, y2},
            outline[] = {x1 - (alongX ? 0 : 18), y1 - (alongX ? 18 : 0), x2 + (alongX ? 0 : 18), y2 + (alongX ? 18 : 0)};
  std::copy_n(axis, 4, wall.axis);
  std::copy_n(outline, 4, wall.outline);
  wall.length = x2 - x1 + y2 - y1;
  return wall;
}

TEST_F(WallTest, AWallIsWhatItsWordsAndItsNeighboursMakeIt) {
  using Section = WallSectionRecord;
  using Placed = WallPlacementRecord;
  using Project = const FrameProject;
  static constexpr auto withSlab = [](Section& s, Placed& w, Project& p, int storey, int side, int limit) {
    s.verticalBars[0] = s.horizontalBars[0] = 0;
    w.formwork = 0x21000;
    w.height = 700;
    SlabPlacementRecord slab = SlabBetween(0, 0, 1000, 900);
    const int outline[] = {0, side > 0 ? 18 : -900, 1000, side > 0 ? 900 : -18};
    std::copy_n(outline, 4, slab.outline);
    slab.level = storey == 1 ? 20 : 0;
    p.Place(kSlabFile, storey, slab);
    p.Spec([&](EstimationSpec& spec) {
      spec.wallToWallJoint = limit >= 0, spec.jointDeductionLimit[EstimationSpec::kWallJoints] = std::max(limit, 0);
    });
  };
  const std::string high = "W1|1,1,5000,3500,180=3.15|1,1,5000,3500=17.50|", otherFace = "||2,1,5000,3500=17.50|";
  const struct {
    const char* what;
    void (*change)(Section&, Placed&, Project&);
    Rows rows;
  } cases[] = {
      {"blocks have no concrete",
       [](Section& s, Placed&, Project&) { s.typeCode = 11, s.thickness = 150, s.verticalBars[0] = s.horizontalBars[0] = 0; },
       {"W1||6,1,5000,3000=15.00|"}},
      {"end bars in place of main bars, no laps, a formed underside, and an opening from the floor to the top",
       [](Section&, Placed& w, Project& p) {
         w.edgeJointsAndForm = 0x1249, w.formwork = 0x11001;
         w.endVerticalBars[0] = 213, w.endBarPlaces = 1, w.verticalLapOption = 2;
         SetOpening(w, 0, {0, 900, 3000, 1000, 0});
         p.Spec([](EstimationSpec& spec) { spec.wall.endBarsInPlace = 1; });
       },
       {"W1|1,1,5000,3000,180=2.70|1,1,180,5000=0.90|2:1*24*(3000+400+400+0)=91.20 31/92 w0",
        "||1,2,5000,3000=30.00|1:1*16*(5000+400+400+0)=92.80 32/93 w0", "|||2:1*2*(3000+400+400+0)=7.60 36/21 w0",
        " 開口|1,-1,900,3000,180=-0.49|1,-1,180,900=-0.16|2:-1*5*(3000+400+400+0)=-19.00 31/92 w0",
        "||1,-2,900,3000=-5.40|1:-1*15*(900+0+0+0)=-13.50 32/93 w0"}},
      {"concrete of its own; no cap at the end that meets a column",
       [](Section& s, Placed& w, Project& p) {
         s.typeCode = 2, s.verticalBars[0] = 0;
         w.concreteKind.value = 3, w.formwork = 0x11000, w.sideBarOption = 3;
         w.axis[0] = -60;
         p.Place(kColumnFile, 2, ColumnAt(-60, 0));
       },
       {"W1|3,1,5000,3000,180=2.70|1,2,5000,3000=30.00|1:1*16*(5000+0+0+0)=80.00 32/93 w0", "|||1:1*8*(180+0+0+0)=1.44 55/10 w0"}},
      {"a slab at the upper face",
       [](Section& s, Placed& w, Project& p) { withSlab(s, w, p, 2, 1, 0); },
       {high, otherFace, "S1||1,-1,5000,150=-0.75|"}},
      {"at the lower one",
       [](Section& s, Placed& w, Project& p) { withSlab(s, w, p, 2, -1, 0); },
       {high, otherFace, "S1||2,-1,5000,150=-0.75|"}},
      {"one with corners, beside a thicker wall in the next bay that was entered later",
       [](Section& s, Placed& w, Project& p) {
         withSlab(s, w, p, 2, 1, 0);
         SlabPlacementRecord slab = {};
         slab.section = 1, slab.shape = MemberShape::Quadrilateral;
         const int first[] = {0, 0, 1000, 0}, rest[] = {1000, 900, 0, 900}, axis[] = {1000, 0, 2000, 0}, outline[] = {982, -30, 2000, 30};
         std::copy_n(first, 4, slab.reference), std::copy_n(rest, 4, slab.outline);
         p.Clear(kSlabFile, 2), p.Place(kSlabFile, 2, slab);
         p.Place(kWallFile, 2, w);
         std::copy_n(axis, 4, w.axis), std::copy_n(outline, 4, w.outline);
         w.dummy = true;
       },
       {high, otherFace, "S1||1,-1,5000,150=-0.75|"}},
      {"a raised one of the storey below",
       [](Section& s, Placed& w, Project& p) { withSlab(s, w, p, 1, 1, 0); },
       {high, otherFace, "S1||1,-1,5000,100=-0.50|"}},
      {"only joints of 1 m2 count", [](Section& s, Placed& w, Project& p) { withSlab(s, w, p, 2, 1, 1); }, {high, otherFace}},
      {"none counts", [](Section& s, Placed& w, Project& p) { withSlab(s, w, p, 2, 1, -1); }, {high, otherFace}},
      {"a low and a hanging wall that end at it are one junction",
       [](Section&, Placed& w, Project& p) {
         w.formwork = 0x11000, w.crossing.single[1] = 213;
         Placed low = WallBetween(600, 0, 600, 600);
         low.shape = MemberShape::Straight, low.dummy = true;
         Placed hanging = low;
         low.edgeJointsAndForm = 3, low.height = 200, low.topLevel = -400;
         hanging.edgeJointsAndForm = 2, hanging.height = 160;
         for (const Placed& other : {low, hanging}) p.Place(kWallFile, 2, other);
         p.Spec([](EstimationSpec& spec) { spec.wallToWallJoint = 1; });
       },
       {"W1|1,1,5000,3000,180=2.70|1,2,5000,3000=30.00|2:1*25*(3000+0+0+500)=87.50 31/92 w0", "|||2:1*2*(3000+0+0+500)=7.00 33/24 w0",
        "|||1:1*16*(5000+0+0+0)=80.00 32/93 w0", "W1||1,-1,180,800=-0.14|", "W1||1,-1,180,1000=-0.18|"}},
      {"a door takes no laps off a bearing wall that has none",
       [](Section& s, Placed& w, Project&) {
         s.bearing = 1, s.horizontalBars[0] = 0;
         w.formwork = 0, w.verticalLapOption = 2;
         SetOpening(w, 0, {0, 900, 2000, 1000, 0});
       },
       {"W1|1,1,5000,3000,180=2.70||2:1*26*(3000+0+0+0)=78.00 31/92 w0",
        " 開口|1,-1,900,2000,180=-0.32||2:-1*5*(2000+0+0+0)=-10.00 31/92 w0"}},
      {"stock lengths, of bent bars in all",
       [](Section& s, Placed& w, Project& p) {
         s.typeCode = 2, s.verticalBars[0] = 0;
         w.formwork = 0, w.sideBarOption = 2;
         p.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = 101; });
       },
       {"W1|1,1,5000,3000,180=2.70||1:1*16*(5000+0+0+0)=80.00 32/93 w0", "|||1:1*32*(180+0+0+0)=6.00 55/10 w0"}},
      {"stock lengths from a size on",
       [](Section&, Placed& w, Project& p) {
         w.edgeJointsAndForm = 0x1249, w.formwork = 0;
         p.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = 102; });
       },
       {"W1|1,1,5000,3000,180=2.70||2:1*26*(3000+400+400+500)=117.00 31/92 w0", "|||1:1*16*(5000+400+400+0)=92.80 32/93 w0"}},
  };
  PlaceSmallBuilding(project);
  for (const auto& c : cases) {
    for (const int storey : {1, 2})
      for (const PlacementFile* file : {&kColumnFile, &kBeamFile, &kSlabFile, &kWallFile}) project.Clear(*file, storey);
    project.Spec([](EstimationSpec& spec) { SetSmallSpecification(spec), spec.wallToWallJoint = 0; });
    Section section = WallSection();
    Placed wall = FreeWall();
    c.change(section, wall, project);
    project.Register(kSectionFiles[7], section);
    project.Place(kWallFile, 2, wall);
    Run();
    EXPECT_EQ(project.Rows(), c.rows) << c.what;
  }
}

TEST_F(WallTest, ABearingWallReachesIntoWhatCarriesIt) {  // with its bars at a tee, at its end, and those that run through
  enum Carrier { kNothing, kFooting, kBeam };
  const struct {
    const char* what;
    Carrier carrier;
    int edges;
    const char *bar, *shape;
  } cases[] = {
      {"a free bottom edge on a footing", kFooting, 0x1001, "2:1*2*(3000+1400+400+500)=10.60", "21"},
      {"on nothing: it would end in the air", kNothing, 0x1001, "2:1*2*(3000+0+400+500)=7.80", nullptr},
      {"anchored nowhere", kFooting, 0x0001, "2:1*2*(3000+0+0+500)=7.00", "21"},
      {"anchored in a foundation beam, beside the deeper footing of the next bay", kBeam, 0x1201, "2:1*2*(3000+1000+400+500)=9.80", "24"},
  };
  WallSectionRecord section = WallSection();
  section.bearing = 1;
  section.verticalBars[0] = section.horizontalBars[0] = 0;
  project.Register(kSectionFiles[7], section);
  project.Register(kSectionFiles[1], StripSection());
  project.Register(kSectionFiles[2], GirderSection());
  project.Spec([](EstimationSpec& spec) {
    spec.column.anchorage[ColumnRules::kFooting] = Millimetres(900), spec.column.added[ColumnRules::kFooting] = Millimetres(200);
  });
  WallPlacementRecord wall = FreeWall(), tee = WallBetween(600, 0, 600, 600);
  wall.crossing.single[1] = 213;
  wall.endVerticalBars[0] = wall.throughVerticalBars.value = 213;
  tee.shape = MemberShape::Straight, tee.dummy = true;
  BeamPlacementRecord beam = GirderBetween(-60, 0, 1060, 0);
  beam.sectionWord = 3 * 256 + 1;
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Clear(kWallFile, 2);
    for (const PlacementFile* file : {&kContinuousFootingFile, &kBeamFile}) project.Clear(*file, 1);
    if (c.carrier == kFooting) project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1000, 0));
    if (c.carrier == kBeam) {
      project.Place(kBeamFile, 1, beam);
      project.Place(kContinuousFootingFile, 1, StripBetween(1000, 0, 2000, 0));
    }
    wall.edgeJointsAndForm = c.edges;
    for (const auto& placed : {wall, tee}) project.Place(kWallFile, 2, placed);
    Run();
    Rows bars = Bars();
    std::erase(bars, "");
    const auto row = [&](const char* name, const char* otherwise) {
      return Format("%s %s/%s w0", c.bar, name, c.shape ? c.shape : otherwise);
    };
    EXPECT_EQ(bars, (Rows{row("33", "24"), row("36", "21"), row("47", "21")}));
  }
}

TEST_F(WallTest, ABearingWallLapsTheBarsOfAnotherPitchAboveIt) {
  const struct {
    const char* what;
    std::vector<int> storeys;  // of walls with another pitch
    int from, form;
    const char* bars;
  } cases[] = {
      {"above", {3}, 0, 1, "(3000+0+0+1000)=104.00"},
      {"below: that one has the lap", {1}, 0, 1, "(3000+0+0+0)=78.00"},
      {"both", {1, 3}, 0, 1, "(3000+0+0+500)=91.00"},
      {"a hanging wall above", {3}, 0, 2, "(3000+0+0+500)=91.00"},
      {"above the next bay, from the far face of the wall between them", {3}, 964, 1, "(3000+0+0+500)=91.00"},
      {"above more than half of it", {3}, 400, 1, "(3000+0+0+1000)=104.00"},
  };
  FrameProject tall(2);
  WallSectionRecord section = WallSection();
  section.bearing = 1;
  tall.Register(kSectionFiles[7], section);
  section.spacing[0] = 250;
  tall.Register(kSectionFiles[7], section, 2);
  tall.Place(kWallFile, 2, FreeWall());
  for (const auto& c : cases) {
    WallPlacementRecord other = WallBetween(c.from, 0, c.from + 1000, 0);
    other.section = 2, other.shape = MemberShape::Straight, other.dummy = true, other.edgeJointsAndForm = c.form;
    for (const int storey : {1, 3}) tall.Clear(kWallFile, storey);
    for (const int storey : c.storeys) tall.Place(kWallFile, storey, other);
    Run(tall);
    const std::string row = tall.Rows().at(0);
    EXPECT_EQ(row.substr(row.rfind('|') + 1), Format("2:1*26*%s 31/92 w0", c.bars)) << c.what;
  }
}

TEST_F(WallTest, WallsThatEndAtItHaveBarsAndFaces) {
  project.Spec([](EstimationSpec& spec) { spec.wallToWallJoint = 1; });
  WallPlacementRecord wall = WallBetween(0, 0, 1200, 0);
  wall.crossing.single[0] = 113;  // at a corner, at a tee, at a cross
  wall.crossing.single[1] = 213;
  wall.crossing.single[2] = 416;
  wall.crossing.doubled[1][0] = 210;
  wall.crossing.doubled[1][1] = 110;
  project.Place(kWallFile, 2, wall);
  const int others[][4] = {{0, 0, 0, 600}, {600, 18, 600, 600}, {900, 0, 900, 600}, {900, -600, 900, 0}, {300, -600, 300, 0}};
  for (const auto& [x1, y1, x2, y2] : others) {
    WallPlacementRecord other = WallBetween(x1, y1, x2, y2);
    other.shape = MemberShape::Straight, other.dummy = true;  // it is not taken off
    if (x1 == 300) other.section = 2;
    project.Place(kWallFile, 2, other);
  }
  const struct {
    int bearing;
    const char *upright, *level;
  } cases[] = {{0, "2:1*27*(3000+0+0+500)=94.50 31/92 w0", "1:1*16*(6000+0+0+500)=104.00 32/93 w0"},
               {1, "2:1*28*(3000+0+0+500)=98.00 31/92 w0", "1:1*14*(5820+0+0+0)=81.48 32/93 w0"}};
  for (const auto& c : cases) {
    WallSectionRecord section = WallSection();
    section.bearing = c.bearing;
    project.Register(kSectionFiles[7], section);
    section.name.set("W2");
    section.typeCode = 2;
    project.Register(kSectionFiles[7], section, 2);
    Run();
    EXPECT_EQ(project.Rows(), (Rows{std::string("W1|1,1,6000,3000,180=3.24|1,2,180,3000=1.08|") + c.upright,
                                    "||1,2,6000,3000=36.00|1:1*3*(3000+0+0+500)=10.50 33/24 w0", "|||2:1*3*(3000+0+0+500)=10.50 33/24 w0",
                                    "|||3:1*4*(3000+0+0+500)=14.00 33/24 w0", std::string("|||") + c.level, "W1||1,-1,90,3000=-0.27|",
                                    "W1||1,-3,180,3000=-1.62|", "W2||1,-1,180,3000=-0.54|"}));
  }
}

TEST_F(WallTest, FormworkOfBearingWallsIsWhatTheyShow) {
  WallSectionRecord section = WallSection();
  section.bearing = 1;
  for (const int number : {1, 2}) project.Register(kSectionFiles[7], section, number);
  const auto place = [&](WallPlacementRecord wall, int start, int end, int formwork) {  // reaching so far beyond its axis
    const std::size_t along = wall.axis[1] == wall.axis[3] ? 0 : 1;
    wall.outline[along] = wall.outline[along] - start;
    wall.outline[along + 2] = wall.outline[along + 2] + end;
    wall.length = wall.length + start + end;
    wall.formwork = formwork;
    wall.crossing.single[0] = wall.crossing.single[1] = 213;
    project.Place(kWallFile, 2, wall);
  };
  const auto rowsOf = [&](std::string_view bars) {
    return std::ranges::count_if(project.Rows(), [&](const std::string& row) { return row.ends_with(bars); });
  };
  for (const int at : {0, 1200}) {  // around 6 x 6 m: two run through, the others stand between them
    place(WallBetween(0, at, 1200, at), 18, 18, 0x11000);
    place(WallBetween(at, 0, at, 1200), -18, -18, 0x11000);
  }
  Run();
  EXPECT_NEAR(project.Totals()[1], 4 * (6.18 + 5.82) * 3, 1e-6);

  project.Clear(kWallFile, 2);
  WallPlacementRecord other = WallBetween(600, 0, 1200, 0);
  other.section = 2;
  place(WallBetween(0, 0, 600, 0), 0, 0, 0x11100);
  place(other, 0, 0, 0x11010);
  place(WallBetween(600, 0, 600, 600), -18, 0, 0x11010);  // ends between them
  Run();
  EXPECT_NEAR(project.Totals()[1], (6.00 + 5.82 + 2 * 0.18 + 2 * 2.91 + 0.18) * 3, 1e-6);
  EXPECT_EQ(rowsOf("*2*(3000+0+0+500)=7.00 33/24 w0"), 1);  // one tee has one set of bars

  project.Clear(kWallFile, 2);
  section.thickness = 200;
  project.Register(kSectionFiles[7], section, 2);
  place(WallBetween(0, 0, 600, 0), 0, 0, 0x11100);
  SetOpening(other, 0, {0, 1000, 2000, 0, 0});
  place(other, 0, 0, 0x11010);
  Run();
  EXPECT_NEAR(project.Totals()[1], (2 * 6.00 + 0.18 + 0.20 + 0.02) * 3 - (2 * 1.00 + 0.02) * 2, 1e-6) << "the thicker one shows its edge";
}

TEST_F(WallTest, ABearingWallLeavesItsBeamsOut) {
  FrameProject project(2);
  PlaceSmallBuilding(project);
  WallSectionRecord section = WallSection();
  section.bearing = 1;
  section.tieDiameter = 10;
  section.tiePitch = 1000;
  WallPlacementRecord wall = WallUnder(0, 0, 1200);
  wall.topLevel = 0;
  wall.height = 700;
  SlabPlacementRecord slab = SlabBetween(0, 0, 1200, 1200);
  const int atFace[] = {60, 18, 1140, 1160};
  std::copy_n(atFace, 4, slab.outline);
  BeamPlacementRecord raised = GirderBetween(0, 0, 1200, 0);
  raised.level = 40;
  const struct {
    const char* what;
    int storey, slabs;
    Rows rows;
    int layers = kSingleLayer;
  } cases[] = {
      {"a girder",
       2,
       0,
       {"G1|1,-1,180,800,5400=-0.78|1,-2,5400,800=-8.64|2:-1*27*(800+0+0+0)=-21.60 31/92 w0", "|||1:-1*4*(5400+0+0+0)=-21.60 32/93 w0",
        "|||1:-1*14*(180+0+0+0)=-2.52 5/37 w0"}},
      {"and a slab at one face",
       2,
       1,
       {"G1|1,-1,180,800,5400=-0.78|1,-1,5400,650=-3.51|2:-1*27*(800+0+0+0)=-21.60 31/92 w0",
        "||1,-1,5400,800=-4.32|1:-1*4*(5400+0+0+0)=-21.60 32/93 w0", "|||1:-1*14*(180+0+0+0)=-2.52 5/37 w0", "S1||1,-1,5400,150=-0.81|"}},
      {"the girder below, which is raised",
       3,
       0,
       {"G1|1,-1,180,200,5400=-0.19|1,-2,5400,200=-2.16|2:-1*27*(200+0+0+0)=-5.40 31/92 w0", "|||1:-1*1*(5400+0+0+0)=-5.40 32/93 w0",
        "|||1:-1*14*(180+0+0+0)=-2.52 5/37 w0"}},
      {"a girder in a thick wall",
       2,
       0,
       {"G1|1,-1,180,800,5400=-0.78|1,-2,5400,800=-8.64|2:-1*27*(800+0+0+0)=-21.60 31/92 w0", "|||1:-1*4*(5400+0+0+0)=-21.60 32/93 w0",
        "|||1:-1*14*(180+0+0+0)=-2.52 5/37 w0"},
       kThickWall},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    section.typeCode = c.layers;
    project.Register(kSectionFiles[7], section);
    for (const int storey : {2, 3})
      for (const PlacementFile* members : {&kWallFile, &kSlabFile, &kBeamFile}) project.Clear(*members, storey);
    project.Place(kWallFile, c.storey, wall);
    project.Place(kBeamFile, 2, c.storey == 2 ? GirderBetween(0, 0, 1200, 0) : raised);
    if (c.slabs != 0) project.Place(kSlabFile, 2, slab);
    Run(project);
    const Rows rows = project.Rows();
    EXPECT_EQ(Rows(rows.begin() + 3, rows.end()), c.rows);
  }
}

TEST_F(WallTest, SlitsAndSealingAreAddedUpByStorey) {
  RegisterFittings(project);
  project.Spec([](EstimationSpec& spec) {
    spec.wall.slitBars[WallRules::kBelowWall] = TieBarSpec{10, 400, 700}.Word();
    spec.wall.slitBars[WallRules::kBesideWall] = TieBarSpec{13, 500, 600}.Word();
  });
  WallPlacementRecord wall = FreeWall();
  SetOpening(wall, 0, {1, 900, 2000, 1000, 0});
  SetOpening(wall, 1, {0, 600, 1000, 4400, 0});  // up to the end of the wall
  SetOpening(wall, 2, {2, 800, 800, 2500, 1000, 0, 0, 399});
  wall.slit = 17;  // 20 mm wide, below and at both ends
  wall.sealing = 2;
  wall.slitAdjustHorizontal = -200;
  project.Place(kWallFile, 2, wall);
  wall.slit = 34;
  project.Place(kWallFile, 1, wall);
  Run();
  using Lengths = std::vector<double>;
  const auto totals = [&](int storey) {
    const auto record = project.Get<SlitSealingRecord>("d-etc.dat", storey);
    EXPECT_EQ(record.wallKindCode[0], 1803);
    EXPECT_EQ(record.wallKindCode[1], 1801);
    return Lengths{record.verticalSlit[0],      record.verticalSlit[1],     record.horizontalSlit[0],
                   record.horizontalSlit[1],    record.verticalSlitSealing, record.horizontalSlitSealing,
                   record.fittingHeightSealing, record.fittingWidthSealing, record.weldedMesh};
  };
  EXPECT_EQ(totals(1), (Lengths{3000, 0, -200, 0, 6000, 0, 4000, 3410, 3}));
  EXPECT_EQ(totals(2), (Lengths{0, 5000, 0, 3300, 10000, 7000, 4000, 3410, 3}));
  Rows bars;
  for (const std::string& bar : Bars()) {
    if (bar.find(" 57/125") != std::string::npos) bars.push_back(bar);
  }
  EXPECT_EQ(bars, (Rows{"2:1*7*(600+0+0+0)=4.20 57/125 w0", "1:1*10*(700+0+0+0)=7.00 57/125 w0", "2:1*11*(600+0+0+0)=6.60 57/125 w0"}));
  EXPECT_EQ(bench.Boxes(), "");

  project.Clear(kWallFile, 1);
  project.Clear(kWallFile, 2);
  wall = FreeWall();
  wall.slit = 21;  // only below; what is added at its ends counts all the same
  wall.sealing = 1;
  wall.slitAdjustVertical = 1200;
  project.Place(kWallFile, 2, wall);
  Run();
  const auto adjusted = project.Get<SlitSealingRecord>("d-etc.dat", 2);
  EXPECT_EQ((Lengths{adjusted.verticalSlit[0], adjusted.horizontalSlit[0], adjusted.verticalSlitSealing}), (Lengths{1200, 5000, 0}));

  project.Clear(kWallFile, 2);
  wall = FreeWall();
  for (int width = 1; width <= 42; ++width) {  // more kinds than the record holds
    wall.slit = static_cast<std::uint16_t>(10 * width + 1);
    project.Place(kWallFile, 2, wall);
  }
  Run();
  const auto record = project.Get<SlitSealingRecord>("d-etc.dat", 2);
  EXPECT_EQ(record.wallKindCode[0], 1842);
  EXPECT_EQ(record.wallKindCode[39], 1801);
  EXPECT_EQ(record.horizontalSlit[0], 5000);
  EXPECT_EQ(record.horizontalSlit[39], 15000);  // with the kinds that have no place
  EXPECT_NE(bench.Boxes().find("壁厚の種類が40種類をオーバーしました。"), std::string::npos);
}

TEST_F(WallTest, MuchIsCastAndLaidAroundOpenings) {
  RegisterFittings(project);
  project.Spec([](EstimationSpec& spec) {
    spec.openingFormwork = 1 << 16;
    spec.wall.cap = Millimetres(350);
    spec.column.anchorage[ColumnRules::kFooting] = Millimetres(900);
    spec.wall.shear.upright = Millimetres(450);
  });
  using Section = WallSectionRecord;
  using Placed = WallPlacementRecord;
  const auto block = [](Section& section) {
    section.typeCode = 11;
    section.verticalBars[0] = section.horizontalBars[0] = 0;
    section.lintelBearing = 300;
    section.jambWidth = 150;
    section.lintelHorizontalBars = 1300;
  };
  const auto closed = [](Section& section, Placed& wall, int sideBars) {  // on both faces
    section.typeCode = 2;
    section.horizontalBars[1] = 1000;
    section.spacing[3] = 200;
    wall.edgeJointsAndForm = 0x1249;
    wall.sideBarOption = sideBars;
  };
  const std::vector<int> door{1, 900, 2000, 1000, 0}, withBar{1, 900, 2000, 1000, 0, 113};
  const struct {
    const char* what;
    std::function<void(Section&, Placed&)> change;
    std::vector<std::vector<int>> openings;
    Rows rows;  // without those of the wall itself
  } cases[] = {
      {"formwork of the reveals",
       [](Section&, Placed& w) { w.revealFormwork = 2; },
       {door, {1, 900, 2000, 3000, 500}},
       {"SD1|1,-2,900,2000,180=-0.65|1,-4,900,2000=-7.20|2:-2*5*(2000+0+0+500)=-25.00 31/92 w0",
        "||2,1,4900,180=0.88|1:-2*10*(900+0+0+0)=-18.00 32/93 w0", "||2,1,5800,180=1.04|"}},
      {"a lintel and jambs in a block wall",
       [&](Section& s, Placed&) {
         block(s);
         s.lintelHeight = 200;
         s.lintelHorizontalPitch = 2;
         s.lintelVerticalBars = 1000;
         s.lintelVerticalPitch = 250;
       },
       {door},
       {"SD1|1,1,1500,200,180=0.05|6,-1,1200,2000=-2.40|1:1*7*(200+0+0+0)=1.40 31/92 w0",
        "|1,2,150,2000,180=0.11|6,-1,1500,200=-0.30|2:1*2*(1500+0+0+0)=3.00 32/12 w0", "||1,2,1500,200=0.60|", "||1,4,150,2000=1.20|"}},
      {"the bars of a block wall go on through the jambs",
       [&](Section& s, Placed&) {
         block(s);
         s.verticalBars[0] = s.horizontalBars[0] = 1000;
         s.spacing[0] = s.spacing[2] = 400;
       },
       {{1, 800, 2000, 1000, 0}},
       {"SD1|1,2,150,2000,180=0.11|6,-1,1100,2000=-2.20|1:-1*2*(2000+0+0+500)=-5.00 31/92 w0",
        "||1,4,150,2000=1.20|1:-1*5*(800+0+0+0)=-4.00 32/93 w0"}},
      {"up to the top of the wall, with a mullion",
       [&](Section& s, Placed&) {
         block(s);
         s.lintelHeight = 1;
         s.lintelHorizontalPitch = 200;
       },
       {{3, 1800, 2000, 100, 0}},
       {"SD2|1,1,2200,1000,180=0.40|6,-1,2200,1000=-2.20|2:1*6*(2200+0+0+0)=13.20 32/12 w0", "|1,1,100,2000,180=0.04|6,-1,0,0=-3.10|",
        "|1,1,150,1000,180=0.03|1,2,2200,1000=4.40|", "|1,1,150,1000,180=0.03|1,2,100,2000=0.40|", "||1,2,150,1000=0.30|",
        "||1,2,150,1000=0.30|"}},
      {"caps, fewer where the opening ends at a column",
       [&](Section& s, Placed& w) { closed(s, w, 1); },
       {door, {3, 1800, 2000, 3200, 0}},
       {"SD1|1,-1,900,2000,180=-0.32|1,-2,900,2000=-3.60|2:-1*5*(2000+400+0+500)=-14.50 31/92 w0", "|||1:-1*20*(900+0+0+0)=-18.00 32/93 w0",
        "|||1:1*20*(180+350+350+0)=17.60 54/85 w0", "SD2|1,-1,0,0,0=-0.47|1,-1,180,1000=-0.18|2:-1*3*(2000+400+0+500)=-8.70 31/92 w0",
        "||1,-2,0,0=-5.20|2:-1*5*(1000+0+0+500)=-7.50 31/92 w0", "|||1:-1*8*(1800+400+0+0)=-17.60 32/93 w0",
        "|||1:-1*10*(800+0+0+0)=-8.00 32/93 w0", "|||1:1*15*(180+350+350+0)=13.20 54/85 w0"}},
      {"bent bars",
       [&](Section& s, Placed& w) { closed(s, w, 2); },
       {door, {1, 900, 2000, 0, 0}},
       {"SD1|1,-1,900,2000,180=-0.32|1,-2,900,2000=-3.60|2:-1*5*(2000+400+0+500)=-14.50 31/92 w0", "|||1:-1*20*(900+0+0+0)=-18.00 32/93 w0",
        "|||1:1*40*(180+0+0+0)=7.20 55/10 w0", "SD1|1,-1,900,2000,180=-0.32|1,-1,180,2000=-0.36|2:-1*5*(2000+400+0+500)=-14.50 31/92 w0",
        "||1,-2,900,2000=-3.60|1:-1*20*(900+400+0+0)=-26.00 32/93 w0", "|||1:1*20*(180+0+0+0)=3.60 55/10 w0"}},
      {"bars from floor to floor in a bearing wall",
       [](Section& s, Placed& w) {
         s.bearing = 1;
         w.edgeJointsAndForm = 0x1249;
         w.opening[8][2][0] = 2;  // of the second one
       },
       {withBar, {1, 900, 2000, 3000, 0, 113}},
       {"SD1|1,-2,900,2000,180=-0.65|1,-4,900,2000=-7.20|2:-2*5*(2000+400+0+500)=-29.00 31/92 w0", "|||1:-2*10*(900+0+0+0)=-18.00 32/93 w0",
        "|||2:1*1*(2000+0+0+0)=2.00 33/21 w0", "|||2:1*1*(3000+900+450+500)=4.85 33/24 w0"}},
      {"other bars that are given by their number; lengths that are given by their symbols",
       [](Section& s, Placed&) {
         s.otherVerticalBars[0] = 1600, s.otherSpacing[0] = 10012;
         s.openingVerticalExtension = -1, s.openingHorizontalExtension = -2, s.openingDiagonalLength = -3;  // 30, 20 and 35 diameters
       },
       {{1, 900, 2000, 1000, 0, 113, 113, 213}},
       {"SD1|1,-1,900,2000,180=-0.32|1,-2,900,2000=-3.60|2:-1*5*(2000+0+0+500)=-12.50 31/92 w0", "|||1:-1*10*(900+0+0+0)=-9.00 32/93 w0",
        "|||3:-1*2*(2000+0+0+500)=-5.00 31/92 w0", "|||2:1*1*(2000+390+390+0)=2.78 33/21 w0", "|||2:1*1*(900+260+260+0)=1.42 34/12 w0",
        "|||2:1*2*(920+0+0+0)=1.84 35/50 w0"}},
      {"ties",
       [](Section& s, Placed&) { s.tieDiameter = 10, s.tiePitch = 500; },
       {withBar},
       {"SD1|1,-1,900,2000,180=-0.32|1,-2,900,2000=-3.60|2:-1*5*(2000+0+0+500)=-12.50 31/92 w0", "|||1:-1*10*(900+0+0+0)=-9.00 32/93 w0",
        "|||1:-1*9*(180+0+0+0)=-1.62 5/37 w0", "|||2:1*1*(2000+0+0+0)=2.00 33/21 w0"}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    WallSectionRecord section = WallSection();
    WallPlacementRecord wall = FreeWall();
    c.change(section, wall);
    int n = 0;
    for (const auto& opening : c.openings) SetOpening(wall, n++, opening);
    project.Register(kSectionFiles[7], section);
    project.Clear(kWallFile, 2);
    project.Place(kWallFile, 2, wall);
    Run();
    const Rows rows = project.Rows();
    const auto first = std::ranges::find_if(rows, [](const std::string& row) { return row.starts_with("SD"); });
    EXPECT_EQ(Rows(first, rows.end()), c.rows);
  }
}

TEST_F(WallTest, BuildoutsAreWorkedOutWithTheWalls) {
  RegisterFittings(project);
  WallPlacementRecord wall = FreeWall();
  wall.buildoutThickness[0] = 60;
  SetOpening(wall, 0, {3, 1800, 2000, 1000, 0});
  const int built = project.Place(kWallFile, 2, wall);
  wall.buildoutFlags.flags = 1;  // stays as it is
  const int fixed = project.Place(kWallFile, 2, wall);
  Run();
  EXPECT_EQ(project.BuildoutLines("f-w.dat", built), "1: 0.90 0.36 78.00; 2: 0.00 0.00 80.00; 3: -0.15 0.00 -13.00; 4: 0.00 0.00 -13.00; ");
  EXPECT_EQ(project.BuildoutLines("f-w.dat", fixed), "");
}

class SingleWallTest : public WallTest {
 protected:
  SingleWallTest() : building(5) {  // its two upper storeys are of stronger concrete
    RegisterFittings(building);
    building.Register(kSectionFiles[7], WallSection());
    building.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
      plan.nextSingleWall = 2;
      for (int i = 0; i < 6; ++i) plan.concrete[i] = i < 4 ? 1 : 2;
      plan.concreteName[0].set("Fc24");
      plan.concreteName[1].set("Fc30");
    });
    platform::Replace(PathOf(building.folder, "q-w.dat"), std::vector<std::byte>(sizeof(SingleWallRecord)));
    wall.section = 1;
    wall.tallyGroup = 9;
    wall.places = 3;
    wall.firstStorey = 3;
    wall.lastStorey = 6;
    wall.length = 1000;
    wall.height = 600;
    wall.formwork = 0x21110;
    wall.edgeJointsAndForm = 0x1249;
    wall.symbol.set("W10");
  }
  void Run(const SingleWallRecord& record) {
    building.Put("q-w.dat", 1, record);
    WallTest::Run(building);
  }
  FrameProject building;
  SingleWallRecord wall = {};
};

TEST_F(SingleWallTest, HasItsOwnOpeningsAndBars) {
  wall.lastStorey = 4;
  wall.endVerticalBars = 213;
  wall.extraHorizontalBars = 113;
  const int openings[][6] = {{1, 900, 2000, 2, 213, 499}, {2, 800, 800, 1001, 0, 0}};  // two doors in each wall, a round window
  for (int i = 0; i < 2; ++i) {
    wall.openingFitting[i] = openings[i][0];
    wall.openingWidth[i] = openings[i][1];
    wall.openingHeight[i] = openings[i][2];
    wall.openingCount[i] = openings[i][3];
    wall.openingVerticalBars[i] = openings[i][4];
    wall.openingDiagonalBars[i] = openings[i][5];
  }
  Run(wall);
  EXPECT_EQ(building.Rows(), (Rows{"W10|1,3,5000,3000,180=8.10|1,3,5000,3000=45.00|2:3*26*(3000+400+400+500)=335.40 31/92 w0",
                                   "||2,3,5000,3000=45.00|1:3*16*(5000+400+400+0)=278.40 32/93 w0",
                                   "||1,6,180,3000=3.24|2:3*2*(3000+400+400+0)=22.80 36/21 w0",
                                   "SD1|1,-6,900,2000,180=-1.94|1,-6,900,2000=-10.80|2:-6*5*(2000+400+0+500)=-87.00 31/92 w0",
                                   "||2,-6,900,2000=-10.80|1:-6*10*(900+0+0+0)=-54.00 32/93 w0", "|||2:6*2*(2000+0+0+0)=24.00 33/21 w0",
                                   "|||", "AW1|1,-3,0,0,0=-0.27|1,-3,0,0=-1.51|2:-3*4*(709+0+0+500)=-14.51 31/92 w0",
                                   "||2,-3,0,0=-1.51|1:-3*4*(709+0+0+0)=-8.51 32/93 w0", "|||2:1*1*(5000+400+400+0)=5.80 48/12 w0"}));
  for (const int storey : {2, 3, 4, 5})
    EXPECT_EQ(building.Get<SlitSealingRecord>("d-etc.dat", storey).weldedMesh, storey == 3 || storey == 4 ? 24 : 0) << storey;
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(SingleWallTest, OfBlocksHasLintelsAndJambs) {
  WallSectionRecord section = WallSection();
  section.typeCode = 11;
  section.verticalBars[0] = section.horizontalBars[0] = 1000;
  section.spacing[0] = section.spacing[2] = 400;
  section.lintelHeight = 1;  // up to the top
  section.lintelBearing = 300;
  section.jambWidth = 150;
  building.Register(kSectionFiles[7], section);
  wall.places = 1;
  wall.lastStorey = 3;
  wall.edgeJointsAndForm = 1;
  wall.openingFitting[0] = wall.openingCount[0] = 1;
  wall.openingWidth[0] = 800;
  wall.openingHeight[0] = 2000;
  Run(wall);
  EXPECT_EQ(building.Rows(), (Rows{"W10||6,1,5000,3000=15.00|1:1*14*(3000+0+0+500)=49.00 31/92 w0", "|||1:1*9*(5000+0+0+0)=45.00 32/93 w0",
                                   "SD1|1,1,1400,1000,180=0.25|6,-1,1100,2000=-2.20|1:-1*2*(2000+0+0+500)=-5.00 31/92 w0",
                                   "|1,2,150,2000,180=0.11|6,-1,1400,1000=-1.40|1:-1*5*(800+0+0+0)=-4.00 32/93 w0", "||1,2,1400,1000=2.80|",
                                   "||1,4,150,2000=1.20|"}));

  wall.openingFitting[0] = 2;  // round: 800 high on its sill of 1000
  Run(wall);
  EXPECT_TRUE(building.Rows().at(2).starts_with("AW1|1,1,1400,1200,180=0.30|")) << building.Rows().at(2);
}

TEST_F(SingleWallTest, StoreysOfEqualStrengthAreOneEntry) {
  const struct {
    const char* what;
    void (*change)(SingleWallRecord& wall);
    const char* lines;
  } cases[] = {
      {"two strengths", [](SingleWallRecord&) {},
       "109 304, 0 0, 200 1, 200 2, 200 3, 600 0, 300 1, 300 2, 0 0, 109 506, 0 0, 200 4, 200 5, 200 6, 600 0, 300 3, 300 4, "},
      {"of its own kind", [](SingleWallRecord& wall) { wall.concreteKind = 3; },
       "109 306, 0 0, 200 1, 200 2, 200 3, 600 0, 300 1, 300 2, "},
      {"an empty first row", [](SingleWallRecord& wall) { wall.lastStorey = 3, wall.symbol.set("%W10"); },
       "109 303, 0 0, 200 1, 200 2, 200 3, 200 4, 600 0, 300 1, 300 2, "},
      {"no places", [](SingleWallRecord& wall) { wall.places = 0; }, ""},
      {"no tally group", [](SingleWallRecord& wall) { wall.tallyGroup = 31; }, ""},
      {"no length", [](SingleWallRecord& wall) { wall.length = 0; }, ""},
      {"no such section", [](SingleWallRecord& wall) { wall.section = 2; }, ""},
      {"above the building", [](SingleWallRecord& wall) { wall.lastStorey = 7; }, ""},
      {"upside down", [](SingleWallRecord& wall) { wall.lastStorey = 2; }, ""},
  };
  for (const auto& c : cases) {
    SingleWallRecord changed = wall;
    c.change(changed);
    Run(changed);
    EXPECT_EQ(building.Lines(), c.lines) << c.what;
  }
}

namespace {

// A storey of frames with walls of all kinds: in the frames, between them, with free ends, with openings
class RandomWalls {
 public:
  explicit RandomWalls(unsigned seed) : random_(seed) {
    constexpr int kSpan = 1200;
    for (int i = 0; i < 12; ++i) {
      const int x = i % 4 * kSpan, y = i / 4 * kSpan;
      if (Below(4) != 0) columns_.push_back(ColumnAt(x, y));
      for (const bool alongX : {true, false}) {
        const int toX = x + (alongX ? kSpan : 0), toY = y + (alongX ? 0 : kSpan);
        if (Below(4) != 0) {
          girders_.push_back(GirderBetween(x, y, toX, toY));
          girders_.back().level = 10 * (Below(5) - 2);
        }
        if (Below(3) != 0) Add(WallBetween(x, y, toX, toY), 60 * Below(2));
      }
      if (Below(3) == 0) Add(WallBetween(x + 600, y, x + 600, y + 400 + 200 * Below(3)), 0);
      slabs_.push_back(SlabBetween(x, y, x + kSpan, y + kSpan));
      const int atWalls[] = {x + 18, y + 18, x + kSpan - 18, y + kSpan - 18};
      if (Below(2) == 0) std::copy_n(atWalls, 4, slabs_.back().outline);
      slabs_.back().level = -20 * Below(3);
    }
  }
  void Place(const FrameProject& project, const Movement& move, int storey = 2) const {
    const auto all = [&](const PlacementFile& file, const auto& members) {
      project.Clear(file, storey);
      for (const auto& member : move.All(members)) project.Place(file, storey, member);
    };
    all(kWallFile, walls_);
    all(kColumnFile, columns_);
    all(kBeamFile, girders_);
    all(kSlabFile, slabs_);
  }

 private:
  int Below(int n) { return static_cast<int>(random_() % static_cast<unsigned>(n)); }
  void Add(WallPlacementRecord wall, int trim) {
    const bool alongX = wall.axis[1] == wall.axis[3];
    wall.outline[alongX ? 0 : 1] = wall.outline[alongX ? 0 : 1] + trim;
    wall.outline[alongX ? 2 : 3] = wall.outline[alongX ? 2 : 3] - trim;
    wall.length = wall.length - 2 * trim;
    wall.section = 1 + Below(6);
    wall.height = 540 + 40 * Below(5);
    wall.topLevel = -40 * Below(4);
    wall.formwork = (1 + Below(3)) << 16 | (1 + Below(3)) << 12 | Below(3) << 8 | Below(3) << 4 | Below(2);
    wall.edgeJointsAndForm = Below(2) << 12 | Below(2) << 9 | Below(2) << 6 | Below(2) << 3 | (1 + Below(5));
    wall.sideBarOption = Below(5);
    wall.revealFormwork = Below(3);
    wall.endVerticalBars[0] = wall.endHorizontalBars = 213;
    wall.throughVerticalBars.value = 113;
    wall.buildoutThickness[Below(2)] = 50 * Below(3);
    for (int i = 0; i < 3; ++i) {
      wall.crossing.single[i] = Below(2) * 213;
      wall.crossing.doubled[i][0] = static_cast<std::uint16_t>(Below(2) * 116);
    }
    for (int n = 0, at = 0; n < 3; ++n) {
      constexpr int kSizes[][3] = {{0, 500, 900}, {1, 900, 2000}, {3, 1800, 2000}};
      const auto& [fitting, width, height] = kSizes[Below(3)];
      at += 400 * Below(3);
      if (at + width > 5 * wall.length) break;
      const bool mirrored = fitting != 0 && Below(2) == 0;
      SetOpening(wall, n, {mirrored ? -fitting : fitting, width, height, mirrored ? at + width : at, 300 * Below(3), 113, 113, 113});
      at += width;
    }
    walls_.push_back(wall);
  }
  std::mt19937 random_;
  std::vector<WallPlacementRecord> walls_;
  std::vector<ColumnPlacementRecord> columns_;
  std::vector<BeamPlacementRecord> girders_;
  std::vector<SlabPlacementRecord> slabs_;
};

void RegisterWalls(const FrameProject& project) {  // of all kinds
  PlaceSmallBuilding(project);
  RegisterFittings(project);
  project.Spec([](EstimationSpec& spec) {
    spec.wallToWallJoint = 1;
    spec.openingFormwork = 1 << 16;
    spec.wall.cap = Millimetres(350);
    spec.wall.endBarsInPlace = 1;
    spec.wall.shear.upright = spec.wall.shear.level = Millimetres(450);
  });
  for (const int number : {1, 2, 3, 4, 5, 6}) {
    constexpr int kTypes[] = {1, 2, 11, 22, 2, 4};
    WallSectionRecord section = WallSection();
    section.typeCode = kTypes[number - 1];
    section.bearing = number == 5;
    section.thickness = 120 + 30 * number;
    section.verticalBars[1] = number > 3 ? 1013 : 0;
    section.horizontalBars[1] = number > 3 ? 1000 : 0;
    section.spacing[1] = section.spacing[3] = 250;
    section.tieDiameter = 10;
    section.tiePitch = 1000;
    section.lintelHeight = section.jambWidth = section.lintelBearing = 200;
    section.openingDiagonalLength = 1000;
    project.Register(kSectionFiles[7], section, number);
  }
}

}  // namespace

TEST_F(WallTest, TotalsDoNotDependOnPlaceOrDirection) {
  RegisterWalls(project);
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const RandomWalls storey(seed);
    storey.Place(project, {"as it is"});
    Run();
    const std::vector<double> totals = project.Totals();
    EXPECT_GT(totals[0], 10);
    for (const Movement& movement : kMovements) {
      storey.Place(project, movement);
      Run();
      const std::vector<double> others = project.Totals();
      for (std::size_t i = 0; i < totals.size(); ++i)
        EXPECT_NEAR(others[i], totals[i], 1e-6) << movement.name << ", total " << i << ", seed " << seed;
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallTest, AStoreyAloneGivesItsPartOfTheWhole) {
  FrameProject storeys(2);
  RegisterWalls(storeys);
  for (const int storey : {1, 2, 3}) RandomWalls(static_cast<unsigned>(storey)).Place(storeys, {"as it is"}, storey);
  storeys.ExpectStoreysAddUp([&] { Run(storeys); });
}

TEST_F(WallTest, DamagedRecordsDoNoHarm) {
  Damage damage(7);
  for (int round = 0; round < 40; ++round) {
    SCOPED_TRACE(round);
    damage.Place(project);
    for (const int storey : {1, 2}) {
      const auto wall = [&](WallPlacementRecord& record) {
        record.section = 1 + round % 2;
        record.edgeJointsAndForm = (record.edgeJointsAndForm & ~7) | 1;
        if (round % 3 != 0) record.shape = round % 3 == 1 ? MemberShape::Straight : MemberShape::Arc;
        if (round % 4 == 0) record.length = 1000, record.height = 600;
      };
      for (int i = 0; i < 4; ++i) project.Place(kWallFile, storey, damage(FreeWall(), wall));
    }
    project.Register(kSectionFiles[7], damage(WallSection(), [&](WallSectionRecord& section) {
                       section.name.set("X1");
                       section.typeCode = 10 * (round % 3) + round % 5;
                       if (round % 4 == 0) section.thickness = 180;
                     }));
    project.Register(kSectionFiles[7], WallSection(), 2);
    project.Edit<FittingTable>("r-t.dat", [&](FittingTable& fittings) { fittings = damage(fittings, [](FittingTable&) {}); });
    project.Edit<KeyPlan>("kpl.dat", [&](KeyPlan& plan) { plan.nextSection[8] = 301, plan.nextSingleWall = 5; });
    platform::Replace(PathOf(project.folder, "q-w.dat"), std::vector<std::byte>(4 * sizeof(SingleWallRecord)));
    for (int i = 1; i <= 4; ++i) {
      project.Put("q-w.dat", i, damage(SingleWallRecord{}, [&](SingleWallRecord& item) {
                    item.section = 1 + i % 2, item.firstStorey = 1, item.lastStorey = 2, item.tallyGroup = 3;
                  }));
    }
    if (round % 2 == 0) RegisterWalls(project);  // sound sections at damaged places
    Run(round % 3 == 0);
    bench.Boxes();
  }
}

TEST_F(WallTest, DiagonalAndCurvedWallsMeetTheirNeighbours) {
  PlaceSmallBuilding(project);
  project.Spec([](EstimationSpec& spec) { spec.wallToWallJoint = 1; });
  project.Clear(kWallFile, 2);
  project.Clear(kSlabFile, 2);
  const auto place = [&](std::initializer_list<int> axis, std::initializer_list<int> outline, int length, MemberShape shape,
                         bool dummy = false) {
    WallPlacementRecord wall = FreeWall();
    std::ranges::copy(axis, wall.axis);
    std::ranges::copy(outline, wall.outline);
    wall.length = length;
    wall.shape = shape;
    wall.dummy = dummy;
    project.Place(kWallFile, 2, wall);
  };
  place({0, 0, 720, 960}, {18, 0, 60, 60}, 1080, MemberShape::Straight);
  place({360, 480, 840, 120}, {18, 0, 18, 0}, 582, MemberShape::Straight, true);  // ends at its right side
  place({2400, 0, 3600, 0}, {}, 1300, MemberShape::Arc);
  SlabPlacementRecord triangle = {}, segment = {};
  triangle.section = segment.section = 1;
  triangle.shape = MemberShape::Triangle;
  segment.shape = MemberShape::Arc;
  const int corners[] = {0, 0, 720, 960, 0, 960}, chord[] = {2400, 0, 3600, 0};
  std::copy_n(corners, 4, triangle.reference);
  std::copy_n(corners + 4, 2, triangle.outline);
  std::copy_n(chord, 4, segment.reference);
  project.Place(kSlabFile, 2, triangle);
  project.Place(kSlabFile, 2, segment);
  Run();
  EXPECT_EQ(project.Rows(),
            (Rows{"W1|1,1,5400,3000,180=2.92|1,2,180,3000=1.08|2:1*28*(3000+0+0+500)=98.00 31/92 w0",
                  "||1,2,5400,3000=32.40|1:1*16*(5400+0+0+0)=86.40 32/93 w0",
                  "S1||1,-1,5246,150=-0.79|",  // between the faces of the girder and the wall
                  "W1||1,-1,180,3000=-0.54|", "W1|1,1,6500,3000,180=3.51|1,2,180,3000=1.08|2:1*34*(3000+0+0+500)=119.00 31/92 w0",
                  "||1,2,6500,3000=39.00|1:1*16*(6500+0+0+500)=112.00 32/93 w0", "S1||1,-1,6500,150=-0.98|"}));
}

TEST_F(WallTest, BarsReachIntoWhatCarriesTheWall) {
  PlaceSmallBuilding(project);
  project.Register(kSectionFiles[1], StripSection());
  project.Place(kContinuousFootingFile, 1, StripBetween(0, 0, 1200, 0));  // its underside lies 1200 mm down
  const struct {
    const char* what;
    int type, bearing, above, below;
    Rows bars;
  } cases[] = {
      {"a thick wall",
       4,
       0,
       2,
       2,
       {"2:1*47*(2700+1200+800+0)=220.90 31/92 w0", "2:1*2*(2700+450+450+0)=7.20 36/21 w0", "3:1*1*(2700+450+450+0)=3.60 47/21 w0"}},
      {"its first face only",
       4,
       0,
       0,
       1,
       {"2:1*28*(2700+1200+450+0)=121.80 31/92 w0", "2:1*19*(2700+450+450+0)=68.40 31/92 w0", "2:1*2*(2700+450+450+0)=7.20 36/21 w0",
        "3:1*1*(2700+450+450+0)=3.60 47/21 w0"}},
      {"a bearing wall",
       1,
       1,
       0,
       0,
       {"2:1*47*(2700+400+400+500)=188.00 31/92 w0", "2:1*2*(2700+1400+400+500)=10.00 36/24 w0",
        "3:1*1*(2700+1400+400+500)=5.00 47/24 w0"}},
  };
  for (const auto& c : cases) {
    WallSectionRecord section = WallSection();
    section.typeCode = c.type;
    section.bearing = c.bearing;
    section.verticalBars[1] = 1300;
    section.spacing[1] = 300;
    section.horizontalBars[0] = 0;
    project.Register(kSectionFiles[7], section);
    project.Spec([&](EstimationSpec& spec) {
      spec.column.anchorage[ColumnRules::kFooting] = Millimetres(900);
      spec.column.added[ColumnRules::kFooting] = Millimetres(200);
      spec.wall.extension[rule::kTop] = c.above;
      spec.wall.extension[rule::kBottom] = c.below;
      spec.wall.shear.upright = Millimetres(450);
    });
    WallPlacementRecord wall = WallUnder(0, 0, 1200);
    wall.endVerticalBars[0] = 213;
    wall.throughVerticalBars.value = 116;
    project.Clear(kWallFile, 2);
    project.Place(kWallFile, 2, wall);
    Run();
    EXPECT_EQ(Bars(), c.bars) << c.what;
  }
}
