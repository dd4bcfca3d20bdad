#include "tallyprint/reports/detail_page.h"

#include <cstdlib>
#include <map>

#include "common/core/number.h"
#include "common/core/text.h"

using namespace report;

namespace {

constexpr int kBars = 140, kBarWidth = 8, kRight = 204;  // columns

std::string SubtotalName(BarKind kind) {
  switch (kind) {
    case kLengths: return "小　計";
    case kEqualWelds: return "圧　接";
    case kSpirals: return "ｽﾊﾟｲﾗﾙ";
    case kWelds: return "溶　接";
    case kUnequalWelds: return "異圧接";
    default: return "";
  }
}

}  // namespace

void PrintDetailHead(const ReportRun& run, Page& page, int column, std::string_view title) {
  const RebarGroup group(run.session, 0);
  page.Text({column, 2, 1, 2}, Font::Double, std::string(title));
  PrintHeadLine(run, page, {4, 172, "      ", 195});
  page.Line({2, 5, 1, 2}, {kRight, 5, 1, 2}, Rule::Thick);
  page.Line({2, 8, 1, 2}, {kRight, 8, 1, 2}, Rule::Thick);

  page.Text({32, 6, -2, 15}, Font::Cell,
            "コンクリート   　　　　　　  　　 型　枠　　　　　　　　　　　　　　　　　　鉄　筋    ( \xF5\x47 )");
  page.Text({kBars, 6, -2, 15}, Font::Cell, group.DiameterHeading(kBarWidth));
  page.Band({kBars + 1, 7, 4, 15}, {kRight, 8, 4, 15});
  page.Text({kBars, 7, 4, 15}, Font::Cell, group.BuildDiameterHeading(kBarWidth), true);
  for (const auto& [from, to] : {std::pair{19, 54}, {55, 81}, {82, kRight}}) page.Line({from, 7}, {to, 7}, Rule::Thick);
  page.Text({2, 7, 4, 15}, Font::Cell, "  名  称             Ｗ     Ｈ     Ｌ  か所   ( \xF5\x48 )   Ｗ     Ｌ  か所   ( ㎡ )");
  page.Text({83, 7, 5, 15}, Font::Cell, "配筋   形状   径    主長  定着／余長  継手   全長  本 か所");
}

void PrintDetailFoot(const ReportRun& run, Page& page, int lastRow) {
  page.Line({2, 55, 1, 2}, {kRight, 55, 1, 2}, Rule::Thick);
  page.Line({2, lastRow, 1, 2}, {kRight, lastRow, 1, 2}, Rule::Thick);
  PrintKindLegend(run.session.plan, page);
}

void DetailLine::Cell(int column, std::string text) {
  if (!text.empty()) page_.Text({column, row_}, Font::Cell, std::move(text));
}
void DetailLine::Quantity(int end, std::string text) {
  if (text.empty()) return;
  const int column = end - static_cast<int>(text.size());
  page_.Text({column, row_}, Font::Heading, std::move(text));
}
void DetailLine::Rule(int column1, int column2) { page_.Line({column1, row_, 29, 30}, {column2, row_, 29, 30}, report::Rule::Thick); }
void DetailLine::Band() { page_.Band({kBars, row_}, {kRight, row_ + 1, 0, 1, -1}); }

void DetailLine::Title(std::string_view name, bool underlined) {
  if (name.find_first_not_of(' ') == std::string_view::npos) return;
  page_.Text({4, row_}, Font::Heading, std::string(name));
  if (underlined) Rule(4, 12);
}

void DetailLine::Material(int column, int sizes, std::string_view letters, const MaterialPart& part) {
  const int places = sizes * 7 + 3;  // ends of the cells
  std::string line;
  for (int i = 0; i < sizes && part.metres[0] != 0; ++i) PutCell(line, 7 * i + 6, Format("%.3f", part.metres[i]));
  PutCell(line, places, Format("%d", std::abs(part.places)));
  PutCell(line, places + 2, KindLetter(letters, part.kind));
  Cell(column, std::move(line));
  Quantity(column + places + 10, Format("%.2f", part.quantity));
}

