// The main form under the fingers: keys, modes, pages, print runs, tallies
#include "tallyprint/form.h"

#include <algorithm>

#include "common/core/text.h"
#include "common/files/printing.h"
#include "tallyprint/form_layout.h"
#include "tests/tallyprint/random_slits.h"
#include "tests/tallyrun/random_buildouts.h"

using namespace platform;

namespace {

const ui::Layout kNothing = {"", 0, 0, {}, {}, {}};
struct Later : ui::Dialog {  // does something at a moment of the clock, also in the middle of a print job
  explicit Later(std::function<void()> act) : Dialog(nullptr, kNothing, {}), act(std::move(act)) {}
  void EvTimer(int) override { act(); }
  const std::function<void()> act;
};

class FormTest : public testing::Test {
 protected:
  FormTest() : project(3) {
    project.Edit<DriveSettings>("..\\drv.dat", [this](DriveSettings& drive) {
      drive.launcher =
          bench.Foreign("積算メニュー", [this](Message message) { return told += Format("%d %d, ", message.number, message.word), 0; });
    });
  }
  void Open() {
    form = std::make_unique<TForm1>();
    form->Create();
  }
  void Tally() {
    AddRandomSubtotals(project, 4);
    project.Tally();
    Open();
    form->Tick(kEveryGroup, 0);
  }
  void Run() {
    bench.Press(F5);
    bench.Pass(5000);
  }
  void Count(std::initializer_list<std::pair<int, int>> counters) {
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) {
      for (const auto& [word, value] : counters) options.word[word] = value;
    });
  }
  void Press(std::initializer_list<int> keys) {
    for (const int key : keys) bench.Press(key);
  }
  std::string Selected() const {  // numbers of the reports
    std::string reports;
    for (int report = 0; report < kReports; ++report)
      if (form->Ticked(kBoxes + report)) reports += Format("%d ", report);
    return reports;
  }
  std::string Jobs() {  // "SYUKEI_BUZ1_LST 3, ": pages; "!": nothing of it is printed
    std::string told;
    int pages = 0;
    for (const Drawn& drawn : bench.Printed()) {
      if (drawn.kind == Drawn::Job) told += drawn.text, pages = 0;
      if (drawn.kind == Drawn::Page) ++pages;
      if (drawn.kind == Drawn::End || drawn.kind == Drawn::Abort) told += Format(drawn.kind == Drawn::End ? " %d, " : " %d!, ", pages);
    }
    return told;
  }
  int PrintedYear() const { return project.Get<KeyPlan>("kpl.dat").printed.year; }
  int Option(int word) const { return project.Option(word); }

  TalliedProject project;
  Bench& bench = project.bench;
  std::string told;  // to the launcher
  std::unique_ptr<TForm1> form;
};

using enum TakeoffOptions::Word;

}  // namespace

