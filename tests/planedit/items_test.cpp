// The items of the menu, pressed by an estimator
#include "plan/bodies/search.h"
#include "planedit/placement/storey_copy.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"
#include "ui/messages.h"

using namespace platform;

namespace {

constexpr int kSetColumn[] = {Enter, '1', Enter, Enter, Enter};

class Items : public PlanEditorTest {
 protected:
  Items() { Start(); }
  plan::PlanState& State() { return editor->State(); }
  plan::StoreyTables& Now() { return State().now; }
  void SetColumn() {
    for (const int key : kSetColumn) Press({key});
  }
  void SetFrame() {  // a bay: four columns and the girders between them
    Press({F2});
    for (const int arrow : {0, +Right, +Up, +Left}) {
      if (arrow != 0) Press({arrow});
      SetColumn();
    }
    Press({F5, Enter, Right, Enter, '1', Enter, Enter, Enter, Down, Enter, '1', Enter, Enter});
    Press({Enter, Left, Enter, '1', Enter, Enter, Enter, Up, Enter, '1', Enter, Enter});
    ASSERT_EQ(Now().beams.used, 4);
    Press({Escape});
  }
  int Answer(int code, int value) { return Send(editor->Handle(), {UM_CHILD_RESULT, code, value}); }
};

TEST_F(Items, TheMarkerGoesAlongTheLines) {
  const struct {
    std::vector<int> keys;
    plan::Point marker;
    int beeps;
  } steps[] = {
      {{Left}, {0, 0}, 1},                                      // no line there
      {{Right}, {6000, 0}, 0},                                  // the next one
      {{'1', '5', '0', '0', Up}, {6000, 1500}, 0},              // as far as typed
      {{Up}, {6000, 5000}, 0},                                  // and on to the next line
      {{'9', '9', '9', '9', '9', Up}, {6000, 5000}, 1},         // beyond the plan
      {{'2', '4', '0', '0', '0', '0', Down}, {6000, 5000}, 1},  // a digit too many
      {{'+', '+', Right, Right}, {12000, 5000}, 1},
  };
  for (const auto& step : steps) {
    for (const int key : step.keys) Press({key});
    EXPECT_EQ(State().marker, step.marker);
    EXPECT_EQ(bench.Beeps(), step.beeps);
  }
}

TEST_F(Items, EachWayOfPickingOpensItsDialog) {
  constexpr const char *kPanel = "部材のセット", *kMove = "マーク位置（垂直）移動";
  const struct {
    int kind, changes, pickMode, points;
    const char *onEnter, *onShiftEnter;  // of the last point; "": a beep
  } ways[] = {{F4, 0, 11, 1, kPanel, ""},     {F4, 1, 12, 2, kPanel, kPanel}, {F5, 0, 22, 2, kPanel, kMove},
              {F5, 1, 26, 2, kPanel, kPanel}, {F5, 2, 21, 1, kPanel, ""},     {F6, 0, 32, 2, kPanel, kPanel},
              {F6, 1, 33, 3, kPanel, kPanel}, {F6, 2, 34, 4, kPanel, kPanel}, {F6, 3, 36, 2, kPanel, kPanel},
              {F6, 4, 31, 1, "", ""}};
  SetFrame();
  Press({F2, '3', '0', '0', '0', Right});  // on a girder, beside the slabs
  for (const auto& way : ways) {
    for (const bool shift : {false, true}) {
      if (shift && PicksExisting(plan::PickMode{way.pickMode})) continue;  // it begins a range
      Press({way.kind});
      for (int change = 0; change < way.changes; ++change) Press({F1});
      EXPECT_EQ(State().pickMode, plan::PickMode{way.pickMode});
      bench.Beeps();
      for (int point = 1; point < way.points; ++point) Press({Enter, '7', '0', '0', point == 2 ? Up : Right});
      Press({shift ? Shift + Enter : Enter});
      const std::string caption = shift ? way.onShiftEnter : way.onEnter;
      EXPECT_EQ(bench.Beeps(), caption.empty()) << way.pickMode << shift;
      for (const char* dialog : {kPanel, kMove}) EXPECT_EQ(FindTopLevel(dialog) != 0, caption == dialog) << way.pickMode << shift << dialog;
      if (!caption.empty()) Press({Escape});
      bench.Pass(150);
      for (int point = 1; point < way.points; ++point) Press({'7', '0', '0', point == 2 ? Down : Left});
    }
  }
}

TEST_F(Items, AMovedLineCarriesTheGirder) {
  Press({F2, F5, Enter, Right, Shift + Enter, '1', '0', '0', '0', Up});
  EXPECT_EQ(State().picked.at[0], plan::Point(0, 1000));
  Press({Enter, '1', Enter, Enter});
  ASSERT_EQ(Now().beams.used, 1);
  EXPECT_EQ(plan::LineOf(Now().beams[0].axis), plan::Segment({{0, 1000}, {6000, 1000}}));
}

TEST_F(Items, FootingsStandInTheFoundation) {
  Press({F2, F7, F8});
  EXPECT_EQ(bench.Beeps(), 2) << "the storeys above have none";
  Press({Escape, F1, Down, Enter, F2, F7, Enter, '1', Enter, Right, F8, Enter, Up, Enter, '1', Enter, Enter, Escape});
  EXPECT_EQ(editor->Status(), "【 基礎階 】");
  ASSERT_EQ(Now().isolatedFootings.used + Now().continuousFootings.used, 2);
  const plan::IsolatedFooting& pad = Now().isolatedFootings[0];
  EXPECT_EQ(plan::BoxOf(pad), plan::Box({{-1000, -750}, {1000, 750}}));
  EXPECT_EQ(pad.level, -300);

  Press({F8, Enter, Left, Down, Enter, '-', '2', '0', '0', '0', Enter});  // both stand deeper
  EXPECT_EQ(pad.level, -400);
  EXPECT_EQ(Now().continuousFootings[0].level, -400);
  EXPECT_EQ(editor->Guide(), "※ 範囲を２点で指定して下さい。 【ESC】ｷｬﾝｾﾙ");
}

TEST_F(Items, LevelsAreChangedInARegion) {
  SetFrame();
  Press({F7, F5, '5', '0', '0', Left, '5', '0', '0', Up, Enter, '1', '0', '0', '0', Right, '6', '0', '0', '0', Down, Enter});
  EXPECT_EQ(editor->Guide(), "※ レベル差を入力して下さい。");
  Press({'-', '1', '5', '0', Enter});
  std::vector<int> levels;
  for (const plan::Beam& beam : Now().beams.Used()) levels.push_back(beam.level);
  EXPECT_EQ(std::ranges::count(levels, -30), 3) << "the girders on X1, Y1 and Y2";

  Press({F2, '-', '1', '5', '0', Enter});  // only this level is worked on
  EXPECT_EQ(State().currentLevel, -150);
  Press({F2, Escape, Escape, F2, F2});
  EXPECT_EQ(editor->Status(), "【 1F 】 部材のセット  梁・２点  ﾚﾍﾞﾙ -150  部材数 4");
}

TEST_F(Items, ALevelBetweenThePlansUnitsDoublesNoMember) {
  TypeKeys(bench, "[F2][F5][F2]-52\n\n→\n1\n\n\n←\n1\n\n");
  EXPECT_EQ(std::tuple(State().currentLevel, Now().beams.used), std::tuple(-50, 1));
  TypeKeys(bench, "[F1]");  // arcs
  for (int time = 0; time < 2; ++time) {
    bench.Pass(100);
    State().marker = {0, 5000};
    TypeKeys(bench, "\n2003→\n1\n\n1000\n");
    EXPECT_EQ(Now().beams.used, 2);
  }
  TypeKeys(bench, "[Esc][F1]↓\n[F2][F7][F2]-3\n");
  EXPECT_EQ(bench.Boxes(), "ERROR !: 基礎深さは、マイナスの値で入力して下さい\n");
}

TEST_F(Items, AFootingSetOnALongerLineGetsItsBody) {
  TypeKeys(bench, "[F1]↓\n[F2][F8]\n→\n1\n\n←\n9000→\n1\n\n");
  EXPECT_EQ(plan::RectangleOf(Now().continuousFootings[0].stemOutline).high.x, 9000);
}

TEST_F(Items, CopiedGirdersAreCutAtTheColumnsOfTheirNewStorey) {
  TypeKeys(bench, "[F2]\n1\n\n\n→\n1\n\n\n→\n1\n\n\n[F5]\n←←\n1\n\n");
  bench.Pass(100);
  const auto copied = [&](int kinds) {
    editor->Tell([&](plan::Controller& controller) {
      EXPECT_TRUE(controller.project.ChangeStorey(1));
      EXPECT_TRUE(plan::StoreyCopy(controller.project, kinds).Into(controller.project, controller.host, 2));
    });
    std::vector<int> ends;
    for (const plan::Beam& beam : Now().beams.Used()) ends.insert(ends.end(), {beam.outline[0] * 5, beam.outline[2] * 5});
    return ends;
  };
  EXPECT_EQ(copied(plan::kBeams), (std::vector{0, 12000}));
  EXPECT_EQ(copied(plan::kColumns), (std::vector{300, 5700, 6300, 11700}));
}

TEST_F(Items, ASectionChangeLeavesTheItemAtWork) {
  SetFrame();
  TypeKeys(bench, "[F7][Shift+F7][F10]");
  bench.Pass(100);
  TypeKeys(bench, "\n→↓\n-150\n");
  EXPECT_EQ(Now().beams[0].level, -30);
}

TEST_F(Items, TheBeamsOfARangeAreExtendedOrDeleted) {
  SetFrame();
  const auto rangeAcrossY2 = [&] { TypeKeys(bench, "3000→1000↑[Shift+Enter]2000↓[Shift+Enter]"); };
  TypeKeys(bench, "[F2][F5][F1][F1]");
  rangeAcrossY2();
  EXPECT_EQ(State().range.members, std::vector{1});
  bench.WhenModal([&](Window box) {
    bench.Type("800");
    bench.Click(box, 1);
  });
  TypeKeys(bench, "s");
  EXPECT_EQ(Now().beams[0].extensionRate, 10089) << "800 up over 6000: 6053.1";
  EXPECT_EQ(State().pickMode, plan::PickMode::ExistingBeam);

  TypeKeys(bench, "[Shift+Enter]500↓[Shift+Enter]←↑");
  EXPECT_EQ(bench.Beeps(), 1) << "an empty range";
  State().miscCopySource = 2;
  rangeAcrossY2();
  TypeKeys(bench, "d");
  EXPECT_EQ(std::tuple(Now().beams.used, State().miscCopySource, State().picked.count), std::tuple(3, 0, 0));
}

TEST_F(Items, ThePopupMenuSwitchesAModeThatAnotherKindOrItemEnds) {
  using plan::InputMode;
  constexpr int kBuildout = 6, kWallRun = 9;
  const struct {
    int line;
    const char* keys;
    InputMode mode;
  } steps[] = {{kBuildout, "[F2][Shift+F10]", InputMode::Buildout}, {kWallRun, "[Shift+F10]", InputMode::Buildout},  // grey for columns
               {kBuildout, "[Shift+F10]", InputMode::None},         {kBuildout, "[Shift+F10][F5]", InputMode::None},
               {kWallRun, "[F9][Shift+F10]", InputMode::WallRun},   {-1, "[Shift+F1]", InputMode::None}};
  for (const auto& [line, keys, mode] : steps) {
    bench.ChooseLine(line);
    TypeKeys(bench, keys);
    EXPECT_EQ(State().inputMode, mode) << keys;
  }
  TypeKeys(bench, "[Esc][F2][F5]");
  for (const int joints : {0, 0}) {  // on and off
    bench.ChooseLine(joints);
    TypeKeys(bench, "[Shift+F10]");
  }
  EXPECT_EQ(State().pickMode, plan::PickMode::BeamLine);
  bench.ChooseLine(kBuildout);
  Press({Escape, F2, MenuKey});
  EXPECT_EQ(State().inputMode, InputMode::Buildout);
  bench.ChooseLine(kBuildout);
  for (const Mouse act : {Mouse::RightDown, Mouse::RightUp}) bench.Touch(editor->Handle(), act, {300, 300});
  bench.Pass(0);
  EXPECT_EQ(State().inputMode, InputMode::None);
}

TEST_F(Items, APickedLineTellsHowMuchOfEachBeamItCovers) {
  SetFrame();  // the body of the first girder runs from 300 to 5700
  const struct {
    plan::Mm from, to;
    plan::Hit hit;
  } lines[] = {{0, 6000, {1}}, {0, 2000, {1, 1700, true}}, {6000, 4500, {1, 1200}}, {1000, 2500, {1, -1500}}};
  State().pickMode = plan::PickMode::BeamLine;
  for (const auto& [from, to, hit] : lines) {
    State().picked = {2, {{{from, 5000}, {to, 5000}}}};
    EXPECT_EQ(plan::FindHits(editor->State()), std::vector{hit}) << from << " to " << to;
  }
}

TEST_F(Items, MembersAreClearedAndMadeDummies) {
  SetFrame();
  Press({F6, F4, Enter});
  EXPECT_TRUE(Now().columns[3].dummy) << "the marker stands on the last one";
  Press({Enter});
  EXPECT_FALSE(Now().columns[3].dummy);
  Press({Escape, F5, Down, Space, Down, Space, Down, Space, F10});  // a region of columns and girders
  EXPECT_EQ(editor->Status(), "【 1F 】 階のクリア  柱・梁・範囲  ﾚﾍﾞﾙ 0  部材数 4");
  bench.Say(false), bench.Say(true);
  Press({'1', '0', '0', '0', Left, Enter, '2', '0', '0', '0', Right, '1', '0', '0', '0', Down, Enter});
  EXPECT_EQ(bench.Boxes(), "確　認！: 次の部材を削除します。\n\n1F：　柱 1　梁 2\n\n続けますか？\n");
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(4, 4));
  Press({Enter, '2', '0', '0', '0', Left, '1', '0', '0', '0', Up, Enter});
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(3, 2));
  TypeKeys(bench, "[Esc][F5]↓[Tab][Space]↑[F10]");  // what an arrow has reached holds, also when one comes back to it
  EXPECT_EQ(editor->Status(), "【 1F 】 階のクリア  柱・範囲  ﾚﾍﾞﾙ 0  部材数 3");
  TypeKeys(bench, "[Esc][F5][F10]");
  EXPECT_EQ(bench.Beeps(), 1) << "no kind";
  bench.Boxes();
  bench.Say(false), bench.Say(true);
  TypeKeys(bench, "[Tab][Space][F10]");
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(3, 2));
  TypeKeys(bench, "[F10]");  // the box has stayed open, with its marks
  EXPECT_EQ(bench.Boxes().substr(0, 50), std::string("確　認！: 次の部材を削除します。\n\n1F：　柱 3\n\n続けますか？\n").substr(0, 50));
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(0, 2));
}

