#include <numeric>

#include "plan/walls/trim_openings.h"
#include "plan/walls/wall_edit.h"
#include "plan/walls/wall_record.h"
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
  void PickWall(Segment line, int section = 1, bool low = false) {
    state.picked = {2, {line.a, line.b}};
    ASSERT_TRUE(cad.BuildLineSection(line, 1, 0));
    WallEditRecord record{};
    ASSERT_TRUE(cad.PreparePanelWall(0, record));
    record.section = section;
    record.axis = line;
    if (low) record.edges.form = WallForm::Standing, record.height = 1000;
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
  EXPECT_FALSE(cad.BuildLineSection({{-200, 0}, {200, 0}}, 1, 0)) << "no room for a wall";
  EXPECT_TRUE(cad.EvaluateLineSection({{-200, 0}, {200, 0}}, 1, 0)) << "but what stands there can be looked at";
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

  const Words4 girder = Of(now().beams[0].outline);
  state.operationKinds = kWalls;  // copied alone
  cad.RecalculateStorey();
  EXPECT_EQ(Of(now().beams[0].outline), girder) << "it still ends at its columns";
}

TEST_F(Walls, AGirderThatEndsAtTheNextBayCoversNoWallThere) {
  Place({{0, 0}, {6000, 0}});
  Place({{6000, 0}, {6000, 5000}});
  cad.RecalculateStorey();
  ASSERT_EQ(Of(now().beams[0].outline)[2], 6200 / 5) << "the corner is its own";
  PickWall({{6000, 0}, {12000, 0}});
  EXPECT_EQ(now().walls[0].height, 3000 / 5);
}

TEST_F(Walls, WallsThatMeetShareNothingWhateverComesGoesOrChanges) {
  const auto lengths = [&] {
    std::vector<Mm> found;
    for (const Wall& wall : now().walls.Used()) found.push_back(ToMm(wall.length));
    return found;
  };
  const auto set = [&](Segment line) { cad.Refitted(BoxBetween(line.a, line.b), [&] { PickWall(line); }); };
  using Lengths = std::vector<Mm>;
  set({{0, 0}, {6000, 0}});
  set({{0, 0}, {0, 5000}});
  set({{3000, 0}, {3000, 5000}});
  EXPECT_EQ(lengths(), (Lengths{6090, 4910, 4910})) << "the first one has the corner";
  EXPECT_EQ(WallFormwork::Of(now().walls[0].formwork)[WallFace::Start], 0);
  now().sections.walls[0].thickness = 120;
  cad.RecalculateStorey();
  EXPECT_EQ(lengths(), (Lengths{6060, 4940, 4940}));

  cad.Refitted({{0, 0}, {0, 5000}}, [&] { cad.DeleteMember(MemberKind::Wall, 1); });
  EXPECT_EQ(lengths(), (Lengths{6000, 4940}));
  EXPECT_EQ(WallFormwork::Of(now().walls[0].formwork)[WallFace::Start], 1) << "it ends free again";

  SetOpening(now().walls[0], 0, {.width = 900, .height = 2000, .x = 5000});
  const Box at{{3000, 0}, {3000, 0}};
  cad.Refitted(at, [&] { AddColumn(3000, 0); });
  EXPECT_EQ(lengths(), (Lengths{2700, 2700, 4700}));
  EXPECT_EQ(OpeningAt(now().walls[1], 0).x, 5000 - 3300);
  cad.Refitted(at, [&] { cad.DeleteMember(MemberKind::Column, 0); });
  EXPECT_EQ(lengths(), (Lengths{6000, 4940}));
  EXPECT_EQ(OpeningAt(now().walls[0], 0).x, 5000);
}

