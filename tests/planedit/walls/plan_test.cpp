// Walls from the keys of the plan editor to the files and the take-off
#include <functional>
#include <map>
#include <random>

#include "plan/model/buildout_words.h"
#include "planedit/placement/place_walls.h"
#include "platform/bench/state.h"
#include "takeoffcalc/wall/wall_step.h"
#include "tests/planedit/walls/wall_project.h"

namespace {

using Words = std::map<int, int>;  // of a record; those that are not named are 0

constexpr const char *kFirstBay = "\n→\n\n", *kDoorAndWindow = "1\n1\n[Ctrl+Tab]2\n1000→\n\n\n\n\n\n\n1\n3000→\n[F10][F10]";
constexpr int kPasteLine = 8, kRunLine = 9;  // of the popup menu

class WallsOnThePlan : public WallProject {
 protected:
  Words Stored(int wall, int storey = 1) const {
    const auto record = project.Get<WallPlacementRecord>("u-w.dat", kFirstRecord + 500 * (storey - 1) + wall - 1);
    Words words;
    for (int word = 0; word < static_cast<int>(sizeof record / 4); ++word)
      if (const int value = plan::Words(record)[word]; value != 0) words[word] = value;
    return words;
  }
  int Count() const {
    const auto header = project.Get<std::array<I32, sizeof(WallPlacementRecord) / 4>>("u-w.dat", 2);
    return header[2] - header[0] + 1;
  }
  std::string TakeOff() const {  // m3, m2, metres of D13 and of D10
    project.StartRun({TakeoffOptions::KindPending + 7});
    engine::TakeoffEngineState e;
    e.folder = project.folder;
    walls::TakeoffWalls(e);
    const std::vector<double> totals = project.Totals();
    return Format("%.2f %.2f %.2f %.2f", totals[0], totals[1], totals[5], totals[4]);
  }
  void Choose(int line) {
    bench.ChooseLine(line);
    Keys("[Shift+F10]");
  }
  std::vector<plan::Segment> Axes() {
    std::vector<plan::Segment> axes;
    for (const plan::Wall& wall : Walls().Used()) axes.push_back(plan::LineOf(wall.axis));
    return axes;
  }
  using Lines = std::vector<plan::Segment>;
};

TEST_F(WallsOnThePlan, TheEndOfTheSessionKeepsWhatTheOpenDialogHasRegistered) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys("1\n1\n[Ctrl+Tab]2\n1000→\n\n\n\n\n\n\n1\n3000→\n[F10]");
  Keys("1\n\n[Tab][Tab][Tab][Tab][Space][Space][Space]100\n");  // slits, not registered
  editor->EndSession();
  editor = nullptr;
  EXPECT_EQ(TakeOff(), "1.91 21.24 100.10 86.70");
}

TEST_F(WallsOnThePlan, AWallGetsADoorAndAWindowAndLaterSlits) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  End();
  Words wall = {{0, 1},     {1, 60},      {2, -18},     {3, 1140},  {4, 18},   {5, 1080},  {6, 540},   {7, -160},
                {8, 0x200}, {9, 0x11000}, {12, 2},      {13, 1},    {17, 900}, {18, 1800}, {22, 2000}, {23, 1200},
                {27, 1000}, {28, 3000},   {33, 900},    {37, 213},  {38, 213}, {42, 113},  {43, 213},  {47, 210},
                {48, 410},  {60, 1200},   {62, 0x1249}, {64, 1200}, {66, 1},   {88, 1},    {91, 1},    {93, 30}};
  EXPECT_EQ(Stored(1), wall);
  EXPECT_EQ(TakeOff(), "1.91 21.24 100.10 86.70");
  auto slits = project.Get<SlitSealingRecord>("d-etc.dat", 2);
  EXPECT_EQ((std::vector<double>{slits.fittingWidthSealing, slits.fittingHeightSealing}), (std::vector{5400., 6400.}));

  StartWithWalls();
  Keys("[F1][F1]3000→\n1\n\n[Tab][Tab][Tab][Tab][Space][Space][Space]100\n\n↓↓\n[F10]");
  End();
  wall[62] = 0x1001, wall[91] = 2, wall[93] = 0x20025, wall[94] = 100 * 65536;
  EXPECT_EQ(Stored(1), wall);
  EXPECT_EQ(TakeOff(), "1.91 21.24 83.90 67.20");
  slits = project.Get<SlitSealingRecord>("d-etc.dat", 2);
  EXPECT_EQ(slits.wallKindCode[0], 1803);
  EXPECT_EQ((std::vector<double>{slits.verticalSlit[0], slits.horizontalSlit[0], slits.verticalSlitSealing, slits.horizontalSlitSealing}),
            (std::vector{5500., 4500., 10800., 9000.}));
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_EQ(bench.Beeps(), 0);
}

