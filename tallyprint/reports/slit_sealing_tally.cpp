// Welded mesh, sealing and structural slits storey by storey. Kinds of slits that have no room beside them follow on pages of
// their own, with the same storeys.
#include <algorithm>
#include <cmath>

#include "common/core/number.h"
#include "tallyprint/data/slit_sealing.h"
#include "tallyprint/reports/figures.h"
#include "tallyprint/reports/run.h"

using namespace report;

namespace {

constexpr int kPageStoreys = 26, kTotalLine = 26, kRight = 196;
constexpr int kName = 4, kValues = 16, kCell = 9, kKindWidth = 2 * kCell;  // columns; a slit kind has its width and its height
constexpr double kMetre = 0.001;

Place AtLine(int column, int line) {  // one and a half rows high
  const int halves = 3 * (line + 6) + 1;
  return {column, halves / 2, halves % 2, 2};
}
Place BelowLine(int column, int line) {
  const int quarters = 6 * (line + 7) + 1;
  return {column, quarters / 4, quarters % 4, 4};
}

struct Section {
  int kind, end;  // from 0, behind the last one
  int column;     // of the first kind
  bool IsFirst() const { return kind == 0; }
};
Section SectionAt(int number, int kinds) {
  constexpr int kFirst = 8, kFurther = 10;
  const int kind = number == 0 ? 0 : kFirst + (number - 1) * kFurther;
  return {kind, std::min(kinds, kind + (number == 0 ? kFirst : kFurther)), number == 0 ? 52 : kValues};
}

using Values = std::vector<double>;  // mesh, sealing of fittings and walls, then the kinds of the section

Values ValuesOf(const SlitSealingRecord& storey, const Section& section) {
  Values values;
  if (section.IsFirst())
    values = {std::trunc(storey.weldedMesh), (storey.fittingHeightSealing + storey.fittingWidthSealing) * kMetre,
              storey.horizontalSlitSealing * kMetre, storey.verticalSlitSealing * kMetre};
  for (int kind = section.kind; kind < section.end; ++kind) {
    values.push_back(storey.horizontalSlit[kind] * kMetre);
    values.push_back(storey.verticalSlit[kind] * kMetre);
  }
  return values;
}

void PrintValues(Page& page, int line, const Section& section, const Values& values) {
  constexpr int kMeshEnd = 7, kFittingsEnd = 18;
  std::string text;
  int end = section.IsFirst() ? kFittingsEnd - kCell : 0;
  for (std::size_t i = 0; i < values.size(); ++i) {
    const bool mesh = section.IsFirst() && i == 0;
    PutCell(text, mesh ? kMeshEnd : end += kCell, Written(values[i], {"", mesh ? 0 : 2}, MinusSign::Plain));
  }
  page.Text(AtLine(kValues, line), Font::Cell, std::move(text));
}

void PrintHead(const ReportRun& run, Page& page) {
  page.Text({70, 1, 1, 2}, Font::Double, "構造スリット・シーリング階別集計表");
  PrintHeadLine(run, page, {3, 159, "  構ｽﾘｯﾄ  ", 186, Rule::Thick});
  page.Text({kName, 6, 1, 2}, Font::Cell, "階名称");
  page.Text({98, 5, -2, 15}, Font::Cell, "構造スリット(ｍ)");
}

void PrintSealingHead(Page& page) {
  page.Text({16, 5, -2, 15, 0, true}, Font::Cell, "溶金網");
  page.Text({16, 6, 1, 2, 0, true}, Font::Cell, " か所");
  page.Text({30, 5, -2, 15}, Font::Cell, "シーリング（ｍ）");
  page.Text({25, 6, 1, 2}, Font::Cell, "ｻｯｼ廻り");
  page.Text({40, 6, 1, 2}, Font::Cell, "壁廻り");
  page.Text({38, 8}, Font::Cell, "Ｗ");
  page.Text({47, 8}, Font::Cell, "Ｈ");
  page.Line({23, 4, 1, 2}, {23, 51}, Rule::Thick);
  page.Line({52, 4, 1, 2}, {52, 6}, Rule::Thick);
}

void PrintKindHeads(Page& page, const Section& section, const SlitSealingRecord& kinds) {
  constexpr int kBands = 8;  // of the slit's width in steps of 5 mm
  int column = section.column;
  for (int kind = section.kind; kind < section.end; ++kind, column += kKindWidth) {
    const int code = kinds.wallKindCode[kind], band = code % 10;
    page.Text({column + 2, 6, 1, 2}, Font::Cell, Format(" 幅 %d - %d mm", code / 10, band < kBands ? 15 + 5 * band : 0));
    page.Text({column + 4, 8}, Font::Cell, "Ｗ");
    page.Text({column + 13, 8}, Font::Cell, "Ｈ");
  }
}

void PrintRules(Page& page, const Section& section) {
  const int left = section.IsFirst() ? 23 : kValues;
  page.Line({left, 6}, {kRight, 6}, Rule::Thick);
  page.Line({left, 7, 1, 2}, {kRight, 7, 1, 2}, Rule::Thick);
  for (const Place at : {Place{2, 4, 1, 2}, {2, 9}, {2, 48, 1, 4}, {2, 51}, {2, 56, 1, 2}}) {
    Place to = at;
    to.column = kRight;
    page.Line(at, to, Rule::Thick);
  }
  for (const int column : {2, kValues, kRight}) page.Line({column, 4, 1, 2}, {column, 56, 1, 2}, Rule::Thick);
  for (int column = kValues + kKindWidth; column < kRight; column += kKindWidth) page.Line({column, 6}, {column, 51}, Rule::Thick);
  for (int column = kValues + kCell + (section.IsFirst() ? kKindWidth : 0); column < kRight; column += kKindWidth)
    page.Line({column, 7, 1, 2}, {column, 50, -1, 3}, Rule::Dotted);
  for (int line = 0; line <= kTotalLine; ++line) page.Line(BelowLine(2, line), BelowLine(kRight, line), Rule::Dotted);
}

}  // namespace

