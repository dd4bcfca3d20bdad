// Reports from the printer's side: their jobs, chosen pages, stops and faults
#include "report/output.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/reports/printed.h"
#include "tests/tallyrun/random_buildouts.h"

using namespace report;

namespace {

class RunsTest : public testing::Test {
 protected:
  RunsTest() {
    project.bench.SetPrinter(6814, 4760, 288);
    AddRandomSubtotals(project, 51);
    RandomBuildouts(project, 51);
    project.Tally();
    session = project.Opened();
    project.bench.Boxes();
  }
  Outcome Print(int report, PageRange range = {}, std::function<bool()> stopped = {}) {
    const auto printer = platform::MakePrinter("");
    PrintOutput output(*printer, TallyGrids({6814, 4760}), range, std::move(stopped));
    return RunReport({}, session, report, {.group = 1}, output);
  }
  std::string Jobs() {  // "SYUKEI_BUZ2_LST: 12 34!": numbers of the pages, "!": nothing of it is printed
    std::string told;
    for (const platform::Drawn& drawn : project.bench.Printed()) {
      if (drawn.kind == platform::Drawn::Job) told += drawn.text + ":";
      if (const std::size_t at = drawn.text.find("No."); at != std::string::npos) told += Format(" %d", Number(drawn.text.substr(at + 3)));
      if (drawn.kind == platform::Drawn::Abort) told += "!";
    }
    return told;
  }

  TalliedProject project{50};
  Session session;
};

constexpr int kTallies[] = {kMemberIntermediate, kStoreyIntermediate, kMemberGrand, kStoreyGrand};

}  // namespace

TEST_F(RunsTest, PrintTheChosenPagesUntilTheyAreStopped) {
  EXPECT_EQ(Print(kMemberGrand, {2, 4}), Outcome::Done);
  EXPECT_EQ(Jobs(), "SYUKEI_DBUZ2_LST: 2 3 4");
  EXPECT_EQ(Print(kStoreyGrand, {90, 99}), Outcome::Empty);
  EXPECT_EQ(Jobs(), "");
  int asked = 0;
  EXPECT_EQ(Print(kMemberIntermediate, {}, [&] { return ++asked == 4; }), Outcome::Stopped);
  EXPECT_EQ(Jobs(), "SYUKEI_BUZ2_LST: 1 2 3!");
  project.bench.FailPage(3);
  EXPECT_EQ(Print(kStoreyIntermediate), Outcome::Failed);
  EXPECT_EQ(Jobs(), "SYUKEI_KAI2_LST: 1 2 3!");
}

TEST_F(RunsTest, AMissingTableIsToldOnceAndNothingIsPrinted) {
  const char* const files[] = {"d-mk12.dat", "d-mk22.dat", "d-gk12.dat", "d-gk22.dat"};
  for (std::size_t i = 0; i < std::size(files); ++i) {
    platform::Remove(PathOf(project.folder, files[i]));
    EXPECT_EQ(Print(kTallies[i]), Outcome::Empty);
    EXPECT_EQ(project.bench.Boxes(), Format("Error !: %s ファイルのオープンエラー！\n", files[i]));
    EXPECT_EQ(Jobs(), "");
  }
  session.options.word[TakeoffOptions::TallyOptions] = 2;
  platform::Remove(PathOf(project.folder, "d-gk1.dat"));
  EXPECT_EQ(Print(kMemberGrandBars), Outcome::Empty);
  EXPECT_EQ(project.bench.Boxes(), "ERROR !: D-GK1.DAT がありません！\n");
  platform::Remove(PathOf(project.folder, "d-h01.dat"));
  EXPECT_EQ(Print(kDetailVolume1), Outcome::Empty);
  EXPECT_EQ(project.bench.Boxes(), "Error !: d-h01.dat ファイルのオープンエラー！\n");
}

TEST_F(RunsTest, DamagedFilesAreTold) {
  const std::string table = project.Text("d-gk22.dat"), noNumber(sizeof(double), '\xFF'), huge(sizeof(double), '\x7F');
  constexpr std::size_t kBars = offsetof(GroupGrandTallyTable, bars);
  for (const std::string& damaged :
       {table.substr(0, kBars), std::string(table).replace(kBars, 8, noNumber), std::string(table).replace(kBars, 8, huge)}) {
    platform::Replace(PathOf(project.folder, "d-gk22.dat"), std::as_bytes(std::span(damaged)));
    EXPECT_EQ(Print(kStoreyGrand), Outcome::Empty);
    EXPECT_EQ(project.bench.Boxes(), "Error !: d-gk22.dat ファイルの読み込みエラー！\n");
  }

  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) {
    options.word[TakeoffOptions::MemberBuildoutTally] = 1000000000;
    options.word[TakeoffOptions::MemberBuildoutGrand] = 2147483647;
  });
  const Session counted = project.Opened();
  EXPECT_EQ(project.bench.Boxes(), "Error !: *** ﾘｰﾄﾞ ｴﾗｰ  : project\\d-hir.dat\n");
  EXPECT_EQ(PagesOf(counted, kBuildoutMemberIntermediate).count + PagesOf(counted, kBuildoutMemberGrand).count, 0);

  platform::Replace(PathOf(project.folder, "D-MID.DAT"), std::as_bytes(std::span(project.records)).first(156 * 9 + 5));
  project.bench.Boxes();
  EXPECT_EQ(Print(kStoreyIntermediate), Outcome::Done);
  EXPECT_EQ(project.bench.Boxes(), "ERROR !: データが異常です。\n") << "once for all lines";
}

