#include "plan/engine/wall_record.h"
#include "plan/model/openings.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class Walls : public Storey {
 protected:
  Walls() {
    now().sections.walls.resize(1);
    now().sections.walls[0].name.set("W18");
    now().sections.walls[0].thickness = 180;
  }
  std::vector<std::pair<int, int>> Breaks() {
    std::vector<std::pair<int, int>> breaks;
    for (const LineSection::Break& b : state.section.breaks) breaks.push_back({b.at, b.code});
    return breaks;
  }
  using Spans = std::vector<std::pair<int, int>>;
  void PickWall(Segment line) {
    state.picked = {2, {line.a, line.b}};
    ASSERT_TRUE(cad.BuildLineSection(line, 1, 0));
    WallEditRecord record{};
    ASSERT_TRUE(cad.PreparePanelWall(0, record));
    record.section = 1;
    cad.StorePanelWalls(0, record);
  }
};

TEST_F(Walls, ALineIsCutAtItsColumns) {
  AddColumn(0, 0);
  AddColumn(6000, 0);
  ASSERT_TRUE(cad.BuildLineSection({{6000, 0}, {0, 0}}, 1, 0));
  EXPECT_EQ(Breaks(), (Spans{{-300, 0}, {300, 4}, {5700, 0}, {6300, 4}}));
  ASSERT_EQ(state.section.panels.size(), 1u);
  EXPECT_EQ(state.section.StartOf(state.section.panels[0].end), 300);
  EXPECT_EQ(state.section.panels[0].top, 3000);
  EXPECT_FALSE(cad.BuildLineSection({{0, 0}, {9, 0}}, 1, 0));
}

TEST_F(Walls, BreaksNearEachOtherBecomeOne) {
  const struct {
    std::vector<std::pair<Mm, Mm>> columns;
    Spans breaks;
  } cases[] = {{{{99, 500}}, {{0, 0}, {500, 4}, {6000, 0}}},
               {{{100, 500}}, {{0, 0}, {100, 0}, {500, 4}, {6000, 0}}},
               {{{2700, 3300}, {2900, 3340}}, {{0, 0}, {2700, 0}, {3300, 4}, {6000, 0}}},
               {{{2700, 3300}, {2900, 3350}}, {{0, 0}, {2700, 0}, {3300, 4}, {3350, 4}, {6000, 0}}}};
  for (const auto& [columns, breaks] : cases) {
    state.section.breaks = {{0}, {6000}};
    for (const auto& [entry, exit] : columns) state.section.InsertBreak(LineSection::Column, 1, entry, exit);
    EXPECT_EQ(Breaks(), breaks);
  }
}

TEST_F(Walls, AWallFillsItsPanelUnderTheGirder) {
  AddColumn(0, 0);
  AddColumn(6000, 0);
  Place({{0, 0}, {6000, 0}});
  PickWall({{0, 0}, {6000, 0}});
  ASSERT_EQ(now().walls.used, 1);
  const Wall& wall = now().walls[0];
  EXPECT_EQ(Of(wall.outline), (Words4{60, -18, 1140, 18}));
  EXPECT_EQ(Of(wall.axis), (Words4{0, 0, 1200, 0}));
  EXPECT_EQ(wall.length, 1080);
  EXPECT_EQ(wall.height, (3000 - 700) / 5);
  EXPECT_EQ(wall.topLevel, -700 / 5);
  EXPECT_EQ(wall.edgeJointsAndForm, 4681);

  now().sections.columns = {ColumnSection(800, 800)};
  now().sections.girders = {BeamSection(400, 1000)};
  cad.RecalculateStorey();
  EXPECT_EQ(Of(now().walls[0].outline), (Words4{80, -18, 1120, 18}));
  EXPECT_EQ(now().walls[0].height, (3000 - 1000) / 5);
  EXPECT_EQ(Of(now().walls[0].axis), (Words4{0, 0, 1200, 0}));
}