TEST_F(Walls, WhichWallRunsThroughDoesNotDependOnTheirOrder) {
  struct Entry {
    Segment line;
    int section;  // 1: 180 thick, 2: 250
    bool low = false;
  };
  using Bodies = std::vector<Words4>;  // in mm, sorted
  constexpr Segment kFlat{{0, 0}, {12000, 0}}, kStem{{6000, 0}, {6000, 5000}}, kCorner{{0, 0}, {0, 5000}},
      kAcross{{3000, -5000}, {3000, 5000}};
  const struct {
    const char* what;
    std::vector<Entry> walls;
    Bodies bodies;
  } cases[] = {
      {"T", {{kFlat, 1}, {kStem, 2}}, {{0, -90, 12000, 90}, {5875, 90, 6125, 5000}}},
      {"T where two walls meet",
       {{{{0, 0}, {6000, 0}}, 1}, {{{6000, 0}, {12000, 0}}, 2}, {kStem, 1}},
       {{0, -90, 5910, 90}, {5910, -125, 12000, 125}, {5910, 125, 6090, 5000}}},
      {"L", {{kFlat, 1}, {kCorner, 1}}, {{-90, -90, 12000, 90}, {-90, 90, 90, 5000}}},
      {"L, the other one thicker", {{kFlat, 1}, {kCorner, 2}}, {{-125, -90, 125, 5000}, {125, -90, 12000, 90}}},
      {"L, the thicker one low", {{kFlat, 1}, {kCorner, 2, true}}, {{-125, -90, 12000, 90}, {-125, 90, 125, 5000}}},
      {"T, a parapet in line with its stem",
       {{kFlat, 1}, {kStem, 1}, {{{6000, -1240}, {6000, 0}}, 1, true}},
       {{0, -90, 12000, 90}, {5910, -1240, 6090, -90}, {5910, 90, 6090, 5000}}},
      {"X", {{kFlat, 1}, {kAcross, 1}}, {{0, -90, 12000, 90}, {2910, -5000, 3090, -90}, {2910, 90, 3090, 5000}}},
      {"X, the other one thicker", {{kFlat, 1}, {kAcross, 2}}, {{0, -90, 2875, 90}, {2875, -5000, 3125, 5000}, {3125, -90, 12000, 90}}},
  };
  now().sections.walls.push_back(now().sections.walls[0]);
  now().sections.walls[1].thickness = 250;
  for (const auto& c : cases) {
    std::vector<std::size_t> order(c.walls.size());
    std::iota(order.begin(), order.end(), 0u);
    do {
      SCOPED_TRACE(testing::Message() << c.what << ", first " << order[0]);
      cad.Clear(kWalls);
      for (const std::size_t next : order) {
        const auto& [line, section, low] = c.walls[next];
        cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { PickWall(line, section, low); });
        cad.JoinWalls();
      }
      Bodies bodies;
      for (const Wall& wall : now().walls.Used()) {
        const Box body = RectangleOf(wall.outline);
        bodies.push_back({body.low.x, body.low.y, body.high.x, body.high.y});
      }
      std::ranges::sort(bodies);
      EXPECT_EQ(bodies, c.bodies);
    } while (std::ranges::next_permutation(order).found);
  }
}

TEST_F(Walls, AChangeInAnOlderProjectLeavesNoCornerHalfFitted) {  // there the first one to come ran through
  const Segment kLeft{{0, 0}, {0, 5000}};
  for (const Segment line : {kLeft, {{6000, 0}, {6000, 5000}}, {{0, 0}, {6000, 0}}, {{0, 5000}, {6000, 5000}}})
    cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { PickWall(line); });
  const auto bodies = [&] {
    std::vector<Words4> found;
    for (const Wall& wall : now().walls.Used()) found.push_back(Of(wall.outline));
    return found;
  };
  const std::vector<Words4> fitted = bodies();
  for (const Box& changed : {BoxBetween(kLeft.a, kLeft.b), Box{}}) {
    const Words4 first{5910 / 5, -90 / 5, 6090 / 5, 5090 / 5};
    std::ranges::copy(first, now().walls[1].outline);
    for (const int butted : {2, 3}) now().walls[butted].outline[2] = 5910 / 5;
    cad.Refitted(changed, kWalls, [] {});
    EXPECT_EQ(bodies(), fitted);
  }
}

TEST_F(Walls, AnEnteredLengthOutlastsAColumnThatComesAndGoes) {
  PickWall({{0, 0}, {12000, 0}});
  now().walls[0].length = 11000 / 5;
  now().walls[0].fixedFlags = WallFixed{.length = true}.Word();
  const auto ends = [&] {
    std::vector<Mm> found;
    for (const Wall& wall : now().walls.Used()) found.insert(found.end(), {ToMm(wall.outline[0]), ToMm(wall.outline[2])});
    return found;
  };
  const Box at{{6000, 0}, {6000, 0}};
  cad.Refitted(at, [&] { AddColumn(6000, 0); });
  EXPECT_EQ(ends(), (std::vector{0, 5700, 6300, 11000}));
  cad.Refitted(at, [&] { cad.DeleteMember(MemberKind::Column, 0); });
  EXPECT_EQ(ends(), (std::vector{0, 11000}));
}

