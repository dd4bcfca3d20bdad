#include "planprint/formula_list.h"

#include "common/core/number.h"

namespace planprint {
namespace {

using report::Font, report::Page, report::Place, report::Rule;

constexpr int kColumns = 3, kColumnCells = 66, kLines = 30, kHeadRow = 4, kFirstRow = 5;
constexpr std::size_t kLineRoom = 64;  // cells from the first of a text to the right edge of its column
constexpr const char* kKindNames[] = {"", "柱", "梁", "床版", "独立基礎", "連続基礎", "壁"};

constexpr int LeftEdge(int column) { return 1 + column * kColumnCells; }
constexpr int RightEdge(int column) { return (column + 1) * kColumnCells; }
constexpr Place TextAt(int cell, int row) { return {cell, row, 1, 5}; }

std::string DateAndPage(const Order& order, int page) {
  const int year = order.choice.listDate.year, month = order.choice.listDate.month, day = order.choice.listDate.day;
  const std::string date = year != 0 && month != 0 && day != 0 ? Format(" %2d年 %2d月 %2d日", year, month, day) : "   年   月   日";
  return std::string(order.project.eraName.view()) + date + Format("　頁%3d", page);
}

Page HeadedPage(const Order& order, const char* kindName, int number) {
  const KeyPlan& building = order.state.keyPlan;
  const std::string storey(building.storeyName[order.state.currentStorey].view());
  Page page{number};
  page.Text({68, 2}, Font::Heading, Format("%s(%s)コンクリート計算式一覧表", storey.c_str(), kindName));
  page.Text(TextAt(1, 3), Font::Cell, std::string(building.buildingName.view()));
  page.Text(TextAt(170, 3), Font::Cell, DateAndPage(order, number));
  for (int column = 0; column < kColumns; ++column) {
    const int left = LeftEdge(column), right = RightEdge(column), bottom = kFirstRow + kLines;
    page.Text(TextAt(left + 1, kHeadRow), Font::Cell, "No.  符号              【 コンクリート計算式 】");
    page.Box({left, kHeadRow}, {right, bottom}, Rule::Thick);
    page.Line({left, kFirstRow}, {right, kFirstRow}, Rule::Thick);
    for (const int cell : {left + 4, left + 11})  // behind the number and the code
      page.Line({.column = cell, .row = kHeadRow, .half = true}, {.column = cell, .row = bottom, .half = true}, Rule::Thick);
  }
  return page;
}

// Lines count from 0 through all columns. A formula that would run into the next column is set narrower.
void WriteLine(Page& page, int line, const std::string& head, const std::string& formula) {
  const int cell = LeftEdge(line / kLines) + 1, row = kFirstRow + line % kLines;
  if (head.size() + formula.size() <= kLineRoom) return page.Text(TextAt(cell, row), Font::Cell, head + formula);
  page.Text(TextAt(cell, row), Font::Cell, head);
  page.Text(TextAt(cell + static_cast<int>(head.size()), row), Font::Condensed, formula);
}

void RuleUnder(Page& page, int line) {
  const int column = line / kLines, row = kFirstRow + line % kLines + 1;
  page.Line({LeftEdge(column), row}, {RightEdge(column), row}, Rule::Thin);
}

}  // namespace

report::Outcome PrintFormulaList(const Order& order, plan::MemberKind kind, report::Output& output) {
  const char* kindName = kKindNames[static_cast<int>(kind)];
  output.Begin(Format("CONC(%s)_LIST", kindName));
  Page page = HeadedPage(order, kindName, 1);
  int line = 0;
  for (const auto& [number, member] : order.formulas.Of(kind)) {
    if (line + std::ssize(member.texts) > kColumns * kLines) {  // a member stays on one page
      if (!output.Add(page)) return output.End();
      page = HeadedPage(order, kindName, page.number + 1);
      line = 0;
    }
    std::string head = Format("%3d %6s ", number, member.code.c_str());
    for (const std::string& formula : member.texts) {
      WriteLine(page, line++, head, formula);
      head = "           ";
    }
    RuleUnder(page, line - 1);
  }
  if (line != 0) output.Add(page);
  return output.End();
}

}  // namespace planprint
