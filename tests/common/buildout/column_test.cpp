// The lines of a column's build-out
#include <gtest/gtest.h>

#include <deque>

#include "common/buildout/column_buildout.h"
#include "common/records/standard_spec.h"
#include "common/rules/lengths.h"
#include "tests/common/members/column_building.h"

namespace takeoff {
namespace {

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
  const double a = AnchorageLengthForSymbol(spec, 1, {10, 24});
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
  const double a = AnchorageLengthForSymbol(spec, 1, {25, 24});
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

}  // namespace
}  // namespace takeoff
