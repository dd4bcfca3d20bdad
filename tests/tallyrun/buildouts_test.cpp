// Build-outs have a list and tables of their own, and count in the ordinary ones
#include "tallyprint/data/results.h"
#include "tests/tallyrun/tallied_project.h"

using Options = TakeoffOptions;

namespace {

BuildoutLineRecord Line(int kind, int barKind = 0, int barSize = 0, double perBar = 0, double total = 0) {
  BuildoutLineRecord line{};
  line.kind = kind;
  line.barKind = barKind;
  line.barSize = barSize;
  line.lengthPerBar = perBar;
  line.totalLength = total;
  line.bars = 2;
  line.places = 3;
  return line;
}

class BuildoutTest : public testing::Test {
 protected:
  BuildoutTest() {
    std::vector<BuildoutLineRecord> lines = {Line(2, 1, 2, 3.2, 19.2), Line(4), Line(5, 2, 10, 0, -4.8), Line(2, 1, 21, 0, 7)};
    lines[0].concreteKind = 1;
    lines[0].concreteVolume = 0.5;
    lines[0].welds = 6.0;
    lines[2].formworkKind = 12;
    lines[2].formworkArea = -1.25;
    platform::Replace(PathOf(project.folder, "F-TRN.DAT"), std::as_bytes(std::span(lines)));

    ColumnPlacementRecord column{};
    column.section = 1;
    column.buildoutTallyGroup = 3;
    SetLines("f-c.dat", project.Place(kColumnFile, 2, column), {1, 2});
    BeamPlacementRecord beam{};
    beam.sectionWord = 3 * 256 + 1;
    SetLines("f-g.dat", project.Place(kBeamFile, 1, beam), {3});
    project.Edit<UserSettings>("..\\usr.dat", [](UserSettings& user) { user.tallyGroup[2] = 2; });  // of foundation beams
    project.Edit<Options>("d-hir.dat", [](Options& options) {
      for (const int word : {Options::KindChoice + 3, Options::KindChoice + 4, +Options::TakeConcrete, +Options::TakeFormwork,
                             +Options::TakeBars, +Options::FirstStorey})
        options.word[word] = 1;
      options.word[Options::LastStorey] = 2;
      options.word[Options::StockLengths] = 102;  // from D13 on
    });
    project.Heading(2, 3);
    project.Add(SubtotalOf({1, 10}, {}, 0, 1, {0, 100}));
  }
  void SetLines(const char* file, int record, std::vector<int> numbers) {  // those that were entered
    BuildoutIndexRecord index{};
    index.sectionName.set("C1");
    for (std::size_t i = 0; i < numbers.size(); ++i) index.enteredLine[i] = numbers[i], index.inUse[30 + i] = '1';
    project.Put(file, record, index);
  }
  TalliedProject project;
};

}  // namespace

