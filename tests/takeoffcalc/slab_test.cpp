#include "takeoffcalc/slab/slab_step.h"

#include <random>

#include "tests/common/rule_word.h"
#include "tests/takeoffcalc/damage.h"
#include "tests/takeoffcalc/frame.h"
#include "tests/takeoffcalc/movement.h"

namespace {

using Rows = std::vector<std::string>;
constexpr int kSlabs = TakeoffOptions::KindPending + 6;

SlabSectionRecord SlabSection() {  // S1: 150 thick, D10 at 200 both ways, top and bottom
  SlabSectionRecord section = {};
  section.name.set("S1");
  section.thickness = 150;
  section.tallyGroup = 6;
  for (int row = 0; row < 4; ++row) {
    section.barCode[0][row][0] = 1000;
    section.barPitch[0][row][0] = 200;
  }
  return section;
}

SlabPlacementRecord SlabOf(MemberShape shape, std::initializer_list<int> reference, std::initializer_list<int> outline) {
  SlabPlacementRecord slab = {};
  slab.section = 1;
  std::ranges::copy(reference, slab.reference);
  std::ranges::copy(outline, slab.outline);
  slab.shape = shape;
  slab.bottomFormwork = 1;
  slab.sideFormwork = 2;
  return slab;
}
SlabPlacementRecord Rectangle(int x1, int y1, int x2, int y2) { return SlabOf(MemberShape::Rectangle, {x1, y1, x2, y2}, {x1, y1, x2, y2}); }

std::string Part(const std::string& row, int part) {  // 0 symbol, 1 concrete, 2 formwork, 3 bars
  std::size_t from = 0;
  while (part-- > 0) from = row.find('|', from) + 1;
  return row.substr(from, row.find('|', from) - from);
}

// ---- a floor of random panels

void RegisterSections(const FrameProject& project) {
  project.Register(kGirderSections, GirderSection());
  project.Register(kSectionFiles[0], PadSection());
  WallSectionRecord wall = {};
  wall.name.set("W1");
  wall.thickness = 180;
  project.Register(kSectionFiles[7], wall);
  for (const int number : {1, 2, 3, 4, 5, 6}) {
    constexpr int kKinds[] = {0, 100, 30, 10, 20, 34};
    SlabSectionRecord section = SlabSection();
    section.kindCode = kKinds[number - 1];
    section.haunchDepth = 120;
    section.haunchWidth = 300;
    section.dropThickness = 200;
    section.supportEdgeBars = 113;
    if (section.kindCode % 100 < 30) {
      section.barCode[0][0][0] = 1310;
      section.barCode[0][0][1] = 1300;
      section.barCode[0][1][1] = 1310;
      section.barCode[1][2][0] = 1600;
      section.barPitch[1][2][0] = 300;
      section.gridBarDiameter = 10;
      section.gridBarPitch = 1000;
    } else {
      section.barPitch[0][0][2] = 213;
      section.barCode[0][2][0] = section.barPitch[0][2][0] = 100;
      section.gridBarPitch = 5;
    }
    project.Register(kSectionFiles[6], section, number);
  }
}

class RandomFloor {
 public:
  explicit RandomFloor(unsigned seed) : random_(seed) {
    constexpr int kX = 1200, kY = 900;
    for (int i = 0; i < 12; ++i) {
      const int x = i % 4 * kX, y = i / 4 * kY, level = -10 * Below(3);
      const bool atLeft = Below(4) != 0, below = Below(4) != 0;
      if (below) girders_.push_back(GirderBetween(x, y, x + kX, y));
      if (atLeft) girders_.push_back(GirderBetween(x, y, x, y + kY));
      if (Below(3) == 0) walls_.push_back(WallUnder(x, y, x + kX));
      if (Below(4) == 0) pads_.push_back(PadAt(x, y));
      const auto add = [&](SlabPlacementRecord slab) {
        slab.section = 1 + Below(6);
        slab.level = level;
        slab.longSideDirection = slab.shape == MemberShape::Rectangle ? Below(3) : 0;
        slab.bottomFormwork = 1 + Below(2);
        slabs_.push_back(slab);
      };
      switch (Below(8)) {
        case 0:
          add(SlabOf(MemberShape::Triangle, {x, y, x + kX, y}, {x, y + kY}));
          add(SlabOf(MemberShape::Triangle, {x + kX, y, x + kX, y + kY}, {x, y + kY}));
          break;
        case 1: add(SlabOf(MemberShape::Quadrilateral, {x, y, x + kX, y}, {x + kX - 300, y + kY, x, y + kY})); break;
        case 2: add(SlabOf(MemberShape::Arc, {x, y, x + kX, y}, {})); break;
        case 3: add(SlabOf(MemberShape::Quadrilateral, {x, y, x + 500, y}, {x + kX, y, x, y + kY})); break;  // a corner on a side
        case 4:
          add(SlabOf(MemberShape::Rectangle, {x, y, x + 500, y + kY}, {x + 40 * atLeft, y + 40 * below, x + 500, y + kY}));
          add(SlabOf(MemberShape::Rectangle, {x + 500, y, x + kX, y + kY}, {x + 500, y + 40 * below, x + kX, y + kY}));
          break;
        default: add(SlabOf(MemberShape::Rectangle, {x, y, x + kX, y + kY}, {x + 40 * atLeft, y + 40 * below, x + kX, y + kY}));
      }
    }
    for (BeamPlacementRecord& girder : girders_) girder.level = -10 * Below(3);
    for (SlabPlacementRecord& slab : slabs_) slab.arcRadius = 750, slab.arcRise = 300;
  }
  void Place(const FrameProject& project, const Movement& move, int storey = 1) const {
    const auto all = [&](const PlacementFile& file, const auto& members) {
      project.Clear(file, storey);
      for (const auto& member : move.All(members)) project.Place(file, storey, member);
    };
    all(kSlabFile, slabs_);
    all(kBeamFile, girders_);
    all(kWallFile, walls_);
    if (storey == 1) all(kIsolatedFootingFile, pads_);
  }

