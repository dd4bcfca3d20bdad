// Whatever a tally holds, the totals that a report shows are the sums of the lines above them
#include "tallyprint/reports/catalogue.h"
#include "tests/tallyprint/reports/printed.h"
#include "tests/tallyrun/random_buildouts.h"

using namespace report;

namespace {

struct Case {
  const char* name;
  Medium medium;
  int tallyOptions;
  bool tons;
  MinusSign minus;
  bool buildoutBars = true;
};
std::ostream& operator<<(std::ostream& out, const Case& one) { return out << one.name; }

class TotalsTest : public testing::TestWithParam<Case> {
 protected:
  TotalsTest() {
    SetTwoHighStrengthBars(project);
    project.Edit<KeyPlan>("kpl.dat", [](KeyPlan& plan) {
      for (int i = 0; i < 30; ++i) plan.tallyName[i].set(Format("部材区分%d", i + 1));
      for (int i = 0; i < 51; ++i) plan.storeyName[i].set(Format("高層棟%d階", i));
    });
    AddRandomSubtotals(project, 51);
    RandomBuildouts(project, 51);
    project.Edit<TakeoffOptions>("d-hir.dat",
                                 [](TakeoffOptions& options) { options.word[TakeoffOptions::TakeBars] = GetParam().buildoutBars; });
    project.Tally(GetParam().tallyOptions);
    session = project.Opened();
  }
  std::vector<Page> Run(int report, int group) {
    KeptPages pages(GetParam().medium);
    EXPECT_EQ(RunReport({}, session, report, {.group = group, .tons = GetParam().tons, .minus = GetParam().minus}, pages), Outcome::Done);
    for (const Page& page : pages.pages)
      EXPECT_EQ(Collisions(page, pages.Right()), "") << report << " " << group << " page " << page.number;
    return pages.pages;
  }

  TalliedProject project{50};
  Session session;
};

}  // namespace

TEST_P(TotalsTest, GoThroughThePages) {
  constexpr struct {
    int report;
    int tallies;  // 1: concrete and formwork with the bars, 2: apart from them
    int nameColumn, firstColumn, rows;
    bool ofAllPages;  // the total of a page counts those before it
  } kTables[] = {{kMemberGrand, 1, 5, 19, 39, true},
                 {kStoreyGrand, 1, 5, 19, 39, true},
                 {kMemberGrand, 2, 4, 17, 46, false},
                 {kStoreyGrand, 2, 4, 17, 46, false},
                 {kMemberGrandBars, 2, 4, 17, 36, true},
                 {kStoreyGrandBars, 2, 4, 17, 36, true},
                 {kStoreyOther, 3, 4, 17, 39, true},
                 {kBuildoutMemberGrand, 1, 5, 19, 39, true},
                 {kBuildoutStoreyGrand, 1, 5, 19, 39, true},
                 {kBuildoutMemberGrand, 2, 4, 17, 46, false},
                 {kBuildoutStoreyGrand, 2, 4, 17, 46, false},
                 {kBuildoutMemberGrandBars, 2, 4, 17, 36, true},
                 {kBuildoutStoreyGrandBars, 2, 4, 17, 36, true}};
  for (const auto& table : kTables) {
    for (int group = 0; group < 5; ++group) {
      if ((table.tallies >> session.ConcreteApart() & 1) == 0 || (group > 0 && !EntryOf(table.report, session.options).everyGroup))
        continue;
      Sums soFar, pageBefore;
      std::string label;
      const std::vector<Page> pages = Run(table.report, group);
      for (const Page& page : pages) {
        const std::string where = Format("%d, group %d, page %d", table.report, group, page.number);
        Sums body, carried, total, summary;
        label.clear();
        for (int row = 8; row < 8 + table.rows; ++row) {
          const std::string name = page.Cells(row, table.nameColumn, 8);
          if (name == "総 合 計") AddRow(summary, page, row, table.firstColumn);
          if (name == "総 合 計") break;
          if (name != "        ") label = name;
          AddRow(label == "前 頁 計" ? carried : label == "頁    計" || label == "合    計" ? total : body, page, row, table.firstColumn);
        }
        const bool ends = label == "合    計";
        EXPECT_TRUE(ends || label == "頁    計") << where;
        EXPECT_TRUE(ends == (&page == &pages.back()) || session.TallyPerStorey()) << where;
        EXPECT_EQ(Difference(table.ofAllPages ? soFar : pageBefore, carried), "") << where;
        Add(soFar, body);
        EXPECT_EQ(Difference(table.ofAllPages || ends ? soFar : body, total), "") << where;
        if (ends && !table.ofAllPages) { EXPECT_NEAR(Total(total), Total(summary), 0.011) << where; }
        pageBefore = ends ? Sums() : body;
        if (ends) soFar.clear();  // the next page is of another storey
      }
    }
  }
}

