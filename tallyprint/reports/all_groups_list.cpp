// The bars of the whole building on one page: what has to be bought of each rebar group and diameter
#include <algorithm>
#include <array>
#include <numeric>

#include "common/core/sjis.h"
#include "common/core/text.h"
#include "common/tally/grand_tally.h"
#include "tallyprint/data/tables.h"
#include "tallyprint/reports/rebar_group.h"
#include "tallyprint/reports/run.h"

using namespace report;

namespace {

constexpr int kRight = 198, kTotals = 181, kGroupRows = 9, kLines = GrandQuantities::kBarKinds.size();
constexpr Figure kFigures[kLines] = {{}, {"$"}, {"*", 1}, {"/", 1}, {"#", 0}};  // by GrandQuantities::kBarKinds

using Line = std::array<double, kWideColumns>;
using GroupLines = std::array<Line, kLines>;

GroupLines LinesOf(const GrandTallyTable& table, const RebarGroup& group, int number) {
  GroupLines lines{};
  for (int row = 0; row < GrandTallyTable::kRows; ++row) {
    const GrandTallyRow total = table.At(row);
    const auto kind = std::ranges::find(GrandQuantities::kBarKinds, total.barKind);
    if (total.Code() != kGrandTotal || kind == GrandQuantities::kBarKinds.end()) continue;
    Line& line = lines[static_cast<std::size_t>(kind - GrandQuantities::kBarKinds.begin())];
    line = total.bars[static_cast<std::size_t>(number)];
    if (*kind != kLengths && *kind != kSpirals) continue;
    for (int column = 0; column < kWideColumns; ++column) {
      double& quantity = line[static_cast<std::size_t>(column)];
      quantity = RequiredTons(TonsOfLength(quantity, group.WideUnitWeight(column), MinusSign::Plain), group.WideLossRate(column));
    }
  }
  return lines;
}

std::string TotalOf(int line, double total) { return Grouped(Written(total, kFigures[line], MinusSign::Plain)); }

void PrintGroupHead(const RebarGroup& group, const EstimationSpec& spec, int number, int row, Page& page) {
  std::string text = "【 " + group.mark + " グループ 】";
  PadRight(22, text);
  text += group.GradeRanges() + "  / " + group.hoopMark + "：" + std::string(spec.productName[number].view()) + "(" +
          std::string(spec.productName2[number].view()) + ")";
  page.Text({4, row, -2, 15}, Font::Cell, std::string(CutText(text, kTotals - 4)));
  page.Text({184, row}, Font::Cell, "合  計 (ton)");
  page.Text({4, row + 1, 4, 15}, Font::Cell, group.WideHeading());
}

void PrintGroupRules(int row, Rule inner, Page& page) {
  for (const int below : {-1, 2, 8}) page.Line({2, row + below, 1, 2}, {kRight, row + below, 1, 2}, Rule::Thick);
  page.Line({4, row + 1}, {180, row + 1}, inner);
  for (int column = 15; column < 180; column += kWideCell) page.Line({column, row + 2, 1, 2}, {column, row + 8, 1, 2}, Rule::Dotted);
}

void PrintFrame(Page& page) {
  page.Line({2, 58, 1, 2}, {kRight, 58, 1, 2}, Rule::Thick);
  for (const int column : {2, kTotals, kRight}) page.Line({column, 4, 1, 2}, {column, 58, 1, 2}, Rule::Thick);
  page.Line({kTotals, 52, 1, 2}, {kRight, 52, 1, 2}, Rule::Thick);
  page.Text({184, 50}, Font::Cell, "総合計 (ton)");
  page.Text({160, 52}, Font::Cell, "≪　備    考　≫　");
  int row = 54;
  for (const char* const text : {"$ = スパイラル", "* = 圧接か所(同径)", "/ = 圧接か所(異径)", "# = 溶接か所"})
    page.Text({160, row++}, Font::Cell, text);
}

void LayOut(const ReportRun& run, const GrandTallyTable& table, Page& page) {
  const Rule inner = run.output.Shows() == Medium::Paper ? Rule::Thick : Rule::Medium;
  page.Text({78, 1, 1, 2}, Font::Double, "鉄筋全グループ一覧表");
  PrintHeadLine(run, page, {3, 165, "  鉄全  ", 190, inner, 8});
  double totals[kLines] = {};
  for (int number = 0; number < 5; ++number) {
    const RebarGroup group(run.session, number);
    const int row = 5 + number * kGroupRows;
    PrintGroupHead(group, run.session.spec, number, row, page);
    PrintGroupRules(row, inner, page);
    const GroupLines lines = LinesOf(table, group, number);
    for (int i = 0; i < kLines; ++i) {
      const Line& line = lines[static_cast<std::size_t>(i)];
      const double total = std::accumulate(line.begin(), line.end(), 0.0);
      std::string text;
      int end = 0;
      for (const double quantity : line) PutCell(text, end += kWideCell, Written(quantity, kFigures[i], MinusSign::Plain));
      PutCell(text, end + 16, TotalOf(i, total));
      page.Text({4, row + 3 + i}, Font::Cell, std::move(text));
      totals[i] += total;
    }
  }
  PrintFrame(page);
  for (int i = 0; i < kLines; ++i) {
    std::string text;
    PutCell(text, 15, TotalOf(i, totals[i]));
    page.Text({kTotals, 53 + i}, Font::Cell, std::move(text));
  }
}

}  // namespace

Outcome PrintAllGroupsList(const ReportRun& run) {
  std::vector<int> groups = TabGroups(run.session.options);
  for (int& group : groups) --group;
  const auto table = LoadStoreyBars(run.owner, run.session, groups);
  if (!table) return Outcome::Empty;
  return run.Print([&](Page& page) { LayOut(run, *table, page); }, Grid::Third);
}