TEST_F(FormTest, KeysLeadThroughTheModes) {
  Count({{PageMapFile, 2},
         {PageMapSlots, 12 * 45 + 1},
         {PageMapSlots + 1, 46},
         {MemberTally, 90},
         {StoreyTally, 60},
         {StoreyConcreteGrand, 0},
         {MemberBuildoutGrand, 40}});
  Open();
  constexpr int kStart = kStartPages, kEnd = kEndPages;
  const struct {
    const char* typed;
    int key, focus;
    const char* mode = "";
    int beeps = 0;
  } kSteps[] = {
      // clang-format off
      {"",   F1,     kBoxes,      " 《   帳票指定   》 "},
      {" ",  Enter,  kBoxes + 1}, {"", Enter, kBoxes + 12}, {"", Insert, kBoxes + 12}, {"", Enter, kBoxes + 13}, {"", Delete, kBoxes + 13},
      {"",   F2,     kBoxes + 13, " 《   帳票指定   》 "},  // first the mode has to be left
      {"",   F10,    kF10,        " 《  選択モード  》 "},
      {"",   F2,     kStart,      " 《   頁 指 定   》 "},
      {"0",  Enter,  kStart,      "", 1}, {"13", Enter, kStart, "", 1}, {"5", Enter, kEnd},
      {"4",  Enter,  kEnd,        "", 1}, {"7",  Enter, kStart + 1}, {"9", Up, kStart}, {"", Down, kStart + 1},
      {"13", Enter,  kEnd + 1},   {"13", Enter, kStart + 12}, {"", Down, kStart + 13}, {"", Down, kStart + 22}, {"", Down, kStart + 22},
      {"1",  Enter,  kEnd + 22},  {"1",  Enter, kF10},
      {"",   F10,    kF10,        " 《  選択モード  》 "},
      {"",   F3,     kEraYear,    " 《   日付変更   》 "},
      {"8",  Enter,  kMonth},     {"13", Enter, kMonth, "", 1}, {"0", Enter, kDay}, {"", Down, kDay, "", 1}, {"31", Enter, kF10},
      {"",   F10,    kF10,        " 《  選択モード  》 "},
      // clang-format on
  };
  std::string mode;
  for (const auto& step : kSteps) {
    const std::string at = Format("%s, then %d", step.typed, step.key);
    bench.Type(step.typed);
    bench.Press(step.key);
    EXPECT_EQ(form->Focused(), step.focus) << at;
    EXPECT_EQ(bench.Beeps(), step.beeps) << at;
    EXPECT_EQ(form->Text(kModeName), *step.mode ? mode = step.mode : mode) << at;
  }
  EXPECT_EQ(Selected(), "0 12 ");
  EXPECT_EQ(form->Text(kRanges), "   5 ～    7 (  12)");
  EXPECT_EQ(form->Text(kRanges + 1), "  13 ～   13 (  13)");
  EXPECT_EQ(form->Text(kDate), "令和  8年   月 31日");

  form->Tick(kMincho);
  form->Select(kScreenSize, 2);
  bench.Press(F10);
  bench.Pass(0);
  EXPECT_FALSE(form->Shown());
  EXPECT_EQ(Option(PrintFont), 1);
  EXPECT_EQ(project.Get<KeyPlan>("kpl.dat").displayFont, 2);
  EXPECT_EQ(told, "1024 999, ");
}

TEST_F(FormTest, FunctionKeysLeadOnFromEveryControl) {
  Tally();
  for (const int id : {+kMincho, +kTons, +kMinusSign, +kScreenSize, +kTabs, +kEveryGroup, +kWithoutBlocks}) {
    form->Focus(id);
    ASSERT_EQ(form->Focused(), id);
    bench.Press(F1);
    EXPECT_EQ(form->Focused(), +kBoxes) << id;
    form->Focus(id);
    bench.Press(F10);
    EXPECT_EQ(form->Focused(), +kF10) << id;
  }
}

TEST_F(FormTest, NothingToPrintIsTold) {
  Open();
  Press({F1, F2, F5, F12});
  EXPECT_EQ(bench.Boxes(),
            "ERROR !: 出力データがありません。\nERROR !: 出力データがありません。\n"
            "ERROR !: 印刷指定がされていないか、又は印刷データがありません。\n");
  EXPECT_EQ(form->Text(kModeName), " 《  選択モード  》 ");
}

TEST_F(FormTest, EveryTabHasItsOwnPagesAndEveryGroupIsPrinted) {
  Tally();
  Open();
  EXPECT_EQ(form->Ticked(kEveryGroup), 1) << "nothing was printed yet";
  bench.Click(form->Handle(), kBoxes + 12);
  Run();
  EXPECT_EQ(Jobs(), "SYUKEI_BUZ1_LST 4, SYUKEI_BUZ2_LST 2, SYUKEI_BUZ3_LST 2, SYUKEI_BUZ4_LST 2, SYUKEI_BUZ5_LST 2, ");

  Press({F2, Down});
  bench.Type("3"), bench.Press(Enter);
  bench.Press(Alt + '3');
  EXPECT_EQ(form->Text(kStartPages + 12), "   1");
  bench.Press(Alt + '1');
  EXPECT_EQ(form->Text(kStartPages + 12), "   3");
  form->Focus(kF10);
  bench.Press(F10);
  Run();
  EXPECT_EQ(Jobs(), "SYUKEI_BUZ1_LST 2, ") << "the others have no third page";
  form->Tick(kEveryGroup, 0);
  bench.Press(Alt + '3');
  Run();
  EXPECT_EQ(Jobs(), "SYUKEI_BUZ3_LST 2, ");
}

