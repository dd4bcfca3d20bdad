// The table of lines and its editor
#include <random>

#include "common/records/standard_spec.h"
#include "planedit/buildout/bar_proposals.h"
#include "planedit/buildout/bar_summary.h"
#include "tests/planedit/buildout/estimator.h"

using namespace plan::cell;

namespace {

class LineEditor : public testing::Test, public Estimator {
 protected:
  LineEditor() : Estimator(true) {}
  Cad_Fks& OpenFirst(const char* kind) {
    editor ? Type(kind) : Start(kind);
    return Open({{1}});
  }
};

TEST_F(LineEditor, EachCellTakesOnlyWhatFitsIt) {
  const std::string bars = "[Alt+D]5\n1\n", toTotal = bars + "13\n1000\n\n\n0\n\n";
  const struct {
    std::string keys;
    int focus;
    const char* box = "";
  } refused[] = {{"3\n", kKind, "Error !: 集計区分は、以下の値"},
                 {"5\n-1\n", kWidth},
                 {"5\n1000000\n", kWidth},
                 {"5\n\n\n\n1000\n", kPlaces},
                 {"5\n\n\n\n-100\n", kPlaces},
                 {"5\n999999\n999999\n999999\n1\n", kPlaces},  // the volume would not fit
                 {"5\n\n\n\n\n9\n", kConcrete},
                 {"5\n\n\n\n\n\n1e308\n", kVolume},
                 {"5\n\n\n\n\n\n\n\n\n\n13\n", kFormwork},
                 {"[Alt+D]5\n3\n", kBarKind},  // a column has no stirrups
                 {bars + "14\n", kDiameter},
                 {bars + "13+\n", kDiameter, "Error !: 高強度せん断補強筋は"},
                 {"[Alt+D]5\n2\n13+\n", kDiameter},
                 {bars + "\n\n9999d\n", kAnchorage},
                 {toTotal + "32768\n", kBars},
                 {toTotal + "4\n0\n", kBarPlaces},
                 {toTotal + "32767\n32767\n", kBarPlaces},
                 {toTotal + "4\n1\n\n1000\n", plan::cell::kWelds},
                 {"[Alt+D]5\n[Tab][Tab][Tab][Tab][Tab][Tab][Tab][Tab][Tab]5\n", kDiameter, "Error !: 鉄筋の径を入力後"}};
  for (const auto& [keys, focus, box] : refused) {
    Cad_Fks& dialog = OpenFirst(kColumns);
    bench.Beeps();
    Type("[F1]" + keys);
    EXPECT_EQ(dialog.Focused(), focus) << keys;
    EXPECT_EQ(bench.Beeps(), 1) << keys;
    const std::string told = bench.Boxes();
    EXPECT_TRUE(told.starts_with(box) && told.empty() == !*box) << keys << told;
    GiveUp();
  }
}

TEST_F(LineEditor, LinesAreAsTheyWereConfirmed) {
  const std::string thickColumn = "[Alt+A]150\n50\n\n\n[F1]", thickBeam = "[Alt+A]100\n100\n50\n\n[F1]",
                    block = "[F1]5\n300\n300\n1000\n2\n", bars = thickColumn + "[Alt+D]5\n1\n\n\n\n\n\n\n4\n2\n";
  const struct {
    const char* kind;
    std::string keys;
    Texts rows;
  } cases[] = {{kColumns, "[F1]5\n375\n100\n1000\n-1\n2\n[F10]5\n\n\n\n\n\n1.5\n[F10]", {"1 5 375 100 1000 -1 B -0.03", "2 5 B 1.50"}},
               {kColumns, "[F1]5\n10\n100\n1000\n1\n\n\n600\n3000\n2\n5\n\n", {"1 5 600 3000 2 P 3.60"}},  // no concrete: its sizes go
               // Changed in the middle of a line: its quantities follow unless they were typed
               {kColumns, block + "[F10]↑5\n\n\n2000[F10]", {"1 5 300 300 2000 2 A 0.36"}},
               {kColumns, block + "\n0.2\n[F10]↑5\n\n\n2000\n[F10]", {"1 5 300 300 2000 2 A 0.20"}},
               {kColumns, block + "\n\n1200\n1000\n1\n[F10]↑5\n\n\n\n\n\n\n1500\n[F10]", {"1 5 300 300 1000 2 A 0.18 1500 1000 1 K 1.50"}},
               {kColumns, "[F1]6\nsee detail[F10]", {"1 6 ※ see detail"}},
               {kColumns, "[F1]5\n100↓5\n200[Tab][F10]", {"2 5"}},                       // typed, but not confirmed
               {kColumns, "[F1]6\nsee detail\n↑5\n[Shift+Tab]-G9\n[F10]", {"1 5 -G9"}},  // a comment leaves no figures behind
               {kColumns, "[F1]6\na\n6\nb\n6\nc\n↑↑[F2]↓↓[F3]↑↑↑0\n", {"3 6 ※ b"}},
               {kColumns, thickColumn + "5\n[Alt+1][F10]", {"1 5 150 650 3500 1 A 0.34 150 3500 2 K 1.05"}},
               {kBeams,
                thickBeam + "5\n[Alt+2][F10]5\n[Alt+3][F10]",
                {"1 5 100 450 5400 1 A 0.24 100 5400 2 K 1.08", "2 5 50 800 5400 1 A 0.22 50 5400 1 K 0.27"}},
               {kWalls,
                "[Alt+A]60\n1200\n800\n100\n\n[F1]5\n[Alt+1][F10]5\n[Alt+2][F10]5\n[Alt+3][F10]",
                {"1 5 1200 800 60 1 A 0.06", "2 5 5400 2700 100 1 A 1.46", "3 5"}},
               // What is proposed for a kind of bars
               {kColumns,
                thickColumn + "[Alt+D]5\n1\n[F10]5\n2\n[F10]",
                {"1 5 補主筋 D16 3500 560 4.060 3 1 12.18", "2 5 補帯筋 D10 1500 1.500 28 1 42.00"}},
               {kColumns, bars + "[F10]↑5\n\n\n\n\n\n1000\n[F10]", {"1 5 補主筋 D16 3500 1000 4.500 4 2 36.00"}},
               {kColumns, bars + "[F10]↑5\n\n\n\n\n\n\n\n9\n[F10]", {"1 5 補主筋 D16 3500 560 4.060 9 2 73.08"}},
               {kBeams,
                thickBeam + "[Alt+D]5\n1\n[F10]5\n3\n[F10]",
                {"1 5 補主筋 D16 5400 480 480 6.360 4 1 25.44", "2 5 補肋筋 D10 2200 2.200 28 1 61.60"}},
               {kColumns, "[F1][Alt+D]5\n1\n13\n1000\n40ｄ\n\n0\n\n4\n1\n[F10]", {"1 5 補主筋 D13 1000 520 1.520 4 1 6.08"}},
               {kSlabs, "[F1][Alt+D]5\n4\n[F10]", {"1 5 補強筋 D10 1"}},
               {kWalls,
                "[Alt+A]60\n2600\n800\n\n[F1][Alt+D]5\n6\n[F10]5\n7\n[F10]↑5\n0\n",
                {"1 5 補壁縦 D10 920 300 300 1.520 14 1 21.28", "2 5 　　　"}}};
  for (const auto& [kind, keys, rows] : cases) {
    Cad_Fks& dialog = OpenFirst(kind);
    Type(keys);
    EXPECT_EQ(RowsOf(dialog), rows) << keys;
    EXPECT_EQ(bench.Boxes(), "") << keys;
    GiveUp();
  }
}

TEST_F(LineEditor, AnInputMethodCanHandOverDiametersInOnePiece) {
  Cad_Fks& dialog = OpenFirst(kColumns);
  Type("[F1][Alt+D]5\n1\n13\n1000\n");
  dialog.SetText(plan::cell::kAnchorage, "４０ｄ");
  Type("\n");
  EXPECT_EQ(Squeezed(dialog.Text(plan::cell::kAnchorage)), "520");
}

TEST_F(LineEditor, OnlyProposedBarsAreWelded) {
  Spec([](EstimationSpec& spec) { spec.buildoutBar[0] = 1; });  // as thick as the column's own
  Cad_Fks& dialog = OpenFirst(kColumns);
  Type("[Alt+A]100\n\n\n\n[F1][Alt+D]5\n1\n\n\n\n\n\n\n4\n2\n\n\n↑5\n\n\n\n\n\n\n\n\n3\n\n\n");
  EXPECT_EQ(RowsOf(dialog), Texts{"1 5 補主筋 D22 3500 3.500 4 3 42.00 12.0"});
  GiveUp();
  OpenFirst(kBeams);
  Type("[F1][Alt+D]5\n4\n");
  EXPECT_TRUE(bench.Boxes().starts_with("注　意 !: ふかし厚さ、又は梁の鉄筋データ"));
}

TEST_F(LineEditor, ANameThatIsPickedIsEntered) {
  Cad_Fks& dialog = OpenFirst(kColumns);
  Type("[F1]5\n1000\n1000\n1000\n1\n");
  Cad_nm names(dialog);
  names.ShowChoices(kConcrete, 1, {});
  names.Show(0);
  bench.Pick(names.Handle(), 200, 4);
  EXPECT_EQ(bench.Boxes(), "注　意 !: 先にコンクリート強度の名称を登録して下さい。\n");
  EXPECT_EQ(dialog.Focused(), kVolume);
  Type("[F10]");
  EXPECT_EQ(RowsOf(dialog), Texts{"1 5 1000 1000 1000 1 E 1.00"});
}

TEST_F(LineEditor, HasThirtyLinesByHand) {
  Cad_Fks& dialog = OpenFirst(kColumns);
  Type("↑[PageUp][F1]");
  EXPECT_EQ(bench.Beeps(), 2);
  for (int line = 1; line <= 30; ++line) Type(Format("4\nc%d\n", line));
  Type("2\n");
  EXPECT_TRUE(bench.Boxes().starts_with("Error: 入力件数のオーバーフロー！"));
  bench.Say(false), bench.Say(true);
  Type("[PageUp][PageUp][PageUp][F2][F2][PageDown][PageDown][PageDown][PageDown][PageDown]");
  bench.Say(true);
  Type("6\nlast\n");  // the sixtieth ends the editing
  EXPECT_FALSE(dialog.IsEditing());
  EXPECT_TRUE(dialog.Ticked(fks::kFixed));
  EXPECT_EQ(RowsOf(dialog).back(), "60 6 ※ last");
  Type("[F10]");
  const Texts lines = LinesOf(Now().columns[0]);
  ASSERT_EQ(lines.size(), 30u);
  EXPECT_EQ(lines[28] + lines[29], "c29last");
}

TEST_F(LineEditor, WhatWasTypedStaysHoweverTheLineIsLeft) {
  const std::string line = "[F1]2\n150\n200\n6000\n";
  for (const char* const leave : {"1[F1]", "1↓", "1[PageDown][PageUp]", "1[Alt+D][Alt+C]", "1[F2]↓", "[F1]"}) {  // last: in one place
    Cad_Fks& dialog = OpenFirst(kColumns);
    bench.Say(false);  // its lines are not fixed
    Type(line + leave);
    const Texts rows = RowsOf(dialog);
    ASSERT_FALSE(rows.empty()) << leave;
    EXPECT_EQ(rows.back().substr(2), "5 150 200 6000 1 A 0.18") << leave << ": a line by hand, which a take-off leaves alone";
    GiveUp();
  }
  OpenFirst(kColumns);
  bench.Say(false);
  Type(line + "\n[Esc]");
  EXPECT_TRUE(bench.Boxes().ends_with("登録せずに終了しますか？\n"));
  bench.Say(false);
  Type("[F1][F10]");
  EXPECT_EQ(LinesOf(Now().columns[0]), Texts{"150*200*6000=0.18"});
}

TEST(BarSummary, TellsTheZonesOfABeam) {
  takeoff::BeamBuildout beam;
  beam.thickness = {100, 0, 0, 0};
  beam.sizes = {BeamArrangement::OuterCentreInner, {400, 400, 400}, {700, 700, 700}};
  beam.length = 6000, beam.piece = 2000, beam.strength = 24, beam.mainBar = 22;
  beam.end[1].goesOn = true;
  beam.stirrups = {{{10, 100}, {10, 200}, {13, 150}}};
  const plan::BarSummary summary = plan::SummaryOf(beam, StandardSpec());
  EXPECT_EQ(summary.length + summary.zones[0] + summary.zones[2], "L=2000(/6000) mm外端内端");
  EXPECT_EQ(summary.mainBars, "主筋: D16  定着: 480  継手: 無し");
  EXPECT_EQ(summary.stirrups[0], (std::array<std::string, 4>{"D10 @100", "1500 mm", "15 本", "L2=300 mm"}));
  EXPECT_EQ(summary.stirrups[2], (std::array<std::string, 4>{"D13 @150", "1680 mm", "10 本", "L2=390 mm"}));

  beam.stirrups[2] = {10, 150};  // all of one length: a piece from the start is proposed its end zone and 500 mm of the centre
  EXPECT_EQ(plan::SupplementaryBarDefaults(beam, takeoff::kAddedStirrup, StandardSpec()).bar.bars, 15 + 4);
  beam.stirrups[1].pitch = 0;
  EXPECT_EQ(plan::SupplementaryBarDefaults(beam, takeoff::kAddedStirrup, StandardSpec()).state, plan::BarProposal::kUnsoundSection);
}

TEST_F(LineEditor, AnyKeysLeaveLinesThatFitTheirIndex) {
  const char* const keys[] = {"\n",      "\n",      "\n",      "\n",      "\n",      "\n",      "0",        "1",
                              "2",       "5",       "6",       "13",      "70",      "100",     "999999",   "-",
                              "d",       "+",       ".",       "↑",       "↓",       "→",       "[Tab]",    "[Shift+Tab]",
                              "[Space]", "[F1]",    "[F2]",    "[F3]",    "[F10]",   "[F12]",   "[PageUp]", "[PageDown]",
                              "[Alt+A]", "[Alt+A]", "[Alt+S]", "[Alt+E]", "[Alt+C]", "[Alt+D]", "[Alt+1]",  "[Alt+4]"};
  std::mt19937 random(7);
  Start(kColumns);
  for (int answer = 0; answer < 5000; ++answer) bench.Say(random() % 2 == 0);
  for (int round = 0; round < 400; ++round) {
    editor->State().currentKind =
        std::array{plan::MemberKind::Column, plan::MemberKind::Beam, plan::MemberKind::Slab, plan::MemberKind::Wall}[round % 4];
    const bool batch = round % 4 < 2 && round % 3 == 0;
    const platform::Window dialog = Open(batch ? std::vector<plan::Hit>{{1}, {2, 2000}, {3}} : std::vector<plan::Hit>{{1}}).Handle();
    const auto isOpen = [&] { return platform::Send(dialog, {UM_BUILDOUT_PANEL, 0}) != 0; };
    for (int key = 0; key < 150 && isOpen(); ++key) { TypeKeys(bench, keys[random() % std::size(keys)]); }
    for (int tries = 0; tries < 50 && isOpen(); ++tries) bench.CloseBox(dialog), bench.Pass(0);
  }
  std::set<int> numbers;
  const auto check = [&](const auto& members) {
    for (const auto& member : members.Used()) {
      EXPECT_FALSE(takeoff::CheckIndex(member.buildout, 60, editor->Lines()));
      EXPECT_EQ(std::ssize(LinesOf(member)), std::ranges::count(member.buildout.inUse, '1'));
      for (const auto& block : {std::span(member.buildout.computedLine), std::span(member.buildout.enteredLine)}) {
        for (const int number : block) EXPECT_TRUE(number == 0 || numbers.insert(number).second);
      }
    }
  };
  check(Now().columns), check(Now().beams), check(Now().slabs), check(Now().walls);
  EXPECT_GT(numbers.size(), 5u);
}

}  // namespace
