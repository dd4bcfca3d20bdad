#include "tallyprint/reports/rebar_group.h"

#include <algorithm>
#include <cmath>

#include "common/bars/bar_texts.h"
#include "common/core/number.h"
#include "common/core/text.h"
#include "common/geometry/rounding.h"
#include "common/rules/lengths.h"
#include "common/tally/stock_lengths.h"

namespace {

int NextDiameter(int diameter) {
  const int size = DiameterToSizeIndex(diameter);
  return size >= 1 && size < EstimationSpec::kDiameters ? NominalDiameterOfIndex(size + 1) : diameter;
}

}  // namespace

RebarGroup::RebarGroup(const Session& session, int group)
    : mark(session.spec.mainBarSymbol[group].view()),
      hoopMark(session.spec.hoopSymbol[group].view()),
      highStrengthBars(std::clamp<int>(session.spec.highStrengthCount[group], 0, kColumns)),
      spec_(session.spec),
      group_(static_cast<std::size_t>(group)),
      longBarColumn_(LongBarColumn(session.options)) {}

std::string RebarGroup::DiameterHeading(int cellWidth) const {
  std::string line;
  for (int i = 1; i <= kColumns; ++i) PutCell(line, i * cellWidth, Format("%s%d", mark.c_str(), NominalDiameterOfIndex(i)));
  return line;
}

std::string RebarGroup::BuildDiameterHeading(int cellWidth) const {
  std::string line;
  for (int i = 0; i < kColumns; ++i) {
    const std::string name(spec_.tallyColumn[group_][kColumns + i].view());
    PutCell(line, (i + 1) * cellWidth, (i < highStrengthBars ? hoopMark : mark) + (i >= highStrengthBars && name.empty() ? "--" : name));
  }
  return line;
}

std::string RebarGroup::SubtotalHeading() const {
  std::string line = Format("[%2s]", mark.c_str());
  for (int i = 0; i < kColumns; ++i) {
    const std::string_view below = spec_.tallyColumn[group_][kColumns + i].view();
    std::string pair = Format("%d/", Number(spec_.tallyColumn[group_][i].view())) + (i < highStrengthBars ? hoopMark : "");
    pair += i >= highStrengthBars && below.empty() ? "--" : Format("%d", Number(below));
    PutCell(line, 4 + 8 * (i + 1), pair);
  }
  return line;
}

int RebarGroup::DiameterColumnOf(int size) const {
  if (const int product = size - kFirstHighStrengthSize; product >= 0) return product < highStrengthBars ? product + 1 : 0;
  if (size < 1 || size > EstimationSpec::kDiameters) return 0;
  for (int column = highStrengthBars; column < kColumns; ++column)
    if (spec_.tallyColumn[group_][kColumns + column].view() == spec_.diameter[group_][size - 1].view()) return column + 1;
  return 0;
}

std::string RebarGroup::DiameterOf(int size) const { return takeoff::SizeName(spec_, static_cast<int>(group_), size); }

double RebarGroup::UnitWeight(bool secondLine, int column) const {
  return spec_.tallyColumnWeight[group_][(secondLine ? kColumns : 0) + column];
}

std::optional<int> RebarGroup::LossRate(bool secondLine, int column) const {
  if (secondLine && column < highStrengthBars) return spec_.highStrengthLossRate[group_][column];
  const int diameter = secondLine ? kColumns + column - highStrengthBars : column;
  return LossRateOf(spec_, static_cast<int>(group_), diameter, longBarColumn_);
}

std::string RebarGroup::WideHeading() const {
  std::string line;
  const auto put = [&](int column, const std::string& symbol, const std::string& name) {
    if (!name.empty()) PutCell(line, (column + 1) * kWideCell, symbol + name);
  };
  for (int i = 0; i < kColumns; ++i) put(i, mark, Format("%d", NominalDiameterOfIndex(i + 1)));
  const auto below = [&](int i) { return std::string(spec_.tallyColumn[group_][kColumns + i].view()); };
  for (int i = highStrengthBars; i < kColumns && kColumns + i - highStrengthBars < FirstHighStrength(); ++i)
    put(kColumns + i - highStrengthBars, mark, below(i));
  for (int i = 0; i < highStrengthBars; ++i) put(FirstHighStrength() + i, hoopMark, below(i));
  return line;
}

double RebarGroup::WideUnitWeight(int column) const {
  const int highStrength = column - FirstHighStrength();
  if (highStrength < 0) return spec_.unitWeight[group_][column];
  return highStrength < highStrengthBars ? UnitWeight(true, highStrength) : 0.0;
}

std::optional<int> RebarGroup::WideLossRate(int column) const {
  const int highStrength = column - FirstHighStrength();
  if (highStrength >= 0) return highStrength < highStrengthBars ? spec_.highStrengthLossRate[group_][highStrength] : 0;
  return LossRateOf(spec_, static_cast<int>(group_), column, longBarColumn_);
}

std::string RebarGroup::HighStrengthNote() const { return "※ " + hoopMark + "：高強度せん断補強筋（" + ProductName(14) + "）"; }

std::string RebarGroup::GradeRanges(int markWidth) const {
  const int bounds[] = {spec_.diameterBound[group_][0], spec_.diameterBound[group_][1]};
  const auto grade = [&](int range) { return std::string(spec_.gradeOfRange[range][group_].view()); };
  return Format("%s%d 以下・・・%s  / %s%d ～ %*s%d・・・%s  / %s%d 以上・・・%s", mark.c_str(), bounds[0], grade(0).c_str(), mark.c_str(),
                NextDiameter(bounds[0]), markWidth, mark.c_str(), bounds[1], grade(1).c_str(), mark.c_str(), NextDiameter(bounds[1]),
                grade(2).c_str());
}

void RebarGroup::PrintGradeRanges(report::Page& page, int row, int column, int right, int markWidth) const {
  std::string text = "※ " + GradeRanges(markWidth);
  const int from = std::min(column, right - static_cast<int>(text.size()));  // a long one begins further left
  page.Text({from, row}, report::Font::Cell, std::move(text));
}

std::string RebarGroup::StockLengthNote(std::string_view before) const {
  if (longBarColumn_ == 0) return {};
  const int diameter = Number(spec_.diameter[group_][longBarColumn_ - 1].view());
  return "※ " + std::string(before) + Format("%d 以上を定尺 500mm単位で出力（帯筋、肋筋、巾止め筋以外）", diameter);
}

std::string RebarGroup::ProductName(std::size_t bytes) const { return std::string(CutText(spec_.productName[group_].view(), bytes)); }

double TonsOfLength(double metres, double kilogramsPerMetre, MinusSign minus) {
  const double kilograms = takeoff::RoundToHundredths(metres) * kilogramsPerMetre;  // in whatever order they were added up
  const bool magnitude = kilograms < 0 && minus == MinusSign::Triangle;
  return 0.001 * (magnitude ? -std::floor(0.5 - kilograms) : std::floor(kilograms + 0.5));
}

double RequiredTons(double designTons, std::optional<int> lossRate) {
  const double design = std::round(designTons * 1000), required = design + std::trunc(lossRate.value_or(0) * design / 1000);  // kg
  return std::round(required / 10) * 0.01;
}
