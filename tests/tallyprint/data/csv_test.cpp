// The tally for a spreadsheet
#include "tallyprint/data/tally_csv.h"

#include "tests/tallyrun/tallied_project.h"

namespace {

class CsvTest : public testing::Test {
 protected:
  CsvTest() : project(3) {
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) { plan.buildingName.set("A,B棟"); });
    project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
      spec.highStrengthCount[2] = 2;
      spec.tallyColumnWeight[2][8] = 1.0;
      spec.tallyColumnWeight[2][10] = 7.51;
      spec.tallyColumn[2][8].set("13");  // the first bar of the product was dropped
      spec.productDiameter[2][0].set("11");
      spec.productDiameter[2][1].set("13");
      spec.productSize[2][0] = 10.7;
      spec.productSize[2][1] = 12.6;
      spec.highStrengthLossRate[2][0] = 100;
    });
    for (const int page : {1, 2}) {  // every quantity in two parts
      project.Heading(3, 3);
      project.Add(SubtotalOf({1, 10.25 * page}, {2, 4}, 0, 1, {0, 100.0 * page}));
      project.Add(SubtotalOf({}, {}, 0, 2, {0, 0, 0, 0, 2.5 * page}));
      TakeoffSubtotalRecord bars = SubtotalOf({3, 1}, {}, 2, 11, {50, 0, 20});
      bars.mechanicalJoints[2] = 3;
      project.Add(bars);
    }
    project.Tally();
  }
  std::vector<std::vector<std::string>> Lines() const {
    std::vector<std::vector<std::string>> lines(1);
    std::string cell;
    bool quoted = false;
    for (const char byte : project.Text("..\\buibetu.csv")) {
      if (byte == '"') quoted = !quoted;
      if (byte == ',' && !quoted)
        lines.back().push_back(std::exchange(cell, ""));
      else if (byte == '\n')
        lines.emplace_back();
      else if (byte != '\r' && byte != '"')
        cell += byte;
    }
    return lines;
  }
  TalliedProject project;
};

}  // namespace

TEST_F(CsvTest, EachCellIsTheSumOfItsDetails) {
  Session session = project.Opened();
  ASSERT_TRUE(WriteTallyCsv({}, session, false));
  auto lines = Lines();
  EXPECT_EQ(lines[0], std::vector<std::string>{"A,B棟"});
  EXPECT_EQ(lines[3], (std::vector<std::string>{"", "1", "0", "3", "0"}));
  EXPECT_EQ(lines[6][3], "SD295A");
  EXPECT_EQ(lines[6][4], "SD345");
  constexpr std::size_t kHeading = 12, kGroup = 22;  // columns before those of a group
  EXPECT_EQ(lines[kHeading][kGroup + 8], "D13");
  EXPECT_EQ(lines[kHeading + 2][kGroup + 96], "12.6");
  EXPECT_EQ(lines.size(), kHeading + 5 + 9 * 51 * 5 + 1);  // nine categories have a name

  constexpr std::size_t kStorey3 = kHeading + 5 + 2 * 51 * 5 + (51 - 3) * 5;  // of the third category; the highest storey comes first
  const auto cell = [&](std::size_t line, std::size_t column) { return lines[kStorey3 + line][column]; };
  EXPECT_EQ(cell(0, 0) + cell(0, 1), "柱2F");
  const struct {
    std::size_t line, column;
    const char* text;
  } kCells[] = {
      {0, 2, "      30.75"},     {0, 4, "       2.00"},     {0, 11, "       8.00"},
      {0, kGroup + 8, "0.299"},  {0, kGroup + 34, "7.5"},    // 300 m D13, welds D22
      {2, kGroup + 96, "0.100"}, {2, kGroup + 64, "0.300"},  // 100 m of the first high-strength bar, 40 m D35
      {2, kGroup + 64 + 5, "6"}, {1, kGroup + 8, ""},
  };
  for (const auto& expected : kCells)
    EXPECT_EQ(cell(expected.line, expected.column), expected.text) << expected.line << ", " << expected.column;

  ASSERT_TRUE(WriteTallyCsv({}, session, true));
  lines = Lines();
  EXPECT_EQ(cell(0, kGroup + 8), "0.310");   // 4 %
  EXPECT_EQ(cell(2, kGroup + 96), "0.110");  // 10 %
  session.options.word[TakeoffOptions::StockLengths] = 102;
  ASSERT_TRUE(WriteTallyCsv({}, session, true));
  lines = Lines();
  EXPECT_EQ(cell(0, kGroup + 8), "0.299") << "counted in stock lengths, from D13 on";
  EXPECT_EQ(cell(2, kGroup + 96), "0.110");
}

TEST_F(CsvTest, WhatIsInNoCategoryComesLast) {
  project.Heading(2, 0);
  project.Add(SubtotalOf({1, 7.5}, {}));
  project.Tally();
  ASSERT_TRUE(WriteTallyCsv({}, project.Opened(), false));
  const auto lines = Lines();
  ASSERT_EQ(lines.size(), 12u + 5 + 10 * 51 * 5 + 1);
  const auto& storey = lines[lines.size() - 1 - 2 * 5];
  EXPECT_EQ(storey[0] + storey[1] + storey[2], "その他1F       7.50");
}

TEST_F(CsvTest, NothingIsWrittenAfterAnError) {
  Session session = project.Opened();
  session.spec.diameterBound[1][1] = 16;
  EXPECT_FALSE(WriteTallyCsv({}, session, false));
  EXPECT_EQ(project.bench.Boxes(), "Error !: 計算仕様エラー(02)\n");
  platform::Remove(PathOf(project.folder, "d-m99.dat"));
  EXPECT_FALSE(WriteTallyCsv({}, project.Opened(), false));
  EXPECT_EQ(project.bench.Boxes(), "Error !: 小計ファイルのオープンエラー！\n");
  EXPECT_FALSE(platform::Exists("buibetu.csv"));
}