void DetailLine::Bars(const RebarGroup& group, const RowOfBars& part) {
  Cell(82, std::string(part.name));
  Cell(89, part.shape);
  std::string lengths = part.diameter;
  int end = static_cast<int>(lengths.size());
  for (const double metres : part.metres) {
    end += 6;
    if (metres != 0) PutCell(lengths, end, Format("%.3f", metres));
  }
  Cell(96, std::move(lengths));
  if (part.length != 0) Quantity(132, Format("%.3f", part.length));
  if (part.perPlace == 0) return;

  const bool inHead = part.size >= 1 && part.size <= kColumns;
  if (!inHead && part.size != 0) Band();
  const int column = inHead ? part.size : group.DiameterColumnOf(part.size);
  std::map<int, std::string> cells = {{136, Format("%d", part.perPlace)}, {139, Format("%d", part.places)}};
  if (column != 0) {
    cells[kBars + kBarWidth * column] = part.quantity;
    cells[kBars + kBarWidth * (column < kColumns ? column + 1 : column - 1)] = part.welds;
  }
  if (!part.label.empty())  // beside them
    cells[column > 1 ? kBars + kBarWidth * (std::min(column, 7) - 1) : part.welds.empty() ? 155 : 163] = part.label;
  constexpr int kFirst = 133;
  std::string text;
  for (const auto& [last, cell] : cells) PutCell(text, last - kFirst, cell);
  Cell(kFirst, std::move(text));
}

void DetailLine::Heading(const KeyPlan& plan, int category, int firstStorey, int lastStorey) {
  const auto storey = [&](int number) {
    return std::string(number == 1 ? "基礎階" : number >= 2 && number <= kMostStoreys + 1 ? plan.storeyName[number - 1].view() : "");
  };
  std::string text = Filled(category == 0 ? "その他" : TallyName(plan, category), 12) + Filled(storey(firstStorey), 10);
  if (lastStorey != firstStorey) text += " ～ " + storey(lastStorey);
  Cell(4, std::move(text));
  Rule(4, lastStorey == firstStorey ? 28 : 42);
}

void DetailLine::Subtotals(const TakeoffSubtotalRecord& record, const TakeoffSubtotalRecord* before) {
  const auto total = [&](std::string_view letters, int kind, int column, int end, double quantity) {
    const std::string letter = KindLetter(letters, kind);
    if (letter.empty()) return;
    Cell(column, (before ? "  〃   " : "小　計 ") + letter);
    Quantity(end, Format("%.2f", quantity));
  };
  total(kConcreteLetters, record.concreteKind, 36, 53, record.concreteVolume);
  total(kFormworkLetters, record.formworkKind, 64, 81, record.formworkArea);

  const BarKind kind = KindOf(record.rowCode);
  const std::string label = !before ? "小  計" : kind != kNoBars && kind == KindOf(before->rowCode) ? "  〃  " : SubtotalName(kind);
  if (!label.empty()) Cell(124, label + (OnSecondLine(record.rowCode) ? "（下）" : "（上）"));
  if (SubtotalName(kind).empty()) return;
  if (OnSecondLine(record.rowCode)) Band();
  Figure figure = FigureOf(kind);
  if (figure.decimals != 0) figure.decimals = 2;
  std::string values;
  for (int column = 1; column <= kColumns; ++column)
    PutCell(values, column * kBarWidth, Written(record.bars[column - 1], figure, MinusSign::Plain));
  if (!values.empty()) page_.Text({kBars, row_}, Font::Heading, std::move(values));
}

void DetailLine::SubtotalRules() {
  for (const auto& [from, to] : {std::pair{36, 53}, {64, 81}, {124, kRight}})
    page_.Line({from, row_, 5, 6}, {to, row_, 5, 6}, report::Rule::Thick);
}
