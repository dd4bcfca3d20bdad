#include "fitsect/moves.h"

#include <algorithm>

namespace fitsect {

using enum Column;

Cell Moves::Next(Cell cell) const {
  const Row& row = rows[cell.row];
  const Cell nextRow = cell.row == kRows ? cell : Cell{cell.row + 1, rows[cell.row + 1].IsFurther() ? Width : Name};
  switch (cell.column) {
    case Name: return {cell.row, Type};
    case Type: return {cell.row, Width};
    case Width: return {cell.row, row.IsRound() ? Sill : Height};
    case Height: return row.IsFurther() ? nextRow : Cell{cell.row, Sill};
    case Sill: return sealing ? Cell{cell.row, SealingAlongWidth} : nextRow;
    case SealingAlongWidth: return row.IsRound() ? nextRow : Cell{cell.row, SealingAlongHeight};
    case SealingAlongHeight: return nextRow;
  }
  return cell;
}

Cell Moves::Previous(Cell cell) const {
  const Row& row = rows[cell.row];
  const bool first = cell.column == Name || (cell.column == Width && row.IsFurther());
  if (first && cell.row == 1) return cell;
  if (first) return {cell.row - 1, rows[cell.row - 1].IsFurther() ? Height : sealing ? SealingAlongHeight : Sill};
  if (cell.column == Sill && row.IsRound()) return {cell.row, Width};
  return {cell.row, Column{static_cast<int>(cell.column) - 1}};
}

Cell Moves::InColumn(Cell cell, int step) const {
  if (cell.column == Type) return cell;
  const auto lacks = [&](const Row& row) { return cell.column == Height ? row.IsRound() : cell.column != Width && row.IsFurther(); };
  int row = std::clamp(cell.row + step, 1, kRows);
  while (row > 1 && row < kRows && lacks(rows[row])) row += step;
  return {row, cell.column};
}

Cell Moves::PassOver(Cell cell, bool forward) const {
  const Row& row = rows[cell.row];
  if (row.IsRound() && cell.column == Height) return {cell.row, forward ? Sill : Width};
  if (!row.IsFurther() || cell.column == Width || cell.column == Height) return cell;
  if (cell.column < Width) return forward ? Cell{cell.row, Width} : Previous({cell.row, Width});
  return forward ? Next({cell.row, Height}) : Cell{cell.row, Height};
}

int TopAround(int row) { return row < kLines ? 1 : row > kLastTop ? kLastTop : row - 5; }
int TopOfNextPage(int top) { return top / kLines * kLines < kLastTop - 1 ? top / kLines * kLines + kLines + 1 : top; }
int TopOfPageBefore(int top) { return top < kLines ? 1 : top / kLines * kLines - kLines + 1; }

}  // namespace fitsect