TEST_F(Items, ACopyAsksForKindsAndStoreys) {
  SetFrame();
  TypeKeys(bench, "[F4][Space]\n");
  EXPECT_EQ(bench.Beeps(), 1) << "no storey";
  TypeKeys(bench, "↓↓↓↓↓↓[Space]\n");
  bench.Pass(100);
  editor->State().currentLevel = -300;
  TypeKeys(bench, "[F1]↑\n");
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(4, 0));
  EXPECT_EQ(State().currentLevel, 0) << "a level holds for its storey";

  bench.Say(false);
  TypeKeys(bench, "[F4][Space]↓[Space]↓↓↓↓↓[Space][F10]");  // back onto those of 1F
  EXPECT_EQ(bench.Boxes(), "確　認！: コピー先の部材が入れ替わります。\n\n1F：　柱 4　梁 4\n\n続けますか？\n");
  TypeKeys(bench, "[Esc][F1]↓\n");
  EXPECT_EQ(std::tuple(Now().columns.used, Now().beams.used), std::tuple(4, 4));
}

TEST_F(Items, TheMenuNamesTheKeysThatWork) {
  const auto keys = [&] {
    std::string all;
    editor->Tell([&](plan::Controller& controller) {
      for (const std::string& text : plan::KeyTextsOf(controller.Row(), &controller)) all += text + '|';
    });
    return all;
  };
  TypeKeys(bench, "[F2]");
  EXPECT_EQ(keys(), "指定方法|||柱|梁|スラブ|||壁|");
  TypeKeys(bench, "[F5]");
  bench.ChooseLine(0);
  TypeKeys(bench, "[Shift+F10]");
  EXPECT_EQ(keys(), "|レベル||柱|梁|スラブ|||壁|") << "the joints of a beam that stands";
  TypeKeys(bench, "[Esc][F1]↓\n[F2][F5]");
  EXPECT_EQ(keys(), "指定方法|レベル||柱|梁|スラブ|独立基礎|連続基礎|壁|");
}

