// Whatever goes wrong, no half-written table is offered and the programs that wait are told
#include "tests/tallyrun/tallied_project.h"

using Options = TakeoffOptions;

namespace {

class ErrorTest : public testing::Test {
 protected:
  ErrorTest() {
    project.Heading(2, 3);
    project.Add(SubtotalOf({1, 10}, {1, 50}, 0, 1, {0, 100}));
    project.Add(SubtotalOf({}, {}, 2, 1, {5}));
    project.Tally();
    EXPECT_EQ(CountTables(), 12);
  }
  int CountTables() const {  // counters that offer a table
    int offered = 0;
    for (const auto& [first, last] : {std::pair(14, 18), {24, 34}, {40, 45}, {132, 139}})
      for (int word = first; word <= last; ++word) offered += project.Option(word) != 1;
    return offered + project.Option(56) + project.Option(57);
  }
  void ExpectNothingOffered(const char* box) {
    project.RunTally();
    EXPECT_EQ(project.bench.Boxes(), std::string(box) + "\n");
    EXPECT_EQ(CountTables(), 0);
    EXPECT_EQ(project.messages, "1824 0, 1525 0, ");
  }
  TalliedProject project;
};

}  // namespace

TEST_F(ErrorTest, ATableThatCannotBeWritten) {
  const platform::File open = platform::File::Existing(PathOf(project.folder, "d-gk23.dat"));
  ExpectNothingOffered("ERROR TALLYRUN: d-gk23.dat ファイルの書き込みエラー！");
}

TEST_F(ErrorTest, AMissingSource) {
  platform::Remove(PathOf(project.folder, "d-h01.dat"));
  ExpectNothingOffered("ERROR TALLYRUN: d-h01.dat ファイルの読み込みエラー！");
}

TEST_F(ErrorTest, ASourceThatIsTooShort) {
  platform::File::Existing(PathOf(project.folder, "D-MID.DAT")).Cut(156);
  ExpectNothingOffered("ERROR TALLYRUN: D-MID.DAT ファイルの読み込みエラー！");
}

TEST_F(ErrorTest, DamagedRecordsAreLeftOut) {
  project.records[1].rowCode = 5;
  project.records.push_back(SubtotalOf({9, 1}, {}));
  project.Add(SubtotalOf({1, std::numeric_limits<double>::quiet_NaN()}, {}));
  project.Heading(52, 1);
  project.Add(SubtotalOf({1, 1}, {}));
  project.Tally();
  EXPECT_EQ(project.bench.Boxes(), "明細集計処理: 3 件の小計データが異常です！\n");
  EXPECT_EQ(LoadGrandTally({}, project.folder, TallyBy::Storey)->At(32).concrete[0], 10);
}

TEST_F(ErrorTest, ResultsThatAreNotThoseOfTheBuildingAreNotTallied) {
  const auto expect = [&](const std::string& box) {
    project.RunTally();
    EXPECT_EQ(project.bench.Boxes(), box);
    EXPECT_EQ(CountTables(), 12) << "those of before stay";
    EXPECT_EQ(project.messages, box.empty() ? "1824 0, 1525 0, " : "1824 1, 1525 0, ");
  };
  const auto leavePending = [&](int pending) {
    project.Edit<TakeoffOptions>("d-hir.dat", [=](TakeoffOptions& options) { options.word[TakeoffOptions::KindPending + 9] = pending; });
  };
  leavePending(1);
  expect("明細集計処理: 拾い出しが終わっていません。\n\n拾い出しを最後まで実行して下さい。\n");
  leavePending(0);
  SetTwoHighStrengthBars(project);
  expect("明細集計処理: 積算仕様の鉄筋径が変更されています。\n\n拾い出しをやり直して下さい。\n");
  platform::Remove(PathOf(project.folder, "d-dia.dat"));  // an older version did not keep the diameters
  project.Edit<TakeoffOptions>("d-hir.dat", [](TakeoffOptions& options) { options.word[kTallyPending] = 1; });
  expect("");
  EXPECT_EQ(project.Option(kTallyPending), 0);

  platform::File::Existing(PathOf(project.folder, "ksn.dat")).Cut(7040);
  ExpectNothingOffered("ERROR TALLYRUN: ksn.dat ファイルの読み込みエラー！");
}

TEST_F(ErrorTest, ZerosInTheResultsAreTold) {
  project.NewPage();
  project.Add(project.records[0]);
  project.records[1] = {};
  project.Tally();
  EXPECT_EQ(project.bench.Boxes(), "明細集計処理: 1 件の小計データが異常です！\n");
  project.Put("d-h01.dat", 1, std::array<I32, 45>{});  // the first page, with that record
  project.RunTally();
  EXPECT_NE(project.bench.Boxes().find("小計データが異常です！"), std::string::npos);
}

TEST(NoTakeoff, LeavesEmptyTables) {
  TalliedProject project;
  for (const char* file : {"D-MID.DAT", "d-h01.dat", "d-m99.dat"}) platform::Remove(PathOf(project.folder, file));
  project.RunTally();
  EXPECT_EQ(project.bench.Boxes(), "");
  EXPECT_EQ(project.messages, "1824 0, 1525 0, ");
  EXPECT_EQ(project.Text("d-mk15.dat"), std::string(sizeof(IntermediateTallyTable), '\0'));
  EXPECT_TRUE(platform::Exists(PathOf(project.folder, "d-m99.dat")));
  EXPECT_TRUE(TabGroups(project.Opened().options).empty());
}
