// Where the keys lead in the table of fittings, and which of its rows are in view
#pragma once
#include <compare>

#include "fitsect/rows.h"

namespace fitsect {

inline constexpr int kLines = 10, kLastTop = kRows - kLines + 1;

struct Cell {
  int row = 0;  // 0: none
  Column column = Column::Name;
  auto operator<=>(const Cell&) const = default;
};

struct Moves {  // a key that leads nowhere gives its cell back
  const Rows& rows;
  bool sealing;  // Enter and Tab pass through the sealing fields

  Cell Next(Cell cell) const;
  Cell Previous(Cell cell) const;
  Cell InColumn(Cell cell, int step) const;      // -1: up, +1: down
  Cell PassOver(Cell cell, bool forward) const;  // the first cell from here that takes an entry
};

int TopAround(int row);  // the first row in view, so that this one stands on the sixth line
int TopOfNextPage(int top);
int TopOfPageBefore(int top);

}  // namespace fitsect