TEST_F(Walls, ASlitAtAColumnOutlastsIt) {
  const Box at{{6000, 0}, {6000, 0}};
  const auto set = [&] { cad.Refitted(at, kColumns, [&] { AddColumn(6000, 0); }); };
  const auto slits = [&] {
    std::vector<int> found;
    for (const Wall& wall : now().walls.Used()) found.push_back(wall.slit % 10);
    return found;
  };
  set();
  PickWall({{0, 0}, {12000, 0}});
  constexpr int kAtEnd = 2;
  now().walls[0].slit = kAtEnd;
  cad.DeleteMember(MemberKind::Column, 0);
  EXPECT_EQ(slits(), (std::vector{kAtEnd, 0})) << "it still parts them";
  set();
  EXPECT_EQ(slits(), (std::vector{kAtEnd, 0}));
}

TEST_F(Walls, AStepAboveAWallDoublesNeitherItsSlitNorItsDoor) {
  constexpr int kAtEnd = 2;
  PickWall({{0, 0}, {12000, 0}});
  now().walls[0].slit = kAtEnd;
  SetOpening(now().walls[0], 0, {.width = 900, .height = 2000, .x = 6000 - 450});
  Place({{0, 0}, {6000, 0}});  // a girder
  ASSERT_EQ(now().walls.used, 2);
  std::vector<std::pair<int, int>> found;
  for (const Wall& wall : now().walls.Used()) found.push_back({wall.slit % 10, OpeningAt(wall, 0).width});
  EXPECT_EQ(found, (std::vector<std::pair<int, int>>{{0, 0}, {kAtEnd, 900}}));
}

TEST_F(Walls, AColumnDividesAWallThatHasItsCornerWithALaterOne) {
  for (const Segment line : {Segment{{0, 0}, {12000, 0}}, {{6000, 0}, {6000, 5000}}, {{12000, 0}, {12000, 5000}}})
    cad.Refitted(BoxBetween(line.a, line.b), [&] { PickWall(line); });
  cad.Refitted({{6000, 0}, {6000, 0}}, [&] { AddColumn(6000, 0); });
  std::vector<std::pair<int, int>> walls;
  for (const Wall& wall : now().walls.Used()) walls.push_back({wall.axis[0] * 5, ToMm(wall.length)});
  EXPECT_EQ(walls, (std::vector<std::pair<int, int>>{{0, 5700}, {6000, 5790}, {6000, 4700}, {12000, 4910}}));
}

TEST_F(Walls, AThinWallAtItsCornerDoesNotDivideAWall) {
  now().sections.walls.resize(2, now().sections.walls[0]);
  now().sections.walls[1].thickness = 80;
  const auto set = [&](Segment line, int section, bool low) {
    cad.Refitted(BoxBetween(line.a, line.b), [&] { PickWall(line, section, low); });
  };
  set({{6000, -1500}, {6000, 0}}, 2, true);
  set({{6000, 0}, {6000, 5000}}, 1, false);
  set({{6000, 0}, {12000, 0}}, 1, false);
  cad.DivideWalls({{6000, 0}, {12000, 0}});
  EXPECT_EQ(now().walls.used, 3);
}

TEST_F(Walls, WallsInLineThatJustTouchHaveNoFreeEndsThere) {
  for (const Mm x : {0, 3000}) {
    const Segment line{{x, 0}, {x + 3000, 0}};
    state.section.dummy = x != 0;  // two that are equal would be one
    cad.Refitted(BoxBetween(line.a, line.b), [&] { PickWall(line); });
  }
  const auto freeEnds = [&](int wall) {
    const WallFormwork formwork = WallFormwork::Of(now().walls[wall].formwork);
    return std::pair(formwork[WallFace::Start], formwork[WallFace::End]);
  };
  EXPECT_EQ(freeEnds(0), std::pair(1, 0));
  EXPECT_EQ(freeEnds(1), std::pair(0, 1));

  Wall& second = now().walls[1];
  for (I32* const start : {&second.axis[0], &second.outline[0]}) *start = 2900 / 5;  // an older project has such overlaps
  WallFormwork formwork = WallFormwork::Of(now().walls[0].formwork);
  formwork[WallFace::End] = 1;  // and formwork within them
  now().walls[0].formwork = formwork.Word();
  cad.RecalculateStorey();
  EXPECT_EQ(freeEnds(0), std::pair(1, 0));
  EXPECT_EQ(std::pair(+now().walls[0].length, +now().walls[1].length), std::pair(3000 / 5, 3000 / 5));
  EXPECT_EQ(now().walls[1].axis[0], 3000 / 5);
}

