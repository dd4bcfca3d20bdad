// What a column stands on, how high it is, and the lines of its build-out
#include <gtest/gtest.h>

#include <deque>

#include "common/records/standard_spec.h"
#include "common/rules/lengths.h"
#include "common/takeoff/column_buildout.h"
#include "tests/takeoffcalc/frame_members.h"

namespace takeoff {
namespace {

void Copy(std::initializer_list<int> values, I32* words) { std::copy(values.begin(), values.end(), words); }

// Members of a storey, placed one by one. Coordinates and levels are in units of 5 mm.
class Storey {
 public:
  StoreyMembers members;

  void Pad(int level, int baseHeight, int slopeHeight, int half = 200) {
    auto& record = pads_.emplace_back();
    Copy({-half, -half, half, half}, record.outline);
    record.level = level;
    padSections_.emplace_back().baseHeight = baseHeight;
    padSections_.back().slopeHeight = slopeHeight;
    members.pads.push_back(Place(record, padSections_.back(), 0));
  }
  void Strip(int level, int base, int haunch, int stem) {
    auto& record = strips_.emplace_back();
    Copy({-1000, 0, 1000, 0}, record.axis);
    Copy({-1000, -20, 1000, 20}, record.stemOutline);
    Copy({-1000, -100, 1000, 100}, record.baseOutline);
    record.level = level;
    record.shapeAndAlignment = 0x201;
    auto& section = stripSections_.emplace_back();
    section.name.set("J1");
    section.baseThickness = base;
    section.haunchHeight = haunch;
    section.stemHeight = stem;
    section.baseWidth = 1000;
    section.stemWidth = 200;
    members.strips.push_back(Place(record, section, 0));
  }
  void Beam(int family, std::array<int, 4> axis, std::array<int, 4> outline, int level, int depth, bool priority = false) {
    auto& record = beams_.emplace_back();
    std::copy(axis.begin(), axis.end(), record.axis);
    std::copy(outline.begin(), outline.end(), record.outline);
    record.sectionWord = family * 256 + 1;
    record.shapeAndAlignment = 0x201;
    record.level = level;
    record.priority = priority;
    auto& section = beamSections_.emplace_back();
    section.name.set("G1");
    section.arrangement = 1;
    section.width[0] = 400;
    section.depth[0] = depth;
    members.beams.push_back(Place(record, section, 0));
  }
  void GirderRight(int level, int depth) { Beam(kGirder, {0, 0, 1200, 0}, {60, -40, 1140, 40}, level, depth); }
  void Slab(int level, int thickness) {
    auto& record = slabs_.emplace_back();
    Copy({-600, -600, 600, 600}, record.outline);
    record.shapeAndDummy = 0x300;
    record.level = level;
    slabSections_.emplace_back().thickness = thickness;
    slabSections_.back().kindCode = 100;
    members.slabs.push_back(Place(record, slabSections_.back(), 0));
  }
  ColumnPlacementRecord& Column() {
    auto& record = columns_.emplace_back();
    record.section = 1;
    Copy({-60, -60, 60, 60}, record.outline);
    return record;
  }
  void PlaceColumns() {
    members.columns.clear();
    for (const auto& record : columns_) members.columns.push_back(Place(record, columnSection, 0));
  }
  ColumnSectionRecord columnSection{};

 private:
  std::deque<IsolatedFootingPlacementRecord> pads_;
  std::deque<IsolatedFootingSectionRecord> padSections_;
  std::deque<ContinuousFootingPlacementRecord> strips_;
  std::deque<ContinuousFootingSectionRecord> stripSections_;
  std::deque<BeamPlacementRecord> beams_;
  std::deque<BeamSectionRecord> beamSections_;
  std::deque<SlabPlacementRecord> slabs_;
  std::deque<SlabSectionRecord> slabSections_;
  std::deque<ColumnPlacementRecord> columns_;
};

struct Building {
  Storey now, below, above;
  ColumnPlacementRecord& column = now.Column();