TEST_F(WallsOnThePlan, AnOpeningAsHighAsTheWallSplitsIt) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys("1\n1\n[Ctrl+Tab]0\n1000\nh\n2000→\n");
  EXPECT_EQ(editor->State().section.panels.size(), 3u);
  Keys("[F10]");
  End();
  const auto piece = [](Words own) {
    own.insert({{0, 1}, {2, -18}, {4, 18}, {6, 540}, {7, -160}, {8, 0x200}, {66, 1}, {88, 1}, {91, 1}, {93, 30}});
    return own;
  };
  const Words first = piece({{1, 60}, {3, 460}, {5, 400}, {9, 0x11010}, {60, 460}, {62, 0x1244}, {64, 460}});
  const Words second = piece({{1, 660}, {3, 1140}, {5, 480}, {9, 0x11100}, {58, 660}, {60, 1200}, {62, 0x120C}, {64, 540}});
  EXPECT_EQ(Stored(1), first);
  EXPECT_EQ(Stored(2), second);
  EXPECT_EQ(TakeOff(), "2.14 24.74 96.00 78.00");

  StartWithWalls();
  Keys("[Shift+F7][F10]");
  bench.Pass(100);
  Keys(kFirstBay);
  Keys("1\n0\n[F10]");
  End();
  EXPECT_EQ(Count(), 1);
  EXPECT_EQ(Stored(1), second) << "the recalculation has changed no word";
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, TheyFollowWhatCarriesThemInTheStoreyBelow) {
  constexpr const char* kFooting = "[F2][F8]\n←\n1\n\n\n";  // 1200 high, 1500 deep
  const struct {
    const char *what, *keys;
    int height;  // of a wall that has 2700 between the floor and its girder
  } changes[] = {{"set", kFooting, 3000},
                 {"200 deeper", "[F8]\n→\n-1700\n", 3200},
                 {"deleted", "[F5][Tab]↓↓↓↓[Space][F10]", 2700},
                 {"set again", kFooting, 3000}};
  StartWithWalls();
  Keys(kFirstBay);
  Keys("1\n1\n[F10][F10][Esc]");
  for (const auto& [what, keys, height] : changes) {
    const bool clears = std::string_view(keys).starts_with("[F5]");
    if (clears) bench.Say(true);
    Keys("[F1]↓\n");
    Keys(keys);
    bench.Pass(100);
    if (clears) { EXPECT_TRUE(bench.Boxes().starts_with("確　認！: 次の部材を削除します。")); }
    Keys("[Esc][Esc][F1]↑\n");
    EXPECT_EQ(plan::ToMm(Walls()[0].height), height) << what;
  }
  End();
  Start();
  bench.Say(true);
  Keys("[F5][Tab][Space][F10]");  // the columns beside it
  EXPECT_TRUE(bench.Boxes().starts_with("確　認！: 次の部材を削除します。"));
  EXPECT_EQ(plan::ToMm(Walls()[0].height), 3000) << "the storey below has not been seen since the start";
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, AnOpeningThatAFootingBelowLeavesNoRoomIsNamed) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  Keys("[Esc][F1]↓\n[F2][F8]\n←\n1\n\n\n");
  bench.Pass(100);
  Keys("[Esc][Esc][F8]\n→\n-100\n");  // its top lies 1100 above the floor
  editor->EndSession();
  editor = nullptr;
  EXPECT_EQ(std::tuple(Stored(1)[6], Stored(1)[12]), std::tuple(540, 2)) << "nobody would see the box";
  EXPECT_TRUE(platform::Exists(PathOf(project.folder, "refit.due"))) << "the take-off tells that the wall has to follow";

  Start();
  Keys("[F1]↓\n[F8]\n→\n-200\n");
  End();
  EXPECT_EQ(std::tuple(Stored(1)[6], Stored(1)[12]), std::tuple(340, 0));
  const std::string told = bench.Boxes();
  EXPECT_TRUE(told.find("1F で、壁に収まらなくなった開口を削除しました。\n\nW1 の SD1\n") != told.npos) << told;
}

TEST_F(WallsOnThePlan, WhatIsRegisteredIsSavedAndEscChangesNothing) {
  StartWithWalls();
  Keys(kFirstBay);
  bench.Say(false), bench.Say(true);
  Keys("1\n1\n[Esc]");
  EXPECT_EQ(bench.Boxes(), "確　認！: 区分No.1 の入力は、登録されていません。\n\nこの入力を取り消しますか？\n");
  Keys("[Esc]");
  EXPECT_FALSE(editor->State().modified);
  Keys("←");
  Keys(kFirstBay);
  bench.Say(true);
  Keys("1\n1\n[F10]1\n\n[Ctrl+Tab]2\n\n[Esc][Esc][F1]↑\n");
  EXPECT_EQ(editor->Status(), "【 2F 】");
  End();
  EXPECT_EQ(Count(), 1);
  EXPECT_FALSE(Stored(1).contains(12)) << "the door was not registered";
}