TEST_F(Items, OnlyAColumnThatEnterTakesIsHatched) {
  const auto hatched = [&] {
    int member = 0;
    editor->Tell([&](plan::Controller& controller) { member = controller.MemberAtMarker(); });
    return member;
  };
  TypeKeys(bench, "[F2]\n1\n\n\n");
  EXPECT_EQ(hatched(), 1);
  TypeKeys(bench, "[F1]");  // an inclined one would be new
  EXPECT_EQ(hatched(), 0);
}

TEST_F(Items, HaunchesAndHeightsAreEntered) {
  constexpr const char* kPick = "※ 部材の位置でＥｎｔｅｒを押して下さい。 【ESC】ｷｬﾝｾﾙ";
  SetFrame();
  Press({Shift + F1, Enter, '3', '0', '0', '0', Right, Enter});
  EXPECT_EQ(bench.Beeps(), 1) << "no beam at the column";
  EXPECT_EQ(editor->Guide(), "※ ハンチ部分の長さを入力して下さい。 【ESC】ｷｬﾝｾﾙ");
  Press({'9', '0', '0', Enter, '7', '0', '0', Enter});
  EXPECT_EQ(std::tuple(+Now().beams[0].haunchStart, +Now().beams[0].haunchEnd), std::tuple(180, 140));
  EXPECT_EQ(editor->Guide(), kPick);

  Press({Escape, F2, F5, F1, Left, Enter, Right, Enter, '1', Enter, Enter, '1', '0', '0', '0', Enter, '3', '0', '0', '0', Left});
  ASSERT_EQ(Now().beams.used, 5);
  Press({'1', '0', '0', '0', Up, Shift + F1, Enter});
  EXPECT_EQ(bench.Beeps(), 1) << "a curved beam has no haunches";

  Press({Shift + F6, Enter});
  EXPECT_EQ(bench.Boxes(), "ERROR !: マーカーの位置に柱は有りません！\n");
  const int computed = Now().columns[3].computedHeight;
  EXPECT_GT(computed, 0);
  Press({Down, Left, Enter, '3', '0', '0', '0', Enter});
  EXPECT_EQ(Now().columns[3].height, 600);
  EXPECT_EQ(editor->Guide(), kPick);
  Press({F1, Up, Enter, F1, Down, Enter});
  EXPECT_EQ(std::tuple(+Now().columns[3].height, Now().columns[3].computedHeight), std::tuple(600, computed)) << "read again";
}