  ColumnHeights Measure(bool foundationStorey = false) {
    constexpr Mm kStoreyHeight = 3500, kFoundationDepth = 1500;
    for (Storey* storey : {&now, &below, &above}) storey->PlaceColumns();
    FitFoundationSlabs(now.members);
    return MeasureColumn(now.members.columns[0],
                         {&now.members, &below.members, &above.members, kStoreyHeight, kFoundationDepth, foundationStorey});
  }
};

}  // namespace

TEST(ColumnHeights, FollowTheMembersAtHeadAndFoot) {
  const struct {
    const char* what;
    void (*build)(Building& b);
    bool foundationStorey;
    Mm height, clear, headBand, deepestJoint;
  } cases[] = {
      {"alone", [](Building&) {}, false, 3500, 3500, 0, 0},
      {"a girder at its head", [](Building& b) { b.now.GirderRight(0, 800); }, false, 3500, 2700, 800, 800},
      {"too shallow to frame in, but higher", [](Building& b) { b.now.GirderRight(20, 180); }, false, 3600, 3600, 0, 0},
      {"girders on two levels without a common band",
       [](Building& b) {
         b.now.GirderRight(0, 400), b.now.Beam(kGirder, {0, 0, 0, 1200}, {-40, 60, 40, 1140}, -100, 400);
       },
       false, 3500, 3100, 400, 400},
      {"a girder that runs through it",
       [](Building& b) {
         b.now.Beam(kGirder, {0, 0, 1200, 0}, {-60, -40, 1140, 40}, 0, 800, true);
       },
       false, 3500, 2700, 800, 800},
      {"low girders under a column", [](Building& b) { b.now.GirderRight(-20, 800), b.above.Column(); }, false, 3400, 2600, 800, 800},
      {"a raised girder below", [](Building& b) { b.now.GirderRight(0, 800), b.below.GirderRight(10, 600); }, false, 3450, 2650, 800, 800},
      {"a footing alone does not raise its foot", [](Building& b) { b.below.Pad(-120, 600, 50); }, false, 3500, 3500, 0, 0},
      {"its own height", [](Building& b) { b.now.GirderRight(0, 800), b.column.height = 500; }, false, 2500, 1700, 800, 800},
      {"a stud column", [](Building& b) { b.now.GirderRight(0, 800), b.column.studColumn = 1; }, false, 3500, 2700, 0, 800},
      {"inclined", [](Building& b) { b.column.inclined = 1, b.column.height = 700, b.column.topX = 525; }, false, 4375, 3500, 0, 0},
      {"the foundation storey without a foundation", [](Building&) {}, true, 1500, 1500, 0, 0},
      {"on a footing", [](Building& b) { b.now.Pad(-300, 600, 0); }, true, 900, 1500, 0, 0},
      {"on the higher of two footings", [](Building& b) { b.now.Pad(-300, 600, 0), b.now.Strip(-300, 300, 100, 300); }, true, 800, 1500, 0,
       1000},
      {"a foundation beam rises out of the footing",
       [](Building& b) {
         b.now.Pad(-300, 600, 0), b.now.Beam(kFoundationBeam, {-600, 0, 600, 0}, {-600, -40, 600, 40}, -100, 800);
       },
       true, 500, 1500, 0, 800},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    Building building;
    c.build(building);
    const ColumnHeights heights = building.Measure(c.foundationStorey);
    EXPECT_EQ(heights.height, c.height);
    EXPECT_EQ(heights.clear, c.clear);
    EXPECT_EQ(heights.headBand, c.headBand);
    EXPECT_EQ(heights.deepestJoint, c.deepestJoint);
  }
}

TEST(ColumnHeights, FoundationSlabsAndBeamsCarryWhatStandsOnThem) {
  const struct {
    std::vector<std::pair<int, int>> slabs;  // level and thickness
    Mm depth;                                // 0: none carries the column
  } slabs[] = {{{{-2, 300}, {-4, 250}}, 260}, {{{-2, 300}, {0, 250}}, 310}, {{{1, 300}}, 0}};
  for (const auto& c : slabs) {
    Building building;
    for (const auto& [level, thickness] : c.slabs) building.now.Slab(level, thickness);
    EXPECT_EQ(building.Measure().foot.slabDepth, c.depth);
  }
  const struct {
    int x1, y1, x2, y2;  // of a beam along x; the column's centre is the origin
    bool carries;
  } beams[] = {{-200, -30, 200, 30, true}, {0, -30, 200, 30, false},  {-1, -30, 200, 30, true},   {-200, 1, 200, 61, true},
               {-200, 2, 200, 62, false},  {-200, -60, 200, 0, true}, {-200, -61, 200, -1, false}};
  for (const auto& c : beams) {
    Building building;
    building.now.Beam(kFoundationBeam, {c.x1, 0, c.x2, 0}, {c.x1, c.y1, c.x2, c.y2}, 0, 600);
    EXPECT_EQ(building.Measure().foot.beam != nullptr, c.carries) << c.x1 << "," << c.y1;
  }
}

TEST(ColumnHeights, CurvedMembersCarryWhatStandsOnTheirArc) {
  BeamPlacementRecord beam{};  // half a circle above its chord, 400 mm wide
  beam.sectionWord = kFoundationBeam * 256 + 1;
  beam.shapeAndAlignment = 0x601;
  Copy({600, 0, 0, 180}, beam.outline);
  Copy({0, 0, 1200, 0}, beam.axis);
  beam.haunchStart = beam.haunchEnd = 600;
  BeamSectionRecord beamSection{};
  beamSection.width[0] = 400;
  beamSection.depth[0] = 800;
  SlabPlacementRecord slab{};  // the floor within it, up to a rise of 400 units
  Copy({600, -250, 0, 180}, slab.outline);
  Copy({0, 0, 1200, 0}, slab.reference);
  slab.arcRadius = 650;
  slab.arcRise = 400;
  slab.shapeAndDummy = 0x600;
  SlabSectionRecord slabSection{};
  slabSection.thickness = 200;
  slabSection.kindCode = 100;
  StoreyMembers storey;
  storey.beams.push_back(Place(beam, beamSection, 0));
  storey.slabs.push_back(Place(slab, slabSection, 0));

  const struct {
    int x, y;
    bool onBeam, onSlab;
  } cases[] = {{600, 600, true, false},  {600, 639, true, false},   {600, 645, false, false},
               {600, 555, false, false}, {600, -600, false, false}, {600, 300, false, true},
               {600, -10, false, false}, {600, 0, false, true},     {176, 424, true, false}};
  for (const auto& c : cases) {
    const Point centre{ToMm(c.x), ToMm(c.y)};
    const ColumnFoot foot = FindColumnFoot(storey, {{centre.x - 300, centre.y - 300}, {centre.x + 300, centre.y + 300}});
    EXPECT_EQ(foot.beam != nullptr, c.onBeam) << c.x << "," << c.y;
    EXPECT_EQ(foot.slab != nullptr, c.onSlab) << c.x << "," << c.y;
  }
}

TEST(ColumnHeights, AMemberJoinsTheFaceTowardsItsOuterEnd) {
  const Box column{{-300, -300}, {300, 300}};
  const struct {
    std::array<int, 4> axis, outline;
    int shape, face;
    Point at;
  } cases[] = {
      {{0, 0, 1200, 0}, {60, -40, 1140, 20}, 2, 3, {300, -50}}, {{-1200, 0, 0, 0}, {-1140, -40, -60, 40}, 2, 1, {-300, 0}},
      {{0, 0, 0, 1200}, {-40, 60, 40, 1140}, 2, 2, {0, 300}},   {{0, -1200, 0, 0}, {-40, -1140, 40, -60}, 2, 0, {0, -300}},
      {{0, 0, 400, 800}, {40, 0, 0, 0}, 2, 2, {150, 300}},      {{0, 0, 800, -400}, {40, 0, 0, 0}, 2, 3, {300, -150}},
      {{-800, -400, 0, 0}, {40, 0, 0, 0}, 2, 1, {-300, -150}},  {{0, 0, 1200, 0}, {0, 0, 0, 180}, 6, 2, {300, 300}},  // an arc
      {{0, 0, -1200, 0}, {0, 0, 0, 180}, 6, 0, {-300, -300}},   {{0, 0, 400, 800}, {0, 0, 0, 90}, 6, 1, {-300, 300}},
  };
  for (const auto& c : cases) {
    BeamPlacementRecord beam{};
    std::copy(c.axis.begin(), c.axis.end(), beam.axis);
    std::copy(c.outline.begin(), c.outline.end(), beam.outline);
    beam.shapeAndAlignment = c.shape * 256 + 1;
    const FaceJoint joint = JointAt(OutlineOf(beam), column);
    EXPECT_EQ(joint.face, c.face) << c.axis[2] << "," << c.axis[3];
    EXPECT_EQ(joint.at, c.at) << joint.at.x << "," << joint.at.y;
  }
}

class ColumnBuildoutTest : public testing::Test {
 protected:
  ColumnBuildoutTest() {
    for (auto& side : column.side) side.formwork[0] = side.formwork[1] = 1;
    column.sizeX = 600;
    column.sizeY = 800;
    column.height = 3000;
    column.concreteKind = 1;
    column.strength = 24;
    column.mainBar = 25;
    column.hoop = 10;
    column.hoopPitch = column.jointPitch = 100;
    column.generalZone = 2200;
    column.jointZone = 800;
    spec.buildoutBar[0] = 1;
  }
  BuildoutSheet Lines(std::array<Mm, 4> thickness, std::vector<PassingMember> members = {}) {
    for (std::size_t i = 0; i < 4; ++i) column.side[i].thickness = thickness[i];
    BuildoutSheet sheet;
    BuildColumnLines(column, members, spec, sheet);
    return sheet;
  }
  ColumnBuildout column;
  EstimationSpec spec = StandardSpec();
};

TEST_F(ColumnBuildoutTest, SidesRunOverTheNextCorner) {
  const BuildoutSheet sheet = Lines({100, 150, 0, 0});
  EXPECT_EQ(sheet.concreteLines, 2);
  EXPECT_EQ(sheet.lines[0].concreteHeight, 950);
  EXPECT_EQ(sheet.lines[0].concreteVolume, 0.29);  // 0.1 x 0.95 x 3.0 = 0.285
  EXPECT_EQ(sheet.lines[0].formworkPlaces, 2);
  EXPECT_EQ(sheet.lines[0].formworkArea, 0.6);
  EXPECT_EQ(sheet.lines[1].concreteHeight, 600);

  column.side[0].formwork[1] = 2;
  const BuildoutSheet split = Lines({100, 150, 0, 0});
  EXPECT_EQ(split.concreteLines, 3);
  EXPECT_EQ(split.lines[1].formworkKind, 2);
  EXPECT_EQ(split.lines[1].concreteVolume, 0);
}

TEST_F(ColumnBuildoutTest, ARoundColumnGetsARing) {
  column.round = true;
  const BuildoutSheet sheet = Lines({100, 100, 100, 100});
  const BuildoutLineRecord& line = sheet.lines[0];
  EXPECT_EQ(sheet.concreteLines, 1);
  EXPECT_EQ(line.concreteHeight, 2200);
  EXPECT_EQ(line.concreteVolume, 0.66);
  EXPECT_EQ(line.formworkWidth, 630);
  EXPECT_EQ(line.formworkArea, 1.89);
  EXPECT_EQ(line.bars, 9);  // 2513 mm round, one each 300 mm
}

TEST_F(ColumnBuildoutTest, BarsHoldTheBuiltOutSides) {
  const double a = AnchorageLengthForSymbol(spec, 1, 10, 24, 0, 0, 0);
  ASSERT_LT(2 * a, 800);
  const struct {
    std::array<Mm, 4> thickness;
    int mainBars, hoops;
    double length, second;
  } cases[] = {
      {{60, 60, 60, 60}, 0, 0, 0, 0},
      {{100, 0, 0, 0}, 4, 31, 200 + 800 + 2 * a, 0},
      {{0, 0, 0, 100}, 3, 31, 200 + 600 + 2 * a, 0},
      {{0, 100, 0, 100}, 6, 62, 200 + 600 + 2 * a, 0},  // two equal ones
      {{0, 100, 0, 150}, 6, 31, 200 + 600 + 2 * a, 300 + 600 + 2 * a},
      {{100, 0, 150, 0}, 8, 31, 2 * (600 + 800 + 250), 0},  // they would meet: one closed hoop
      {{100, 100, 0, 0}, 7, 31, 600 + 800 + 400 + 2 * a, 0},
      {{100, 100, 100, 0}, 10, 31, 600 + 1600 + 600 + std::min(2 * a, 600.0), 0},
      {{100, 100, 100, 100}, 13, 31, 2800 + 800, 0},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(testing::PrintToString(c.thickness));
    const BuildoutSheet sheet = Lines(c.thickness);
    const int first = c.mainBars != 0;
    EXPECT_EQ(sheet.barLines, first + (c.length != 0) + (c.second != 0));
    if (first) { EXPECT_EQ(sheet.lines[0].bars, c.mainBars); }
    EXPECT_EQ(sheet.lines[first].barLength, c.length);
    EXPECT_EQ(sheet.lines[first].bars, c.hoops);
    EXPECT_EQ(sheet.lines[first + 1].barLength, c.second);
  }
  column.hoopPitch = 0;  // damaged: only the joint zone has hoops
  EXPECT_EQ(Lines({100, 0, 0, 0}).lines[1].bars, 8);
}

TEST_F(ColumnBuildoutTest, MainBarsAreAnchoredOrSpliced) {
  const double a = AnchorageLengthForSymbol(spec, 1, 25, 24, 0, 0, 0);
  const struct {
    bool below, above, onSupport;
    double anchorage1, anchorage2, welds;
  } cases[] = {{false, false, false, 0, 0, 4}, {true, false, false, a, 0, 4}, {true, true, false, a, a, 0}, {true, false, true, a, 0, 0}};
  for (const auto& c : cases) {
    column.anchoredBelow = c.below;
    column.anchoredAbove = c.above;
    column.onSupport = column.footings = c.onSupport;
    const BuildoutSheet sheet = Lines({100, 0, 0, 0});
    EXPECT_EQ(sheet.lines[0].anchorage, c.anchorage1);
    EXPECT_EQ(sheet.lines[0].extraLength, c.anchorage2);
    EXPECT_EQ(sheet.lines[0].welds, c.welds);
    EXPECT_EQ(sheet.lines[0].lap, 0);
  }
}

TEST_F(ColumnBuildoutTest, PassingMembersAreTakenOff) {
  std::vector<PassingMember> members{
      {PassingMember::kBeam, 0, 400, 800, "G1"}, {PassingMember::kBeam, 2, 400, 800, "G2"}, {PassingMember::kBeam, 0, 20, 800, "G3"}};
  const BuildoutSheet sheet = Lines({100, 0, 0, 0}, members);
  EXPECT_EQ(sheet.concreteLines, 2);  // no build-out at the right; too small
  EXPECT_EQ(sheet.lines[1].concreteVolume, -0.03);
  EXPECT_EQ(sheet.lines[1].name.view(), "-G1");
  EXPECT_EQ(sheet.lines[1].flags, 256);

  members.assign(20, members[0]);
  members.resize(40, {PassingMember::kWall, 0, 200, 2000, "W1"});
  const BuildoutSheet full = Lines({100, 0, 0, 0}, members);
  EXPECT_EQ(full.concreteLines, 20);
  EXPECT_EQ(full.lines[17].name.view(), "-ｿﾉﾀﾊﾘ");
  EXPECT_EQ(full.lines[17].concreteVolume, -0.13);  // 4 x 0.032
  EXPECT_EQ(full.lines[19].name.view(), "-ｿﾉﾀｶﾍﾞ");
  EXPECT_EQ(full.lines[19].concreteVolume, -0.76);  // 19 x 0.04
}

TEST_F(ColumnBuildoutTest, AWallEndsAtItsOpening) {
  const ColumnPlacementRecord record = ColumnAt(0, 0);
  const ColumnSectionRecord section = ColumnSection();
  const WallSectionRecord wallSection = WallSection();
  for (const bool mirrored : {false, true}) {  // a mirrored door is placed by its far edge
    WallPlacementRecord wall = WallUnder(0, 0, 1200);
    const int door[] = {mirrored ? -1 : 1, 900, 2000, mirrored ? 900 : 0};
    for (int i = 0; i < 4; ++i) wall.opening[i][0][0] = static_cast<std::uint16_t>(door[i]);
    StoreyMembers storey;
    storey.walls.push_back(Place(wall, wallSection, 0));
    const auto passing = MembersThroughBuildout(Place(record, section, 0), {}, {}, storey);
    ASSERT_EQ(passing.size(), 1u);
    EXPECT_EQ(passing[0].depth, 700) << mirrored;
  }
}

}  // namespace takeoff
