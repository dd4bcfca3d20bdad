#include "takeoffcalc/engine/rows.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

double Rounded(double quantity) { return std::copysign(RoundToHundredths(std::fabs(quantity)), quantity); }
constexpr double kLeast = 0.005;  // of a rounded quantity: 0.01 has no exact image

}  // namespace

bool MemberRowTables::AddConcrete(ConcretePart part) {
  part.m3 = Rounded(part.m3);
  if (std::fabs(part.m3) < kLeast) return false;
  concrete.push_back(part);
  return true;
}

bool MemberRowTables::AddFormwork(FormworkPart part) {
  part.m2 = Rounded(part.m2);
  if (std::fabs(part.m2) < kLeast) return false;
  formwork.push_back(part);
  return true;
}

BarPart& MemberRowTables::AddBar() { return bars.emplace_back(); }

int MemberRowTables::CommonRows() const { return static_cast<int>(std::max({concrete.size(), formwork.size(), bars.size()})); }

void MemberRowTables::PadToCommonRow() {
  const auto rows = static_cast<std::size_t>(CommonRows());
  concrete.resize(rows);
  formwork.resize(rows);
  bars.resize(rows);
}

void MemberRowTables::AddBlankRow() {
  concrete.resize(static_cast<std::size_t>(CommonRows()) + 1);
  PadToCommonRow();
}

void MemberRowTables::CutTo(int rows) {
  const auto cut = [&](auto& column) { column.resize(std::min(column.size(), static_cast<std::size_t>(rows))); };
  cut(concrete);
  cut(formwork);
  cut(bars);
}

RowHead& MemberRowTables::Head(int row) {
  if (row >= static_cast<int>(heads.size())) heads.resize(static_cast<std::size_t>(row) + 1);
  return heads[static_cast<std::size_t>(row)];
}

RowHead& MemberRowTables::LastHead(Column column) {
  const std::size_t rows = column == Column::Concrete ? concrete.size() : column == Column::Formwork ? formwork.size() : bars.size();
  return Head(rows == 0 ? 0 : static_cast<int>(rows) - 1);
}

void MemberRowTables::NameDeduction(Column column, std::string_view member, int places) {
  LastHead(column) = {std::string(member), '-', places};
}

void MemberRowTables::AddFormulaLine(Column column, std::string text) {
  formulas[static_cast<std::size_t>(column)].push_back(std::move(text));
}

int MemberRowTables::FormulaLines() const {
  return static_cast<int>(std::max({formulas[0].size(), formulas[1].size(), formulas[2].size()}));
}

void MemberRowTables::ClearMemberRows() {
  concrete.clear();
  formwork.clear();
  bars.clear();
  heads.clear();
  for (auto& column : formulas) column.clear();
}

}  // namespace engine