TEST_F(Walls, AWallOfAnEnteredLengthDoesNotGrowToTheNextColumn) {
  for (const Mm x : {0, 6000}) AddColumn(x, 0);
  PickWall({{0, 0}, {6000, 0}});
  Wall& wall = now().walls[0];
  wall.length = 4000 / 5;
  wall.fixedFlags = WallFixed{.length = true}.Word();
  cad.RecalculateStorey();
  EXPECT_EQ(Of(wall.outline), (Words4{60, -18, 860, 18}));
}

TEST_F(Walls, ASlabEndsAtTheNewFacesOfTheWallsThatCarryIt) {
  for (const Mm y : {0, 5000}) PickWall({{0, y}, {6000, y}});
  PlaceSlabs({0, 0}, {6000, 5000});
  now().sections.walls[0].thickness = 120;
  cad.RecalculateStorey();
  EXPECT_EQ(Of(now().slabs[0].outline), (Words4{0, 12, 1200, 988}));
}

TEST_F(Walls, AWallThatComesBetweenTwoSlabsIsAsHighAsTheStorey) {
  PlaceSlabs({0, 0}, {6000, 5000});
  PlaceSlabs({6000, 0}, {12000, 5000});
  const Segment line{{6000, 0}, {6000, 5000}};
  cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { PickWall(line); });
  EXPECT_EQ(std::pair(ToMm(now().slabs[0].outline[2]), ToMm(now().slabs[1].outline[0])), std::pair(5910, 6090));
  EXPECT_EQ(now().walls[0].height, 3000 / 5);
}

TEST_F(Walls, AWallBetweenTwoSlabsStaysSoWhenAColumnComesToItsEnd) {
  Place({{0, 5000}, {6000, 5000}});  // both girders reach round the corner of the slabs
  Place({{6000, 0}, {6000, 5000}});
  PlaceSlabs({6000, 0}, {12000, 5000});
  PlaceSlabs({6000, 5000}, {12000, 10000});
  const Segment line{{6000, 5000}, {12000, 5000}};
  cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { PickWall(line); });
  cad.Refitted(BoxBetween(line.a, line.a), kColumns, [&] { AddColumn(6000, 5000); });
  EXPECT_EQ(now().slabs.used, 2);
  EXPECT_EQ(now().walls[0].height, 3000 / 5);
}

TEST_F(Walls, AWallStandsOnItsFootingAsFarAsThatGoesAndKeepsAnEnteredLevel) {
  ContinuousFootingSectionRecord& section = state.below.sections.continuousFootings.emplace_back();
  section.name.set("J1");
  section.baseWidth = 1200;
  section.stemWidth = section.stemHeight = section.baseThickness = 400;
  StoreyTables& below = state.below;
  below.continuousFootings.slots.resize(1);
  below.continuousFootings.used = 1;
  ContinuousFooting& footing = below.continuousFootings[0];
  footing.section = 1;
  footing.shape = MemberShape::Straight;
  footing.level = -1300 / 5;  // its top lies 500 below the floor
  Store(footing.axis, Segment{{0, 0}, {6000, 0}});
  Store(footing.stemOutline, Point{0, -200}, Point{6000, 200});
  Store(footing.baseOutline, Point{0, -600}, Point{6000, 600});
  const std::pair<Segment, std::vector<Mm>> lines[] = {
      {{{1000, 0}, {3000, 0}}, {3500}}, {{{-1000, 0}, {1000, 0}}, {3000, 3500}}, {{{3000, 0}, {7000, 0}}, {3500, 3000}}};
  for (const auto& [line, expected] : lines) {
    cad.Clear(kWalls);
    cad.Refitted(BoxBetween(line.a, line.b), kWalls, [&] { PickWall(line); });
    std::vector<Mm> heights;
    for (const Wall& wall : now().walls.Used()) heights.push_back(ToMm(wall.height));
    EXPECT_EQ(heights, expected) << line.a.x;
  }
  Wall& parapet = now().walls[0];
  parapet.edgeJointsAndForm = WallEdges{.form = WallForm::Standing}.Word();
  parapet.fixedFlags = WallFixed{.height = true, .level = true}.Word();
  parapet.topLevel = -2000 / 5;
  cad.RecalculateStorey();
  EXPECT_EQ(ToMm(parapet.height), 1500);
  below.continuousFootings.used = 0;
  cad.RecalculateStorey();
  EXPECT_EQ(ToMm(parapet.height), 1000) << "its top stays";
}

