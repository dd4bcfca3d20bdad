#include "common/records/tally.h"

namespace {

bool Has(int row, int rows) { return row >= 0 && row < rows; }

// One row of columns that lie one after the other, into the fields of a row and back
template <class To, class From, std::size_t N, std::size_t Rows>
void Gather(std::array<To, N>& to, const From (&columns)[N][Rows], int row) {
  for (std::size_t i = 0; i < N; ++i) to[i] = columns[i][row];
}
template <class To, class From, std::size_t N, std::size_t Rows>
void Scatter(To (&columns)[N][Rows], int row, const std::array<From, N>& from) {
  for (std::size_t i = 0; i < N; ++i) columns[i][row] = from[i];
}

GrandTallyRow GrandRow(const GrandTallyColumns& columns, int row) {
  GrandTallyRow content;
  content.key = columns.key[row];
  Gather(content.concrete, columns.concrete, row);
  Gather(content.formwork, columns.formwork, row);
  content.barKind = columns.barKind[row];
  return content;
}
void SetGrandRow(GrandTallyColumns& columns, int row, const GrandTallyRow& content) {
  columns.key[row] = content.key;
  Scatter(columns.concrete, row, content.concrete);
  Scatter(columns.formwork, row, content.formwork);
  columns.barKind[row] = content.barKind;
}

}  // namespace

IntermediateTallyTable::Row IntermediateTallyTable::At(int row) const {
  if (!Has(row, kRows)) return {};
  return {code[row], firstKey[row], secondKey[row], recordId[row], record[row]};
}
void IntermediateTallyTable::Set(int row, const Row& content) {
  if (!Has(row, kRows)) return;
  code[row] = content.code;
  firstKey[row] = content.firstKey;
  secondKey[row] = content.secondKey;
  recordId[row] = content.recordId;
  record[row] = content.record;
}

IntermediateTallyTable::Totals IntermediateTallyTable::TotalsAt(int number) const {
  const int row = number - 1;
  if (!Has(row, kTotals)) return {};
  Totals totals = {concreteKind[row], concrete[row], formworkKind[row], formwork[row], barKind[row]};
  for (std::size_t i = 0; i < totals.bars.size(); ++i) totals.bars[i] = bars[i][row];
  return totals;
}
void IntermediateTallyTable::SetTotals(int number, const Totals& content) {
  const int row = number - 1;
  if (!Has(row, kTotals)) return;
  concreteKind[row] = content.concreteKind;
  concrete[row] = content.concrete;
  formworkKind[row] = content.formworkKind;
  formwork[row] = content.formwork;
  barKind[row] = content.barKind;
  for (std::size_t i = 0; i < content.bars.size(); ++i) bars[i][row] = content.bars[i];
}

GroupGrandTallyRow GroupGrandTallyTable::At(int row) const {
  GroupGrandTallyRow content;
  if (!Has(row, kRows)) return content;
  content.key = key[row];
  content.concreteHalf = concreteHalf[row];
  Gather(content.concrete, concrete, row);
  content.formworkHalf = formworkHalf[row];
  Gather(content.formwork, formwork, row);
  content.barKind = barKind[row];
  Gather(content.bars, bars, row);
  Gather(content.couplers, couplers, row);
  Gather(content.anchorPlates, anchorPlates, row);
  return content;
}
void GroupGrandTallyTable::Set(int row, const GroupGrandTallyRow& content) {
  if (!Has(row, kRows)) return;
  key[row] = content.key;
  concreteHalf[row] = content.concreteHalf;
  Scatter(concrete, row, content.concrete);
  formworkHalf[row] = content.formworkHalf;
  Scatter(formwork, row, content.formwork);
  barKind[row] = content.barKind;
  Scatter(bars, row, content.bars);
  Scatter(couplers, row, content.couplers);
  Scatter(anchorPlates, row, content.anchorPlates);
}

GrandTallyRow GrandTallyTable::At(int row) const {
  if (!Has(row, kRows)) return {};
  GrandTallyRow content = GrandRow(columns, row);
  for (std::size_t group = 0; group < content.bars.size(); ++group) {
    Gather(content.bars[group], bars[group], row);
    Gather(content.couplers[group], couplers[group], row);
    Gather(content.anchorPlates[group], anchorPlates[group], row);
  }
  return content;
}
void GrandTallyTable::Set(int row, const GrandTallyRow& content) {
  if (!Has(row, kRows)) return;
  SetGrandRow(columns, row, content);
  for (std::size_t group = 0; group < content.bars.size(); ++group) {
    Scatter(bars[group], row, content.bars[group]);
    Scatter(couplers[group], row, content.couplers[group]);
    Scatter(anchorPlates[group], row, content.anchorPlates[group]);
  }
}

GrandTallyRow BuildoutGrandTallyTable::At(int row) const {
  if (!Has(row, kRows)) return {};
  GrandTallyRow content = GrandRow(columns, row);
  for (std::size_t i = 0; i < content.bars[0].size(); ++i) content.bars[0][i] = bars[i][row];
  return content;
}
void BuildoutGrandTallyTable::Set(int row, const GrandTallyRow& content) {
  if (!Has(row, kRows)) return;
  SetGrandRow(columns, row, content);
  for (std::size_t i = 0; i < content.bars[0].size(); ++i) bars[i][row] = content.bars[0][i];
}