TEST_F(WallsOnThePlan, ACurvedWallKeepsItsRiseWhenItIsPickedAgain) {
  StartWithWalls();
  Keys("[F1]\n→\n\n49\n3001\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 入力エラー！\nERROR !: 弧の高さは、半径以内の値を入力して下さい！\n");
  Keys("50\n3000\n");  // were it taken, the wall dialog would refuse this division
  EXPECT_EQ(bench.Beeps(), 3);
  Keys("[Esc]←\n→\n\n3000\n1\n1\n[F10][F10]");
  Keys("\n→\n\n1000\n[Esc]");  // another arc, which gets no wall
  Keys("[F1]←3000←3000↑\n1\n\n[Ctrl+Tab]2\n500→\n[F10][F10]");
  ASSERT_EQ(Walls().used, 1);
  const StoredArc arc = ArcOf(Walls()[0]);
  EXPECT_EQ((std::vector{arc.centreX, arc.centreY, arc.radius, arc.rise}), (std::vector{600, 0, 600, 600}));
  EXPECT_NEAR(plan::ToMm(Walls()[0].length), 9425, 5);
  EXPECT_EQ(Walls()[0].formwork, 0x33110);
  EXPECT_EQ(OpeningAt(Walls()[0], 0).x, 500);
  editor->State().marker = {0, 0};
  Keys("[F1][F1]\n→\n\n1500\n1\n\n[F10][F10]");
  EXPECT_EQ(+ArcOf(Walls()[0]).rise, 1500 / 5) << "unless another one is entered";
  EXPECT_NEAR(plan::ToMm(Walls()[0].length), 6955, 5);
}

TEST_F(WallsOnThePlan, WallsThatMeetAtCornersAreFoundAgain) {
  StartWithWalls();
  Keys("→2000→2000↑");  // a closed room, where no column stands
  for (const char* side : {"3000→", "2000↑", "3000←", "2000↓"}) Keys(Format("\n%s\n\n1\n1\n[F10][F10]", side));
  ASSERT_EQ(Walls().used, 4);
  const Lines axes = Axes();
  for (const char* side : {"3000→", "2000↑", "3000←", "2000↓"}) {
    Keys(Format("\n%s\n\n1\n\n[F10][F10]", side));
    EXPECT_EQ(Axes(), axes) << side;
    EXPECT_EQ(plan::ToMm(Walls()[0].length), 3180) << side;
  }
  EXPECT_EQ(bench.Beeps(), 0);
  Keys("3000→\n2000↑\ns4000→c[Esc]");
  EXPECT_EQ(Walls().used, 5) << "a wall that overhangs its line is copied";
  bench.Beeps();
  Choose(kRunLine);
  Keys("2000↓\n2000→\n");
  EXPECT_EQ(Walls().used, 6) << "and is not replaced by a run that begins at its corner";
  EXPECT_EQ(plan::LineOf(Walls()[0].axis), axes[0]);
  EXPECT_EQ(bench.Beeps(), 0);
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, TheBarsOfACornerAreLaidOnce) {
  project.Spec([](EstimationSpec& spec) { spec.wall.crossing.single[WallRules::kCorner] = 416; });
  StartWithWalls();
  Keys("→2000→2000↑");
  for (const char* side : {"3000→", "2000↑"}) Keys(Format("\n%s\n\n1\n1\n[F10][F10]", side));
  ASSERT_EQ(Walls().used, 2);
  End();
  TakeOff();
  const std::vector<std::string> rows = project.Rows();
  EXPECT_EQ(std::ranges::count_if(rows, [](const std::string& row) { return row.find("|3:1*4*(3500+") != row.npos; }), 1);
}

TEST_F(WallsOnThePlan, ALineThatAnotherWallCrossesIsOneWallOnceItsDialogHasClosed) {
  StartWithWalls();
  Keys("3000→1000↑\n4000↑\n\n1\n1\n[F10][F10]");
  Keys("2000←2000↓\n4000→\n\n1\n1\n[F10]2\n1\n[F10]");
  EXPECT_EQ(Walls().used, 4) << "its divisions keep their numbers so long";
  Keys("[F10]");
  EXPECT_EQ(Axes(), (Lines{{{3000, 1000}, {3000, 3000}}, {{3000, 3000}, {3000, 5000}}, {{1000, 3000}, {5000, 3000}}}));
  EXPECT_EQ(bench.Beeps(), 0);
}

TEST_F(WallsOnThePlan, TwoWallsThatAreOnlyLookedAtStayTwo) {
  StartWithWalls();
  Keys("1000→1000↑");
  for (int wall = 0; wall < 2; ++wall) Keys("\n2000→\n\n1\n1\n[F10][F10]");
  ASSERT_EQ(Walls().used, 2);
  Keys("\n4000←\n\n[Esc]");
  EXPECT_EQ(Walls().used, 2);
}