 private:
  int Below(int n) { return static_cast<int>(random_() % static_cast<unsigned>(n)); }
  std::mt19937 random_;
  std::vector<SlabPlacementRecord> slabs_;
  std::vector<BeamPlacementRecord> girders_;
  std::vector<WallPlacementRecord> walls_;
  std::vector<IsolatedFootingPlacementRecord> pads_;
};

class SlabTest : public testing::Test {
 protected:
  SlabTest() { project.Register(kSectionFiles[6], SlabSection()); }
  void Run(bool formulas = false, int choice = 1) { Run(project, formulas, choice); }
  static void Run(const FrameProject& project, bool formulas = false, int choice = 1) {
    project.StartRun({kSlabs}, formulas);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[kSlabs] = choice; });
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    slabs::TakeoffSlabs(e);
  }
  Rows Bars() const {
    Rows bars;
    for (const std::string& row : project.Rows()) {
      if (const std::string part = Part(row, 3); !part.empty()) bars.push_back(part);
    }
    return bars;
  }
  platform::Bench bench;
  FrameProject project;
};

std::string WithSigns(std::string text) {  // as the formulas of the project
  for (std::size_t at; (at = text.find('\xF5')) != std::string::npos;) text.replace(at, 2, text[at + 1] == '\x44' ? "x" : "^");
  return text;
}

}  // namespace