TEST_F(Items, AFootingIsMovedToItsAxesAndItsColumn) {
  Press({F1, Down, Enter, F2, F7, Enter, '1', Enter});
  const plan::IsolatedFooting& pad = Now().isolatedFootings[0];
  const auto expect = [&](plan::Point low, int alignment) {
    EXPECT_EQ(plan::BoxOf(pad), plan::Box({low, {low.x + 2000, low.y + 1500}}));
    EXPECT_EQ(pad.alignmentX * 256 + pad.alignmentY, alignment);
  };
  Press({Shift + F2, Enter, Down, '2', '0', '0', Enter, Right, '3', '0', '0', Enter});
  expect({-1700, -200}, 0 * 256 + 2);  // the lower edge 200 below its axis, the right edge 300 beyond the other
  Press({Enter, Escape, Enter, Enter, Enter});
  expect({-1700, -200}, 0 * 256 + 2);

  Press({Escape, F2, F4, Enter, '1', Enter, Enter, Enter, Shift + F2, Enter, '1', '0', '0', Enter, '0', Enter});
  expect({-1700, -400}, 0 * 256 + 2);  // 100 below the column's lower face; its right edge on the column's right face
  Press({Right, Enter});
  EXPECT_EQ(bench.Boxes(), "ERROR !: マーカーの位置に独立基礎は有りません\n");
}