TEST_F(Walls, EveryFreePanelGetsAWallAndAFullStoreyRefuses) {
  for (const Mm x : {0, 6000, 12000}) AddColumn(x, 0);
  PickWall({{0, 0}, {12000, 0}});
  EXPECT_EQ(now().walls.used, 2);
  now().walls.slots.resize(2);
  ASSERT_TRUE(cad.BuildLineSection({{0, 3000}, {6000, 3000}}, 1, 0));
  WallEditRecord record{};
  EXPECT_FALSE(cad.PreparePanelWall(0, record));
  EXPECT_EQ(host.messages, "「データオーバーです。\n\n  これ以上、壁をセットできません。」");
}

TEST_F(Walls, AnEditedWallIsStoredAsItWasLoaded) {
  PickWall({{0, 0}, {6000, 0}});
  Wall& wall = now().walls[0];
  WallEditRecord record{};
  ASSERT_TRUE(LoadWallEdit(now(), 1, record));
  for (int word = 18; word < 200; ++word) record[word] = record[word] == 0 && (word < 134 || word > 148) ? word % 2 : Mm{record[word]};
  record.frameTop = record.topLevel + state.section.upperFloorLevel;
  record.endShortening = 0;
  cad.StoreWallEdit(record, 1);
  const WallPlacementRecord first = wall;
  WallEditRecord again{};
  ASSERT_TRUE(LoadWallEdit(now(), 1, again));
  again.frameTop = record.frameTop;
  cad.StoreWallEdit(again, 1);
  EXPECT_EQ(std::memcmp(&first, static_cast<WallPlacementRecord*>(&wall), sizeof first), 0);
}

TEST_F(Walls, OpeningsStayInsideTheirWall) {
  PickWall({{0, 0}, {6000, 0}});
  Wall& wall = now().walls[0];
  const int openings[][3]{{1, 600, 1200}, {1, 2000, 0}, {-1, 600, 1800}};  // fitting, width, offset
  for (int n = 0; n < 3; ++n) {
    SetOpening(wall, kFitting, n, openings[n][0]);
    SetOpening(wall, kWidth, n, openings[n][1]);
    SetOpening(wall, kHeight, n, 2000);
    SetOpening(wall, kOffsetX, n, openings[n][2]);
  }
  cad.TrimOpenings(1, 1500, 3000);
  EXPECT_EQ(GetOpening(wall, kOffsetX, 0), 900);
  EXPECT_EQ(GetOpening(wall, kWidth, 1), 0);
  EXPECT_EQ(GetOpening(wall, kOffsetX, 2), 1500);
}

TEST_F(Walls, AnOpeningWhoseFittingIsGoneKeepsItsSize) {
  PickWall({{0, 0}, {6000, 0}});
  for (const int value : {kWidth, kHeight}) SetOpening(now().walls[0], value, 0, 900);
  SetOpening(now().walls[0], kFitting, 0, 300);
  cad.RecalculateStorey();
  EXPECT_EQ(GetOpening(now().walls[0], kWidth, 0), 900);
  state.fittings.width[299] = 1200;
  state.fittings.height[299] = 2000;
  cad.RecalculateStorey();
  EXPECT_EQ(GetOpening(now().walls[0], kWidth, 0), 1200);
}

TEST_F(Walls, SlitsAreAsWideAsTheWallIsHigh) {
  const int cases[][2]{{1509, 0}, {1510, 1}, {2010, 2}, {4510, 7}};
  for (const auto& [height, width] : cases) EXPECT_EQ(Cad_Sub::HeightClass(height), width);
}

TEST_F(Walls, AFarArcKeepsItsCentre) {
  Wall wall{};
  wall.shapeAndDummy = kArc * 256;
  Store(wall.axis, Point{200000, 0}, Point{206000, 0});
  SetOpening(wall, 0, kArcPlace, 203000 / 5);
  EXPECT_EQ(GetOpening(wall, 0, kArcPlace), 203000 / 5);
}

}  // namespace
}  // namespace plan