TEST_F(SlabTest, ASlabBetweenGirdersIsTakenOffToTheLastBar) {
  PlaceSmallBuilding(project);
  Run();
  EXPECT_EQ(project.Rows(), (Rows{"S1|1,1,5600,5600,150=4.70|1,1,5600,5600=31.36|1:1*29*(5600+300+300+400)=191.40 1/4 w0",
                                  "|||1:1*29*(5600+150+150+0)=171.10 2/4 w0", "|||1:1*29*(5600+300+300+400)=191.40 1/4 w0",
                                  "|||1:1*29*(5600+150+150+0)=171.10 2/4 w0"}));
  EXPECT_EQ(project.Lines(), "106 202, 0 0, 500 1, 0 0, 200 2, 200 3, 0 0, 200 4, 200 5, 600 0, 300 1, ");
  EXPECT_EQ(project.Text("conc_a.csv"), "2,1F,3,床版,  1,S1,5.600*5.600*0.150,,,,\r\n");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(SlabTest, EachShapeHasItsArea) {
  const struct {
    const char* what;
    SlabPlacementRecord slab;
    Rows rows, formulas[3];
    const char* csv;
  } cases[] = {
      {"a rectangle",
       Rectangle(0, 0, 1200, 900),
       {"S1|1,1,6000,4500,150=4.05|1,1,6000,4500=27.00|1:1*31*(4500+0+0+0)=139.50 1/1 w0",
        "||2,2,6000,150=1.80|1:1*31*(4500+0+0+0)=139.50 2/1 w0", "||2,2,4500,150=1.35|", "|||1:1*24*(6000+0+0+400)=153.60 1/1 w0",
        "|||1:1*24*(6000+0+0+400)=153.60 2/1 w0"},
       {},
       "6.000*4.500*0.150,,,,"},
      {"a right triangle",
       SlabOf(MemberShape::Triangle, {0, 0, 800, 0}, {0, 600}),
       {"S1|1,1,0,0,0=0.90|1,1,0,0=6.00|1:1*21*(1500+0+0+0)=31.50 1/1 w0", "||2,1,5000,150=0.75|1:1*21*(1500+0+0+0)=31.50 2/1 w0",
        "||2,1,4000,150=0.60|", "||2,1,3000,150=0.45|1:1*9*(4000+0+0+0)=36.00 1/1 w0", "|||1:1*9*(4000+0+0+0)=36.00 2/1 w0"},
       {{" 0.90=3.000x4.000/2x0.150"}, {" 6.00=3.000x4.000/2"}, {}},
       "0.90=3.000x4.000/2x0.150,,,,"},
      {"a trapezoid",
       SlabOf(MemberShape::Quadrilateral, {0, 0, 1200, 0}, {900, 600, 100, 600}),
       {"S1|1,1,0,0,0=2.25|1,1,0,0=15.00|1:1*26*(3000+0+0+0)=78.00 1/1 w0", "||2,1,6000,150=0.90|1:1*26*(3000+0+0+0)=78.00 2/1 w0",
        "||2,1,3354,150=0.50|", "||2,1,4000,150=0.60|1:1*16*(5000+0+0+0)=80.00 1/1 w0",
        "||2,1,3041,150=0.46|1:1*16*(5000+0+0+0)=80.00 2/1 w0"},
       {{" 2.25=(6.000+4.000)x3.000/2x0.150"}, {"15.00=(6.000+4.000)x3.000/2"}, {}},
       "2.25=(6.000+4.000)x3.000/2x0.150,,,,"},
      {"an arc",
       SlabOf(MemberShape::Arc, {0, 0, 800, 0}, {}),
       {"S1|1,1,0,0,0=0.42|1,1,0,0=2.80|1:1*21*(699+0+0+0)=14.68 1/1 w0", "||2,1,4636,150=0.70|1:1*21*(699+0+0+0)=14.68 2/1 w0",
        "|||1:1*5*(4000+0+0+0)=20.00 1/1 w0", "|||1:1*5*(4000+0+0+0)=20.00 2/1 w0"},
       {{" 0.42={2.500x(4.636-4.000)+4.000x1.000}/2x0.150", "     ! 2.500=(1.000^+4.000^/4)/(2x1.000)",
         "     ! 4.636=2x3.1416x2.500x106.260/360", "     ! 106.260=180-2xarcsin{(2.500-1.000)/2.500}"},
        {" 2.80={2.500x(4.636-4.000)+4.000x1.000}/2"},
        {"Y' 0.699={2.500x(4.636-4.000)+4.000x1.000}/2/4.000"}},
       "0.42={2.500x(4.636-4.000)+4.000x1.000}/2x0.150,     ! 2.500=(1.000^+4.000^/4)/(2x1.000),     ! 4.636=2x3.1416x2.500x106.260/360,"
       "     ! 106.260=180-2xarcsin{(2.500-1.000)/2.500},"},
  };
  for (auto c : cases) {
    SCOPED_TRACE(c.what);
    c.slab.arcRadius = 500, c.slab.arcRise = 200;
    project.Clear(kSlabFile, 2);
    project.Place(kSlabFile, 2, c.slab);
    Run(true);
    EXPECT_EQ(project.Rows(), c.rows);
    for (const std::size_t column : {0u, 1u, 2u}) EXPECT_EQ(project.Formulas(column), c.formulas[column]);
    EXPECT_EQ(WithSigns(project.Text("conc_a.csv")), std::string("2,1F,3,床版,  1,S1,") + c.csv + "\r\n");
  }
}

TEST_F(SlabTest, BarsAreAnchoredAsTheirEdgesAreHeld) {
  project.Spec([](EstimationSpec& spec) {
    for (int edge = 0; edge <= SlabRules::kTip; ++edge) {  // top bars 10, 30, 50, 70, 90; free 110
      spec.slab.anchorage[edge][rule::kTop] = Millimetres(20 * edge + 10);
      spec.slab.anchorage[edge][rule::kBottom] = Millimetres(20 * edge + 20);
    }
    for (LengthSpec& anchorage : spec.baseSlab.anchorage) anchorage = Millimetres(500);
  });
  PlaceSmallBuilding(project);
  const auto girder = [](int y, int raised = 0) {
    BeamPlacementRecord beam = GirderBetween(0, y, 1200, y);
    beam.level = raised / 5;
    return beam;
  };
  using Beams = std::vector<BeamPlacementRecord>;
  const auto builtUp = [&](int y) {
    BeamPlacementRecord beam = girder(y, -50);
    beam.buildoutThickness[1] = 50;
    return beam;
  };
  SlabPlacementRecord own = SlabOf(MemberShape::Rectangle, {0, 0, 1200, 900}, {0, 40, 1200, 860}),
                      next = SlabOf(MemberShape::Rectangle, {0, 900, 1200, 1800}, {0, 940, 1200, 1760});
  SlabPlacementRecord lower = next, other = next, joined = SlabOf(MemberShape::Rectangle, {0, 860, 1200, 1800}, {0, 860, 1200, 1760});
  lower.level = -40;
  other.section = 2;
  const auto half = [](int x) { return Rectangle(x, 860, x + 600, 1800); };
  const struct {
    const char* what;
    Beams beams;
    std::vector<SlabPlacementRecord> slabs;
    int kind;
    const char* bar;  // top bars between the edges at y = 0 and y = 900
  } cases[] = {
      {"free", {}, {}, 0, "(4100+110+110+0)"},
      {"on girders", {girder(0), girder(900, 25)}, {}, 0, "(4100+10+10+0)"},
      {"against one that is higher", {girder(0), girder(900, 30)}, {}, 0, "(4100+30+10+0)"},
      {"under an upstand", {girder(0), girder(900, 680)}, {}, 0, "(4100+50+10+0)"},
      {"beyond it", {girder(0), girder(900, 800)}, {}, 0, "(4100+90+110+0)"},
      {"on a beam that is built up", {girder(0), builtUp(900)}, {}, 0, "(4100+70+10+0)"},
      {"from one side only", {girder(0)}, {}, 0, "(4100+90+110+0)"},
      {"into the next panel", {girder(0), girder(900)}, {next}, 0, "(4100+200+10+200)"},
      {"a step is too much", {girder(0), girder(900)}, {lower}, 0, "(4100+10+10+0)"},
      {"other bars", {girder(0), girder(900)}, {other}, 0, "(4100+10+10+0)"},
      {"into the next panel without a beam between", {girder(0)}, {joined}, 0, "(4100+0+10+200)"},
      {"into two panels that cover the edge together", {girder(0)}, {half(0), half(600)}, 0, "(4100+0+10+200)"},
      {"beside one that covers half of it", {girder(0)}, {half(600)}, 0, "(4100+90+110+0)"},
      {"a foundation slab", {girder(0), girder(900)}, {}, 100, "(4100+500+500+0)"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SlabSectionRecord section = SlabSection();
    section.kindCode = c.kind;
    section.barCode[0][2][0] = section.barCode[0][3][0] = 0;
    project.Register(kSectionFiles[6], section);
    project.Register(kSectionFiles[6], section, 2);
    project.Clear(kBeamFile, 2);
    project.Clear(kWallFile, 2);
    project.Clear(kSlabFile, 2);
    for (const auto& beam : c.beams) project.Place(kBeamFile, 2, beam);
    project.Place(kSlabFile, 2, own);
    for (SlabPlacementRecord slab : c.slabs) {
      slab.dummy = true;  // it is there, but not taken off
      project.Place(kSlabFile, 2, slab);
    }
    Run();
    const std::string bar = Part(project.Rows()[0], 3);
    EXPECT_EQ(bar.substr(bar.find('('), bar.find(')') - bar.find('(') + 1), c.bar);
  }
}

TEST_F(SlabTest, FreeEdgesHaveFormworkWhereNoOtherSlabLies) {
  const auto triangle = [](int x1, int y1, int x2, int y2, int x3, int y3) {
    return SlabOf(MemberShape::Triangle, {x1, y1, x2, y2}, {x3, y3});
  };
  const SlabPlacementRecord own = Rectangle(0, 0, 1200, 600), above = Rectangle(0, 600, 500, 1200),
                            aboveToo = Rectangle(500, 600, 1200, 1200);
  SlabPlacementRecord lower = aboveToo;
  lower.level = -10;
  const struct {
    const char* what;
    SlabPlacementRecord slab;
    std::vector<SlabPlacementRecord> others;
    Rows sides;
  } cases[] = {
      {"two cover an edge together", own, {above, aboveToo}, {"2,1,6000,150=0.90", "2,2,3000,150=0.90"}},
      {"one of them is lower", own, {above, lower}, {"2,1,3500,150=0.53", "2,1,6000,150=0.90", "2,2,3000,150=0.90"}},
      {"two cover a part",
       own,
       {Rectangle(1200, 400, 1800, 600), triangle(1200, 0, 1600, 0, 1200, 200)},
       {"2,2,6000,150=1.80", "2,1,1000,150=0.15", "2,1,3000,150=0.45"}},
      {"one covers half of an oblique edge",
       triangle(0, 0, 800, 0, 0, 600),
       {triangle(800, 0, 800, 300, 400, 300)},
       {"2,1,2500,150=0.38", "2,1,4000,150=0.60", "2,1,3000,150=0.45"}},
  };
  const auto sidesOf = [&](const SlabPlacementRecord& slab, const std::vector<SlabPlacementRecord>& others) {
    project.Clear(kSlabFile, 2);
    project.Place(kSlabFile, 2, slab);
    for (SlabPlacementRecord other : others) {
      other.dummy = true;
      project.Place(kSlabFile, 2, other);
    }
    Run();
    Rows sides;
    for (const std::string& row : project.Rows()) {
      if (const std::string face = Part(row, 2); face.starts_with("2,")) sides.push_back(face);
    }
    return sides;
  };
  for (const auto& c : cases) EXPECT_EQ(sidesOf(c.slab, c.others), c.sides) << c.what;

  project.Register(kGirderSections, GirderSection());
  project.Place(kBeamFile, 2, GirderBetween(1100, 600, 2400, 600));
  EXPECT_EQ(sidesOf(own, {}), (Rows{"2,2,6000,150=1.80", "2,2,3000,150=0.90"})) << "a girder of the next bay reaches round the corner";
}

TEST_F(SlabTest, ObliqueSlabsEndAtTheFacesOfTheirMembers) {
  BeamPlacementRecord oblique = GirderBetween(0, 900, 1200, 900);
  const int axis[] = {0, 900, 1200, 0}, outline[] = {40, 0, 0, 0};
  std::ranges::copy(axis, oblique.axis);
  std::ranges::copy(outline, oblique.outline);
  BeamPlacementRecord nextBay = GirderBetween(1200, 0, 2400, 0);  // wider, and up to the outer face of what it meets
  nextBay.outline[0] = 1190, nextBay.outline[1] = -60, nextBay.outline[3] = 60;
  const SlabPlacementRecord triangle = SlabOf(MemberShape::Triangle, {0, 0, 1200, 0}, {0, 900}),
                            fourCorners = SlabOf(MemberShape::Quadrilateral, {0, 0, 600, 0}, {1200, 0, 0, 900});
  const Rows free = {"S1|1,1,0,0,0=1.72|1,1,0,0=11.48|1:1*29*(2075+0+0+0)=60.18 1/2 w0",
                     "||2,1,6916,150=1.04|1:1*29*(2075+0+0+0)=60.18 2/2 w0", "|||1:1*12*(5533+0+0+0)=66.40 1/4 w0",
                     "|||1:1*12*(5533+0+0+0)=66.40 2/4 w0"},
             carried = {"S1|1,1,0,0,0=1.52|1,1,0,0=10.14|1:1*27*(1950+300+300+0)=68.85 1/4 w0", "|||1:1*27*(1950+150+150+0)=60.75 2/4 w0",
                        "|||1:1*11*(5200+300+300+0)=63.80 1/4 w0", "|||1:1*11*(5200+150+150+0)=60.50 2/4 w0"};
  const struct {
    const char* what;
    SlabPlacementRecord slab;
    bool carried;
    Rows rows;
  } cases[] = {{"a free edge", triangle, false, free},
               {"carried all round", triangle, true, carried},
               {"with a further corner on a side", fourCorners, true, carried}};
  project.Register(kGirderSections, GirderSection());
  for (const BeamPlacementRecord& girder : {nextBay, GirderBetween(0, 0, 1200, 0), GirderBetween(0, 0, 0, 900)})
    project.Place(kBeamFile, 2, girder);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Clear(kSlabFile, 2);
    project.Place(kSlabFile, 2, c.slab);
    if (c.carried) project.Place(kBeamFile, 2, oblique);
    Run();
    EXPECT_EQ(project.Rows(), c.rows);
  }
}

TEST_F(SlabTest, ACantileverHasAStripAlongItsFreeEdges) {
  SlabSectionRecord section = SlabSection();
  section.kindCode = 30;
  section.thickness = 200;
  section.haunchDepth = 150;  // at its tip
  auto& bars = section.barCode[0];
  auto& sizes = section.barPitch[0];
  for (auto& row : bars) std::ranges::fill(row, 0);
  for (auto& row : sizes) std::ranges::fill(row, 0);
  bars[0][0] = 1300, sizes[0][0] = 200;  // D13 at the top, towards the tip, and D10 across
  bars[0][1] = 1000, sizes[0][1] = 200;
  bars[0][2] = 120;                     // beyond the free end
  sizes[0][2] = 213;                    // 2-D13 along the free edges
  bars[2][0] = 100, sizes[2][0] = 300;  // the strip
  bars[2][1] = 50, sizes[2][1] = 80;
  bars[2][2] = 110, sizes[2][2] = 700, sizes[3][1] = 200;
  bars[3][0] = 213;
  bars[3][2] = 110, sizes[3][2] = 1000;
  section.supportEdgeBars = 110;
  section.gridBarPitch = 5;  // its tally group
  project.Register(kSectionFiles[6], section);
  project.Register(kGirderSections, GirderSection());
  project.Spec([](EstimationSpec& spec) {
    spec.slab.anchorage[SlabRules::kCantileverRoot][rule::kTop] = Millimetres(350);
    spec.slab.supportAnchorage = Millimetres(200);
    spec.wall.ordinary.level = Millimetres(400);
  });
  project.Place(kBeamFile, 2, GirderBetween(0, 0, 1200, 0));
  project.Place(kSlabFile, 2, SlabOf(MemberShape::Rectangle, {0, 0, 1200, 340}, {0, 40, 1200, 340}));
  Run();
  EXPECT_EQ(project.Rows(),
            (Rows{"S1|1,1,6000,1500,175=1.58|1,1,6000,1500=9.00|2:1*31*(1500+350+120+0)=61.07 1/2 w0", "||2,1,6000,150=0.90|",
                  "||2,2,1500,175=0.53|1:1*9*(6000+120+120+400)=59.76 1/1 w0", "|||2:1*2*(6000+0+0+400)=12.80 43/1 w0",
                  "|||2:1*4*(1500+350+0+0)=7.40 43/2 w0", "|||3:1*1*(6000+0+0+0)=6.00 26/1 w0",
                  "端部雑|1,1,100,300,6000=0.18|2,2,300,6000=3.60|1:1*46*(700+0+0+0)=32.20 36/32 w0",
                  "|1,1,50,80,6000=0.02|2,2,80,6000=0.96|2:1*2*(6000+0+0+400)=12.80 37/1 w0",
                  "|1,2,100,300,1500=0.09|2,1,50,6000=0.30|2:1*4*(1500+400+0+0)=7.60 37/2 w0",
                  "|1,2,50,80,1500=0.01|2,4,300,1500=1.80|1:1*10*(100+0+0+0)=1.00 5/37 w0", "||2,4,80,1500=0.48|", "||2,2,50,1500=0.15|"}));
  EXPECT_EQ(project.Lines(),
            "106 202, 0 0, 500 1, 0 0, 200 2, 200 3, 200 4, 200 5, 200 6, 200 7, 600 0, 300 1, 300 2, 0 0, "
            "105 202, 0 0, 200 8, 200 9, 200 10, 200 11, 200 12, 200 13, 600 0, 300 3, ");

  const struct {
    int shape, pieces;
    const char* row;
  } welded[] = {{1, 2, "201:1*46*(700+0+0+0)=32.20 53/32 w0"}, {6, 0, "201:1*46*(700+0+0+0)=32.20 53/100 w0"}};
  for (const auto& [shape, pieces, row] : welded) {
    bars[2][2] = 100 * shape + 10, sizes[2][2] = pieces << 16 | 700;
    project.Register(kSectionFiles[6], section);
    Run();
    EXPECT_EQ(Part(project.Rows().at(6), 3), row);
  }
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = 101; });
  Run();
  EXPECT_EQ(Part(project.Rows().at(9), 3), "1:1*10*(100+0+0+0)=1.00 5/37 w0") << "in units of 500 mm, the ties in all";
}

