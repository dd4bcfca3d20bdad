// Where the pages end
#include "companions/tallyrun/tables/grand.h"
#include "tests/tallyrun/tallied_project.h"

namespace {

using namespace tally;

SumsByPlace StoreysWith(int storeys, int kindsOfBars) {
  SumsByPlace sums;
  for (int storey = 1; storey <= storeys; ++storey)
    for (int kind = 0; kind < kindsOfBars; ++kind)
      Add(sums.In({storey, 1}), SubtotalOf({}, {}, 0, Sums::kBarKinds[static_cast<std::size_t>(kind)], {1.0 * storey}));
  sums.Complete();
  return sums;
}

std::string Runs(const auto& rows, int pageRows) {  // "body*30" and so on, page by page
  std::string text;
  for (std::size_t r = 0, end; r < rows.size(); r = end) {
    const auto code = [&](std::size_t row) { return rows[row].Code() > 0 && rows[row].Code() < 150 ? 1 : rows[row].Code(); };
    for (end = r + 1; end < rows.size() && end % static_cast<std::size_t>(pageRows) != 0 && code(end) == code(r);) ++end;
    text += Format("%s*%d ", code(r) == 1 ? "body" : Format("%d", code(r)).c_str(), static_cast<int>(end - r));
    if (end % static_cast<std::size_t>(pageRows) == 0) text += "| ";
  }
  return text;
}

}  // namespace

TEST(Pages, OfTheGrandTallyOfAGroup) {
  const struct {
    int storeys, kinds;
    const char* pages;
  } kCases[] = {
      {30, 1, "0*1 body*30 0*1 150*1 153*1 0*5 | "},
      {31, 1, "0*1 body*30 0*6 150*1 151*1 | 0*1 152*1 body*1 0*29 150*1 153*1 0*5 | "},
      {15, 2, "0*1 body*30 150*1 153*2 0*5 | "},
      {10, 3, "0*1 body*30 0*4 150*1 151*3 | 0*1 152*3 0*26 150*1 153*3 0*5 | "},  // no room for the grand total
      {9, 3, "0*1 body*27 0*2 150*1 153*3 0*5 | "},
  };
  for (const auto& one : kCases) {
    const auto rows = GroupGrandPages(StoreysWith(one.storeys, one.kinds), Order::ByStorey, 0);
    EXPECT_EQ(Runs(rows, GroupGrandTallyTable::kPageRows), one.pages) << one.storeys << " storeys, " << one.kinds << " kinds";
  }
  const auto rows = GroupGrandPages(StoreysWith(31, 1), Order::ByStorey, 0);
  EXPECT_EQ(rows[38].bars[0], 465);  // of the storeys so far
  EXPECT_EQ(rows[40].bars[0], 465);
  EXPECT_EQ(rows[39 + 33].bars[0], 496);
  EXPECT_EQ(GroupGrandPages(StoreysWith(51, 11), Order::ByStorey, 0).size(), 53U * 39U);  // the most there can be
}

TEST(Pages, OfTheGrandTallyOfAllGroups) {
  constexpr int kNone[5] = {};
  EXPECT_EQ(Runs(GrandPages(StoreysWith(15, 2), Order::ByStorey, kNone), 37), "0*1 body*30 150*1 153*5 | ");
  EXPECT_EQ(Runs(GrandPages(StoreysWith(16, 2), Order::ByStorey, kNone), 37),
            "0*1 body*30 150*1 151*5 | 0*1 152*5 0*1 body*2 0*22 150*1 153*5 | ");
  EXPECT_EQ(Runs(GrandPages(StoreysWith(7, 5), Order::ByStorey, kNone), 37),
            "0*1 body*30 150*1 151*5 | 0*1 152*5 0*1 body*5 0*19 150*1 153*5 | ");
}

TEST(Pages, TotalsOfAListAreNotTornApart) {
  const SumsByPlace sums = StoreysWith(1, 3);
  for (const Order order : {Order::ByStorey, Order::ByMemberInStorey}) {
    for (std::size_t lines = 1; lines < 100; ++lines) {
      const IntermediateTally list = ListRecords(std::vector(lines, ListedRecord{{1, 1}, 10001, 1}), order, sums, 0);
      const auto separator = std::ranges::find(list.rows, 16, &IntermediateTallyTable::Row::code) - list.rows.begin();
      EXPECT_EQ(std::ranges::count(list.rows, 12, &IntermediateTallyTable::Row::code), static_cast<long>(lines));
      EXPECT_EQ(list.rows.size(), static_cast<std::size_t>(separator) + 5);
      EXPECT_EQ(separator / 45, (separator + 4) / 45) << lines;
      EXPECT_GT(separator % 45, 0) << lines;
      EXPECT_TRUE(order == Order::ByStorey || list.rows[static_cast<std::size_t>(separator) - 1].code == 12) << lines;
    }
  }
}