TEST_P(TotalsTest, OfAllGroupsAreThoseOfEachGroup) {
  constexpr int kCells = 4, kTotals = 181;
  const bool apart = session.ConcreteApart();
  const int bars = apart ? 17 : 118, width = apart ? 11 : 10, requiredRow = apart ? 53 : 55;  // in the table of a group
  const Page list = Run(kAllGroups, 0).front();
  Sums all;
  for (int group = 0; group < 5; ++group) {
    const Page summary = Run(apart ? kStoreyGrandBars : kStoreyGrand, group).back();
    for (int line = 0; line < 5; ++line) {
      const int row = 8 + 9 * group + line;
      Sums cells, total, required;
      AddRow(cells, list, row, kCells, kTotals);
      AddRow(total, list, row, kTotals);
      EXPECT_EQ(total.size(), 1u);
      const double sum = Total(cells);
      EXPECT_NEAR(sum, total.begin()->second, 1e-6);
      all[Format("%d", line)] += sum;
      if (line > 1) continue;
      AddRow(required, summary, requiredRow + line, bars);
      for (int column = 1; column <= 8; ++column) {
        const char* const mark = line == 0 ? " " : "$";
        EXPECT_NEAR(cells[Format("%d%s", kCells + 11 * column, mark)], required[Format("%d%s", bars + width * column, mark)], 1e-6)
            << column;
      }
    }
  }
  for (int line = 0; line < 5; ++line) {
    Sums total;
    AddRow(total, list, 53 + line, kTotals);
    EXPECT_NEAR(total.begin()->second, all[Format("%d", line)], 1e-6);
  }
}

TEST_P(TotalsTest, OfTheIntermediateTally) {
  constexpr int kFirst = 9, kRows = 45, kBars = 99, kBlockTotal = 188;
  const double tolerance = GetParam().tons ? 0.05 : 1e-6;  // each line is rounded to kilograms, and so is their total
  for (const int report : {kMemberIntermediate, kStoreyIntermediate, kBuildoutMemberIntermediate, kBuildoutStoreyIntermediate}) {
    const bool ofGroups = EntryOf(report, session.options).everyGroup;
    for (int group = 0; group < (ofGroups ? 5 : 1); ++group) {
      Sums lines, totals;
      int blocks = 0;
      bool inTotals = false;
      char letters[2] = {};
      const auto endBlock = [&](int page) {
        if (!inTotals) return;
        EXPECT_EQ(Difference(lines, totals, tolerance), "") << report << " " << group << " page " << page;
        lines.clear(), totals.clear();
        inTotals = false;
        ++blocks;
      };
      for (const Page& page : Run(report, group)) {
        for (int row = kFirst; row < kFirst + kRows; ++row) {
          if (const std::string name = page.Cells(row, 27, 6); name != "      " && name != "合  計")
            endBlock(page.number);  // the next line
          Sums& sums = inTotals ? totals : lines;
          AddRow(sums, page, row, kBars, kBlockTotal);
          for (const int column : {43, 64}) {  // concrete and formwork with the letter of their kind
            char& letter = letters[column / 64];
            if (const std::string mark = page.Cells(row, column, 2); mark[0] == ' ' && mark[1] != ' ') letter = mark[1];  // else "〃"
            Sums quantity;
            AddRow(quantity, page, row, column, column + 11);
            for (const auto& [place, value] : quantity) sums[std::string(1, letter)] += value;
          }
          for (const Item& item : page.items) {
            if (item.kind != Item::Line || item.from.row != row || item.from.column != 15) continue;
            endBlock(page.number);
            inTotals = item.from.part == 5;  // the rule above the totals, not the one below
          }
        }
      }
      endBlock(0);
      EXPECT_GE(blocks, ofGroups ? 29 : 8);
      EXPECT_EQ(Difference({}, lines), "");
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Buildings, TotalsTest,
                         testing::Values(Case{"paper, metres", Medium::Paper, 0, false, MinusSign::Plain},
                                         Case{"paper, storey by storey, tons", Medium::Paper, 1, true, MinusSign::Triangle},
                                         Case{"screen, tons", Medium::Screen, 0, true, MinusSign::Plain},
                                         Case{"paper, concrete apart", Medium::Paper, 2, false, MinusSign::Triangle, false},
                                         Case{"screen, concrete apart, storey by storey, tons", Medium::Screen, 3, true,
                                              MinusSign::Plain}));
