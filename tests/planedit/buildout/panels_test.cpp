// The panels of the members, batches, the copy, and what happens when the lines cannot be stored
#include <sys/resource.h>

#include <csignal>

#include "planedit/dialogs/buildout_editor/beam_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/column_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/slab_takeoff_panel.h"
#include "planedit/dialogs/buildout_editor/wall_takeoff_panel.h"
#include "tests/planedit/buildout/estimator.h"

using namespace std::string_literals;

namespace {

constexpr const char *kSideOfColumn = "[Alt+A]\n\n100\n50\n\n", *kComment = "[F1][PageDown]6\nmine\n[F1]";

class Panels : public testing::Test, public Estimator {
 protected:
  Panels() : Estimator(true) {}
  template <class Panel>
  std::string Shown(const char* kind, std::initializer_list<int> ids) {
    Type(kind);
    Cad_Fks& dialog = Open({{1}});
    std::string texts;
    {
      Panel panel(dialog);
      panel.Create();
      for (const int id : ids) texts += panel.Text(id) + '/';
    }
    dialog.Close();
    return texts;
  }
  void WithComment(const std::string& before, const std::string& after) {
    bench.Say(false);
    Type(before + kComment + after);
    bench.Boxes();
  }
};

TEST_F(Panels, ShowTheirMember) {
  Start(kColumns);
  Type(std::string("\n") + kSideOfColumn + "[F10]");
  EXPECT_EQ(Shown<Cad_Fc>(kColumns, {131, 134, 203, 172, 702}), "C1/3500/ 100/  = 1400/下部引通/");
  EXPECT_EQ(Shown<Cad_Fg>(kBeams, {104, 103, 205, 401}), "G1/400×800/ 5400/図面上側/");
  EXPECT_EQ(Shown<Cad_Fs>(kSlabs, {120, 131}), "S1 (板厚：150  X=5600  Y=5600)/ｘ辺/");
  EXPECT_EQ(Shown<Cad_Fw>(kWalls, {102, 103, 601, 602}), "シングル/W=5400  H=2700/定着 = 300 mm/継手 = 500 mm/");
}

TEST_F(Panels, EscapePutsEverythingBack) {
  Start(kColumns);
  WithComment(std::string("\n") + kSideOfColumn, "[F10]");
  End();
  const std::string before = Files();
  Start(kColumns);
  Type("\n[Alt+A]70\n\n\n\n\n[Esc]");
  bench.Say(true);
  Type("\n[Alt+A]\n\n0\n0\n\n[Esc]");  // cleared
  SwitchMode(kBeams);
  Type("3000→\n[Alt+A]\n200\n\n\n\n↓\n[Esc]");
  editor->State().modified = true;
  editor->SaveStorey();
  End();
  EXPECT_TRUE(Files() == before);

  Start(kBeams);
  Type("3000→\n[Alt+A]\n200\n\n\n\n↓[Esc][F10]");  // the stirrups were not confirmed
  EXPECT_EQ(WordsOf(Now().beams[0], {22, 26}), "0 0");
}

TEST_F(Panels, OtherProgramsWaitUntilTheDialogIsClosed) {
  Start(kColumns);
  editor->State().modified = true;
  Type(std::string("\n") + kSideOfColumn);
  for (const ui::Message message : {ui::Message{UM_SECTION_REGISTERED}, {UM_STATE_CHANGE, 0}}) platform::Send(editor->Handle(), message);
  Type("[Alt+A][Alt+S][Esc]");
  EXPECT_FALSE(editor->State().modified);  // it was saved and read again afterwards
  EXPECT_EQ(WordsOf(Now().columns[0], {25}), "0");
}

TEST_F(Panels, WithoutSizesTheLinesAreCleared) {
  Start(kColumns);
  Type(std::string("\n") + kSideOfColumn + "[F10]");
  WithComment("\n", "");  // not stored yet
  bench.Say(true);
  Type("[Alt+A]\n\n0\n0\n\n[F10]");
  EXPECT_EQ(LinesOf(Now().columns[0]), Texts{"mine"});

  Type(std::string("[Shift+Enter]→↑[Shift+Enter]") + "70\n\n\n\n\n");
  for (const plan::Column& column : Now().columns.Used()) EXPECT_EQ(WordsOf(column, {23, 30}), "70 3");
  EXPECT_EQ(LinesOf(Now().columns[0]).back(), "mine");
  EXPECT_EQ(LinesOf(Now().columns[3]).size(), 2u);
  bench.Say(true);
  Type("[Shift+Enter]←↓[Shift+Enter]0\n\n\n\n\n");
  EXPECT_EQ(WordsOf(Now().columns[0], {23, 30}) + ", " + WordsOf(Now().columns[3], {23, 30}), "0 3, 0 0");
  EXPECT_EQ(LinesOf(Now().columns[0]), Texts{"mine"});
  EXPECT_EQ(LinesOf(Now().columns[3]), Texts{});
}

TEST_F(Panels, BeamsAlongALineRunIntoEachOther) {
  Place(kColumnFile, 2, ColumnAt(2400, 0));
  Place(kBeamFile, 2, GirderBetween(1200, 0, 2400, 0));
  Edit<KeyPlan>("kpl.dat", [](KeyPlan& building) { building.x.spans = 2, building.x.line[2] = 2400; });
  Start(kBeams);
  Type("[F1]2300→\n→2300→\n100\n\n\n\n\n");  // from 2000 mm into the first to 2000 mm into the second
  EXPECT_EQ(WordsOf(Now().beams[0], {25, 31, 38}), "1 3400 0");
  EXPECT_EQ(WordsOf(Now().beams[4], {25, 31, 38}), "18 2000 1");
  EXPECT_EQ(LinesOf(Now().beams[4]), (Texts{"100*800*2000=0.16 100*2000 1=0.2 1: 2 D16 (2100+300+480+280)", " 3: 10 D10 (1600+0+0+0)"}));
}

TEST_F(Panels, ConfirmedSizesAreTakenOffAtTheEnd) {
  Start(kColumns);
  Type("\n[Alt+A]100\n\n\n\n[F10]");
  EXPECT_EQ(WordsOf(Now().columns[0], {23, 30}), "100 3");
  EXPECT_EQ(LinesOf(Now().columns[0]).size(), 2u);
  Type("\n[Alt+A]150\n[Alt+E][F10]");  // given up
  EXPECT_EQ(WordsOf(Now().columns[0], {23}), "100");
  Type("\n[Alt+A]120[F10]");  // without Enter
  EXPECT_EQ(WordsOf(Now().columns[0], {23}), "120");
  bench.Say(false);
  Type("→\n[Alt+A]100\n[F1]5\n[Alt+1][F10][F1][F10]");  // taken off by hand
  EXPECT_EQ(WordsOf(Now().columns[2], {23}), "0");
  EXPECT_EQ(LinesOf(Now().columns[2]), Texts{"100*600*3500=0.21 100*3500 2=0.7"});
  bench.Boxes();

  SwitchMode(kBeams);
  Type("←3000→\n[Alt+A]\n200\n[F10]↓\n");  // the stirrups are still to be chosen
  EXPECT_EQ(WordsOf(Now().beams[0], {22, 26}), "200 1");
  SwitchMode(kSlabs);
  Type("3000↑\n[Alt+A]\n\n6000\n5600\n5600\n[F10]");
  EXPECT_EQ(bench.Boxes(), "Error !: 開口部がスラブからはみ出します！\nError !: 開口部の面積が大きすぎます！\n");
  Type("[Alt+A]\n\n1000\n600\n[F10]");
  EXPECT_EQ(WordsOf(Now().slabs[0], {14, 15, 16, 19}), "1 1000 600 1");
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Panels, APieceOfABeamStaysAPiece) {
  Start(kBeams);
  Type("[F1]\n2000→\n[Alt+A]100\n\n\n\n\n[F10]");
  EXPECT_EQ(WordsOf(Now().beams[0], {21, 31, 38}), "100 1700 1");
  Type("[F1][F1]\n[Alt+A]150\n[F10]");  // the beam as a whole
  EXPECT_EQ(WordsOf(Now().beams[0], {21, 31, 38}), "150 1700 1");
  EXPECT_TRUE(LinesOf(Now().beams[0])[0].starts_with("150*800*1700=0.2 "));
}

TEST_F(Panels, AnArcThatIsSetAgainKeepsItsBuildout) {
  Start(kColumns);
  Type("[F5][F1]↑\n→\n1\n[Alt+A]\n\n100\n\n\n1500\n");  // thickened in the member set
  ASSERT_EQ(WordsOf(Now().beams[4], {23}), "100");
  SwitchMode("←3000→1500↑");
  WithComment("\n[Alt+A]\n\n\n\n\n", "[F10]");
  const Texts lines = LinesOf(Now().beams[4]);
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_TRUE(lines[0].starts_with("100*800*6955=0.56")) << lines[0];
  SwitchMode("");
  Type("\n\n\n\n");
  ASSERT_EQ(Now().beams.used, 5);
  EXPECT_EQ(WordsOf(Now().beams[4], {23}), "100");
  EXPECT_EQ(LinesOf(Now().beams[4]), lines);
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Panels, SpecialNotesCountWhenTheyAreConfirmed) {
  Start(kBeams);
  Type("3000→\n[Alt+A]100\n\n\n\n\n[F12]3\n14\n");
  EXPECT_EQ(bench.Boxes(), "Error !: 入力エラー！\n");
  Type("19\n13\n100\n[F10]");
  EXPECT_TRUE(bench.Boxes().starts_with("Error !: 幅止め筋のピッチは"));
  Type("[Esc][F10]");
  EXPECT_EQ(WordsOf(Now().beams[0], {33, 34}), "0 0");

  Type("\n[F12]3\n19\n13\n100\n2\n10\n1\n10\n1000\n\n[F10]");
  EXPECT_EQ(WordsOf(Now().beams[0], {21, 33, 34, 35, 36, 37}), "100 319 130100 210 101000 1");
  EXPECT_EQ(LinesOf(Now().beams[0]), (Texts{"100*800*5400=0.43 100*5400 1=0.54 1: 3 D19 (5400+670+670+0)", " 3: 55 D13 (1780+0+0+0)",
                                            " 4: 2 D10 (5400+30+30+0)", " 5: 7 D10 (500+0+0+0)"}));
  Type("↑\n[F12]\n\n\n\n[Space]\n→[F10][F10]");  // only the bar of a joint, without a pitch of ties
  EXPECT_EQ(WordsOf(Now().beams[2], {26}), "2");
  EXPECT_EQ(LinesOf(Now().beams[2]), (Texts{" 1: 1 D13 (5400+390+390+460)", " 3: 28 D10 (600+0+0+0)"}));
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(Panels, SlabsTakeOpeningsAndVoidsThatFit) {
  const struct {
    const char *keys, *words, *box = "";
  } cases[] = {{"\n\n1000\n600\n2\n\n", "1 1000 600 0 0 2 257 0"},
               {"\n\n6000\n6000\n\n\n", "1 1000 600 0 0 2 257 0", "開口部がスラブからはみ出します！"},
               {"\n→→\n0.29\n2000\n\n\n", "3 29 2000 0 0 2 257 0"},  // past the round one, whose sides have another formwork
               {"\n←\n300\n\n\n", "2 300 300 0 0 2 513 0"},
               {"\n→\n0.29\n2000\n\n\n", "3 29 2000 0 0 2 513 0"},
               {"\n\n100\n", "3 29 2000 0 0 2 513 0", "面積（0～99.99㎡）を入力して下さい！"},
               {"→\n\n0.01\n400\n0\n[Esc]", "3 29 2000 0 0 2 513 0", "ボイドのピッチを入力して下さい！"},
               {"→\n←\n150\n[Esc]", "3 29 2000 0 0 2 513 0", "直径の値が板厚より大きすぎます！"},
               {"→\n←\n100\n500\n250\n→\n\n\n", "5 100 100 500 250 10011 0 5600"},
               {"\n←\n100\n150\n\n\n\n\n\n\n", "5 100 100 500 250 10011 0 5600", "ボイドの径が大きすぎます！"},
               {"\n\n40\n50\n\n\n\n\n\n", "5 40 40 50 250 10099 0 5600", "ボイドの本数が最大値(99本)を超えます！"}};
  Start(kSlabs);
  Type("3000→3000↑");
  Now().slabs[0].topFormwork = 0;
  for (const auto& [keys, words, box] : cases) {
    Type(std::string("\n[Alt+A]") + keys);
    if (!std::string_view(keys).ends_with("[Esc]")) Type("[F10]");
    EXPECT_EQ(WordsOf(Now().slabs[0], {14, 15, 16, 17, 18, 19, 20, 22}), words) << keys;
    EXPECT_FALSE(LinesOf(Now().slabs[0]).empty());
    const std::string told = bench.Boxes();
    EXPECT_TRUE(*box ? told.starts_with(std::string("Error !: ") + box) : told.empty()) << keys << told;
  }

  SlabPlacementRecord slab{};
  slab.topFormwork = 1;
  takeoff::SlabOpenings{.voids = true, .bottomFormwork = 2}.StoreIn(slab);
  EXPECT_EQ(slab.openingFormwork, 2);
}

TEST_F(Panels, APartOfAWallNeedsBothSizes) {
  Start(kWalls);
  Type("[F1]\n→\n[Alt+A]60\n50001\n1200\n[Alt+S]");  // picked along its line
  EXPECT_EQ(bench.Beeps(), 2);
  Type("800\n\n\n[F10]");
  EXPECT_EQ(WordsOf(Now().walls[0], {77, 78, 79, 80}), "60 0 1200 800");
}

TEST_F(Panels, FixedLinesFollowTheirSlabIntoAnotherSectionUnlessTheyWereEdited) {
  SlabSectionRecord slab = Get<SlabSectionRecord>("r-s.dat", 1);
  for (auto& row : slab.barCode[0]) row[0] = 1300;
  Register(kSectionFiles[6], slab, 2);
  Start(kSlabs);
  Type("3000→3000↑\n[Alt+A]\n\n1000\n600\n1\n\n");
  bench.Say(true);  // データ固定
  Type(std::string(kComment) + "[F10]");
  bench.Boxes();
  const auto withSection = [&](int section) {
    Now().slabs[0].section = section;
    editor->Tell([](plan::Controller& controller) { controller.EndSetting(); });
    return LinesOf(Now().slabs[0]);
  };
  const Texts lines = LinesOf(Now().slabs[0]);
  ASSERT_EQ(lines[2], " 1: 3 D10 (1000+0+0+0)x-1");
  Texts others = withSection(2);
  EXPECT_EQ(others[2], " 1: 3 D13 (1000+0+0+0)x-1");
  EXPECT_EQ(others.back(), "mine");
  EXPECT_EQ(withSection(1), lines);

  BuildoutLineRecord line = *editor->Lines().ReadLine(Now().slabs[0].buildout.computedLine[2]);
  line.bars = 4;
  editor->Lines().WriteLines(Now().slabs[0].buildout.computedLine[2], std::span(&line, 1));
  others[2] = " 1: 4 D10 (1000+0+0+0)x-1";
  EXPECT_EQ(withSection(2), others) << "that one was edited";
}

TEST_F(Panels, TheLastBuildoutIsCopiedOntoAnother) {
  Start(kColumns);
  Type("3000→\n");
  EXPECT_EQ(bench.Boxes(), "Error !: 旗の位置に、柱はありません！\n");
  bench.Beeps();
  Type("←c");  // there is none yet
  WithComment(std::string("\n") + kSideOfColumn, "[F10]");
  Type("c");
  EXPECT_EQ(bench.Beeps(), 2);
  Now().columns[1].studColumn = 1;
  Type("↑c→");
  bench.ChooseLine(7);
  Type("[Shift+F10]");
  const Texts first = LinesOf(Now().columns[1]), other = LinesOf(Now().columns[3]);  // worked out for the column there
  EXPECT_EQ(std::pair(first.front().substr(0, 17), other.front().substr(0, 17)), std::pair("100*650*2700=0.18"s, "100*650*3500=0.23"s));
  EXPECT_EQ(std::pair(first.back(), other.back()), std::pair("mine"s, "mine"s));
  editor->SaveStorey();
  EXPECT_EQ(WordsOf(Now().columns[1], {25, 32}), "100 402");
  Type("↓c");  // members have other numbers after a save
  EXPECT_EQ(LinesOf(Now().columns[2]), Texts{});
}

TEST_F(Panels, AWallThatIsCopiedHasItsOwnLinesAtOnce) {
  Start(kWalls);
  WithComment("3000→\n[Alt+A]60\n\n\n[Alt+S]", "[F10]");
  editor->State().marker = {0, 0};
  Type("[Esc][F2][F9]\n6000→\ns3000↑c[Esc]");
  ASSERT_EQ(Now().walls.used, 2);
  const Texts first = LinesOf(Now().walls[0]), copy = LinesOf(Now().walls[1]);  // the copy has no columns, and a slab above it
  EXPECT_EQ(std::pair(first[0], first.back()), std::pair("5400*2700*60=0.87 6: 28 D10 (2700+300+300+0)"s, "mine"s));
  EXPECT_EQ(std::pair(copy[0], copy.back()), std::pair("6000*3350*60=1.21 60*3350 2=0.4 6: 31 D10 (3350+300+300+0)"s, "mine"s));
}

TEST_F(Panels, LinesThatCannotBeStoredAreNotLost) {
  Start(kColumns);
  Type(std::string("\n") + kSideOfColumn + "[F10]");
  const Texts old = LinesOf(Now().columns[0]);
  const auto expectRefused = [&](const std::string& told) {
    Type("[F10]");
    EXPECT_TRUE(bench.Boxes() == told + "\n") << told;
    EXPECT_EQ(LinesOf(Now().columns[0]), old);
  };
  WithComment("\n[Alt+A]\n\n200\n\n\n", "");
  Now().columns[0].buildout.enteredLine[3] = 77;
  expectRefused("Error !: ふかしインデックスの値が異常です！(10)");
  Now().columns[0].buildout.enteredLine[3] = 0;

  rlimit room{};
  getrlimit(RLIMIT_FSIZE, &room);
  const rlimit full{old.size() * sizeof(BuildoutLineRecord) + 50, room.rlim_max};
  std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  TypeKeys(bench, "[F10]");
  setrlimit(RLIMIT_FSIZE, &room);
  EXPECT_TRUE(bench.Boxes().ends_with("f-trn.tmp\n"));
  EXPECT_EQ(LinesOf(Now().columns[0]), old);

  editor->Lines().WriteLines(editor->Lines().LineCount() + 1, std::vector<BuildoutLineRecord>(89999 - old.size()));
  Type("[F10]");  // the last line of the file
  EXPECT_EQ(Now().columns[0].buildout.enteredLine[0], 90000);
  Type("→c");
  EXPECT_EQ(bench.Boxes(), "Error !: F-TRN.DAT ファイルのオーバーフロー(2)\n");
  Type("[Shift+Enter]←↑[Shift+Enter]70\n\n0\n0\n\n");  // the first of a batch finds room, the second none
  EXPECT_EQ(bench.Boxes(), "Error !: F-TRN.DAT ファイルのオーバーフロー！(8)\n");
  std::string thickness;
  for (const plan::Column& column : Now().columns.Used()) thickness += WordsOf(column, {23, 25}) + ", ";
  EXPECT_EQ(thickness, "70 0, 0 0, 0 0, 0 0, ");
}

}  // namespace