TEST_F(Items, AuxiliaryLinesAreKeptAtOnce) {
  Press({F3, '2', '0', '0', '0', Right, F1, F1});
  EXPECT_EQ(bench.Beeps(), 1) << "it is there already";
  EXPECT_EQ(project.Get<AuxLineTable>("hjlin.dat").coordinate[0], 2000);
  Press({Left, Right});
  EXPECT_EQ(State().marker.x, 2000);
  Press({Enter, Right});
  EXPECT_EQ(State().marker.x, 6000);
  EXPECT_EQ(project.Get<AuxLineTable>("hjlin.dat").kind[0], 0);

  Press({Escape, F2, F9, Escape, F3});  // walls have their own
  EXPECT_EQ(editor->Status(), "【 1F 】 補助線  壁用");
  Press({F5, '1', '5', '0', '0', Left, F1});
  EXPECT_EQ(editor->Status(), "【 1F 】 補助線  壁以外用");
  EXPECT_EQ(project.Get<AuxLineTable>("hjlin.dat").coordinate[0], 4500);
}

TEST_F(Items, LateAnswersAndKeysWithoutMeaningChangeNothing) {
  SetFrame();
  const auto members = [&] { return std::tuple(Now().columns.used, Now().beams.used, State().mode, editor->Guide()); };
  const auto before = members();
  for (const int code : {105, 107, 108, 109, 111, 112, 116, 196, 199, 200, 201, 202, 205, 300, 304, 305, 308, 310, 515})
    EXPECT_EQ(Answer(code, 0), 0);
  EXPECT_EQ(members(), before);
  EXPECT_EQ(bench.Beeps(), 0);
  Press({Shift + F2, F12, 'c', Ctrl + Enter, Enter, Escape});
  EXPECT_EQ(bench.Beeps(), 6);
  EXPECT_EQ(members(), before);
}

TEST_F(Items, DisplayOptionsLastAsLongAsTheProgram) {
  Press({F2, Shift + F4, Space, F10});
  EXPECT_EQ(State().display.names, 0xDE);
  EXPECT_EQ(State().mode, plan::Item::MemberSet) << "back where it was chosen";
  Press({Shift + F4, Space, Escape});
  EXPECT_EQ(State().display.names, 0xDE);
}

}  // namespace