TEST_F(SlabTest, BarsLieAsTheSectionAndThePanelSay) {  // top bars: D13 the short way, D10 the long way
  using Section = SlabSectionRecord;
  using Placed = SlabPlacementRecord;
  const std::string shortWay = "2:1*31*(4500+0+0+0)=139.50 1/1 w0", longWay = "1:1*24*(6000+0+0+400)=153.60 1/1 w0";
  const struct {
    const char* what;
    void (*change)(Section&, Placed&, const FrameProject&);
    Rows bars;
  } cases[] = {
      {"the longer side is the long one", [](Section&, Placed& s, const FrameProject&) { s.longSideDirection = 1; }, {shortWay, longWay}},
      {"the other one is called so",
       [](Section&, Placed& s, const FrameProject&) { s.longSideDirection = 2; },
       {"1:1*31*(4500+0+0+0)=139.50 1/1 w0", "2:1*24*(6000+0+0+400)=153.60 1/1 w0"}},
      {"pieces between the layers, and further bars",
       [](Section& s, Placed&, const FrameProject&) {
         s.gridBarDiameter = 10, s.gridBarPitch = 1000;
         s.barCode[1][0][0] = 1600, s.barPitch[1][0][0] = 300;
       },
       {shortWay, longWay, "1:1*42*(150+0+0+0)=6.30 5/25 w0", "3:1*21*(4500+0+0+0)=94.50 1/1 w0"}},
      {"walls carry it as girders do",
       [](Section&, Placed& s, const FrameProject& project) {
         s.outline[1] = 18, s.outline[3] = 882;
         for (const int y : {0, 900}) {
           WallPlacementRecord wall = WallUnder(-60, y, 1260);
           wall.topLevel = 0;
           project.Place(kWallFile, 2, wall);
         }
       },
       {"2:1*31*(4320+300+300+0)=152.52 1/4 w0", "1:1*23*(6000+0+0+400)=147.20 1/1 w0"}},
      {"it slopes as its two girders do on average",
       [](Section&, Placed& s, const FrameProject& project) {
         s.outline[1] = 40, s.outline[3] = 860;
         for (const auto& [y, rate] : {std::pair{0, 10500}, {900, 11500}}) {
           BeamPlacementRecord girder = GirderBetween(0, y, 1200, y);
           girder.extensionRate = rate;
           project.Place(kBeamFile, 2, girder);
         }
       },
       {"2:1*34*(4100+300+300+0)=159.80 1/4 w0", "1:1*22*(6600+0+0+400)=154.00 1/1 w0"}},
      {"in units of 500 mm, the short pieces in all",
       [](Section& s, Placed&, const FrameProject& project) {
         s.gridBarDiameter = 10, s.gridBarPitch = 1000;
         project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = 101; });
       },
       {shortWay, "1:1*24*(6000+0+0+400)=156.00 1/1 w0", "1:1*42*(150+0+0+0)=6.50 5/25 w0"}},
  };
  project.Register(kGirderSections, GirderSection());
  project.Register(kSectionFiles[7], WallSection());
  for (const auto& c : cases) {
    project.Clear(kWallFile, 2);
    project.Clear(kBeamFile, 2);
    Section section = SlabSection();
    section.barCode[0][0][0] = 1300;
    section.barCode[0][1][0] = section.barCode[0][3][0] = 0;
    Placed slab = Rectangle(0, 0, 1200, 900);
    c.change(section, slab, project);
    project.Register(kSectionFiles[6], section);
    project.Clear(kSlabFile, 2);
    project.Place(kSlabFile, 2, slab);
    Run();
    EXPECT_EQ(Bars(), c.bars) << c.what;
  }
}

