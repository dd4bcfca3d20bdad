// What the main form offers
#include "tallyprint/data/report_pages.h"

#include "tallyprint/data/slit_sealing.h"
#include "tests/tallyrun/tallied_project.h"

using Options = TakeoffOptions;

TEST(ReportPages, DetailListsAreNumberedThrough) {
  Options options{};
  for (I32& word : options.word) word = 1;
  options.word[Options::PageMapFile] = 2;
  options.word[1] = 46, options.word[2] = 92, options.word[3] = 500;  // the third volume is not in use
  options.word[Options::Volume99Lines] = 2;
  options.word[Options::BuildoutPageSlots] = 47;
  const auto reports = CountReportPages(options, 0);
  const struct {
    int report, first, count;
  } kExpected[] = {{0, 1, 1}, {1, 2, 3}, {2, 0, 0}, {kDetailVolume99, 5, 1}, {kBuildoutDetail, 6, 2}, {kMemberIntermediate, 0, 0}};
  for (const auto& expected : kExpected) {
    EXPECT_EQ(reports[static_cast<std::size_t>(expected.report)].first, expected.first) << expected.report;
    EXPECT_EQ(reports[static_cast<std::size_t>(expected.report)].count, expected.count) << expected.report;
  }
}

TEST(ReportPages, OfTheTabOfARebarGroup) {
  Options options{};
  for (I32& word : options.word) word = 1;
  options.word[Options::MemberTally + 1] = 47, options.word[Options::MemberTally + 3] = 2;  // groups 2 and 4
  options.word[Options::StoreyGroupGrand + 3] = 75;
  options.word[Options::StoreyConcreteGrand] = 22;
  options.word[Options::StoreyGrand] = 38;
  EXPECT_EQ(TabGroups(options), (std::vector{2, 4}));
  const struct {
    int tallyOptions, tab, report, pages;
  } kCases[] = {{0, 0, kMemberIntermediate, 2}, {0, 1, kMemberIntermediate, 1}, {0, 1, kStoreyGrand, 2},     {0, 1, kStoreyGrandBars, 0},
                {2, 0, kStoreyGrand, 2},        {2, 1, kStoreyGrand, 0},        {2, 1, kStoreyGrandBars, 1}, {2, 1, kStoreyOther, 2},
                {0, 2, kMemberIntermediate, 0}, {0, 0, kAllGroups, 1}};
  for (const auto& one : kCases) {
    options.word[Options::TallyOptions] = one.tallyOptions;
    EXPECT_EQ(CountReportPages(options, one.tab)[static_cast<std::size_t>(one.report)].count, one.pages) << &one - kCases;
  }
}

TEST(SlitSealing, KindsThatOccurNowhereAreLeftOut) {
  TalliedProject project(2);
  project.Edit<Options>("d-hir.dat", [](Options& options) { options.word[Options::LastStorey] = 3; });
  EXPECT_EQ(ReadSlitSealingRows(project.Opened()).Pages(), 0);
  SlitSealingRecord foundation{}, second{};
  for (int kind = 0; kind < 25; ++kind) foundation.wallKindCode[kind] = 1500 + kind;
  for (int kind = 0; kind < 25; ++kind)
    if (kind % 5 != 0) second.horizontalSlit[kind] = kind;
  project.Put("d-etc.dat", 1, foundation);
  project.Put("d-etc.dat", 3, second);
  const SlitSealingTable table = ReadSlitSealingRows(project.Opened());
  EXPECT_EQ(table.kinds, 20);
  EXPECT_EQ(table.sections, 3);
  EXPECT_EQ(table.Pages(), 3);
  EXPECT_EQ(table.storeys[0].wallKindCode[4], 1506);
  EXPECT_EQ(table.storeys[2].horizontalSlit[4], 6);
  EXPECT_EQ(table.storeys[0].wallKindCode[20], 0);
}