TEST_F(Walls, AWaistWallHasALapFromTheLimitOn) {
  state.spec.wall.lowWall = 1200;
  for (const auto& [height, lap] : {std::pair{1195, 0}, {1200, 1}}) {
    ASSERT_TRUE(cad.BuildLineSection({{0, 3000 * lap}, {6000, 3000 * lap}}, 1, 0));
    WallEditRecord record{};
    ASSERT_TRUE(cad.PreparePanelWall(0, record));
    record.section = 1, record.height = height, record.edges.form = WallForm::Standing;
    cad.StorePanelWalls(0, record);
    EXPECT_EQ(now().walls[lap].verticalLapOption, lap) << height;
  }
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
  for (const int word : {10, 11, 57, 63, 67, 68, 69, 70, 71, 72}) Words(wall)[word] = 100 + word;  // bars
  for (const int word : {65, 66, 73, 74, 75, 76, 87, 88, 89, 90, 91, 92, 93, 94}) Words(wall)[word] = 1 + word % 3;
  for (int n = 0; n < kWallOpenings; ++n) SetOpening(wall, n, {n - 5, 40000, 900 + n, 50000, n, 213, 113, 499, n % 2 == 0});
  SetExtraLengths(wall, {-100, 250});
  const WallPlacementRecord first = wall;
  WallEditRecord record{};
  ASSERT_TRUE(LoadWallEdit(now(), 1, record));
  record.frameTop = record.topLevel + state.section.upperFloorLevel;
  Empty(wall);
  StoreWallEdit(state, record, 1);
  EXPECT_EQ(std::memcmp(&first, static_cast<WallPlacementRecord*>(&wall), sizeof first), 0);
}

TEST_F(Walls, OpeningsStayInsideTheirWall) {
  PickWall({{0, 0}, {6000, 0}});
  Wall& wall = now().walls[0];
  SetOpening(wall, 0, {1, 600, 2000, 1200});
  SetOpening(wall, 1, {1, 2000, 2000, 0});
  SetOpening(wall, 2, {-1, 600, 2000, 1800});
  TrimOpenings(state, 1, 1500, 3000);
  EXPECT_EQ(OpeningAt(wall, 0).x, 900);
  EXPECT_EQ(OpeningAt(wall, 1).width, 0);
  EXPECT_EQ(OpeningAt(wall, 2).x, 1500);

  SetOpening(wall, 0, {1, 900, 2000, 1000});  // side by side they stay so while both have room
  SetOpening(wall, 2, {1, 1800, 1200, 3000, 900});
  TrimOpenings(state, 1, 2800, 3000);
  EXPECT_EQ((std::pair{OpeningAt(wall, 0).x, OpeningAt(wall, 2).x}), (std::pair{100, 1000}));
  TrimOpenings(state, 1, 2400, 3000);
  EXPECT_EQ((std::pair{OpeningAt(wall, 0).width, OpeningAt(wall, 2).x}), (std::pair{0, 600}));
}

TEST_F(Walls, OpeningsFollowTheirFittingsWhileTheseAreRegistered) {
  PickWall({{0, 0}, {6000, 0}});
  SetOpening(now().walls[0], 0, {300, 900, 900});
  const auto refitted = [&](int shape, Mm width, Mm height) {
    state.fittings.shape[299] = OpeningShape{shape};
    state.fittings.width[299] = width;
    state.fittings.height[299] = height;
    cad.RecalculateStorey();
    return std::pair(OpeningAt(now().walls[0], 0).width, OpeningAt(now().walls[0], 0).height);
  };
  EXPECT_EQ(refitted(0, 0, 0), std::pair(900, 900));
  EXPECT_EQ(refitted(1, 1200, 2000), std::pair(1200, 2000));
  EXPECT_EQ(refitted(2, 800, 0), std::pair(800, 800)) << "a round one";
  EXPECT_EQ(host.messages, "");

  state.keyPlan.storeyName[1].set("1F");
  state.fittings.name[299].set("SD1");
  EXPECT_EQ(refitted(1, 900, 3100), std::pair(0, 0));
  EXPECT_TRUE(host.messages.starts_with("1F で、壁に収まらなくなった開口を削除しました。\n\nW18 の SD1\n"));
}

TEST_F(Walls, SlitsAreAsWideAsTheWallIsHigh) {
  const int cases[][2]{{1509, 0}, {1510, 1}, {2010, 2}, {4510, 7}};
  for (const auto& [height, width] : cases) EXPECT_EQ(SlitClassOf(height), width);
}

TEST_F(Walls, AFarArcKeepsItsCentre) {
  Wall wall{};
  wall.shape = MemberShape::Arc;
  Store(wall.axis, Point{200000, 0}, Point{206000, 0});
  SetArc(wall, {.centreX = 203000 / 5});
  EXPECT_EQ(ArcOf(wall).centreX, 203000 / 5);
}

}  // namespace
}  // namespace plan