TEST_F(SlabTest, HaunchesAndDropsHaveTheirOwnFormulas) {
  const struct {
    const char* what;
    int kind, depth, drop, width;
    Rows concrete;
    const char* csv;
  } cases[] = {
      {"haunches along the girders",
       0,
       100,
       0,
       300,
       {"1,1,5600,5600,150=4.70", "1,1,0,0,0=0.32"},
       "5.600*5.600*0.150,0.300*0.100*21.200/2,,,"},
      {"a drop at the tip", 34, 120, 250, 200, {"1,1,0,0,0=6.13"}, "5.600*5.600*(0.150+0.250)/2-5.600*0.200*(0.250-0.120),,,,"},
  };
  PlaceSmallBuilding(project);
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SlabSectionRecord section = SlabSection();
    section.kindCode = c.kind;
    section.haunchDepth = c.depth;
    section.dropThickness = c.drop;
    section.haunchWidth = c.width;
    project.Register(kSectionFiles[6], section);
    Run();
    Rows concrete;
    for (const std::string& row : project.Rows()) {
      if (!Part(row, 1).empty()) concrete.push_back(Part(row, 1));
    }
    EXPECT_EQ(concrete, c.concrete);
    EXPECT_EQ(project.Text("conc_a.csv"), std::string("2,1F,3,床版,  1,S1,") + c.csv + "\r\n");
  }
}