TEST_F(WallsOnThePlan, APartOfAWallIsChangedAlone) {
  constexpr plan::Segment kWhole{{1000, 3000}, {5000, 3000}}, kHalf{{3000, 3000}, {5000, 3000}}, kPastDoor{{2400, 3000}, {5000, 3000}},
      kLonger{{1000, 3000}, {5500, 3000}}, kOther{{3000, 6000}, {5000, 6000}};
  project.Register(kSectionFiles[7], SectionWithOpeningBars(), 2);
  StartWithWalls();
  plan::PlanState& state = editor->State();
  const auto pick = [&](plan::Segment line, const char* keys) {
    for (const plan::Point flag : {line.a, line.b}) state.marker = flag, Keys("\n");
    Keys(keys);
  };
  const auto paste = [&] {
    state.range.members = {Walls().used};
    plan::TakeWallsOfRange(editor->Opened());
    plan::PasteWalls(editor->Opened(), {state.copiedWalls.origin.x, state.copiedWalls.origin.y - 3000});
  };
  const struct {
    const char* what;
    std::function<void()> change;
    const char* walls;  // section, from, to and the place of its door
  } cases[] = {
      {"looked at", [&] { pick(kWhole, "\n[Esc]"); }, "1 1000 5000 500, "},
      {"deleted", [&] { pick(kHalf, "\n1\n0\n[F10]"); }, "1 1000 3000 500, "},
      {"of another section", [&] { pick(kHalf, "\n1\n2\n[F10][F10]"); }, "1 1000 3000 500, 2 3000 5000 0, "},
      {"beyond its door", [&] { pick(kPastDoor, "\n1\n0\n[F10]"); }, "1 1000 2400 500, 1 3000 5000 0, "},
      {"with a slit", [&] { pick(kWhole, "\n2\n\n[Tab][Tab][Tab][Tab][Space][F10][F10]"); }, "1 1000 3000 500, 1 3000 5000 0, "},
      {"longer", [&] { pick(kLonger, "\n3\n1\n[F10][F10]"); }, "1 1000 5500 500, "},
      {"copied onto", [&] { pick(kOther, "s3000↓c[Esc]"); }, "1 1000 3000 500, 2 3000 5000 0, "},
      {"pasted onto", paste, "1 1000 3000 500, 2 3000 5000 0, "},
      {"in a run", [&] { Choose(kRunLine), pick(kHalf, ""), Choose(kRunLine); }, "1 1000 3000 500, 2 3000 5000 0, "},
      {"a dummy", [&] { state.marker = {4000, 3000}, Keys("[Esc][F6][F9]\n[Esc]"); }, "1 1000 3000 500, 1 3000 5000 0, "},
  };
  for (const auto& [what, change, walls] : cases) {
    editor->Engine().Clear(plan::kWalls);
    pick({{3000, 1000}, {3000, 5000}}, "\n1\n1\n[F10][F10]");
    pick(kWhole, "\n1\n1\n[Ctrl+Tab]2\n500→\n[F10]2\n1\n[F10][F10]");
    pick(kOther, "\n1\n2\n[F10][F10]");
    change();
    std::map<int, std::string> found;
    for (const plan::Wall& wall : Walls().Used()) {
      const auto [a, b] = plan::LineOf(wall.axis);
      if (a.y == 3000 && b.y == 3000) found[a.x] = Format("%d %d %d %d, ", +wall.section, a.x, b.x, OpeningAt(wall, 0).x);
    }
    std::string all;
    for (const auto& [x, text] : found) all += text;
    EXPECT_EQ(all, walls) << what;
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, AnEnteredLengthOutlastsTheWallsThatCrossItsEnds) {
  StartWithWalls();
  Keys("1000→1000↑\n4000↑\n\n1\n1\n[F10][F10]4000→\n4000↓\n\n1\n1\n[F10][F10]");
  Keys("2000↑\n4000←\n\n1\n1\n[Shift+↑][Shift+↑]3820\n[F10][F10]");  // from face to face
  ASSERT_EQ(Walls().used, 3);
  Keys("[Shift+F7][F10]");
  bench.Pass(100);
  EXPECT_EQ(plan::ToMm(Walls()[2].length), 3820);
}

TEST_F(WallsOnThePlan, AWallThatBeginsInAnotherStaysThereWhenItIsRegisteredAgain) {
  StartWithWalls();
  Keys("2000→2000↑\n3000→\n\n1\n1\n[F10][F10]");
  Keys("3000←\n2500↑\n\n1\n1\n[Ctrl+Tab]0\n500\nh\n1000→\n[F10]");  // the pieces of a split are not joined to it
  Keys("2500↓\n3000→\n\n1\n\n[F10][F10]");
  ASSERT_EQ(Walls().used, 3);
  EXPECT_EQ(Axes()[0], (plan::Segment{{2000, 2000}, {5000, 2000}}));
  EXPECT_EQ(plan::RectangleOf(Walls()[0].outline).high.x, 5000);
}

TEST_F(WallsOnThePlan, ADiagonalWallStaysAsItIsWhenItIsRegisteredAgain) {
  StartWithWalls();
  Keys("2000→1000↓\n6000↑\n\n1\n1\n[F10][F10]");  // one that it crosses
  const auto enter = [&](const char* section) {
    editor->State().marker = {0, 0};
    Keys(Format("\n6000→6000↑\n\n1\n%s\n[F10]2\n%s\n[F10][F10]", section, section));
    std::vector<int> words;
    for (const plan::Wall& wall : Walls().Used())
      words.insert(words.end(), plan::Words(wall), plan::Words(wall) + sizeof(WallPlacementRecord) / 4);
    return words;
  };
  const std::vector<int> first = enter("1");
  ASSERT_EQ(Walls().used, 3);
  EXPECT_NEAR(plan::ToMm(Walls()[1].length + Walls()[2].length), 8485 - 2 * 424 - 257, 15) << "without the wall that it crosses";
  EXPECT_EQ(enter(""), first);
}

TEST_F(WallsOnThePlan, NoWallIsSetIntoAnother) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  const WallPlacementRecord first = Walls()[0];
  for (const plan::Segment part : Lines{{{0, 0}, {2000, 0}}, {{4000, 0}, {9000, 0}}, {{2000, 50}, {2400, 50}}}) {
    for (const plan::Point flag : {part.a, part.b}) editor->State().marker = flag, Keys("\n");
    Keys(part.a.y == 0 ? "\n1\n1\n[F10][F10]" : "\n1\n[Esc]");
    EXPECT_FALSE(editor->State().section.newWall) << part.a.x;
    ASSERT_EQ(Walls().used, 1) << part.a.x;
    EXPECT_EQ(std::memcmp(&first, static_cast<WallPlacementRecord*>(&Walls()[0]), sizeof first), 0) << part.a.x;
  }

  Keys("[F1][F1]");
  for (const plan::Point flag : {plan::Point{0, -500}, {6000, 500}}) editor->State().marker = flag, Keys("[Shift+Enter]");
  Keys("s");
  Choose(kPasteLine);
  editor->State().marker = {1000, -500};
  Keys("\n");
  EXPECT_EQ(Axes(), (Lines{{{0, 0}, {6000, 0}}, {{6000, 0}, {7000, 0}}})) << "what is left of the first is like the copy";
}

