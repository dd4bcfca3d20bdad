#include "tallyprint/reports/bar_summary.h"

#include <cmath>
#include <numeric>

#include "common/core/number.h"

using namespace report;

namespace {

constexpr int kName = 3, kColumns16 = 17, kTotals = 197, kRight = 215;  // columns

double Sum(const WideLine& line) { return std::accumulate(line.begin(), line.end(), 0.0); }

}  // namespace

std::string WideText(const WideLine& quantities, const Figure& figure) {
  std::string text;
  int end = 0;
  for (const double quantity : quantities) PutCell(text, end += kWideCell, Written(quantity, figure, MinusSign::Plain));
  return text;
}

void PrintWideRules(Page& page, int firstRow, int lastRow) {
  for (int column = kColumns16 + kWideCell; column < 193; column += kWideCell)
    page.Line({column, firstRow, 1, 2}, {column, lastRow, 1, 2}, Rule::Dotted);
}

void BarSummary::Add(BarKind kind, const WideLine& quantities) {
  if (kind == kEqualWelds) equalWelds_ += Sum(quantities);
  if (kind == kUnequalWelds) unequalWelds_ += Sum(quantities);
  if (kind == kWelds)
    for (const double places : quantities) welds_ += std::trunc(places);
  if (kind != kLengths && kind != kSpirals) return;
  Bars& bars = kind == kLengths ? lengths_ : spirals_;
  for (int i = 0; i < kWideColumns; ++i) {
    const std::size_t column = static_cast<std::size_t>(i);
    bars.design[column] = TonsOfLength(quantities[column], group_.WideUnitWeight(i), MinusSign::Plain);
    bars.required[column] = RequiredTons(bars.design[column], group_.WideLossRate(i));
  }
}

void BarSummary::Print(Page& page) {
  page.Text({kName, 47}, Font::Cell, "設計数量(ton)");
  page.Text({kName, 51}, Font::Cell, "ロ ス 率 (％)");
  page.Text({kName, 53}, Font::Cell, "所要数量(ton)");
  page.Text({196, 45}, Font::Cell, "【　合    計　】");
  PrintRates(page);
  PrintTotals(page);
  if (!run_.args.tons) {
    page.Text({kColumns16, 47}, Font::Cell, WideText(lengths_.design, {"", 3}));
    page.Text({kColumns16, 48}, Font::Cell, WideText(spirals_.design, {"$", 3}));
  }
  page.Text({kColumns16, 53}, Font::Cell, WideText(lengths_.required, {}));
  page.Text({kColumns16, 54}, Font::Cell, WideText(spirals_.required, {"$"}));

  for (const auto& [row, right] : {std::pair{46, kRight}, {50, 194}, {52, kRight}})
    page.Line({2, row, 1, 2}, {right, row, 1, 2}, Rule::Medium);
  page.Line({194, 44, 1, 2}, {194, 55, 1, 2}, Rule::Medium);
  PrintWideRules(page, 44, 55);
  lengths_ = spirals_ = {};
  equalWelds_ = unequalWelds_ = welds_ = 0;
}

void BarSummary::PrintRates(Page& page) const {
  const int highStrength = group_.FirstHighStrength();
  std::string weights, losses;
  bool hasLoss = true;
  for (int column = 0; column < highStrength + group_.highStrengthBars; ++column) {
    const int end = (column + 1) * kWideCell;
    PutCell(weights, end, Written(group_.WideUnitWeight(column), {"", 3}, MinusSign::Plain));
    const std::optional<int> loss = group_.WideLossRate(column);
    hasLoss = hasLoss && (column < highStrength || loss != 0);
    if (hasLoss) PutCell(losses, end, loss ? Format("%.1f", *loss * 0.1) : "---");
  }
  page.Text({kColumns16, 51}, Font::Cell, std::move(losses));
  if (run_.args.tons) return;
  page.Text({kName, 45}, Font::Cell, "単位重 (Kg/m)");
  page.Text({kColumns16, 45}, Font::Cell, std::move(weights));
}

void BarSummary::PrintTotals(Page& page) const {
  const auto print = [&](int row, int width, double total, const Figure& figure) {
    std::string text;
    PutCell(text, width, Written(total, figure, MinusSign::Plain));
    page.Text({kTotals, row}, Font::Cell, std::move(text));
  };
  constexpr int kTons = 16, kPlaces = 12;
  print(47, kTons, Sum(lengths_.design), {"", 3, " ton"});
  print(48, kTons, Sum(spirals_.design), {"$", 3, " ton"});
  print(49, kPlaces, equalWelds_, {"*", 1});
  print(50, kPlaces, unequalWelds_, {"/", 1});
  print(51, kPlaces, welds_, {"#", 0});
  print(53, kTons, Sum(lengths_.required), {"", 2, " ton"});
  print(54, kTons, Sum(spirals_.required), {"$", 2, " ton"});
}