TEST_F(FormTest, APrintRunStampsItsDateAndIsRemembered) {
  Tally();
  for (const int report : {0, 12, 13, 14, 16}) bench.Click(form->Handle(), kBoxes + report);
  bench.SetPrinter(6814, 4760, 288, false);
  bench.Press(F5);
  EXPECT_TRUE(form->Enabled(kTabs)) << "the printer was not chosen";
  bench.SetPrinter(6814, 4760, 288);
  bench.Press(F5);
  EXPECT_EQ(form->Focused(), kEscape);
  Press({F1, F4, F10, F12});
  bench.Click(form->Handle(), kPreviews + 12);
  EXPECT_EQ(bench.Beeps(), 1);
  bench.Pass(999);
  EXPECT_EQ(Jobs(), "");
  bench.Pass(2800);
  EXPECT_EQ(Jobs(), "MEISAI1_LST 3, SYUKEI_BUZ1_LST 4, SYUKEI_DBUZ1_LST 2, SYUKEI_KAI1_LST 3, SYUKEI_DKAI1_LST 1, ");
  EXPECT_EQ(form->Focused(), kF10);
  EXPECT_EQ(PrintedYear(), 2024);
  bench.Press(F10);
  EXPECT_EQ(Option(PrintSelection), 0x7400);
  Open();
  EXPECT_EQ(Selected(), "12 13 14 16 ");
  EXPECT_EQ(form->Ticked(kEveryGroup), 0);
}

TEST_F(FormTest, AfterAStopOrAFaultTheFormIsUsableAndNoDateIsStamped) {
  Tally();
  const int before = PrintedYear();
  for (const int report : {0, 12}) bench.Click(form->Handle(), kBoxes + report);
  const auto expect = [&](const char* jobs, const char* boxes) {
    EXPECT_EQ(Jobs(), jobs);
    EXPECT_EQ(bench.Boxes(), boxes);
    EXPECT_EQ(PrintedYear(), before);
    EXPECT_EQ(form->Focused(), kF10);
    EXPECT_EQ(form->Text(kModeName), " 《  選択モード  》 ");
    EXPECT_TRUE(form->Enabled(kF5) && form->Enabled(kTabs) && !form->Enabled(kEscape));
  };
  Later escape([&] { bench.Press(Escape); });
  const auto runAndStop = [&](int ms, bool yes) {
    bench.Say(yes);
    bench.Press(F5);
    escape.StartTimer(1, ms);
    bench.Pass(5000);
  };
  runAndStop(1000, true);  // in the middle of the first report
  expect("MEISAI1_LST 1!, ", "確認: 印刷処理を中止しますか？\n");
  runAndStop(1050, true);
  expect("MEISAI1_LST 3, ", "確認: 印刷処理を中止しますか？\n");

  bench.FailPage(2);
  Run();
  expect("MEISAI1_LST 2!, ", "Error !: 印刷できませんでした。\n");
  for (const char* file : {"d-h01.dat", "d-mk11.dat"}) platform::Remove(PathOf(project.folder, file));
  Run();
  expect("", "Error !: d-h01.dat ファイルのオープンエラー！\nError !: d-mk11.dat ファイルのオープンエラー！\n");

  bench.Click(form->Handle(), kBoxes + 13);
  runAndStop(1000, false);
  EXPECT_EQ(Jobs(), "SYUKEI_KAI1_LST 3, ");
  EXPECT_EQ(PrintedYear(), 2024);

  platform::Replace(PathOf(project.folder, "D-MID.DAT"), std::as_bytes(std::span(project.records)).first(156 * 5 + 7));
  bench.Boxes();
  Run();
  EXPECT_EQ(Jobs(), "SYUKEI_KAI1_LST 3, ");
  EXPECT_EQ(bench.Boxes(),
            "Error !: d-h01.dat ファイルのオープンエラー！\nError !: d-mk11.dat ファイルのオープンエラー！\nERROR !: データが異常です。\n");
  EXPECT_TRUE(form->Enabled(kF5));
}

