// The detail list: what stands where, and that it adds up
#include "common/bars/bar_texts.h"
#include "tallyprint/reports/bar_names.h"
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/reference_building.h"
#include "tests/tallyprint/reports/printed.h"
#include "tests/tallyrun/random_buildouts.h"

using namespace report;

namespace {

class DetailListTest : public testing::Test {
 protected:
  DetailListTest() {
    project.StartRun({});
    project.Edit<EstimationSpec>("ksn.dat", [](EstimationSpec& spec) {
      spec.highStrengthCount[0] = spec.highStrengthCount[1] = 1;
      for (int group = 0; group < 2; ++group) {
        spec.hoopSymbol[group].set("U");
        spec.tallyColumn[group][8].set("12.6");
        for (int i = 0; i < 4; ++i) spec.tallyColumn[group][9 + i].set(std::string(spec.diameter[group][8 + i].view()));
      }
    });
  }
  template <class R>
  void Store(const char* file, const std::vector<R>& records) const {
    platform::Replace(PathOf(project.folder, file), std::as_bytes(std::span(records)));
  }
  void Add(int code, int number) { lines_.push_back({code, number}); }
  void Add(const TakeoffDetailRecord& record) {
    details.push_back(record);
    Add(200, static_cast<int>(details.size()));
  }
  void Add(const TakeoffSubtotalRecord& record) {
    subtotals.push_back(record);
    Add(300, static_cast<int>(subtotals.size()));
  }
  std::vector<Page> Print(const char* boxes = "") {
    DetailPageMap map{};
    for (std::size_t i = 0; i < lines_.size(); ++i) map.lineCode[i] = lines_[i].first, map.record[i] = lines_[i].second;
    project.Put("d-h01.dat", 1, map);
    Store("D-TRN.DAT", details);
    Store("D-MID.DAT", subtotals);
    Store("D-CMT.DAT", formulas);
    project.Edit<TakeoffOptions>("d-hir.dat", [&](TakeoffOptions& options) { options.word[1] = static_cast<int>(lines_.size()) + 1; });
    Session session;
    EXPECT_TRUE(OpenSession({}, session));
    KeptPages kept;
    EXPECT_EQ(RunReport({}, session, kDetailVolume1, {}, kept), Outcome::Done);
    EXPECT_EQ(bench.Boxes(), boxes);
    return kept.pages;
  }

  platform::Bench bench;
  TestProject project{4};
  std::vector<TakeoffDetailRecord> details;
  std::vector<TakeoffSubtotalRecord> subtotals;
  std::vector<TakeoffFormulaRecord> formulas;

 private:
  std::vector<std::pair<int, int>> lines_;
};

struct Bar {
  int code, length, bars, places;
  double metres;
  int equalWelds = 0, unequalWelds = 0, hoopPieces = 0, name = 1, mesh = 0;
};
TakeoffDetailRecord RecordOf(const Bar& bar) {
  TakeoffDetailRecord record{};
  record.lineType = 1;
  record.barCode = bar.code;
  record.barLength = bar.length;
  record.barsPerMember = bar.bars;
  record.barMembers = bar.places;
  record.barMetres = bar.metres;
  record.equalWelds = static_cast<std::uint16_t>(bar.equalWelds);
  record.unequalWelds = static_cast<std::uint16_t>(bar.unequalWelds);
  record.hoopPieces = bar.hoopPieces;
  record.barName = bar.name;
  record.weldedMesh = bar.mesh;
  return record;
}

}  // namespace

