#include "plan/drawing/plan_drawing.h"

#include "common/core/number.h"

#include "plan/drawing/elevation.h"
#include "platform/bench/state.h"
#include "tests/plan/storey.h"

namespace plan {
namespace {

class Drawing : public Storey {
 protected:
  Drawing() {
    state.scope = {{-1000, -1000}, 0.1, {0, 0, 1000, 800}};  // a pixel is 10 mm
    state.keyPlan.x.spans = state.keyPlan.y.spans = 1;
    state.keyPlan.x.line[1] = 6000 / 5;
    state.keyPlan.y.line[1] = 5000 / 5;
    state.keyPlan.x.name[0].set("X1");
    AddColumn(0, 0);
    AddColumn(6000, 0);
    Place({{0, 0}, {6000, 0}});
  }

  std::string Texts(const PrintChoice* print = nullptr, SheetMetrics metrics = {1000, 800}) {
    std::vector<platform::Drawn> drawn;
    platform::Recorder canvas(drawn);
    if (print) {
      PlanDrawing(canvas, state, metrics, *print, [](MemberKind, int sequence) { return std::vector{Format("V%d", sequence)}; }).Draw();
    } else {
      PlanDrawing(canvas, state, metrics).Draw();
    }
    std::string texts;
    shapes.clear();
    for (const platform::Drawn& item : drawn) {
      if (item.kind == platform::Drawn::Text) texts += item.text + ' ';
      if (item.kind == platform::Drawn::Shape) shapes.push_back({item.from.x, item.from.y, item.to.x, item.to.y});
    }
    return texts;
  }
  std::vector<Words4> shapes;
};

TEST_F(Drawing, ShowsOutlinesAndNames) {
  EXPECT_EQ(Texts(), "6,000 5,000 X1    C1 C1 G1 ");
  EXPECT_EQ(shapes, (std::vector<Words4>{{70, 671, 130, 731}, {670, 671, 730, 731}, {130, 681, 670, 721}}));
  Texts(nullptr, {1000, 800, 2, 50, 60, 12});
  EXPECT_EQ(shapes[2], (Words4{310, 1422, 1390, 1502}));  // the same on a sheet of twice as many dots
}

TEST_F(Drawing, NamesFollowLevelKindAndRoom) {
  now().beams[0].level = -350 / 5;
  EXPECT_EQ(Texts(), "6,000 5,000 X1    C1 C1 G1-350 ");
  state.scope.scale = 0.005;
  EXPECT_EQ(Texts(), "X1    C1 C1 G1 ");  // the level has no room
  state.scope.scale = 0.1;
  state.display.plainOffLevel = kBeams;
  state.display.names = kBeams;
  EXPECT_EQ(Texts(), "6,000 5,000 X1    ");
  state.mode = Item::Formwork;
  state.currentKind = MemberKind::Column;
  EXPECT_EQ(Texts(), "6,000 5,000 X1    0 0 0 0 0 0 0 0 C1 C1 ");
}

TEST_F(Drawing, OnPaperTheLengthsOfNarrowSpansStandAcrossThem) {
  state.scope.scale = 0.005;
  const PrintChoice print;
  EXPECT_NE(Texts(&print, {1000, 800, 2, 50, 60, 12}).find("6,000 5,000 X1"), std::string::npos);
}

TEST_F(Drawing, DetailNumbersStandBesideTheChosenKind) {
  now().beams[0].detail.page = 12;
  now().beams[0].detail.sequence = 3;
  PrintChoice print;
  print.mode = PrintChoice::DetailNumbers;
  print.kinds = {false, true};
  print.dimensions = 2;
  EXPECT_EQ(Texts(&print, {1000, 800, 2, 50, 60, 12}), "G1 P12-3 V3 6,000 5,000 X1    ");
}

TEST_F(Drawing, ASlabGoesRoundTheColumnsAtItsCorners) {
  Slab& slab = now().slabs[now().slabs.used++];
  slab.section = 1;
  slab.shape = MemberShape::Rectangle;
  Store(slab.outline, Point{0, 200}, Point{6000, 5000});
  Store(slab.reference, Point{0, 0}, Point{6000, 5000});
  Texts();
  EXPECT_EQ(shapes[3], (Words4{102, 203, 698, 679}));
}

TEST_F(Drawing, AnElevationShowsWhatStandsOnItsLine) {
  now().beams[0].buildoutThickness[1] = 100;
  state.below = now();
  ASSERT_TRUE(cad.BuildLineSection({{0, 0}, {6000, 0}}, 1, 0));
  std::vector<platform::Drawn> drawn;
  platform::Recorder canvas(drawn);
  ElevationDrawing(canvas, state).Draw();
  std::string texts;
  for (const platform::Drawn& item : drawn) texts += item.text.empty() ? "" : item.text + ' ';
  EXPECT_EQ(texts, "C1 C1 G1(D=700+100) G1(D=700+100) X1 - 1 ");
}

TEST_F(Drawing, AWallAcrossTheEndOfAnElevationHasItsWholeThickness) {
  now().sections.walls.resize(1);
  now().sections.walls[0].name.set("W18");
  now().sections.walls[0].thickness = 180;
  const Segment axis{{0, 1000}, {0, 4000}};
  state.picked = {2, {axis.a, axis.b}};
  WallEditRecord record{};
  ASSERT_TRUE(cad.BuildLineSection(axis, 1, 0) && cad.PreparePanelWall(0, record));
  record.section = 1;
  cad.StorePanelWalls(0, record);

  for (const Mm otherEnd : {17420, -17420}) {  // a pixel is 20 mm
    ASSERT_TRUE(cad.BuildLineSection({{0, 2000}, {otherEnd, 2000}}, 1, 0));
    std::vector<platform::Drawn> drawn;
    platform::Recorder canvas(drawn);
    ElevationDrawing(canvas, state).Draw();
    const auto hatch = std::ranges::find(drawn, platform::Drawn::Fill, &platform::Drawn::kind);
    ASSERT_NE(hatch, drawn.end());
    EXPECT_EQ(hatch->to.x - hatch->from.x, 180 / 20 + 1) << otherEnd;
  }
}

TEST_F(Drawing, AWallOfAnElevationStandsWhereItIs) {
  now().columns.used = now().beams.used = 0;
  now().sections.walls.resize(1);
  now().sections.walls[0].name.set("W18");
  now().sections.walls[0].thickness = 180;
  state.keyPlan.height[0] = 2000 / 5;
  const struct {
    Box outline;
    Mm topLevel, height;
  } walls[] = {{{{-90, 0}, {90, 5000}}, 0, 2000},   {{{3910, 0}, {4090, 5000}}, 0, 2000},    {{{7910, 0}, {8090, 5000}}, 0, 2000},
               {{{-90, -90}, {4090, 90}}, 0, 2000}, {{{3910, -90}, {8090, 90}}, -1100, 900}, {{{3910, -90}, {8090, 90}}, 0, 500}};
  for (const auto& [outline, topLevel, height] : walls) {
    Wall& wall = now().walls[now().walls.used++];
    wall.section = 1;
    wall.shape = MemberShape::Straight;
    Store(wall.outline, outline.low, outline.high);
    const Point centre = outline.Centre();
    const bool upright = outline.Width() < outline.Depth();
    Store(wall.axis, upright ? Point{centre.x, outline.low.y} : Point{outline.low.x, centre.y},
          upright ? Point{centre.x, outline.high.y} : Point{outline.high.x, centre.y});
    wall.length = ToUnits(outline.Width());
    wall.height = ToUnits(height);
    wall.topLevel = ToUnits(topLevel);
  }
  SetOpening(now().walls[4], 0, {.width = 1000, .height = 500, .x = 600});
  ASSERT_TRUE(cad.EvaluateLineSection({{0, 0}, {8710, 0}}, 1, 0));  // a pixel is 10 mm, from 64 on
  std::vector<platform::Drawn> drawn;
  platform::Recorder canvas(drawn);
  ElevationDrawing(canvas, state).Draw();
  std::string texts, cuts;
  std::vector<int> starts;
  for (const platform::Drawn& item : drawn) {
    if (item.text == "W18") texts += Format("%d ", item.from.x);
    if (item.kind == platform::Drawn::Fill) cuts += Format("%d-%d ", item.from.x, item.to.x);
    if (item.kind == platform::Drawn::Shape) starts.push_back(item.from.x);
  }
  EXPECT_EQ(cuts, "55-74 455-474 855-874 ");
  EXPECT_EQ(texts, "75 475 475 ") << "each beside the wall that crosses its start";
  EXPECT_EQ(std::ranges::count(starts, 64 + 391 + 60), 1) << "the opening";
}

TEST_F(Drawing, AnOpeningMovesToTheEdgeOfItsWall) {
  WallEditRecord wall{};
  wall.length = 3000;
  wall.height = 2500;
  wall.opening[0] = {{.width = 900, .height = 2000, .x = 1000, .y = 460}};
  auto item = OpeningOf(state, wall, 0);
  ASSERT_TRUE(item);
  EXPECT_EQ(NudgeOpening(*item, Nudge::Up, 100, false), (Point{0, 40}));
  EXPECT_EQ(NudgeOpening(*item, Nudge::Left, 1500, false), (Point{-1000, 0}));
  EXPECT_EQ(NudgeOpening(*item, Nudge::Left, 500, true), (Point{500, 0}));  // the line is drawn from right to left
  item->mirrored = true;
  item->x = 1000;
  EXPECT_EQ(NudgeOpening(*item, Nudge::Left, 500, false), (Point{-100, 0}));
  EXPECT_FALSE(OpeningOf(state, wall, 1));
}

}  // namespace
}  // namespace plan