TEST_F(FormTest, ClosedWhileItPrints) {
  Tally();
  bench.Click(form->Handle(), kBoxes);
  Later close([&] { bench.CloseBox(form->Handle()); });
  bench.Press(F5);
  close.StartTimer(1, 1000);
  bench.Pass(5000);
  EXPECT_EQ(Jobs(), "MEISAI1_LST 1!, ");
  EXPECT_EQ(told, "1024 999, ");
}

TEST_F(FormTest, TheTallyLocksTheFormUntilItEnds) {
  Tally();
  EXPECT_EQ(bench.Started(), "");
  bench.WhenModal([&](Window) { Press({Down, Escape}); });
  bench.Press(F4);
  EXPECT_EQ(bench.Started() + Format("%d", Option(TallyOptions)), "0");
  EXPECT_EQ(form->Focused(), kF4);

  const auto request = [&](std::initializer_list<int> keys = {Enter}) {
    bench.WhenModal([&](Window) { Press(keys); });
    bench.Press(F4);
    bench.Beeps();
  };
  bench.FailStart(2);
  request({Down, Tab, Down, Enter});
  EXPECT_EQ(bench.Boxes(), "ERROR TALLYRUN: Error No. = 2\n");
  EXPECT_TRUE(form->Enabled(kF10));

  bench.Click(form->Handle(), kBoxes + 12);
  request();
  EXPECT_EQ(Option(TallyOptions), 3);
  EXPECT_EQ(bench.Started(), "tallyrun.exe\n");
  Press({F1, F5, F10});
  bench.Pass(2000);
  EXPECT_EQ(bench.Beeps(), 1) << "F10 alone";
  EXPECT_FALSE(form->Enabled(kF10));
  project.RunTally();
  Send(form->Handle(), {UM_TALLY_FINISHED});
  EXPECT_TRUE(form->Enabled(kF10));
  EXPECT_EQ(Selected(), "");
  EXPECT_EQ(form->Text(kBoxes + 14), "階別部材別 (ｺﾝ・型)");
  EXPECT_TRUE(form->Shown(kBoxes + 15));

  request({Up, Tab, Up, Enter});
  EXPECT_EQ(Option(TallyOptions), 0);
  Send(form->Handle(), {UM_TALLY_FINISHED, 1});  // it could not read the project
  EXPECT_EQ(Option(TallyOptions), 3) << "as the tables are";

  request();
  bench.EndPrograms();  // without a word
  bench.Pass(2000);
  EXPECT_EQ(bench.Boxes(), "ERROR TALLYRUN: 集計処理が途中で終了しました！\n");
  EXPECT_TRUE(form->Enabled(kF10));
  bench.Foreign("明細集計処理", {});
  bench.Started();
  bench.Press(F4);
  EXPECT_EQ(bench.Started(), "raise 明細集計処理\n");
}

TEST_F(FormTest, WhatOthersChangedWhileItWasOpenReachesThePaper) {
  Tally();
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.buildingName.set("改名"); });
  Count({{PageMapSlots, 7 * 45 + 1}, {NextDetail, 2}});
  bench.Click(form->Handle(), kBoxes + 12);
  Run();
  EXPECT_EQ(bench.Boxes(), "注　意！: 拾い出しのデータが更新されました。\n\n帳票を指定し直して下さい。\n");
  EXPECT_EQ(Jobs(), "");
  EXPECT_EQ(form->Text(kRanges), "   1 ～    7 (   7)");
  bench.Click(form->Handle(), kBoxes + 12);
  Run();
  EXPECT_EQ(bench.Boxes(), "");
  EXPECT_TRUE(std::ranges::any_of(bench.Printed(), [](const Drawn& drawn) { return drawn.text.find("改名") != drawn.text.npos; }));
}