TEST_F(RunsTest, BuildoutsAreOfTheFirstGroup) {
  using Options = TakeoffOptions;
  session.options.word[Options::UnequalWelds] = 0;  // else their pages are shorter
  const struct {
    int report, buildouts, counter;
    const char *table, *buildoutTable, *job, *title;
  } cases[] = {{kMemberGrand, kBuildoutMemberGrand, Options::MemberBuildoutGrand, "d-gk11.dat", "f-gk11.dat", "SYUKEI_FDBUZ_LST",
                "ふかし鉄筋ｺﾝｸﾘｰﾄ部材別大集計表"},
               {kStoreyGrand, kBuildoutStoreyGrand, Options::StoreyBuildoutGrand, "d-gk21.dat", "f-gk21.dat", "SYUKEI_FDKAI_LST",
                "ふかし鉄筋ｺﾝｸﾘｰﾄ階別大集計表"}};
  for (const auto& one : cases) {
    KeptPages ordinary, buildouts;
    EXPECT_EQ(RunReport({}, session, one.report, {}, ordinary), Outcome::Done);
    const std::string table = project.Text(one.table);
    platform::Replace(PathOf(project.folder, one.buildoutTable), std::as_bytes(std::span(table)));
    session.options.word[one.counter] = static_cast<int>(ordinary.pages.size()) * 42 + 1;
    EXPECT_EQ(RunReport({}, session, one.buildouts, {.group = 3}, buildouts), Outcome::Done);
    EXPECT_EQ(buildouts.title, one.job);
    ASSERT_EQ(buildouts.pages.size(), ordinary.pages.size());
    for (std::size_t page = 0; page < ordinary.pages.size(); ++page) {
      EXPECT_NE(buildouts.pages[page].Cells(1, 0, 150).find(one.title), std::string::npos);
      for (int row = 5; row < 60; ++row) EXPECT_EQ(buildouts.pages[page].Cells(row, 0, 205), ordinary.pages[page].Cells(row, 0, 205));
    }
  }
}

TEST_F(RunsTest, TheLongestNamesFitIn) {
  KeyPlan& plan = session.plan;
  const std::string name = "高層棟南側地上十二階の建物の部材";
  plan.buildingName.set(name + name + name);
  for (auto& storey : plan.storeyName) storey.set(name);
  for (auto& tally : plan.tallyName) tally.set("ｶﾝｼﾞｮｳｶﾓｸ12");
  for (auto& concrete : plan.concreteName) concrete.set("Fc24S18");
  for (auto& formwork : plan.formworkName) formwork.set("ｳﾁﾊﾅｼｶﾀﾜｸ12");
  for (int group = 0; group < 5; ++group) {
    session.spec.mainBarSymbol[group].set("SDX"), session.spec.hoopSymbol[group].set("UDX");
    session.spec.productName[group].set(name + name);
    for (auto& grade : session.spec.gradeOfRange) grade[group].set("SD295A-X9");
  }
  session.options.word[TakeoffOptions::StockLengths] = 105;
  for (const int tallyOptions : {0, 2, 3}) {
    session.options.word[TakeoffOptions::TallyOptions] = tallyOptions;
    for (const Medium medium : {Medium::Paper, Medium::Screen}) {
      for (int report = kBuildoutDetail; report < kReports; ++report) {
        if (PagesOf(session, report, 1).count == 0) continue;
        KeptPages kept(medium);
        EXPECT_EQ(RunReport({}, session, report, {.group = 1, .eraYear = 12, .month = 12, .day = 12}, kept), Outcome::Done);
        for (const Page& page : {kept.pages.front(), kept.pages.back()}) EXPECT_EQ(Collisions(page, kept.Right()), "") << report;
      }
    }
  }
}

TEST(Catalogue, FollowsTheTallyOptions) {
  const struct {
    int report, options;
    const char *caption, *title;
    int display;
    bool everyGroup;
  } cases[] = {{kDetailVolume1, 0, "明細表１", "", 0, false},
               {kDetailVolume99, 3, "明細表９９", "", 0, false},
               {kMemberIntermediate, 1, "階別部材別", "部材別中間集計表", 1, true},
               {kMemberGrand, 0, "部材別", "部材別大集計表", 3, true},
               {kMemberGrand, 3, "階別部材別 (ｺﾝ・型)", "部材別大集計表（ｺﾝｸﾘｰﾄ・型枠）", 3, false},
               {kMemberGrandBars, 1, "", "", 0, false},
               {kStoreyGrandBars, 2, "階　別 (鉄筋)", "階別大集計表（鉄筋）", 6, true},
               {kSlitSealing, 0, "階　別 ", "構造スリット・シーリング階別集計表", 15, false}};
  for (const auto& one : cases) {
    TakeoffOptions options{};
    options.word[TakeoffOptions::TallyOptions] = one.options;
    const ReportEntry entry = EntryOf(one.report, options);
    EXPECT_EQ(entry.caption, one.caption);
    EXPECT_EQ(entry.title, one.title);
    EXPECT_EQ(entry.display, one.display);
    EXPECT_EQ(entry.everyGroup, one.everyGroup);
  }
}
