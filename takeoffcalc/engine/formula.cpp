#include "takeoffcalc/engine/formula.h"

#include <cmath>

#include "common/core/number.h"
#include "common/core/sjis.h"
#include "common/geometry/number_texts.h"

namespace engine {

namespace {

constexpr std::size_t kLine = 54;
constexpr std::string_view kIndent = "     ";
const std::string kTimes = "\xF5\x44";

std::string ValueText(double value) {
  const double x = std::fabs(value);
  return x > 9999.99 ? Format("%f=", x) : x > 999.99 ? Format("%7.2f=", x) : x > 99.99 ? Format("%6.2f=", x) : Format("%5.2f=", x);
}

// Where a longer text may be cut: before the last "!" that is not the first sign, else at the right-most place outside
// of numbers and double-byte characters. The positions count from 0; kLine: there is no such place.
std::size_t BreakOf(std::string_view text) {
  std::size_t best = kLine, mark = std::string_view::npos;
  bool second = false, blank = true;  // second byte of a character; only blanks so far
  for (std::size_t i = 0; i < kLine; ++i) {
    const char c = text[i];
    if (second) {
      second = false;
      continue;
    }
    second = IsLeadByte(static_cast<unsigned char>(c));
    if (c == '!' && (!blank || i == 0)) mark = i;
    if ((c < '0' || c > '9') && c != '.') best = i;
    blank = blank && c == ' ';
  }
  if (mark != std::string_view::npos) return mark;
  return best > kIndent.size() ? best : kLine;  // the rest would not get shorter
}

}  // namespace

std::vector<std::string> CutFormula(std::string text) {
  std::vector<std::string> lines;
  while (text.size() > kLine) {
    const std::size_t end = BreakOf(text);
    lines.push_back(text.substr(0, end));
    text = std::string(kIndent) + text.substr(end);
  }
  if (!text.empty()) lines.push_back(std::move(text));
  return lines;
}

FormulaText::FormulaText(double ofGroup, double ofOne) : text_(ValueText(ofGroup)), ofOne_(ValueText(RoundToHundredths(ofOne))) {}
FormulaText& FormulaText::Text(std::string_view literal) {
  text_ += literal;
  ofOne_ += literal;
  return *this;
}
FormulaText& FormulaText::Metres(double mm) { return Text(FormatThousandths(mm)); }
FormulaText& FormulaText::Number(int n) { return Text(Format("%d", std::abs(n))); }
FormulaText& FormulaText::Times() { return Text(kTimes); }
FormulaText& FormulaText::Squared() { return Text("\xF5\x45"); }
FormulaText& FormulaText::Root() { return Text("\x87\x95"); }
FormulaText& FormulaText::Product(double a, double b) { return a == b ? Metres(a).Squared() : Metres(a).Times().Metres(b); }
FormulaText& FormulaText::Count(int n) {
  if (std::abs(n) >= 2) text_ += kTimes + Format("%d", std::abs(n));
  return *this;
}

void FormulaText::Flush(TakeoffEngineState& e, Column column) {
  if (e.run.formulas)
    for (std::string& line : CutFormula(std::move(text_))) e.rows.AddFormulaLine(column, std::move(line));
  text_.clear();
}

void FormulaText::FlushBody(TakeoffEngineState& e) {
  if (e.run.formulas) e.csv.AddFormulaLines(CutFormula(std::move(ofOne_)));
  Flush(e, Column::Concrete);
}

}  // namespace engine