TEST_F(FormTest, ResultsThatAreNotThoseOfTheBuildingAreNotShown) {
  bench.Install("QarvoToExcel.exe");
  Tally();
  const auto pressAll = [&] {
    form->Tick(kBoxes + 12);
    Run();
    bench.Click(form->Handle(), kPreviews + 12);
    Press({F12, F4});
    EXPECT_EQ(Jobs() + bench.Started(), "");
    EXPECT_FALSE(Exists("DISP01.DAT"));
  };
  const auto expect = [&](const std::string& box) {  // at the start and before each output
    Open();
    EXPECT_EQ(bench.Boxes(), box);
    pressAll();
    EXPECT_EQ(bench.Boxes(), box + box + box + box);
  };
  Count({{KindPending + 9, 1}});
  expect("注　意！: 拾い出しが終わっていません。\n\n拾い出しを最後まで実行して下さい。\n");
  Count({{KindPending + 9, 0}, {Overflow, 1}});
  expect("注　意！: 拾い出しが終わっていません。\n\n拾い出しを最後まで実行して下さい。\n");
  Count({{Overflow, 0}});
  const auto before = project.Get<EstimationSpec>("ksn.dat");
  SetTwoHighStrengthBars(project);
  expect("注　意！: 積算仕様の鉄筋径が変更されています。\n\n拾い出しをやり直して下さい。\n");

  project.Put("ksn.dat", 1, before);
  const auto setStoreys = [&](int count) { project.Edit<KeyPlan>("kpl.dat", [=](KeyPlan& plan) { plan.aboveGround = count; }); };
  setStoreys(2);
  expect("注　意！: キープランの階数が変更されています。\n\n拾い出しをやり直して下さい。\n");
  setStoreys(3);
  Count({{kTallyPending, 1}});
  Open();
  form->Tick(kBoxes);
  bench.WhenModal([](Window tally) { platform::Close(tally); });
  Press({F5, F4});
  const std::string untallied = "注　意！: 集計が終わっていません。\n\n[F4]集計処理 を実行して下さい。\n";
  EXPECT_EQ(bench.Boxes(), untallied + untallied);
  EXPECT_EQ(Jobs(), "");
  Count({{kTallyPending, 0}});
  Open();
  form->Tick(kEveryGroup, 0);
  form->Tick(kBoxes + 12);
  Run();
  EXPECT_EQ(Jobs(), "SYUKEI_BUZ1_LST 4, ");
  platform::File::Existing(PathOf(project.folder, "ksn.dat")).Cut(7040);  // the rest has the weights
  pressAll();
  const std::string damaged = "Error !: 計算仕様ファイルの読み込みエラー\n";
  EXPECT_EQ(bench.Boxes(), damaged + damaged + damaged + damaged);
  Open();
  bench.Pass(0);
  EXPECT_EQ(bench.Boxes(), damaged);
  EXPECT_FALSE(form->Shown());
}

TEST_F(FormTest, AChangedPlanIsTold) {
  const auto isTold = [&] { return Open(), form->Shown(kPlanChanged.first); };
  Tally();
  EXPECT_FALSE(isTold());
  const auto raise = [&](int by) { project.Edit<KeyPlan>("kpl.dat", [=](KeyPlan& plan) { plan.height[1] = plan.height[1] + by; }); };
  raise(20);
  EXPECT_TRUE(isTold());
  raise(-20);
  EXPECT_FALSE(isTold());
  const auto column = project.Get<ColumnPlacementRecord>("u-c.dat", 5);
  {
    const platform::File openInEditor = platform::File::Existing(PathOf(project.folder, "u-s.dat"));
    EXPECT_FALSE(isTold());
    project.Place(kColumnFile, 2, column);
    EXPECT_TRUE(isTold());
  }
  EXPECT_TRUE(isTold());
  platform::File::Existing(PathOf(project.folder, "d-dia.dat")).Cut(sizeof(CountedDiametersRecord));  // an older version noted no more
  raise(20);
  EXPECT_FALSE(isTold());
  EXPECT_EQ(bench.Boxes(), "");
}

