// Joints, splices, top bars, web bars and cages, from the keys to the rows of the take-off. PICTURES=folder shows the dialogs.
#include "plan/bodies/member_area.h"
#include "plan/bodies/supports.h"
#include "planedit/dialogs/details/web_bar_dialog.h"
#include "takeoffcalc/beam/beam_step.h"
#include "takeoffcalc/columns/column_step.h"
#include "tests/keys.h"
#include "tests/planedit/editor.h"

namespace {

enum PopupLine { kJoints, kJointDefaults, kSplices, kTopBars, kWebBars, kCage };
constexpr int kTopStorey = 3;
constexpr plan::Point kLeftGirder{3000, 0}, kRightGirder{9000, 0}, kUpright{0, 2500}, kNowhere{3000, 2500};
constexpr const char *kTugi = "機械式継手", *kTini = "機械式継手初期設定",
                     *kNothingPicked = "ERROR !: 部材が選択されていません！\n\n'Shift+Enter'で旗を立て範囲を指定します。\n";

BeamSectionRecord Girder(int arrangement, std::array<int, 3> topBars) {  // bottom bars 4-D22, web bars 2-D13
  BeamSectionRecord section = GirderSection();
  section.arrangement = static_cast<BeamArrangement>(arrangement);
  for (std::size_t at = 0; at < 3; ++at) {
    section.width[at] = 400;
    section.depth[at] = 800;
    section.mainBars[0][0][at] = Bars(topBars[at], 22);
    section.mainBars[0][2][at] = Bars(4, 22);
    section.webBars[at] = Bars(2, 13);
  }
  return section;
}

// On the top storey: two girders of 5400 in a row on Y1, and one of 4400 on X1. Their columns are 600 wide.
class DetailsTest : public PlanEditorTest {
 protected:
  DetailsTest() {
    project.Register(kColumnSections, ColumnSection());
    project.Register(kGirderSections, Girder(2, {5, 3, 0}));
    project.Register(kGirderSections, Girder(1, {3, 0, 0}), 2);
    for (const auto& [x, y] : {std::pair{0, 0}, {1200, 0}, {2400, 0}, {0, 1000}}) project.Place(kColumnFile, kTopStorey, ColumnAt(x, y));
    for (const auto& girder : {GirderBetween(0, 0, 1200, 0), GirderBetween(1200, 0, 2400, 0), GirderBetween(0, 0, 0, 1000)})
      project.Place(kBeamFile, kTopStorey, girder);
  }

  void Keys(std::string_view keys) { TypeKeys(bench, keys); }
  void Choose(PopupLine line) {
    if (!editor) {
      Start();
      Keys(line == kCage ? "[F1]↑\n[F2][F4]" : "[F1]↑\n[F2][F5]");
    }
    bench.ChooseLine(line);
    Keys("[Shift+F10]");
  }
  void At(plan::Point marker, std::string_view keys) {
    editor->State().marker = marker;
    Keys(keys);
  }
  const plan::Beam& BeamAt(plan::Point at) {
    return editor->State().now.beams[plan::MemberAtPoint(editor->State(), plan::MemberKind::Beam, at) - 1];
  }
  std::pair<int, int> JointsAt(plan::Point at) { return {BeamAt(at).jointCode, BeamAt(at).jointPosition}; }
  static bool IsOpen(const char* caption) { return platform::FindTopLevel(caption) != 0; }