TEST_F(DetailListTest, BarsStandUnderTheirDiameter) {
  constexpr int kGroup2 = 65536, kSpiral = 100, kWelded = 200, kWeldedSpiral = 1300;
  const struct {
    Bar bar;
    const char* cells;  // from column 94: diameter, lengths, bars, then the eight columns of the head
    bool band = false;
  } cases[] = {
      {{2, 3000, 4, 3, 36, 6}, "   D13  3.000                    3.000   4  3            36.00(  *3.0)"},
      {{8, 3000, 4, 3, 36, 0, 5},
       "   D32  3.000                    3.000   4  3                                                 (  /2.5)   36.00"},
      {{9, 3000, 4, -3, -36}, "   D35  3.000                    3.000   4  3           -36.00", true},
      {{21 + kSpiral, 2000, 9, 1, 18}, "   U12  2.000                    2.000   9  1   $18.00", true},
      {{1 + kWeldedSpiral, 2000, 9, 1, 18, 0, 0, 9}, "   D10  2.000                    2.000   9  1   $18.00(    #9)"},
      {{1 + kWelded, 2000, 9, 1, 18, 0, 0, 9}, "   D10  2.000                    2.000   9  1    18.00(    #9)"},
      {{kGroup2 + 5, 2000, 9, 1, 18}, "  SD22  2.000                    2.000   9  1                           [SD22]   18.00"},
      {{kGroup2 + 1, 2000, 9, 1, 18, 4}, "  SD10  2.000                    2.000   9  1    18.00(  *2.0) [SD10]"},
      {{0, 0, 2, 6, 0, 0, 0, 0, 45, 12}, "                                         2  6"},
      {{5, 0, 2, 6, 0}, "   D22"},
      {{1, 250000, 4, 100, 1234567.89}, "   D10 250.000                 250.000   4 100 1234567.89"},
  };
  for (const auto& one : cases) Add(RecordOf(one.bar));
  const Page page = Print().front();
  int row = 9;
  for (const auto& one : cases) {
    std::string cells = page.Cells(row, 94, 115);
    cells.erase(cells.find_last_not_of(' ') + 1);
    EXPECT_EQ(cells, one.cells);
    const bool band = std::ranges::any_of(page.items, [&](const Item& item) { return item.kind == Item::Band && item.from.row == row; });
    EXPECT_EQ(band, one.band) << row;
    ++row;
  }
}

TEST_F(DetailListTest, LongSubtotalsDoNotTouch) {
  Add(103, 202);
  Add(SubtotalOf({}, {}, 0, 1, {18062.78, 112410.36}));
  const Page page = Print().at(0);
  std::string text;
  for (int row = 0; row < 60; ++row) text += page.Cells(row, 124, 80);
  EXPECT_NE(text.find("18062.78 112410.36"), text.npos);
}

TEST_F(DetailListTest, LinesAroundTheRows) {
  project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
    plan.tallyName[0].set("耐圧スラブ1");
    for (int i = 0; i < 9; ++i) plan.x.name[i].set(Format("X%d", 8 + i)), plan.y.name[i].set(Format("YA%d", 8 + i));
  });
  TakeoffPositionRecord positions{};
  positions.symbol.set("C1");
  positions.lineType = 2;
  positions.gridCode[0].x = 103, positions.gridCode[0].y = 202;
  positions.gridCode[1].x = 303, positions.gridCode[1].y = 406;
  positions.sequence[0] = 1, positions.sequence[1] = 12;
  positions.memberKindCode = 401, positions.entries = 2, positions.places = 12;
  details.push_back(std::bit_cast<TakeoffDetailRecord>(positions));
  TakeoffFormulaRecord formula{};
  formula.kind[0] = 1, formula.kind[2] = 4;
  formula.text[0].set("1.26="), formula.text[2].set("abc");
  formulas.push_back(formula);
  const auto subtotal = [&](int code, double first, int concrete = 0) {
    TakeoffSubtotalRecord record{};
    record.rowCode = static_cast<std::uint16_t>(code), record.bars[0] = first, record.concreteKind = concrete;
    record.concreteVolume = 2.5;
    Add(record);
  };
  Add(101, 202), Add(100, 305), Add(500, 1), Add(400, 1), Add(601, 0);
  subtotal(1, 12.5, 2), subtotal(11, 2.5), subtotal(2, 7), subtotal(6, 7.9), subtotal(6, 8), subtotal(0, 0);
  Add(200, 9), Add(300, 0), Add(400, 7), Add(500, 2);  // no such records: told once
  const Page page = Print("ERROR !: データが異常です。\n").front();

  const struct {
    int row, column;
    const char* cells;
  } cases[] = {{9, 4, "耐圧スラブ1 1F     "},
               {10, 4, "その他      2F         ～ 4F "},
               {11, 4,
                "C1       \xF5\x44"
                "12     傾斜柱      1 (   X8-X10  ,  YA9 通り )    12 (  X10 通り , YA11-YA13 )"},
               {12, 20, "\xF5\x41  1.26=   "},
               {12, 140, "※  abc"},
               {13, 136, "[SD]  10/U12   13/35   16/38   19/41   22/51   25/--"},
               {14, 36, "小　計 B     2.50 "},
               {14, 124, "小  計（上）       12.50"},
               {15, 124, "  〃  （下）        2.50"},
               {16, 124, "圧　接（上）       *7.00"},
               {17, 124, "溶　接（上）          #7"},
               {18, 124, "  〃  （上）          #8"},
               {19, 124, "             "},
               {20, 4, "             "}};
  for (const auto& one : cases) EXPECT_EQ(page.Cells(one.row, one.column, static_cast<int>(std::strlen(one.cells))), one.cells) << one.row;
}