TEST_F(SlabTest, FootingsKeepTheirConcrete) {
  project.Register(kSectionFiles[0], PadSection());  // 2000 x 1500 x 600, its top 200 below the slab's
  SlabSectionRecord section = SlabSection();
  section.thickness = 300;
  section.kindCode = 100;
  project.Register(kSectionFiles[6], section);
  const struct {
    const char* what;
    int x, y, level;
    const char* deduction;
  } cases[] = {
      {"inside", 600, 450, -160, "F1 1,-2,2000,1500,100=-0.60"},
      {"at an edge", 0, 450, -160, "F1 1,-2,1500,1000,100=-0.30"},
      {"at a corner", 1200, 900, -120, "F1 1,-2,1000,750,300=-0.45"},
      {"outside", 1400, 450, -160, ""},
      {"below", 600, 450, -180, ""},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    project.Clear(kSlabFile, 1);
    project.Clear(kIsolatedFootingFile, 1);
    for (const int from : {0, 6000}) {  // two equal panels, each with its footing
      project.Place(kSlabFile, 1, Rectangle(from, 0, from + 1200, 900));
      IsolatedFootingPlacementRecord footing = PadAt(from + c.x, c.y);
      footing.level = c.level;
      project.Place(kIsolatedFootingFile, 1, footing);
    }
    Run();
    const std::string row = project.Rows()[1];
    EXPECT_EQ(Part(row, 1).empty() ? "" : Part(row, 0) + " " + Part(row, 1), c.deduction);
  }
}

