// From the keys to the paper: the editor, the take-off and the printed lists agree
#include <sys/wait.h>

#include <csignal>

#include "gridedit/reblock.h"
#include "planedit/placement/storey_copy.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/plan/storey.h"
#include "tests/planedit/buildout/estimator.h"
#include "tests/tallyprint/reports/printed.h"

namespace {

constexpr const char* kHandLine = "[F1]5\n300\n300\n1000\n2\n1\n\n1200\n1000\n2\n1\n\n↑[Alt+D]5\n1\n13\n1000\n40d\n\n0\n\n4\n2\n\n\n[F1]";

std::string Printed(const Estimator& building, int report) {
  KeptPages kept;
  RunReport({}, building.Opened(), report, {}, kept);
  std::string text;
  for (const report::Page& page : kept.pages) {
    for (int row = 0; row < 58; ++row) text += Squeezed(page.Cells(row, 0, 220)) + " \n";
  }
  return text;
}

std::vector<std::string> StoredLines(const Estimator& building) {  // byte for byte, without the blank ones
  const std::string file = building.Text("F-TRN.DAT"), blank(sizeof(BuildoutLineRecord), '\0');
  std::vector<std::string> lines;
  for (std::size_t at = 0; at < file.size(); at += blank.size()) {
    if (file.compare(at, blank.size(), blank) != 0) lines.push_back(file.substr(at, blank.size()));
  }
  return lines;
}

void ExpectInOrder(const std::string& text, const Texts& figures) {
  std::size_t at = 0;
  for (const std::string& figure : figures) {
    at = text.find(figure + ' ', at);
    ASSERT_NE(at, text.npos) << figure << " in\n" << text;
  }
}

Texts QuantitiesOf(const BuildoutLineRecord& line) {  // as the list prints them
  Texts figures;
  const auto add = [&](const char* format, std::initializer_list<double> values) {
    for (const double value : values) {
      if (value != 0) figures.push_back(Format(format, value));
    }
  };
  add("%.3f", {line.concreteWidth / 1000, line.concreteHeight / 1000, line.concreteLength / 1000});
  add("%.2f", {line.concreteVolume});
  add("%.3f", {line.formworkWidth / 1000, line.formworkLength / 1000});
  add("%.2f", {line.formworkArea});
  add("%.3f", {line.barLength / 1000, line.anchorage / 1000, line.extraLength / 1000, line.lap / 1000, line.lengthPerBar});
  add("%.2f", {line.totalLength});
  return figures;
}

struct Case {
  const char *what, *kind, *keys;
  int member;
  std::function<std::string(const plan::StoreyTables&)> words;
  const char* stored;
  int flags;  // of its first line
  Texts concrete, bars;
  Texts tally;  // concrete, formwork, bars from the thinnest
};

const auto kOfColumn = [](const plan::StoreyTables& now) { return WordsOf(now.columns[0], {23, 24, 25, 26, 27, 30, 31, 32}); };
const auto kOfBeam = [](const plan::StoreyTables& now) { return WordsOf(now.beams[0], {22, 23, 26, 28, 29, 30, 32}); };

// clang-format off
const Case kCases[] = {
    {"column", Estimator::kColumns, "\n[Alt+A]\n\n100\n50\n\n[F10]", 1, kOfColumn, "0 0 100 50 0 3 1 0", 0,
     {"1 2 100 650 3500 1 A 0.23 100 3500 2 K 0.70", "2 2 50 600 3500 1 A 0.11 50 3500 2 K 0.35", "3 2 -G1 100 400 800 -1 A -0.03"},
     {"1 2 補主筋 D16 3500 560 4.060 3 1 12.18", "2 2 補帯筋 D10 1400 1.400 28 1 39.20", "3 2 -G1 　　　"},
     {"0.31", "1.05", "39.20", "12.18"}},
    {"side of a girder", Estimator::kBeams, "3000→\n[Alt+A]\n\n100\n\n\n[F10]", 1, kOfBeam, "0 100 0 4 1281 500 9830550", 0,
     {"1 2 100 800 5400 1 A 0.43 100 5400 1 K 0.54", "2 2"},
     {"1 2 補主筋 D16 5400 480 480 6.360 2 1 12.72", "2 2 補肋筋 D10 1600 1.600 28 1 44.80"},
     {"0.43", "0.54", "44.80", "12.72"}},
    {"two bars at a joint", Estimator::kBeams, "3000→\n[Alt+A]\n200\n\n\n\n↓\n[F10]", 1, kOfBeam, "200 0 1 4 1281 500 0", 4,
     {"1 2 200 400 5400 1 A 0.43 200 5400 2 K 2.16", "2 2"},
     {"1 2 補主筋 D13 5400 390 390 460 6.640 2 1 13.28", "2 2 補肋筋 D10 800 0.800 56 1 44.80"},
     {"0.43", "2.16", "44.80", "13.28"}},
    {"one bar at a joint", Estimator::kBeams, "3000→\n[Alt+A]\n200\n\n\n\n↓↓\n[F10]", 1, kOfBeam, "200 0 2 4 1281 500 0", 8,
     {"1 2 200 400 5400 1 A 0.43 200 5400 2 K 2.16", "2 2"},
     {"1 2 補主筋 D13 5400 390 390 460 6.640 1 1 6.64", "2 2 補肋筋 D10 800 0.800 28 1 22.40"},
     {"0.43", "2.16", "22.40", "6.64"}},
    {"openings of a slab", Estimator::kSlabs, "3000→3000↑\n[Alt+A]\n\n1000\n600\n2\n\n[F10]", 1,
     [](const plan::StoreyTables& now) { return WordsOf(now.slabs[0], {14, 15, 16, 19, 20, 21, 23, 24}); }, "1 1000 600 2 257 6 700 1", 256,
     {"1 2 ｽﾗﾌ開口 1000 600 150 -2 A -0.18 1000 600 -2 K -1.20", "2 2 3200 150 2 K 0.96", "3 2", "4 2", "5 2", "6 2", "7 2"},
     {"1 2 ｽﾗﾌ開口 上端筋 D10 600 0.600 5 -2 -6.00", "2 2 下端筋 D10 600 0.600 5 -2 -6.00", "3 2 上端筋 D10 1000 1.000 3 -2 -6.00",
      "4 2 下端筋 D10 1000 1.000 3 -2 -6.00", "5 2 補強筋 D10 600 400 400 1.400 10 2 28.00", "6 2 補強筋 D10 1000 400 400 1.800 6 2 21.60",
      "7 2 補強筋 D13 500 500 1.000 4 2 8.00"},
     {"0.18", "0.24", "25.60", "8.00"}},
    {"wall", Estimator::kWalls, "3000→\n[Alt+A]\n60\n\n\n[F10]", 1,
     [](const plan::StoreyTables& now) { return WordsOf(now.walls[0], {77, 78, 84, 85, 86}); }, "0 60 7 1 801", 0,
     {"1 2 5400 2700 60 1 A 0.87", "2 2", "3 2 -SD1 900 2000 60 -1 A -0.10 60 4900 1 K 0.29", "4 2",
      "5 2 -AW1 1800 1200 60 -1 A -0.12 60 6000 1 K 0.36", "6 2"},
     {"1 2 補壁縦 D10 2700 300 300 3.300 28 1 92.40", "2 2 補壁横 D10 5400 300 300 500 6.500 15 1 97.50",
      "3 2 -SD1 補壁縦 D10 2000 2.000 5 -1 -10.00", "4 2 補壁横 D10 900 0.900 10 -1 -9.00",
      "5 2 -AW1 補壁縦 D10 1200 1.200 9 -1 -10.80", "6 2 補壁横 D10 1800 1.800 6 -1 -10.80"},
     {"0.65", "0.65", "149.30"}},
    {"hand line", Estimator::kColumns, nullptr, 3, [](const plan::StoreyTables& now) {
       const BuildoutIndexRecord& index = now.columns[2].buildout;
       return Format("%d %.60s ", int{index.enteredLine[0]}, index.inUse) + WordsOf(now.columns[2], {30, 31}); },
     "1 000000000000000000000000000000100000000000000000000000000000 3 1", 0,
     {"1 5 300 300 1000 2 A 0.18 1200 1000 2 K 2.40"}, {"1 5 補主筋 D13 1000 520 1.520 4 2 12.16"}, {"0.18", "2.40", "12.16"}},
    {"quantities without sizes", Estimator::kColumns, "\n[Tab][Tab][Tab][Tab][Space][F1]5\n\n\n\n\n\n1.5\n[F10]5\n\n\n\n\n\n0.25\n\n\n\n\n7\n"
     "5\n\n\n\n\n\n\n\n\n\n\n2\n[F1][F10]", 1, kOfColumn, "0 0 0 0 0 3 65537 0", 0,
     {"1 5 A 1.50", "2 5 A 0.25 K 7.00", "3 5 K 2.00"}, {"1 5 　　　", "2 5 　　　", "3 5 　　　"}, {"1.75", "9.00"}}};
// clang-format on

TEST(BuildoutsOnPaper, AreAsTheEditorShowsThem) {
  for (const Case& c : kCases) {
    SCOPED_TRACE(c.what);
    Estimator building(c.kind == Estimator::kWalls);
    building.Start(c.kind);
    if (!c.keys) building.bench.Say(false);
    building.Type(c.keys ? c.keys : std::string("→\n") + kHandLine + "[F10]");
    EXPECT_EQ(c.words(building.Now()), c.stored);
    Cad_Fks& dialog = building.Open({{c.member}});
    EXPECT_EQ(RowsOf(dialog), c.concrete);
    building.Type("[Alt+D]");
    EXPECT_EQ(RowsOf(dialog), c.bars);
    building.Type("[Esc]");
    building.End();
    EXPECT_EQ(building.bench.Boxes(), c.keys ? "" : "確認！: データ固定を設定しますか？\n");

    const std::vector<std::string> stored = StoredLines(building);
    EXPECT_EQ(building.Get<BuildoutLineRecord>("F-TRN.DAT").flags, c.flags);
    building.TakeOff();
    EXPECT_TRUE(StoredLines(building) == stored);
    building.Tally();
    Texts figures;
    for (int line = 1; line <= std::ssize(stored); ++line)
      std::ranges::copy(QuantitiesOf(building.Get<BuildoutLineRecord>("F-TRN.DAT", line)), std::back_inserter(figures));
    ExpectInOrder(Printed(building, kBuildoutDetail), figures);
    ExpectInOrder(Printed(building, kBuildoutMemberIntermediate), c.tally);
  }
}

TEST(BuildoutsOnPaper, BatchesGetTheLinesOfATakeoff) {
  Estimator building(true);
  building.Clear(kIsolatedFootingFile, 1);
  for (const int x : {0, 1200}) {
    IsolatedFootingPlacementRecord deep = PadAt(x, 0);
    deep.level = -400;
    building.Place(kIsolatedFootingFile, 1, deep);
    building.Place(kColumnFile, 1, ColumnAt(x, 0));
  }
  building.Start(Estimator::kBeams);
  const std::string all = "[Shift+Enter]→↑[Shift+Enter]";
  building.Type(all + "100\n\n\n80\n[Tab][Tab]↓↓[Tab][Tab][Space][Alt+S]");  // two categories on, and no formwork
  for (const plan::Beam& beam : building.Now().beams.Used()) EXPECT_EQ(WordsOf(beam, {21, 24, 28, 29}), "100 80 6 263425");
  building.SwitchMode(Estimator::kColumns);
  building.Type("←↓" + all + "100\n100\n\n\n\n←↓");
  ASSERT_TRUE(building.editor->Opened().ChangeStorey(0));
  building.Type(all + "\n\n100\n\n\n");
  EXPECT_EQ(WordsOf(building.Now().columns[1], {25, 27}), "100 1");  // anchored in its footing
  building.End();
  EXPECT_EQ(building.bench.Boxes(), "");

  const std::vector<std::string> stored = StoredLines(building);
  EXPECT_EQ(stored.size(), 4 * 2 + (3 + 2 + 5 + 3) + 2u);  // girders; columns, less what runs into them; foundation columns
  building.TakeOff();
  EXPECT_TRUE(StoredLines(building) == stored);
}

TEST(BuildoutsOnPaper, AHandLineStaysWithItsMember) {
  const Texts handLine{"300*300*1000=0.18 1200*1000 2=2.4 1: 4 D13 (1000+520+0+0)x2"};
  Estimator building;
  const auto expectAtX2Y1 = [&](const char* after) {
    for (const plan::Column& column : building.Now().columns.Used()) {
      const bool own = column.referenceX == 1200 && column.referenceY == 0;
      const Texts lines = building.LinesOf(column);
      EXPECT_EQ(!lines.empty() && lines.back() == handLine[0], own) << after;
    }
  };
  building.Start(Estimator::kColumns);
  building.bench.Say(false);
  building.Type(std::string("→\n") + kHandLine + "[F10]");
  building.Type("\n[Alt+A]100\n\n\n\n\n[F10]");
  EXPECT_EQ(building.LinesOf(building.Now().columns[2]).size(), 3u);
  expectAtX2Y1("its lines were worked out");
  building.editor->Engine().DeleteMember(plan::MemberKind::Column, 0);
  expectAtX2Y1("the column before it was deleted");
  building.End();

  KeyPlan keyPlan = building.Get<KeyPlan>("kpl.dat");
  ProjectRecord record = building.Get<ProjectRecord>("koj.dat");
  ASSERT_TRUE(ChangeStoreyCount({}, building.folder, {0, 3, 0, 1}, keyPlan, record));
  building.Edit<KeyPlan>("kpl.dat", [](KeyPlan& changed) { changed.height[1] = changed.height[0]; });
  ColumnSectionRecord larger = ColumnSection();
  larger.sizeX = 700;
  building.Register(kColumnSections, larger);
  building.Register(kGirderSections, GirderSection());
  building.TakeOff();
  building.Start(Estimator::kColumns);
  expectAtX2Y1("two more storeys and a take-off");
  plan::Project& project = building.editor->Opened();
  ASSERT_TRUE(project.RefitMembers() && project.Save());
  expectAtX2Y1("a change of sections");
  plan::Host host;
  ASSERT_TRUE(plan::StoreyCopy(project, plan::kColumns).Into(project, host, 2));
  expectAtX2Y1("a copy of the storey");
  building.Open({{2}});
  building.Type("[F1][PageDown][PageUp]↓↓[F3][F1][F10]");  // of the copy
  EXPECT_EQ(building.LinesOf(building.Now().columns[1]).size(), 2u);
  ASSERT_TRUE(project.ChangeStorey(1));
  expectAtX2Y1("the line of the copy was deleted");
}

TEST(BuildoutsOnPaper, KilledAtAnyMomentTheLinesAreThoseOfTheMembers) {
  Estimator building;
  for (int round = 0; round < 8; ++round) {
    int saved[2];
    ASSERT_EQ(pipe(saved), 0);
    const pid_t editor = fork();
    if (editor == 0) {
      building.Start(Estimator::kColumns);
      for (int turn = 0;; ++turn) {  // thin build-outs have one line, thick ones two
        building.Open({{1}, {2}, {3}, {4}});
        building.Type(Format("%d\n\n\n\n\n", 30 + turn * 37 % 90));
        if (!building.editor->SaveStorey() || (turn == 0 && write(saved[1], "", 1) != 1)) _exit(1);
      }
    }
    close(saved[1]);
    char once = 0;
    ASSERT_EQ(read(saved[0], &once, 1), 1);
    close(saved[0]);
    usleep(5000 + round * 2300);
    kill(editor, SIGKILL);
    waitpid(editor, nullptr, 0);

    building.Start(Estimator::kColumns);
    const int thickness = building.Now().columns[0].buildoutThickness[0];
    for (const plan::Column& column : building.Now().columns.Used()) {
      const takeoff::MemberLines lines = *takeoff::ReadLines(column.buildout, building.editor->Lines());
      EXPECT_EQ(lines[0].concreteWidth, thickness);
      EXPECT_EQ(std::ranges::count(lines, takeoff::kAddedHoop, &BuildoutLineRecord::barKind), thickness >= 70);
    }
    building.End();
    EXPECT_EQ(building.bench.Boxes(), "");
  }
}

TEST(BuildoutsOnPaper, TheEndOfTheSessionKeepsOnlyWhatWasStored) {
  Estimator building;
  building.Start(Estimator::kColumns);
  building.Type("\n[Alt+A]100\n\n\n\n\n[F10]↑\n[Alt+A]70\n\n\n\n\n");
  building.editor->EndSession();
  building.editor = nullptr;
  const std::vector<std::string> stored = StoredLines(building);
  building.Start(Estimator::kColumns);
  EXPECT_EQ(WordsOf(building.Now().columns[0], {23}) + " " + WordsOf(building.Now().columns[1], {23}), "100 0");
  building.End();
  building.TakeOff();
  EXPECT_TRUE(!stored.empty() && StoredLines(building) == stored);
}

TEST(BuildoutsOnPaper, AWallPickedAlongItsLineIsOneMember) {
  Estimator building(true);
  building.Start(Estimator::kWalls);
  building.Type("[F1]\n→\n[F1]6\nmine\n");
  building.bench.Say(false);
  building.Type("[F1][F10]");
  EXPECT_EQ(building.LinesOf(building.Now().walls[0]), Texts{"mine"});
}

TEST(BuildoutsOnPaper, AnOldWorkCopyIsNeverSaved) {
  Estimator building;
  building.Start(Estimator::kColumns);
  building.Type("\n[Alt+A]100\n\n\n\n\n[F10]");
  building.End();
  building.Spec([](EstimationSpec& spec) { spec.buildoutBar[0] = 1; });  // the take-off gives other bars than the copy holds
  building.TakeOff();
  const std::string lines = building.Text("F-TRN.DAT");
  {
    const platform::File held = OpenPatiently(PathOf(building.folder, "F-TRN.DAT"));
    building.Start(Estimator::kColumns);
    building.bench.Boxes();
    building.Type("\n");
    EXPECT_TRUE(building.bench.Boxes().ends_with("雑ファイル作成エラー\n"));
    EXPECT_EQ(platform::FindTopLevel("ふかし・雑入力"), 0);
  }
  building.editor->State().modified = true;
  building.bench.Say(true);
  EXPECT_TRUE(building.editor->SaveStorey());
  EXPECT_TRUE(building.Text("F-TRN.DAT") == lines);
  building.bench.Boxes();
  building.Type("\n[F10]");  // the file is free again
  EXPECT_EQ(building.bench.Boxes(), "");
  EXPECT_EQ(building.editor->State().miscCopySource, 1);
}

TEST(BuildoutsOnPaper, LinesThatCannotBeReadAreToldAndNotWiped) {
  Estimator building;
  building.Start(Estimator::kColumns);
  building.Type("\n[Alt+A]100\n\n\n\n\n[F10]");
  plan::Column& column = building.Now().columns[0];
  const Texts lines = building.LinesOf(column);
  column.buildout.enteredLine[0] = 77;
  building.Type("\n[Esc]");
  EXPECT_EQ(building.bench.Boxes(), "Error !: ふかしインデックスの値が異常です！(10)\n");
  column.buildout.enteredLine[0] = 0;

  BuildoutFiles work = std::exchange(building.editor->Lines(), BuildoutFiles(0, "", "none"));
  const Cad_Fks& dialog = building.Open({{1}});
  building.editor->Lines() = std::move(work);
  building.Type("[F10]");
  EXPECT_EQ(building.bench.Boxes(), "FILE OPEN ERROR !: F-TRN.DAT\nFILE OPEN ERROR !: F-TRN.DAT\n");
  EXPECT_TRUE(dialog.Shown());
  EXPECT_EQ(building.LinesOf(column), lines);
}

TEST(BuildoutsOnPaper, BeamsKeepTheirLinesWhenTheyAreSorted) {
  Estimator building;
  building.Start(Estimator::kBeams);
  building.Type("3000↑\n[F1]6\nalong y\n");
  building.bench.Say(true);
  building.Type("[F1][F10]");
  building.End();
  building.Start(Estimator::kBeams);
  for (const plan::Beam& beam : building.Now().beams.Used()) {
    const bool own = beam.axis[0] == 0 && beam.axis[2] == 0;
    EXPECT_EQ(building.LinesOf(beam), own ? Texts{"along y"} : Texts{});
    EXPECT_EQ(WordsOf(beam, {29, 30}), own ? "66817 501" : "0 0");  // fixed; a beam along y
  }
}

TEST(BuildoutsOnPaper, AMemberThatASectionChangeRemovesLeavesNoLinesToTheNext) {
  Estimator building(true);
  building.Start(Estimator::kColumns);
  for (const char* kind : {Estimator::kColumns, Estimator::kBeams, Estimator::kSlabs, Estimator::kWalls}) {
    building.Type(kind);
    building.Open({{1}});
    building.bench.Say(false);
    building.Type("[F1]6\nmine\n[F1][F10]");
  }
  plan::StoreyTables& now = building.Now();
  now.columns[0].section = now.slabs[0].section = now.walls[0].section = 9;
  now.beams[0].sectionWord = kGirder * 256 + 9;
  ASSERT_TRUE(building.editor->Opened().RefitMembers());
  const auto expectNone = [&](const auto& members) {
    for (const auto& member : members.slots) EXPECT_FALSE(takeoff::HasHandLines(member.buildout));
  };
  expectNone(now.columns), expectNone(now.beams), expectNone(now.slabs), expectNone(now.walls);
}

}  // namespace
