#include "tallyprint/reports/combined_summary.h"

#include <cmath>
#include <numeric>

#include "common/core/number.h"

using namespace report;

namespace {

constexpr int kColumnOf[] = {118, 36}, kCellWidth = 10;  // of the first and the second line of diameters
constexpr int kBlocks = 6;                               // the kind of formwork that may stay apart

double Sum(const Columns& columns) { return std::accumulate(columns.begin(), columns.end(), 0.0); }

}  // namespace

void CombinedSummary::Add(const GroupGrandTallyRow& line, const Columns* tons) {
  for (const double quantity : line.concrete) sums_.concrete += quantity;
  for (std::size_t i = 0; i < line.formwork.size(); ++i) {
    const bool apart = !buildouts_ && run_.session.spec.excludeBlocks != 0 && line.formworkHalf == 0 && i + 1 == kBlocks;
    (apart ? sums_.blocks : sums_.formwork) += line.formwork[i];
  }

  const BarKind kind = KindOf(line.barKind);
  if (kind == kEqualWelds || kind == kUnequalWelds) sums_.pressureWelds += Sum(line.bars);
  if (kind == kWelds)
    for (const double places : line.bars) sums_.welds += std::trunc(places);
  if (kind != kLengths && kind != kSpirals) return;
  const bool secondLine = OnSecondLine(line.barKind), spirals = kind == kSpirals;
  Bars& bars = (spirals ? sums_.spirals : sums_.lengths)[secondLine];
  for (int i = 0; i < kColumns; ++i) {
    const std::size_t column = static_cast<std::size_t>(i);
    bars.design[column] = TonsOfLength(line.bars[column], group_.UnitWeight(secondLine, i), MinusSign::Plain);
    bars.required[column] = RequiredTons(bars.design[column], group_.LossRate(secondLine, i));
  }
  sums_.designTotal[spirals] += Sum(tons ? *tons : bars.design);
}

void CombinedSummary::PrintCombinedSummary(Page& page) {
  page.Line({2, 41, 29, 30}, {117, 41, 29, 30}, Rule::Medium);  // under the last line of the total
  PrintMaterials(page);
  page.Text({36, 45}, Font::Cell, "※　高強度せん断補強筋（" + group_.ProductName(20) + "）＋　極太筋");
  page.Band({36, 46}, {116, 47});
  page.Text({kColumnOf[1], 46}, Font::Cell, group_.BuildDiameterHeading(kCellWidth), true);
  page.Line({2, 44, 1, 2}, {117, 44, 1, 2}, Rule::Medium);
  page.Line({2, 44, 3, 8}, {117, 44, 3, 8}, Rule::Medium);

  page.Text({5, 48}, Font::Cell, "鉄筋合計");
  if (!run_.args.tons) {
    page.Text({19, 48}, Font::Cell, "単位重量 (Kg/m)");
    page.Text({19, 50}, Font::Cell, "設計数量 (ton) ");
  }
  page.Text({19, 53}, Font::Cell, "ロ ス 率 (％)  ");
  page.Text({19, 55}, Font::Cell, "所要数量 (ton) ");
  PrintTotals(page);
  for (const bool secondLine : {false, true}) {
    PrintRates(page, secondLine);
    PrintWeights(page, secondLine);
  }

  page.Line({35, 44, 1, 2}, {35, 57, 1, 2}, Rule::Medium);
  page.Line({117, 47, 1, 2}, {117, 57, 1, 2}, Rule::Medium);
  page.Line({2, 49, 1, 2}, {199, 49, 1, 2}, Rule::Medium);
  page.Line({18, 52, 1, 2}, {199, 52, 1, 2}, Rule::Medium);
  page.Line({2, 54, 1, 2}, {199, 54, 1, 2}, Rule::Medium);
  sums_ = {};
}

void CombinedSummary::PrintMaterials(Page& page) const {
  page.Text({5, 42}, Font::Heading, "総 合 計");
  if (sums_.concrete != 0) page.Text({24, 42}, Font::Heading, Format("コンクリート＝ %.2f", sums_.concrete));
  if (buildouts_ || run_.session.spec.excludeBlocks == 0) {
    if (sums_.formwork != 0) page.Text({74, 42}, Font::Heading, Format("型　枠＝ %.2f", sums_.formwork));
  } else if (sums_.formwork != 0 || sums_.blocks != 0) {
    const std::string name(FormworkName(run_.session.plan, kBlocks));
    const char* const gap = run_.report == kMemberGrand && run_.output.Shows() == Medium::Paper ? "" : " ";
    page.Text({60, 42}, Font::Heading, Format("型枠＝ %.2f  (%s%s＝ %.2f )", sums_.formwork, gap, name.c_str(), sums_.blocks));
  }
}

void CombinedSummary::PrintRates(Page& page, bool secondLine) const {
  std::string weights, losses;
  for (int i = 0; i < kColumns; ++i) {
    const double weight = group_.UnitWeight(secondLine, i);
    const std::optional<int> loss = group_.LossRate(secondLine, i);
    PutCell(weights, (i + 1) * kCellWidth, secondLine && weight == 0 ? "" : Format("%.3f", weight));
    PutCell(losses, (i + 1) * kCellWidth, loss ? Format("%.1f", *loss * 0.1) : "---");
  }
  if (!run_.args.tons) page.Text({kColumnOf[secondLine], 48}, Font::Cell, std::move(weights));
  page.Text({kColumnOf[secondLine], 53}, Font::Cell, std::move(losses));
}

void CombinedSummary::PrintWeights(Page& page, bool secondLine) const {
  const auto print = [&](int row, const Columns& tons, const Figure& figure) {
    std::string line;
    for (int i = 0; i < kColumns; ++i)
      PutCell(line, (i + 1) * kCellWidth, Written(tons[static_cast<std::size_t>(i)], figure, run_.args.minus));
    page.Text({kColumnOf[secondLine], row}, Font::Heading, std::move(line));
  };
  const Bars &lengths = sums_.lengths[secondLine], &spirals = sums_.spirals[secondLine];
  if (!run_.args.tons) {
    print(50, lengths.design, {"", 3});
    print(51, spirals.design, {"$", 3});
  }
  print(55, lengths.required, {});
  print(56, spirals.required, {"$"});
}

void CombinedSummary::PrintTotals(Page& page) const {
  const auto print = [&](int row, double total, const Figure& figure) {
    std::string text;
    PutCell(text, kCellWidth, Written(total, figure, run_.args.minus));
    page.Text({5, row}, Font::Heading, std::move(text));
  };
  const auto required = [](const Bars(&bars)[2]) { return Sum(bars[0].required) + Sum(bars[1].required); };
  print(50, sums_.designTotal[0], {"", 3});
  print(51, sums_.designTotal[1], {"$", 3});
  print(52, sums_.pressureWelds, {"*", 1});
  print(53, sums_.welds, {"#", 0});
  print(55, required(sums_.lengths), {});
  print(56, required(sums_.spirals), {"$"});
}