TEST(Pages, OfConcreteAndFormworkHaveRoomForEveryLine) {  // on later pages one line is carried over
  const auto pages = [](int lines, int firstPage) { return 1 + (std::max(lines - firstPage, 0) + firstPage - 2) / (firstPage - 1); };
  for (int lines = 1; lines <= 51; ++lines) {
    Source source;
    for (int line = 1; line <= lines; ++line)
      source.subtotals.push_back({{{line, std::min(line, +kOther)}, 10001, line}, SubtotalOf({1, 1}, {})});
    TakeoffOptions options{};
    options.word[TakeoffOptions::TallyOptions] = 2;
    SetCounters(options, MakeTally(source, false));
    const auto reports = CountReportPages(options, 0);
    EXPECT_EQ(reports[kMemberGrand].count, pages(std::min(lines, +kOther), 21)) << lines;
    EXPECT_EQ(reports[kStoreyGrand].count, pages(lines, 21)) << lines;
    EXPECT_EQ(reports[kStoreyOther].count, pages(lines, 18)) << lines;
  }
}

TEST(Pages, EachStoreyHasItsOwn) {
  TalliedProject project(3);
  project.Heading(1, 1);
  project.Add(SubtotalOf({1, 1}, {}, 0, 1, {10}));
  project.Heading(3, 0);  // nothing on the second storey, and only その他 here
  project.Add(SubtotalOf({1, 2}, {}, 0, 1, {20}));
  project.Tally(3);
  EXPECT_EQ(project.bench.Boxes(), "");

  const auto list = LoadIntermediateIndex({}, project.folder, TallyBy::Member, 0);
  for (const int row : {0, 45}) EXPECT_EQ(list->At(row).code, 11);
  EXPECT_EQ(list->At(47).secondKey, 3);
  EXPECT_EQ(project.Option(TakeoffOptions::MemberTally), 45 + 6 + 1);

  const auto group = LoadGroupGrandTally({}, project.folder, TallyBy::Member, 0);
  const auto all = LoadGrandTally({}, project.folder, TallyBy::Member);
  const struct {
    GrandTallyKey found;
    int storey, code;
  } kKeys[] = {{group->At(1), 1, 1}, {group->At(33), 0, 153}, {group->At(40), 3, 101}, {group->At(72), 0, 153},
               {all->At(1), 1, 1},   {all->At(38), 3, 101},   {all->At(69), 0, 153},   {all->At(75), 0, 0}};
  for (const auto& key : kKeys) {
    EXPECT_EQ(key.found.Storey(), key.storey) << &key - kKeys;
    EXPECT_EQ(key.found.Code(), key.code) << &key - kKeys;
  }
  EXPECT_EQ(group->At(72).bars[0], 20);  // of this storey alone
  EXPECT_EQ(all->At(69).bars[0][0], 20);
  const auto reports = CountReportPages(project.Opened().options, 0);
  EXPECT_EQ(reports[kMemberGrand].count, 2);
  EXPECT_EQ(reports[kMemberGrandBars].count, 2);
  EXPECT_EQ(reports[kStoreyGrand].count, 1);
}

TEST(Pages, TooManyForOnePerStorey) {
  TalliedProject project(50);
  for (int storey = 1; storey <= 51; ++storey) {
    for (int category = 1; category <= 30; ++category) {
      project.Heading(storey, category);
      for (const int kind : {1, 2}) project.Add(SubtotalOf({1, 1}, {1, 1}, 0, kind, {1}));
    }
  }
  project.Tally(3);
  EXPECT_EQ(project.bench.Boxes(), "明細集計処理: 階別に分けて集計できません。通常の集計を行います。\n");
  EXPECT_EQ(project.Option(TakeoffOptions::TallyOptions), 2);
  EXPECT_EQ(project.Option(TakeoffOptions::MemberConcreteGrand), 30);
  EXPECT_EQ(LoadGrandTally({}, project.folder, TallyBy::Member)->At(1).concrete[0], 102);
}