  std::string TakeOff() {  // after the editor has ended
    End();
    project.StartRun({TakeoffOptions::KindPending + 3, TakeoffOptions::KindPending + 4});
    for (const auto step : {columns::TakeoffColumns, beams::TakeoffBeams}) {
      const auto e = std::make_unique<engine::TakeoffEngineState>();
      e->folder = project.folder;
      step(*e);
    }
    std::string rows;
    for (const std::string& row : project.Rows()) rows += row.substr(row.rfind('|') + 1) + '\n';
    return rows;
  }
  int Couplers() { return TakeOff(), static_cast<int>(project.Totals()[2]); }
};

void ExpectRows(const std::string& rows, std::initializer_list<const char*> wanted) {
  for (const char* row : wanted) EXPECT_NE(rows.find(row), rows.npos) << row << " in\n" << rows;
}

TEST_F(DetailsTest, TheStoreyIsSavedAndReadAgainOnlyWhenTheDialogIsClosed) {
  Choose(kJoints);
  At(kLeftGirder, "\n");
  for (const int write : {0, 1}) platform::Send(editor->Handle(), {UM_STATE_CHANGE, write});
  Keys("↓\n");
  EXPECT_EQ(JointsAt(kLeftGirder), std::pair(1, 0));
  EXPECT_FALSE(editor->State().modified);
}

TEST_F(DetailsTest, TheRuleOfWebBarsHasItsNameInTheEstimationSpecification) {
  project.Spec([](EstimationSpec& spec) {
    spec.girder.anchorage[GirderRules::kWeb] = LengthSpec::Of(LengthSpec::kSymbol, LengthSpec::kGeneral);
    spec.anchorageSymbol[LengthSpec::kGeneral - 1].set("L2");
  });
  Choose(kWebBars);
  editor->State().hits = {{1}};
  constexpr int kRule = 301;
  EXPECT_EQ(editor->Open(std::make_unique<Cad_Mids>(*editor)).Text(kRule), "L2");
}

TEST_F(DetailsTest, JointsAreStoredAndShownAgain) {
  const struct {
    plan::Point beam;
    const char* keys;
    std::pair<int, int> joints;
    const char* box = "";
  } cases[] = {
      {kLeftGirder, "↓\n", {1, 0}},
      {kLeftGirder, "↓\n\n", {2, 0}},
      {kLeftGirder, "\n↓\n2701\n2700\n", {2, 2700}, "Error !: 端部からの距離が長すぎます！\n"},
      {kLeftGirder, "\n\n-1[F10][Esc]", {2, 2700}},
      {kLeftGirder, "↑[Tab]↓[Tab]\n1200\n", {5, 1200}},
      {kUpright, "↓[Tab][Tab]↓\n\n", {5, 1200}},  // from above, at the last distance
      {kUpright, "[Tab]↓[F10]", {3, 1200}},
      {kRightGirder, "↓[Tab][Tab][Tab]900[F10]", {3, 900}},
      {kRightGirder, "↑\n", {99, 0}},
      // within the columns
      {kLeftGirder, "[Tab]↑[Tab]↓[F10][Esc]", {5, 1200}, "Error !: 左部に連続した梁が見つかりません！\n"},
      {kUpright, "[Tab]↑[Tab]↓[F10][Esc]", {3, 1200}, "Error !: 上部に連続した梁が見つかりません！\n"},
      {kLeftGirder, "[Tab][Tab]↓[F10]", {5, -1}},
      {kRightGirder, "↓[Tab][Tab]↓↓[F10][Esc]", {99, 0}, "Error !: 左部に既に設定済みです！\n"},
  };
  Choose(kJoints);
  for (const auto& [beam, keys, joints, box] : cases) {
    At(beam, std::string("\n") + keys);
    EXPECT_EQ(JointsAt(beam), joints) << keys;
    EXPECT_EQ(bench.Boxes(), box) << keys;
    ASSERT_FALSE(IsOpen(kTugi)) << keys;
    Keys("\n[F10]");
    EXPECT_EQ(JointsAt(beam), joints) << "opened again after " << keys;
  }
  At(kNowhere, "\n");
  EXPECT_EQ(bench.Boxes(), kNothingPicked);
  At(kUpright, "\n↑\n");
  EXPECT_EQ(Couplers(), 5 + 4) << "all bars that run through the middle column";
}

TEST_F(DetailsTest, BarsRunThroughColumnsOnly) {
  project.Clear(kColumnFile, kTopStorey);
  Choose(kJoints);
  At(kLeftGirder, "\n↓[Tab][Tab]↓↓[F10][Esc]\n↓↓[Tab]↓↓[F10][Esc]");
  EXPECT_EQ(bench.Boxes(), "Error !: 端部に柱が存在しません！\nError !: 両端部に柱が存在しません！\n");
}

TEST_F(DetailsTest, TheDefaultPositionDecidesWhichBarsAreJoined) {
  const auto stored = [&] { return int{project.Get<KeyPlan>("kpl.dat").jointPosition}; };
  Choose(kJoints);
  At(kLeftGirder, "\n↓↓\n\n");
  Choose(kJointDefaults);
  Keys("\n\n");
  EXPECT_EQ(stored(), 200);
  EXPECT_EQ(Couplers(), 2 * (3 + 4) + 2 + 2) << "at 800 + 200 the added top bars, 1350 long, are joined too";

  Choose(kJoints);
  Choose(kJointDefaults);
  Keys("↓\n\n[F10]");
  EXPECT_EQ(bench.Boxes(), "Error !: 端部からの距離を入力して下さい！\n");
  Keys("1500\n");
  Choose(kJointDefaults);
  Keys("\n900[Esc]");
  EXPECT_FALSE(IsOpen(kTini));
  EXPECT_EQ(stored(), 1500 * 65536 + 200);
  EXPECT_EQ(Couplers(), 2 * (3 + 4));
}

TEST_F(DetailsTest, SplicesOfOneBeamAndOfARange) {
  const auto counts = [&] {
    return std::array<int, 3>{BeamAt(kLeftGirder).spliceCounts, BeamAt(kRightGirder).spliceCounts, BeamAt(kUpright).spliceCounts};
  };
  Choose(kSplices);
  At({1000, -500}, "[Shift+Enter]");
  At({11000, 500}, "[Shift+Enter]↓\n↓\n\n");
  At(kUpright, "\n↓↓↓↓\n↑↓↓\n\n");
  Keys("\n[F10]\n↑[Esc]");
  EXPECT_EQ(counts(), (std::array{0x11, 0x11, 0x32}));
  Keys("[Esc][F1]↓\n");
  ASSERT_EQ(editor->State().now.beams.used, 0);
  Keys("[F1]↑\n");
  EXPECT_EQ(counts(), (std::array{0x11, 0x11, 0x32})) << "after a change of storey";
  // Welds are counted in halves: 3 top bars with two, 4 bottom bars with one
  ExpectRows(TakeOff(), {"*3*(4400+750+750+0)=17.70 1/4 w12", "*4*(4400+750+750+0)=23.60 2/4 w8"});
}

TEST_F(DetailsTest, TopBarsHaveTheirLengthAtEachEnd) {
  const auto lengths = [&] { return std::pair<int, int>{BeamAt(kUpright).topBarLengthAtStart, BeamAt(kUpright).topBarLengthAtEnd}; };
  Choose(kTopBars);
  At(kUpright, "\n[Tab]-5\n");
  EXPECT_EQ(bench.Beeps(), 1);
  Keys("[Esc]\n[Tab]1800\n↓[Space]\n1600\n\n");
  EXPECT_EQ(lengths(), std::pair(1800, 1600));
  Keys("\n\n\n-1[F10][Esc]\n\n\n\n\n\n0\n\n");
  EXPECT_EQ(lengths(), std::pair(1800, 0));
  At(kLeftGirder, "\n↓\n2000[F10]");  // the arrow has chosen it
  EXPECT_EQ(BeamAt(kLeftGirder).topBarLengthAtStart, 2000);
  ExpectRows(TakeOff(), {"*2*(1800+", "*2*(1100+"});  // the other end: a quarter of 4400
}

TEST_F(DetailsTest, OnlyEndsWithTopBarsAreOffered) {
  const struct {
    int arrangement;
    std::array<int, 3> bars;
    int reversed, ends;
  } cases[] = {{1, {5, 3, 5}, 0, 0},
               {2, {5, 3, 0}, 0, 3},
               {2, {3, 3, 0}, 0, 0},
               {3, {3, 3, 5}, 0, plan::kAtEnd},
               {4, {3, 5, 0}, 0, 0},
               {5, {5, 3, 3}, 1, plan::kAtEnd},
               {5, {5, 3, 3}, 0, plan::kAtStart}};
  Choose(kTopBars);
  plan::PlanState& state = editor->State();
  for (const auto& [arrangement, bars, reversed, ends] : cases) {
    state.now.sections.girders[0] = Girder(arrangement, bars);
    state.now.beams[0].turned = static_cast<unsigned char>(reversed);
    state.now.beams[0].topBarLengthAtStart = state.now.beams[0].topBarLengthAtEnd = 1500;
    At(kLeftGirder, "\n");
    EXPECT_EQ(IsOpen("ﾄｯﾌﾟ筋主長"), ends != 0) << arrangement;
    Keys(ends != 0 ? "[F10]" : "");
    const plan::Beam& beam = state.now.beams[0];
    const int kept = (beam.topBarLengthAtStart != 0 ? plan::kAtStart : 0) | (beam.topBarLengthAtEnd != 0 ? plan::kAtEnd : 0);
    EXPECT_EQ(kept, ends != 0 ? ends : 3) << arrangement;
  }
}

TEST_F(DetailsTest, WebBarsAreAnchoredByLengthOrByDiameters) {
  const auto anchorage = [&](plan::Point at) { return std::pair<int, int>{BeamAt(at).webBarAnchorageEntered, BeamAt(at).webBarAnchorage}; };
  Choose(kWebBars);
  At(kUpright, "\n↓\n500d\n");
  EXPECT_EQ(bench.Boxes(), "Error !: 定着長が長すぎます！\n");
  Keys("40d[F10]");  // without Enter
  EXPECT_EQ(anchorage(kUpright), std::pair(1, 520));
  Keys("\n\n３０ｄ\n\n\n[F10]\n\n-1[F10][Esc]");
  EXPECT_EQ(anchorage(kUpright), std::pair(1, 390));
  At({1000, -500}, "[Shift+Enter]");
  At({11000, 500}, "[Shift+Enter][Tab]6000\n\n");
  EXPECT_EQ(anchorage(kRightGirder), std::pair(1, 6000));
  At(kLeftGirder, "\n↑\n\n");
  EXPECT_EQ(anchorage(kLeftGirder), std::pair(0, 0));
  EXPECT_EQ(anchorage(kRightGirder), std::pair(1, 6000));
  ExpectRows(TakeOff(), {"*2*(4400+390+390+0)=10.36"});
}

TEST_F(DetailsTest, ABeamThatIsSetAgainKeepsWhatWasEntered) {
  for (const auto& [mode, keys] : {std::pair{kJoints, "\n↓[Tab][Tab][Tab]900\n"},
                                   {kSplices, "\n↓↓[F10]"},
                                   {kTopBars, "\n[Tab]1800\n[F10]"},
                                   {kWebBars, "\n[Tab]250[F10]"}}) {
    Choose(mode);
    At(kUpright, keys);
  }
  Choose(kWebBars);  // off
  Keys("[F1][F1]\n2\n\n");
  bench.Pass(200);
  const auto expectAll = [&] {
    const plan::Beam& beam = BeamAt(kUpright);
    EXPECT_EQ(beam.sectionWord % 256, 2);
    EXPECT_EQ((std::array<int, 5>{beam.jointCode, beam.jointPosition, beam.spliceCounts, beam.topBarLengthAtStart, beam.webBarAnchorage}),
              (std::array{5, 900, 0x20, 1800, 250}));
  };
  expectAll();
  ASSERT_TRUE(editor->Opened().RefitMembers());
  expectAll();
  EXPECT_EQ(JointsAt(kLeftGirder), std::pair(99, 0));
}

TEST_F(DetailsTest, ARangeInAnotherModeTakesAnExtensionRate) {
  Choose(kJoints);
  bench.WhenModal([&](platform::Window) { Keys("[Tab]1.1\n"); });
  At({-500, 1000}, "[Shift+Enter]");
  At({500, 4000}, "[Shift+Enter]s");
  ExpectRows(TakeOff(), {"*4*(4840+750+750+0)"});
}

TEST_F(DetailsTest, CagesForBothSetsOfMainBars) {
  ColumnSectionRecord section = ColumnSection();
  section.mainBars[0][2] = Bars(2, 16);
  project.Register(kColumnSections, section);
  project.Spec([](EstimationSpec& spec) { spec.column.lap = LengthSpec::Of(LengthSpec::kMillimetres, 400); });
  Choose(kCage);
  const auto cage = [&](int slot) {
    const plan::Column& column = editor->State().now.columns[slot];
    return std::array<int, 5>{column.cageType, column.cageBarsAcross[0].value, column.cageBarsAcross[1].value,
                              column.cageBarsAlong[0].value, column.cageBarsAlong[1].value};
  };
  At({0, 0}, "\n\n3\n1\n\n2\n\n\n\n9[Tab]\n[F10]\n↓\n7\n[Esc]");
  EXPECT_EQ(cage(0), (std::array{1, 3, 1, 0, 2}));
  At({6000, 0}, "\n↓\n5[F10]\n[F10]");
  EXPECT_EQ(cage(1), (std::array{2, 5, 0, 0, 0}));
  At({12000, 0}, "\n\n4\n[F10]\n\n\n\n\n\n[Tab]\n");
  EXPECT_EQ(cage(2), (std::array<int, 5>{})) << "deleted";
  // The lap, and with the first type the depth of the girders, which the main bars lose
  ExpectRows(TakeOff(),
             {"5:1*3*(600+1200+1200+0)=9.00 58", "3:1*2*(600+1200+1200+0)=6.00 58", "5:-1*4*(800+0+0+0)", "5:1*5*(600+400+400+0)=7.00 58"});

  project.Register(kColumnSections, ColumnSection());
  Choose(kCage);
  At({0, 0}, "\n\n\n4\n\n");
  EXPECT_EQ(cage(0), (std::array{1, 3, 0, 4, 0})) << "the section has lost its second set";
  editor->State().now.sections.columns[0].mainBars[0][0] = {};
  Keys("\n[F10]\n");
  EXPECT_EQ(bench.Boxes(), "Error !: 柱の主筋が入力されていません。\n");
  EXPECT_EQ(cage(0)[0], 1);
  At(kNowhere, "\n");
  EXPECT_EQ(bench.Boxes(), kNothingPicked);
}

}  // namespace