TEST_F(WallsOnThePlan, ALineOrAPasteFindsTheWallThatItOverlaps) {
  constexpr plan::Segment kRising{{1000, 1000}, {5000, 4000}}, kFalling{{1000, 4700}, {4900, 1000}}, kFlat{{1000, 2000}, {4000, 2000}};
  const struct {
    const char* what;
    Lines standing;  // the first one is met
    plan::Segment line;
    bool overlaps;
  } cases[] = {
      {"its first half and more", {kRising}, {{600, 700}, {3000, 2500}}, true},
      {"its middle", {kRising}, {{1800, 1600}, {3400, 2800}}, true},
      {"its end, backwards and not quite on its axis", {kFalling}, {{5500, 430}, {3000, 2800}}, true},
      {"the whole of it", {kFalling}, kFalling, true},
      {"in line with it", {kRising}, {{5000, 4000}, {6200, 4900}}, false},
      {"beside it", {kRising}, {{1000, 1500}, {5000, 4500}}, false},
      {"400 mm of it", {kFlat}, {{3600, 2000}, {5500, 2000}}, true},
      {"what is left of a corner", {kFlat}, {{3900, 2000}, {5500, 2000}}, false},
  };
  StartWithWalls();
  plan::PlanState& state = editor->State();
  const auto pick = [&](plan::Segment line) {
    for (const plan::Point flag : {line.a, line.b}) state.marker = flag, Keys("\n");
    Keys("\n");
  };
  const auto setOnly = [&](const Lines& lines) {
    editor->Engine().Clear(plan::kWalls);
    for (const plan::Segment& line : lines) pick(line), Keys("1\n1\n[F10][F10]");
  };
  for (const auto& [what, standing, line, overlaps] : cases) {
    SCOPED_TRACE(what);
    setOnly({line});
    state.range.members = {1};
    plan::TakeWallsOfRange(editor->Opened());
    setOnly(standing);
    const WallPlacementRecord first = Walls()[0];
    pick(line);
    const plan::LineSection& section = state.section;
    const auto shown = std::ranges::find_if(section.panels, [&](const auto& panel) { return section.breaks[panel.end].member != 0; });
    EXPECT_EQ(shown != section.panels.end(), overlaps);
    if (shown != section.panels.end()) Keys(Format("%d\n\n[F10]", static_cast<int>(shown - section.panels.begin()) + 1));
    Keys("[F10]");
    EXPECT_EQ(Walls().used, std::ssize(standing));
    EXPECT_EQ(std::memcmp(&first, static_cast<WallPlacementRecord*>(&Walls()[0]), sizeof first), 0) << "registered again";
    plan::PasteWalls(editor->Opened(), state.copiedWalls.origin);
    editor->Engine().JoinWalls();
    EXPECT_EQ(Walls().used, std::ssize(standing) + !overlaps);
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, WallsHaveAuxiliaryLinesOfTheirOwnAndAreMadeDummiesAndCleared) {
  StartWithWalls();
  Keys("[Esc][F3]2000→[F1]←[Esc][F2][F9]\n→\n\n1\n1\n[F10][F10]");
  EXPECT_EQ(project.Get<AuxLineTable>("hklin.dat").coordinate[0], 2000);
  EXPECT_EQ(project.Get<AuxLineTable>("hjlin.dat").kind[0], 0);
  Keys("\n→\n\n1\n1\n[F10][F10]");
  EXPECT_EQ(Axes(), (Lines{{{0, 0}, {2000, 0}}, {{2000, 0}, {6000, 0}}}));
  Keys("[Esc][F6][F9]1000←\n");
  EXPECT_EQ((std::vector<bool>{Walls()[0].dummy, Walls()[1].dummy}), (std::vector{false, true}));
  bench.Say(true);
  Keys("[Esc][F5]↓[Space]↓↓↓↓↓↓[Space][F10]500↓\n2000→1000↑\n");
  End();
  EXPECT_EQ(Count(), 1);
  EXPECT_EQ(TakeOff().substr(0, 4), "0.83");  // 1700 x 2700 x 180
}

TEST_F(WallsOnThePlan, TheMoveBoxCopiesTheWallsOfALine) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  Keys("\n←\ns6000↑c[Esc]");
  EXPECT_EQ(Axes(), (Lines{{{0, 0}, {6000, 0}}, {{0, 6000}, {6000, 6000}}}));
  EXPECT_EQ(OpeningAt(Walls()[1], 1).fitting, 1);

  editor->Engine().Clear(plan::kWalls);
  editor->State().marker = {6000, 0};
  Keys("\n6000→\n\n1\n1\n[F10][F10]\n12000←\ns3000↑c[Esc]");
  EXPECT_EQ(Axes(), (Lines{{{6000, 0}, {12000, 0}}, {{6000, 3000}, {12000, 3000}}})) << "a free bay, where no column stands";
  editor->State().marker = {0, 0};
  Keys("\n6000→\n\n1\n1\n[F10][F10]\n6000←\ns3000↑c[Esc]");
  ASSERT_EQ(Walls().used, 4);
  EXPECT_EQ(WallFormwork::Of(Walls()[3].formwork)[WallFace::End], 0) << "it ends at the one beside it";

  editor->Engine().Clear(plan::kWalls);
  for (const char* keys : {"4000→3000↑\n\n1\n1\n[F10][F10]", "4000→3000↑\ns500↑c[Esc]", "2000→1500↑\ns500↑c[Esc]"}) {
    editor->State().marker = {1000, 1000};
    Keys(Format("\n%s", keys));
  }
  EXPECT_EQ(Axes(), (Lines{{{1000, 1000}, {5000, 4000}}, {{700, 1400}, {4700, 4400}}})) << "a diagonal one, the second time by its half";
}

