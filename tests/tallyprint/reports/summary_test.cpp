// What has to be bought: the lines below the grand total
#include "tallyprint/reports/catalogue.h"
#include "tallyprint/reports/rebar_group.h"
#include "tests/tallyprint/reports/printed.h"
#include "tests/tallyrun/tallied_project.h"

using namespace report;

TEST(Summary, TellsDesignedAndRequiredQuantities) {
  TalliedProject project;
  project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
    spec.highStrengthCount[0] = 1;
    spec.hoopSymbol[0].set("U");
    spec.productName[0].set("高強度ＡＢＣＤＥＦＧＨ1275");
    spec.tallyColumn[0][8].set("13"), spec.tallyColumnWeight[0][8] = 1.0, spec.highStrengthLossRate[0][0] = 30;
    spec.tallyColumn[0][9].set("35"), spec.tallyColumnWeight[0][9] = 7.51, spec.lossRate[0][8] = 50;
  });
  project.Heading(2, 3);
  project.Add(SubtotalOf({1, 10}, {1, 50}, 0, 1, {12345.4 / 0.56, 0, 0, 0, 100}));
  project.Add(SubtotalOf({5, 2.5}, {6, 20}, 0, 2, {0, 0, 0, 0, 12}));
  project.Add(SubtotalOf({}, {}, 0, 3, {-446.43}));
  project.Add(SubtotalOf({}, {}, 0, 11, {1000, 200}));
  project.Add(SubtotalOf({}, {}, 0, 17, {0, 4.5}));
  project.Add(SubtotalOf({}, {}, 0, 6, {3}));
  project.Tally();

  struct Cell {
    int row, column;
    const char* text;
  };
  const auto expect = [&](const char* what, bool tons, MinusSign minus, const auto& change, const std::vector<Cell>& cells) {
    Session session = project.Opened();
    change(session);
    KeptPages kept;
    ASSERT_EQ(RunReport({}, session, kMemberGrand, {.tons = tons, .minus = minus}, kept), Outcome::Done);
    ASSERT_EQ(kept.pages.size(), 1u);
    for (const auto& [row, column, text] : cells)
      EXPECT_EQ(kept.pages[0].Cells(row, column, static_cast<int>(std::strlen(text))), text) << what << " " << row << " " << column;
  };
  expect("metres", false, MinusSign::Plain, [](Session&) {},
         {{42, 24, "コンクリート＝ 12.50 "},
          {42, 74, "型　枠＝ 70.00 "},
          {45, 36, "※　高強度せん断補強筋（高強度ＡＢＣＤＥＦＧ）＋　極太筋"},
          {46, 36, "       U13       D35"},
          {48, 36, "     1.000     7.510"},
          {50, 5, "    15.151"},
          {51, 5, "   $-0.250"},
          {52, 5, "     *16.5"},
          {53, 5, "        #3"},
          {50, 36, "     1.000     1.502"},
          {50, 118, "    12.345                                   0.304"},
          {51, 118, "   $-0.250"},
          {53, 36, "       3.0       5.0"},
          {55, 36, "      1.03      1.58"},
          {55, 118, "     12.84                                    0.32"},
          {56, 118, "    $-0.26"},
          {55, 5, "     15.77"}});
  expect("stock lengths from D22 on, blocks apart", false, MinusSign::Triangle,
         [](Session& session) {
           session.options.word[TakeoffOptions::StockLengths] = 105;
           session.spec.excludeBlocks = 1;
         },
         {{42, 60, "型枠＝ 50.00  (Ｃブロック＝ 20.00 )"},
          {51, 118,
           "  $\xF5\x49"
           "0.250"},
          {53, 36, "       3.0       ---"},
          {53, 118, "       4.0       4.0       4.0       4.0       ---"},
          {55, 36, "      1.03      1.50"},
          {59, 118, "※ D22 以上を定尺 500mm単位で出力"}});
  expect("tons", true, MinusSign::Plain, [](Session&) {},
         {{5, 149, "鉄　筋    ( ton )"},
          {9, 118, "    12.345"},
          {48, 19, "               "},
          {50, 5, "    15.151"},
          {50, 118, "          "},
          {55, 118, "     12.84"}});
}

TEST(Summary, IsTheSameInEveryTable) {
  TalliedProject project;
  project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
    spec.highStrengthCount[0] = 1;
    spec.tallyColumn[0][8].set("13"), spec.tallyColumnWeight[0][8] = 0.995, spec.highStrengthLossRate[0][0] = 40;
  });
  for (const int category : {3, 4}) {  // 4738.5 kg each: 4.739 t twice, but 9.477 t together, and 9.856 t with the loss
    project.Heading(2, category);
    project.Add(SubtotalOf({}, {}, 0, 11, {4762.32}));
  }
  const auto page = [&](int report, bool tons) {
    KeptPages kept;
    EXPECT_EQ(RunReport({}, project.Opened(), report, {.tons = tons}, kept), Outcome::Done);
    return kept.pages.at(0);
  };
  project.Tally();
  EXPECT_EQ(page(kMemberGrand, false).Cells(55, 5, 10), "      9.86");
  project.Tally(2);
  for (const int report : {kMemberGrandBars, kStoreyGrandBars}) {
    for (const bool tons : {false, true}) {
      EXPECT_EQ(page(report, tons).Cells(47, 204, 9), "9.477 ton") << report;
      EXPECT_EQ(page(report, tons).Cells(53, 205, 8), "9.86 ton") << report;
    }
  }
}

TEST(Summary, WeighsTheSameInWhateverOrderItWasAddedUp) {
  double metres = 0;  // a hair less than 100 m, which weigh 99.5 kg
  for (int rows = 0; rows < 1000; ++rows) metres += 0.1;
  ASSERT_LT(metres, 100);
  EXPECT_DOUBLE_EQ(TonsOfLength(metres, 0.995, MinusSign::Plain), 0.1);
}

TEST(Summary, OfAStoreyStandsUnderItsName) {
  TalliedProject project(7);
  for (int category = 1; category <= 10; ++category) {  // so long that the total has a page of its own
    project.Heading(7, category);
    for (const int kind : {1, 2, 3}) project.Add(SubtotalOf({1, 1}, {1, 1}, 0, kind, {1}));
  }
  project.Heading(8, 0);  // その他
  project.Add(SubtotalOf({1, 1}, {1, 1}, 0, 1, {1}));
  project.Add(SubtotalOf({}, {}, 1, 1, {1}));
  const struct {
    int tallyOptions, report, group;
    const char* storeys;
  } cases[] = {{1, kMemberGrand, 0, "667"}, {3, kMemberGrand, 0, "67"}, {3, kMemberGrandBars, 0, "67"}, {3, kMemberGrandBars, 1, "7"}};
  for (const auto& [tallyOptions, report, group, expected] : cases) {
    project.Tally(tallyOptions);
    KeptPages kept;
    ASSERT_EQ(RunReport({}, project.Opened(), report, {.group = group}, kept), Outcome::Done);
    std::string storeys;
    for (const Page& page : kept.pages) {
      const std::string title = page.Cells(1, 0, 150);
      storeys += title.find('F') == title.npos ? '?' : title[title.find('F') - 1];
    }
    EXPECT_EQ(storeys, expected) << report;
  }
}