TEST_F(SlabTest, ZonedSlabsHaveOtherBarsAtTheirSupports) {
  struct Codes {
    int supports, centre, edges;
  };
  const struct {
    const char* what;
    int kind;
    Codes top, bottom;
    Rows bars;
    int pitchWithoutBent = 200;  // at the top in the centre, at the bottom at the supports
  } cases[] = {
      {"thicker ones",
       10,
       {1300, 1000, 1000},
       {1000, 1000, 1000},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "1:1*31*(4000+0+0+0)=124.00 2/1 w0", "2:1*42*(1000+0+250+0)=52.50 16/101 w0",
        "1:1*21*(2000+250+250+0)=52.50 1/8 w0"}},
      {"thicker ones in both layers",
       10,
       {1300, 1000, 1000},
       {1300, 1000, 1000},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "1:1*10*(4000+0+0+0)=40.00 2/1 w0", "2:1*84*(1000+0+250+0)=105.00 16/101 w0",
        "1:1*21*(2000+250+250+0)=52.50 1/8 w0", "1:1*21*(2000+250+250+0)=52.50 2/8 w0"}},
      {"two in turn",
       10,
       {1310, 1300, 1000},
       {},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "2:1*11*(4000+0+0+0)=44.00 1/1 w0", "2:1*10*(2000+250+250+0)=25.00 1/8 w0",
        "1:1*22*(1000+0+250+0)=27.50 16/101 w0"}},
      {"three sizes",
       10,
       {1310, 1600, 1000},
       {},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "2:1*22*(1000+0+250+0)=27.50 16/101 w0", "1:1*22*(1000+0+250+0)=27.50 16/101 w0",
        "3:1*21*(2000+250+250+0)=52.50 1/8 w0"}},
      {"alike after all", 10, {1000, 1000, 1000}, {}, {"1:1*31*(4000+0+0+0)=124.00 1/1 w0"}},
      {"some bend down",
       20,
       {1013, 1300, 1000},
       {1300, 1310, 1000},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "1:1*10*(4000+0+0+0)=40.00 2/1 w0", "2:1*11*(4000+0+0+0)=44.00 1/1 w0",
        "2:1*11*(4000+0+0+0)=44.00 2/1 w0", "1:1*11*(4150+0+0+0)=45.65 15/28 w0", "2:1*2*(4000+0+0+0)=8.00 14/4 w0"},
       400},
      {"all of their own",
       20,
       {1300, 1300, 1000},
       {1300, 1600, 1000},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "1:1*10*(4000+0+0+0)=40.00 2/1 w0", "2:1*21*(4000+0+0+0)=84.00 1/1 w0",
        "2:1*42*(1000+0+250+0)=52.50 16/101 w0", "3:1*21*(2000+250+250+0)=52.50 2/8 w0", "2:1*2*(4000+0+0+0)=8.00 14/4 w0"}},
      {"none can bend down",
       20,
       {1013, 1300, 1000},
       {1300, 1300, 1000},
       {"1:1*10*(4000+0+0+0)=40.00 1/1 w0", "1:1*10*(4000+0+0+0)=40.00 2/1 w0", "2:1*11*(4000+0+0+0)=44.00 1/1 w0",
        "2:1*10*(2000+250+250+0)=25.00 1/8 w0", "1:1*22*(1000+0+250+0)=27.50 16/101 w0", "2:1*21*(4000+0+0+0)=84.00 2/1 w0",
        "2:1*2*(4000+0+0+0)=8.00 14/4 w0"}},
  };
  project.Spec([](EstimationSpec& spec) { spec.slab.extra = Millimetres(250); });
  project.Place(kSlabFile, 2, Rectangle(0, 0, 1200, 800));
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SlabSectionRecord section = SlabSection();
    section.kindCode = c.kind;
    for (auto& row : section.barCode[0]) std::ranges::fill(row, 0);
    for (auto& row : section.barPitch[0]) std::ranges::fill(row, 200);
    const auto set = [&](int row, const Codes& codes) {
      section.barCode[0][row][0] = codes.supports, section.barCode[0][row][1] = codes.centre, section.barCode[0][row][2] = codes.edges;
    };
    set(0, c.top);
    set(1, c.bottom);
    section.barPitch[0][0][1] = section.barPitch[0][1][0] = c.pitchWithoutBent;
    project.Register(kSectionFiles[6], section);
    Run();
    EXPECT_EQ(Bars(), c.bars);
  }
}