namespace {

Sums SubtotalsOf(const std::vector<Page>& pages) {  // each is that of the rows above it
  Sums all, rows, subtotals;
  const auto endBlock = [&](int page) {
    EXPECT_EQ(Difference(rows, subtotals), "") << page;
    Add(all, subtotals);
    rows.clear(), subtotals.clear();
  };
  for (const Page& page : pages) {
    for (int row = 9; row < 54; ++row) {
      if (page.Cells(row, 36, 1) == "(" || page.Cells(row, 20, 2) == "※") continue;  // positions, comments
      const bool subtotal = std::ranges::any_of(page.items, [&](const Item& item) {
        return item.kind == Item::Text && item.from.row == row &&
               (item.from.column == 36 || item.from.column == 64 || item.from.column == 124);
      });
      if (!subtotal && !subtotals.empty()) endBlock(page.number);
      Sums& sums = subtotal ? subtotals : rows;
      for (const auto& [from, to] : {std::pair{45, 53}, {73, 81}}) AddRow(sums, page, row, from, to);  // m3, m2
      Sums bars;
      AddRow(bars, page, row, 140);
      for (const auto& [place, value] : bars)  // welds stand beside the bars, below them under their diameter
        sums[place.back() == '*' ? "*" : place] += value;
    }
  }
  endBlock(0);
  return all;
}

}  // namespace

TEST(DetailList, OfTheSmallBuildingAddsUp) {
  ReferenceBuilding building;
  building.TakeOff();
  KeptPages kept;
  ASSERT_EQ(RunReport({}, building.Opened(), kDetailVolume1, {}, kept), Outcome::Done);
  EXPECT_EQ(kept.title, "MEISAI1_LST");
  EXPECT_EQ(kept.pages.size(), 5u);
  EXPECT_EQ(
      Difference({{"53 ", 26.48}, {"81 ", 146.38}, {"148 ", 1318.30}, {"156 ", 274}, {"180 ", 358.72}, {"*", 32}}, SubtotalsOf(kept.pages)),
      "");
}

TEST(BuildoutList, OfALargeBuildingAddsUp) {
  TalliedProject project(50);
  SetTwoHighStrengthBars(project);
  RandomBuildouts(project, 51);
  for (const int stockLengths : {0, 103}) {
    project.Edit<TakeoffOptions>("d-hir.dat", [=](TakeoffOptions& options) { options.word[TakeoffOptions::StockLengths] = stockLengths; });
    project.Tally();
    KeptPages kept;
    ASSERT_EQ(RunReport({}, project.Opened(), kBuildoutDetail, {}, kept), Outcome::Done);
    EXPECT_EQ(project.bench.Boxes(), "");
    for (const Page& page : kept.pages) EXPECT_EQ(Collisions(page), "") << page.number;
    EXPECT_EQ(SubtotalsOf(kept.pages).size(), 11u) << "concrete, formwork, eight diameters, welds";
  }
  auto line = project.Get<BuildoutLineRecord>("F-TRN.DAT", 1);
  line.concreteVolume = line.concreteVolume + 1;
  project.Put("F-TRN.DAT", 1, line);
  KeptPages kept;
  EXPECT_EQ(RunReport({}, project.Opened(), kBuildoutDetail, {}, kept), Outcome::Empty) << "its sums are those of before";
  EXPECT_EQ(project.bench.Boxes(), "注　意！: ふかしが、拾い出しの後で変更されています。\n\n拾い出しをやり直して下さい。\n");
}

TEST(BuildoutList, DrawsTheShapesOfTheBars) {
  const struct {
    int member, bar, flags, shape;
  } cases[] = {{1, 1, 0, 21},  {2, 1, 0, 4},  {2, 1, 1, 2},  {2, 1, 2, 3}, {2, 1, 3, 1},
               {2, 3, 4, 102}, {3, 3, 0, 25}, {6, 6, 0, 92}, {6, 7, 0, 93}};
  for (const auto& one : cases)
    EXPECT_EQ(BuildoutBarShape(one.member, one.bar, one.flags), takeoff::BarShape(one.shape)) << one.member << one.bar;
}