TEST_F(FormTest, NoReportMixesTwoTakeoffs) {
  Tally();
  const std::string another = "注　意！: 拾い出しのデータが更新されました。\n\n帳票を指定し直して下さい。\n";
  Later takeoff([&] { MarkTakeoff({}, project.folder); });
  const struct {
    int ms;
    const char* jobs;
  } kCases[] = {{1000, "MEISAI1_LST 1!, "}, {1050, "MEISAI1_LST 3, "}};  // in the middle of the first report, and behind it
  for (const auto& [ms, jobs] : kCases) {
    for (const int report : {0, 12}) form->Tick(kBoxes + report);
    bench.Press(F5);
    EXPECT_TRUE(ReportsArePrinted()) << "the menu lets no take-off begin";
    takeoff.StartTimer(1, ms);
    bench.Pass(5000);
    EXPECT_EQ(Jobs(), jobs);
    EXPECT_EQ(bench.Boxes(), another);
    EXPECT_EQ(form->Text(kModeName), " 《  選択モード  》 ");
    EXPECT_EQ(Selected(), "");
  }
  bench.Install("QarvoToExcel.exe");
  Open();
  bench.WhenModal([&](Window) {
    takeoff.act();
    bench.Press(F10);
  });
  bench.Press(F12);
  EXPECT_EQ(bench.Boxes(), another);
  EXPECT_FALSE(Exists("buibetu.csv"));
}

TEST_F(FormTest, TheSpreadsheetGetsTheWholeTally) {
  bench.Install("QarvoToExcel.exe");
  Count({{NextDetail, 2}, {TakeConcrete, 1}});
  Tally();
  bench.Press('q');
  EXPECT_EQ(bench.Started(), "tallyxls.exe\n");
  bench.WhenModal([&](Window) { Press({Enter, F10}); });
  bench.Press(F12);
  EXPECT_EQ(bench.Started(), "QarvoToExcel.exe buibetu.csv\n");
  EXPECT_GT(project.Text("..\\buibetu.csv").size(), 100000u);
  platform::Remove(PathOf(project.folder, "d-m99.dat"));
  bench.WhenModal([&](Window) { bench.Press(F10); });
  bench.Press(F12);
  EXPECT_EQ(bench.Boxes(), "Error !: 小計ファイルのオープンエラー！\n");
  EXPECT_EQ(bench.Started(), "");
  EXPECT_TRUE(form->Enabled(kF5));
}

TEST_F(FormTest, ThePreviewGoesThroughAllPages) {
  AddRandomSubtotals(project, 51);
  RandomBuildouts(project, 4);
  AddRandomSlits(project, 4, 12);
  for (const int tallyOptions : {3, 0}) {
    project.Tally(tallyOptions);
    Open();
    form->Select(kScreenSize, 2);
    int previews = 0;
    for (int report = kMemberIntermediate; report < kReports; ++report) {
      if (!form->Enabled(kPreviews + report)) continue;
      ++previews;
      const ReportEntry entry = EntryOf(report, project.Opened().options);
      const int last = Number(form->Text(kRanges + report).substr(14));
      const auto caption = [&](int page) {
        std::string text = entry.title;
        PadRight(22, text);
        return text + Format("（ %d/%d ページ ）", page, last);
      };
      bench.Click(form->Handle(), kPreviews + report);
      for (int page = 1; page <= last; ++page, bench.Press(F1)) {
        const Window window = FindTopLevel(caption(page));
        ASSERT_NE(window, 0) << report << ", " << page;
        const auto drawn = bench.Paint(window);
        EXPECT_TRUE(std::ranges::any_of(drawn, [&](const Drawn& text) { return text.text.find(Format("%4d", page)) != text.text.npos; }));
        EXPECT_EQ(drawn.front().to.x, 1610);
      }
      EXPECT_EQ(bench.Beeps(), 1) << "after the last page";
      const int before = std::max(last - 1, 1);
      bench.Press(F2);
      EXPECT_NE(FindTopLevel(caption(before)), 0);
      bench.Press(Escape);
      EXPECT_EQ(FindTopLevel(caption(before)), 0);
      bench.Beeps();
    }
    EXPECT_EQ(previews, tallyOptions == 0 ? 11 : 15);
    EXPECT_EQ(bench.Boxes(), "");
  }

  platform::Remove(PathOf(project.folder, "d-mk21.dat"));
  bench.Click(form->Handle(), kPreviews + 13);
  EXPECT_EQ(bench.Boxes(), "Error !: d-mk21.dat ファイルのオープンエラー！\n");
  bench.Press(F10);
  EXPECT_FALSE(form->Shown());
  EXPECT_FALSE(Exists("DISP01.DAT"));
}
