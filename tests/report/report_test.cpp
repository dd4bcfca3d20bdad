#include <gtest/gtest.h>

#include "common/records/display_line.h"
#include "platform/bench/bench.h"
#include "platform/file.h"
#include "report/output.h"

using namespace report;
using platform::Drawn;

namespace {

Page Sample(int number) {  // pieces of the combined grand table
  Page page{number};
  page.Line({190, 4, 1, 4}, {199, 4, 1, 4}, Rule::Medium);
  page.Band({19, 7, 4, 15}, {54, 8, 4, 15});
  page.Text({19, 7, 4, 15}, Font::Cell, "  Fc24", true);
  page.Text({78, 1, 1, 2}, Font::Double, "部材別大集計表");
  page.Text({118, 58, 0, 1, 10}, Font::Condensed, "※ D19");
  page.Line({2, 10}, {199, 10}, Rule::Separator);
  return page;
}

std::string Told(const std::vector<Drawn>& printed) {  // the flow of the jobs: "KEYPLAN_LIST{..}" has two pages
  std::string told;
  for (const Drawn& drawn : printed) {
    if (drawn.kind == Drawn::Job) told += drawn.text + '{';
    if (drawn.kind == Drawn::Page) told += '.';
    if (drawn.kind == Drawn::End) told += '}';
    if (drawn.kind == Drawn::Abort) told += '!';
  }
  return told;
}

}  // namespace

TEST(Grid, FollowsThePrintableArea) {
  struct {
    int horzRes, vertRes;
    std::vector<int> main, wide;  // cell, line, left, top, height of the heading font
  } const cases[] = {
      {6814, 4760, {31, 76, 248, 76, 74}, {28, 79, 224, 158, 67}},
      {4760, 6814, {22, 109, 220, 109, 44}, {20, 113, 100, 113, 40}},
      {3300, 2550, {16, 38, 0, 0, 38}, {14, 38, 0, 0, 33}},
      {2000, 1300, {9, 20, 72, 20, 21}, {8, 21, 64, 42, 19}},
  };
  const auto told = [](const CharGrid& grid) { return std::vector{grid.cell, grid.line, grid.left, grid.top, grid.fonts[2].height}; };
  for (const auto& [horzRes, vertRes, main, wide] : cases) {
    const auto grids = TallyGrids({horzRes, vertRes});
    EXPECT_EQ(told(grids[0]), main) << horzRes;
    EXPECT_EQ(told(grids[1]), wide) << horzRes;
  }
  EXPECT_EQ(TallyGrids({6814, 4760})[2].cell, 32);
  EXPECT_EQ(TallyGrids({6814, 4760})[0].fonts[3].width, 29);
  EXPECT_EQ(TallyGrids({6814, 4760})[1].fonts[3].width, 24);

  const CharGrid specification = SpecificationGrid({6600, 4800}), square = SpecificationGrid({3000, 3000});
  EXPECT_EQ(told(specification), (std::vector{33, 104, 330, 208, 66}));
  EXPECT_EQ(told(square), (std::vector{15, 68, 0, 0, 30}));
  EXPECT_EQ(told(KeyPlanGrid({4724, 2000})), (std::vector{25, 33, 250, 66, 50}));
}

TEST(Report, StandsOnThePrintersGrid) {
  platform::Bench bench;
  bench.SetPrinter(6814, 4760, 288);
  const auto printer = platform::MakePrinter("");
  PrintOutput out(*printer, TallyGrids({6814, 4760, platform::Face::Mincho}));
  out.Begin("SYUKEI_DBUZ1_LST");
  ASSERT_TRUE(out.Add(Sample(1)));
  EXPECT_EQ(out.End(), Outcome::Done);

  const auto printed = bench.Printed();
  ASSERT_EQ(printed.size(), 9u);  // job and page, the six items, end
  const auto at = [&](int i) { return std::vector{printed[i].from.x, printed[i].from.y}; };
  EXPECT_EQ(at(2), (std::vector{190 * 31 + 248, 4 * 76 + 19 + 76}));
  EXPECT_EQ(at(3), (std::vector{19 * 31 + 248, 7 * 76 + 20 + 76}));
  EXPECT_EQ(at(5), (std::vector{78 * 31 + 248, 76 + 38 + 76}));
  EXPECT_EQ(at(6), (std::vector{118 * 31 + 248, 58 * 76 + 10 + 76}));
  EXPECT_EQ(at(7), (std::vector{2 * 31 + 248, 10 * 76 - 13 + 76}));
  EXPECT_EQ(printed[5].font.height, 124);
  EXPECT_EQ(printed[5].font.face, platform::Face::Mincho);
  EXPECT_EQ(printed[6].font.width, 29);
}

TEST(Report, IsOneJobOfTheChosenPages) {
  platform::Bench bench;
  bench.SetPrinter(6814, 4760, 288);
  const auto printer = platform::MakePrinter("");
  const auto print = [&](PageRange range, int stopAt = 99) {
    int page = 0;
    PrintOutput out(*printer, TallyGrids({6814, 4760}), range, [&] { return page == stopAt; });
    out.Begin("A");
    for (page = 1; page <= 5 && out.Add(Sample(page)); ++page) {}
    return out.End();
  };
  EXPECT_EQ(print({2, 4}), Outcome::Done);
  EXPECT_EQ(Told(bench.Printed()), "A{...}");
  EXPECT_EQ(print({6, 9}), Outcome::Empty);
  EXPECT_EQ(print({3, 2}), Outcome::Empty);
  EXPECT_EQ(Told(bench.Printed()), "");
  EXPECT_EQ(print({1, 5}, 3), Outcome::Stopped);
  EXPECT_EQ(Told(bench.Printed()), "A{..!");
  bench.FailPage(2);
  EXPECT_EQ(print({1, 5}), Outcome::Failed);
  EXPECT_EQ(Told(bench.Printed()), "A{..!");
}

TEST(Report, IsShownFromDisplayRecords) {
  const char* const name = "DISP03.DAT";
  DisplayOutput out(name, ScreenGrid(1), {2, 2});
  out.Begin("");
  for (int page = 1; page <= 3; ++page) ASSERT_TRUE(out.Add(Sample(page)));
  ASSERT_EQ(out.End(), Outcome::Done);

  auto file = platform::File::ReadOnly(name);
  DisplayLineRecord records[6];
  ASSERT_EQ(file.Read(0, std::as_writable_bytes(std::span(records))), 5u * sizeof records[0]);
  struct {
    int kind, style, x1, y1, x2, y2;
    const char* text;
  } const cases[] = {
      {1, 2, 1140, 51, 1194, 51, ""},  {0, 11, 114, 87, 0, 0, "  Fc24"}, {0, 2, 468, 18, 0, 0, "部材別大集計表"},
      {0, 4, 708, 696, 0, 0, "※ D19"}, {1, 1, 12, 118, 1194, 118, ""},
  };
  for (int i = 0; i < 5; ++i) {
    const DisplayLineRecord& record = records[i];
    const auto& expected = cases[i];
    EXPECT_EQ(record.page, 2);
    EXPECT_EQ((std::vector<int>{record.kind, record.style, record.x1, record.y1, record.x2, record.y2}),
              (std::vector<int>{expected.kind, expected.style, expected.x1, expected.y1, expected.x2, expected.y2}))
        << i;
    EXPECT_EQ(record.text.view(), expected.text);
  }
  platform::Remove(name);
}
