// The output rows of one group of equal members
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "takeoffcalc/engine/types.h"

namespace engine {

struct ConcretePart {
  int kind = 0, count = 0;
  Mm a = 0, b = 0, c = 0;
  int extra = 0;
  double m3 = 0;
};
struct FormworkPart {
  int kind = 0, count = 0;
  Mm a = 0, b = 0;
  double m2 = 0;
};
struct RowHead {
  std::string symbol;  // 6 bytes are shown
  int mark = 0;        // a character before the row, 45 on deductions
  int places = 0;
};
// One row holds a concrete, a formwork and a bar part side by side.
enum class Column { Concrete, Formwork, Bars };

class MemberRowTables {  // grows without limit; the writer cuts blocks
 public:
  // Quantities already count all members. They are rounded to hundredths here; below 0.01 there is no row.
  bool AddConcrete(ConcretePart part);
  bool AddFormwork(FormworkPart part);
  BarPart& AddBar();                                     // valid until the next one
  int CommonRows() const;                                // of the longest column
  void PadToCommonRow();                                 // the next part of each column stands on one row
  void AddBlankRow();                                    // the same after an empty row
  void CutTo(int rows);                                  // without the rows from there on
  RowHead& Head(int row);                                // from 0; row 0 carries the symbol of the members
  RowHead& LastHead(Column column);                      // of the row that was added last to this column
  void AddFormulaLine(Column column, std::string text);  // at most 54 bytes
  int FormulaLines() const;                              // of the longest column
  void ClearMemberRows();
  // What `member` takes off: names the row that was added last to the column, with "-" before it
  void NameDeduction(Column column, std::string_view member, int places);

  std::vector<ConcretePart> concrete;
  std::vector<FormworkPart> formwork;
  std::vector<BarPart> bars;
  std::vector<RowHead> heads;  // may be shorter than the columns
  std::array<std::vector<std::string>, 3> formulas;
};

template <class Part>
const Part* PartOf(const std::vector<Part>& column, std::size_t row) {  // nullptr: it is shorter
  return row < column.size() ? &column[row] : nullptr;
}

}  // namespace engine