TEST_F(SlabTest, BarsOfFoundationSlabsFollowTheHaunches) {
  project.Spec([](EstimationSpec& spec) {
    BaseSlabRules& rules = spec.baseSlab;
    rules.type[rule::kTop] = rule::kFromHalf;
    rules.anchorage[rule::kTop] = Millimetres(500), rules.anchorage[rule::kBottom] = Millimetres(450);
    rules.haunchBend = Millimetres(400), rules.haunchInBeam = Millimetres(350), rules.haunchInSlab = Millimetres(300);
    rules.topAtHaunch = Millimetres(250);
    rules.least = Millimetres(600);
  });
  PlaceSmallBuilding(project);
  const struct {
    const char* what;
    int depth, width;
    Rows bars;
  } cases[] = {
      {"none", 0, 0, {"1:1*29*(5600+800+800+400)=220.40 1/60 w0", "1:1*29*(5600+800+800+400)=220.40 2/60 w0"}},
      {"steep",
       300,
       400,
       {"1:1*29*(5600+250+250+400)=188.50 1/60 w0", "1:1*58*(500+350+300+0)=66.70 16/106 w0", "1:1*29*(5600+800+800+400)=220.40 2/60 w0"}},
      {"flat", 300, 1200, {"1:1*29*(5600+400+400+400)=197.20 1/84 w0", "1:1*29*(5600+800+800+400)=220.40 2/60 w0"}}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SlabSectionRecord section = SlabSection();
    section.kindCode = 100;
    section.haunchDepth = c.depth;
    section.haunchWidth = c.width;
    section.barCode[0][2][0] = section.barCode[0][3][0] = 0;
    project.Register(kSectionFiles[6], section);
    Run();
    EXPECT_EQ(Bars(), c.bars);
  }
}

TEST_F(SlabTest, TotalsDoNotDependOnPlaceDirectionOrGroups) {
  RegisterSections(project);
  project.Spec([](EstimationSpec& spec) {
    int length = 100;
    for (auto& edge : spec.slab.anchorage) {
      for (LengthSpec& anchorage : edge) anchorage = Millimetres(length), length += 50;
    }
    BaseSlabRules& base = spec.baseSlab;
    for (LengthSpec* rule : {&base.anchorage[0], &base.anchorage[1], &base.haunchBend, &base.haunchInBeam, &base.haunchInSlab,
                             &base.topAtHaunch, &base.extra[0][0], &base.extra[0][1]})
      *rule = Millimetres(length -= 50);
    spec.slab.type[SlabRules::kTip][rule::kTop] = rule::kPlusDepth;
    spec.bend.step[BendRules::kLevelStep] = 100;  // bars pass steps up to it
  });
  for (unsigned seed = 1; seed <= 20; ++seed) {
    const RandomFloor floor(seed);
    floor.Place(project, {"as it is"});
    Run();
    const std::vector<double> totals = project.Totals();
    const auto expectSame = [&](const char* what) {
      const std::vector<double> others = project.Totals();
      for (std::size_t i = 0; i < totals.size(); ++i)
        EXPECT_NEAR(others[i], totals[i], 0.12) << what << ", total " << i << ", seed " << seed;
    };
    Run(false, 2);
    expectSame("one by one");
    for (const Movement& movement : kMovements) {
      floor.Place(project, movement);
      Run();
      expectSame(movement.name);
    }
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(SlabTest, AStoreyAloneGivesItsPartOfTheWhole) {
  FrameProject storeys(2);
  RegisterSections(storeys);
  for (const int storey : {1, 2, 3}) RandomFloor(static_cast<unsigned>(storey)).Place(storeys, {"as it is"}, storey);
  storeys.ExpectStoreysAddUp([&] { Run(storeys); });
}

TEST_F(SlabTest, OpeningsAreWorkedOutWithTheSlabs) {
  SlabPlacementRecord slab = Rectangle(0, 0, 1200, 900);
  slab.openingKind = SlabOpeningKind::Rectangle;
  slab.openingSize[0] = 1000, slab.openingSize[1] = 500;
  slab.voidDirectionAndCount = 2;
  slab.openingFormwork = 1;
  const int open = project.Place(kSlabFile, 2, slab);
  slab.buildoutFlags.flags = 1;  // stays as it is
  const int fixed = project.Place(kSlabFile, 2, slab);
  Run();
  EXPECT_EQ(project.BuildoutLines("f-s.dat", open), "1: -0.15 -1.00 -5.00; 2: 0.00 0.00 -5.00; 3: 0.00 0.00 -6.00; 4: 0.00 0.00 -6.00; ");
  EXPECT_EQ(project.BuildoutLines("f-s.dat", fixed), "");
  slab.buildoutFlags.flags = 2;  // no bars
  project.Put("u-s.dat", open, slab);
  Run();
  EXPECT_EQ(project.BuildoutLines("f-s.dat", open),
            "1: -0.15 -1.00 0.00; 2 free 0.00 0.00 0.00; 3 free 0.00 0.00 0.00; 4 free 0.00 0.00 0.00; ");
}

TEST_F(SlabTest, DamagedRecordsDoNoHarm) {
  Damage damage(5);
  for (int round = 0; round < 24; ++round) {
    SCOPED_TRACE(round);
    damage.Place(project);
    project.Register(kSectionFiles[6], damage(SlabSection(), [&](SlabSectionRecord& section) {
                       section.name.set("X1");
                       section.kindCode = 10 * (round % 4) + 100 * (round % 3);
                     }));
    if (round % 2 == 0) RegisterSections(project);  // sound sections at damaged places
    Run(round % 3 == 0);
    bench.Boxes();
  }
}