TEST_F(WallsOnThePlan, ACopiedWallIsAsItWouldBeEnteredThere) {
  const struct {
    const char *what, *keys;
    std::vector<plan::Point> columns;  // on the line to which it is copied
    std::vector<const char*> there;    // the same walls, division by division
  } cases[] = {
      {"free ends", "1\n1\n[F10]", {}, {"1\n1\n[F10]"}},
      {"low", "1\n1\n[Shift+↑]1000\n[F10]", {{0, 6000}, {6000, 6000}}, {"1\n1\n[Shift+↑]1000\n[F10]"}},
      {"short", "1\n1\n[Shift+↑][Shift+↑]3000\n\n[F10]", {{0, 6000}, {6000, 6000}}, {"1\n1\n[Shift+↑][Shift+↑]3000\n\n[F10]"}},
      {"with a gap", "1\n1\n[Ctrl+Tab]0\n1000\nh\n2000→\n", {{0, 6000}, {6000, 6000}}, {"1\n1\n[Ctrl+Tab]0\n1000\nh\n2000→\n"}},
      {"divided",
       "1\n1\n[Ctrl+Tab]2\n500→\n\n\n\n\n\n\n2\n4000→\n[F10]",
       {{0, 6000}, {3000, 6000}, {6000, 6000}},
       {"1\n1\n[Ctrl+Tab]2\n500→\n[F10]", "2\n1\n[Ctrl+Tab]2\n1000→\n[F10]"}},
  };
  StartWithWalls();
  plan::PlanState& state = editor->State();
  const auto words = [&](int from) {
    std::vector<int> all;
    for (plan::Wall wall : Walls().Used().subspan(static_cast<std::size_t>(from))) {
      plan::ClearBuildoutWords(wall);
      all.insert(all.end(), plan::Words(wall), plan::Words(wall) + sizeof(WallPlacementRecord) / 4);
    }
    return all;
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    editor->Engine().Clear(plan::kWalls);
    for (int slot = state.now.columns.used - 1; slot >= 0; --slot)
      if (state.now.columns[slot].referenceY != 0) state.now.columns.TakeOut(slot);
    for (const plan::Point at : c.columns) {
      static_cast<ColumnPlacementRecord&>(state.now.columns[state.now.columns.used++]) = ColumnAt(plan::ToUnits(at.x), plan::ToUnits(at.y));
    }
    state.marker = {0, 0};
    Keys("\n6000→\n\n");
    Keys(c.keys);
    Keys("[F10]\n6000←\n");
    const int entered = Walls().used;
    Keys("s6000↑c[Esc]");
    const std::vector<int> copy = words(entered);
    while (Walls().used > entered) editor->Engine().DeleteMember(plan::MemberKind::Wall, Walls().used - 1);
    state.marker = {0, 6000};
    Keys("\n6000→\n\n");
    for (const char* keys : c.there) Keys(keys);
    Keys("[F10]");
    EXPECT_EQ(copy, words(entered));
  }
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(WallsOnThePlan, ACopyTakesThePlaceOfAWallThatIsDividedOtherwise) {
  StartWithWalls();
  Keys("\n6000→\n\n1\n1\n[F10][F10]6000↑\n6000←\n\n1\n1\n[F10][F10]");
  Keys("6000↓\n6000→\n\n1\n\n[Ctrl+Tab]0\n1000\nh\n2000→\n[F10]");
  for (int again = 0; again < 2; ++again) {
    editor->State().marker = {0, 0};
    Keys("\n6000→\ns6000↑c[Esc]");
    std::vector<int> lengths;
    for (const plan::Wall& wall : Walls().Used()) lengths.push_back(plan::ToMm(wall.length));
    std::ranges::sort(lengths);
    EXPECT_EQ(lengths, (std::vector{2000, 2000, 2400, 2400}));
  }
}

TEST_F(WallsOnThePlan, CrossingBarsFollowTheSpecificationUnlessTheyWereEntered) {
  const auto specify = [&](int bars) { project.Spec([=](EstimationSpec& spec) { spec.wall.crossing.single[WallRules::kTee] = bars; }); };
  specify(213);
  StartWithWalls();
  Keys("\n6000→\n\n1\n1\n[F10][F10]6000↑\n6000←\n\n1\n1\n[F10][F10]");
  ASSERT_EQ(Walls().used, 2);
  Walls()[1].crossing.single[WallRules::kTee] = 316;
  End();
  specify(313);
  StartWithWalls();
  Keys("12000→\n6000↑\n\n1\n1\n[F10][F10]");  // set before the others have followed
  End();
  for (const int revised : {416, 513}) {
    specify(revised);
    StartWithWalls();
    Keys("[Shift+F7]↓[Space][F10]");
    bench.Pass(500);
    End();
    for (const int wall : {0, 1, 2}) {
      const auto stored = project.Get<WallPlacementRecord>("u-w.dat", kFirstRecord + wall);
      EXPECT_EQ(stored.crossing.single[WallRules::kTee], wall == 1 ? 316 : revised) << wall;
    }
  }
}

TEST_F(WallsOnThePlan, TheCopyOfAWallWithoutAFrameRunsFromFloorToFloor) {
  WallSectionRecord section = WallSection();
  section.bearing = 1;
  project.Register(kSectionFiles[7], section, 2);
  StartWithWalls();
  Keys(kFirstBay);
  Keys("1\n2\n[F10][F10]\n←\ns3000↑c[Esc]");  // under the slab
  ASSERT_EQ(Walls().used, 2);
  EXPECT_EQ((std::vector<int>{Walls()[1].height, Walls()[1].topLevel}), (std::vector{700, 0}));
}

TEST_F(WallsOnThePlan, ARangeIsPastedWithItsBuildoutAndDeleted) {
  StartWithWalls();
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  BuildoutLineRecord line{};
  line.kind = 5;
  line.concreteVolume = 0.25;
  ASSERT_TRUE(editor->Lines().WriteLine(1, line));
  Walls()[0].buildout.enteredLine[0] = 1;
  Walls()[0].buildout.inUse[30] = '1';
  Choose(kPasteLine);
  EXPECT_EQ(editor->State().inputMode, plan::InputMode::None) << "nothing has been taken";

  const char* const range = "500↓[Shift+Enter]←1000↑[Shift+Enter]";
  Keys("[F1][F1]");
  Keys(range);
  Keys("s→500↓");
  Keys(range);
  Keys("d");
  EXPECT_EQ(Walls().used, 0);

  Keys("[Esc][F1]↑\n[F2][F9]→5000↑");  // on the next storey; the first flag stood at 6000, -500
  Choose(kPasteLine);
  for (int again = 0; again < 2; ++again) Keys("\n"), bench.Pass(200);
  EXPECT_EQ(Axes(), (Lines{{{0, 6000}, {6000, 6000}}})) << "the second one takes the place of the first";
  EXPECT_EQ(OpeningAt(Walls()[0], 0).x, 1300) << "at its place in the plan, where no column stands";
  EXPECT_EQ(editor->Lines().ReadLine(Walls()[0].buildout.enteredLine[0]).value_or(BuildoutLineRecord{}).concreteVolume, 0.25);

  Walls().slots.resize(1);
  Keys("1000↑\n");
  EXPECT_TRUE(bench.Boxes().starts_with("ERROR !: 登録件数オーバーフロー\n\n登録可能件数は "));
  EXPECT_EQ(Axes(), (Lines{{{0, 6000}, {6000, 6000}}}));
}

TEST_F(WallsOnThePlan, ARunSetsWallsLikeTheLastOneInPlaceOfOthers) {
  StartWithWalls();
  Choose(kRunLine);
  Keys("\n→\n←");
  EXPECT_EQ(bench.Beeps(), 1) << "no wall has been entered";
  Choose(kRunLine);
  Keys(kFirstBay);
  Keys(kDoorAndWindow);
  Choose(kRunLine);
  Walls().slots.resize(1);
  Keys("←\n→→\n");
  EXPECT_TRUE(bench.Boxes().starts_with("ERROR !: 登録件数オーバーフロー\n\n登録可能件数は "));
  EXPECT_EQ(Axes(), (Lines{{{0, 0}, {6000, 0}}}));
  Walls().slots.resize(500);
  Keys("\n←←\n");
  EXPECT_EQ(Axes(), (Lines{{{0, 0}, {6000, 0}}, {{6000, 0}, {12000, 0}}}));
  EXPECT_EQ(OpeningAt(Walls()[1], 1).x, 3000);
}

TEST_F(WallsOnThePlan, RandomKeysLeaveSoundWalls) {
  WallSectionRecord section = SectionWithOpeningBars();
  section.typeCode = 11;
  project.Register(kSectionFiles[7], section, 2);
  section.typeCode = 2;
  section.bearing = 1;
  project.Register(kSectionFiles[7], section, 3);
  // clang-format off
  const char* const keys[] = {"\n", "\n", "\n", "\n", "1\n", "1\n", "1\n1\n", "2\n", "3\n", "0\n", "5\n", "13\n", "500\n", "-300\n", "99999\n", "1500→", "0→", "0↑",
      "→", "←", "↑", "↓", "w\n", "h\n", "[Tab]", "[Tab][Tab]", "[Space]", "[Ctrl+Tab]", "[Ctrl+Tab]", "[Ctrl+Shift+Tab]", "[Shift+↓]", "[Shift+↓]", "[Shift+↑]",
      "[Ctrl+↑]", "[F1]", "[F2]", "[F7]", "[F10]", "[PageDown]", "[Ctrl+Tab]0\n700\nh\n900→\n", "[Ctrl+Tab]0\nw\n400\n\n", "[Ctrl+Tab]3\n[F1]→\n"};
  // clang-format on
  const plan::Segment lines[] = {{{0, 0}, {12000, 0}}, {{0, 0}, {0, 6000}}, {{3000, -1000}, {3000, 4000}}, {{0, 6000}, {6000, 0}}};
  std::mt19937 random(14 + static_cast<unsigned>(GTEST_FLAG_GET(random_seed)));
  StartWithWalls();
  plan::PlanState& state = editor->State();
  for (int round = 0; round < 24; ++round) {
    const plan::Segment line = lines[random() % std::size(lines)];
    state.pickMode = round % 4 == 3 ? plan::PickMode::WallArc : plan::PickMode::WallLine;
    for (const plan::Point flag : {line.a, line.b}) state.marker = flag, Keys("\n");
    Keys(round % 4 == 3 ? "\n1000\n" : "\n");
    for (int key = 0; key < 120 && platform::FindTopLevel("壁のセット"); ++key) {
      platform::state.answers = {random() % 2 == 0, true};
      Keys(keys[random() % std::size(keys)]);
    }
    platform::state.answers = {true};
    if (platform::FindTopLevel("壁のセット")) Keys("[Esc]");
    platform::state.answers.clear();
    for (const plan::Wall& wall : Walls().Used()) {
      ASSERT_TRUE(wall.section != 0 && wall.height >= 0 && wall.length >= 0 && WallEdges::Of(wall.edgeJointsAndForm).IsKnown()) << round;
      for (int n = 0; n < OpeningsOf(wall); ++n) {
        const WallOpening opening = OpeningAt(wall, n);
        ASSERT_TRUE(opening.NearEdge() >= 0 && opening.y >= 0 && opening.y + opening.height < plan::ToMm(wall.height) + 5) << round;
      }
    }
  }
  End();
  TakeOff();
}

}  // namespace