TEST_F(BuildoutTest, HaveTheirOwnTablesAndCountInTheOthers) {
  project.Tally();
  EXPECT_EQ(project.bench.Boxes(), "");
  const auto list = LoadBuildoutList({}, project.folder);
  ASSERT_TRUE(list);
  std::string slots;
  for (int slot = 0; slot < project.Option(Options::BuildoutPageSlots) - 1; ++slot)
    slots += Format("%d %d, ", static_cast<int>(list->map.lineCode[slot]), static_cast<int>(list->map.record[slot]));
  constexpr int kBeam = 2 << 16 | 2, kColumn = 1 << 16 | 502;  // kind of member and its record, from 0
  EXPECT_EQ(slots,
            Format("102 101, 500 %d, 200 3, 600 0, 300 1, 0 0, 103 202, 500 %d, 200 1, 400 2, 600 0, 300 2, 300 3, ", kBeam, kColumn));
  EXPECT_EQ(list->members.at(kColumn).name, "C1");
  EXPECT_EQ(list->subtotals.Find(1)->formworkArea, -1.25);
  EXPECT_EQ(list->subtotals.Find(1)->bars[1], -5);  // the second line of diameters, in half metres
  EXPECT_EQ(list->subtotals.Find(2)->bars[1], 21);  // 2 * 3 bars of 3.5 m
  EXPECT_EQ(list->subtotals.Find(3)->bars[1], 6);   // welds

  const auto member = LoadIntermediateIndex({}, project.folder, TallyBy::Member, 0);
  const auto own = LoadBuildoutIntermediateIndex({}, project.folder, TallyBy::Storey);
  const struct {
    IntermediateTallyTable::Row found;
    int firstKey, secondKey, recordId, record;
  } kLines[] = {{member->At(2), 2, 1, 120001, 1},
                {member->At(6), 3, 2, 10001, 1},
                {member->At(7), 3, 2, 120001, 2},
                {own->At(2), 1, 2, 120001, 1},
                {own->At(7), 2, 3, 120001, 3}};
  for (const auto& line : kLines) {
    EXPECT_EQ(std::tuple(line.found.firstKey, line.found.secondKey, line.found.recordId, line.found.record),
              std::tuple(line.firstKey, line.secondKey, line.recordId, line.record))
        << &line - kLines;
  }
  EXPECT_EQ(LoadGrandTally({}, project.folder, TallyBy::Storey)->At(32).bars[0][1], 121);
  const GrandTallyRow total = LoadBuildoutGrandTally({}, project.folder, TallyBy::Member)->At(32);
  EXPECT_EQ(total.Code(), kGrandTotal);
  EXPECT_EQ(total.concrete[0], 0.5);
  EXPECT_EQ(total.bars[0][1], 21);
  EXPECT_EQ(total.bars[0][9], -5);  // D38
  EXPECT_EQ(LoadBuildoutGroupGrandTally({}, project.folder, TallyBy::Storey)->At(33).barKind, 11);
  for (const int tallyOptions : {0, 2}) {
    project.RunTally();
    const auto reports = CountReportPages(project.Opened().options, 0);
    for (const int report :
         {kBuildoutDetail, kBuildoutMemberIntermediate, kBuildoutStoreyIntermediate, kBuildoutMemberGrand, kBuildoutStoreyGrand})
      EXPECT_EQ(reports[static_cast<std::size_t>(report)].count, 1) << report;
    EXPECT_EQ(reports[kBuildoutMemberGrandBars].count, tallyOptions / 2);
    project.Edit<Options>("d-hir.dat", [](Options& options) { options.word[Options::TallyOptions] = 2; });
  }
}

TEST_F(BuildoutTest, OfAnUnknownSizeAreTold) {
  SetLines("f-c.dat", 503, {1, 4});  // the group has no high-strength bars
  project.Tally();
  EXPECT_EQ(project.bench.Boxes(), "明細集計処理: 1 件の小計データが異常です！\n");
  EXPECT_EQ(LoadGrandTally({}, project.folder, TallyBy::Storey)->At(32).bars[0][1], 121);
}

TEST_F(BuildoutTest, WaitForThePlanEditor) {  // it keeps the members as long as it runs
  auto members = std::make_unique<platform::File>(platform::File::Existing(PathOf(project.folder, "u-c.dat")));
  const std::string before = project.Text("d-hir.dat");
  project.RunTally();
  EXPECT_EQ(project.bench.Boxes(), "明細集計処理: 他の処理でデータを使用中のため集計できません！\n");
  EXPECT_EQ(project.Text("d-hir.dat"), before);
  EXPECT_EQ(project.messages, "1824 1, 1525 0, ") << "the tables are those of before";

  tally::TallyWindow window;
  window.Create();
  project.bench.Pass(1000);
  members.reset();
  project.bench.Pass(1000);
  EXPECT_EQ(project.bench.Boxes(), "");
  EXPECT_GT(project.Option(Options::MemberBuildoutTally), 1);
}

TEST_F(BuildoutTest, LinesThatAreLostAreTold) {
  for (const std::size_t lines : {0u, 4u}) {  // emptied, zeroed
    platform::Replace(PathOf(project.folder, "F-TRN.DAT"), std::vector<std::byte>(lines * sizeof(BuildoutLineRecord)));
    project.Tally();
    EXPECT_EQ(project.bench.Boxes(), "ERROR TALLYRUN: F-TRN.DAT ファイルの読み込みエラー！\n") << lines;
  }
}