Outcome PrintSlitSealingTally(const ReportRun& run) {
  const SlitSealingTable table = ReadSlitSealingRows(run.session);
  const I32(&options)[150] = run.session.options.word;
  const int first = options[TakeoffOptions::FirstStorey] - 1;
  const int end = std::min<int>(options[TakeoffOptions::LastStorey], static_cast<int>(table.storeys.size()));
  Values soFar;
  return run.Print([&](Page& page) {
    const int storeyPage = (page.number - 1) % table.storeyPages;
    const Section section = SectionAt((page.number - 1) / table.storeyPages, table.kinds);
    const auto printTotal = [&](int line, int column, const char* name) {
      page.Text(AtLine(column, line), Font::Cell, name);
      PrintValues(page, line, section, soFar);
    };
    PrintHead(run, page);
    if (section.IsFirst()) PrintSealingHead(page);
    PrintKindHeads(page, section, table.storeys[0]);

    int line = 0;
    if (storeyPage == 0)
      soFar.assign(ValuesOf({}, section).size(), 0);
    else
      printTotal(line++, kName, "前 頁 計");
    const int from = first + storeyPage * kPageStoreys;
    for (int storey = from; storey < std::min(end, from + kPageStoreys); ++storey, ++line) {
      const Values values = ValuesOf(table.storeys[static_cast<std::size_t>(storey)], section);
      page.Text(AtLine(kName, line), Font::Cell, std::string(StoreyName(run.session.plan, storey + 1)));
      PrintValues(page, line, section, values);
      std::ranges::transform(soFar, values, soFar.begin(), std::plus());
    }
    const bool last = storeyPage + 1 == table.storeyPages;
    printTotal(kTotalLine, last ? kName - 1 : kName, last ? "【合    計】" : "頁    計");
    if (last && section.IsFirst()) {  // of both columns of the walls
      std::string text;
      PutCell(text, 2 * kCell, Written(soFar[2] + soFar[3], {}, MinusSign::Plain));
      page.Text(AtLine(34, kTotalLine + 1), Font::Cell, std::move(text));
    }
    PrintRules(page, section);
  });
}
