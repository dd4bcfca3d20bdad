// The output rows of one group of equal members
#pragma once
#include <string>
#include <vector>
#include "takeoffcalc/engine/types.h"

namespace engine {

struct ConcretePart {
  int kind, count;
  Mm a, b, c;
  int extra;
  double m3;
};
struct FormworkPart {
  int kind, count;
  Mm a, b;
  double m2;
};
struct RowHead {
  std::string symbol;
  int mark = 0, places = 0;
};
// one row holds a concrete, a formwork and a bar part side by side
enum class Column { Concrete, Formwork, Bars };

class MemberRowTables {  // grows without limit; the writer cuts blocks
 public:
  ConcretePart& AddConcrete();
  FormworkPart& AddFormwork();
  BarPart& AddBar();
  void PadToCommonRow();  // PadConcreteRows + PadFormworkRows + PadBarRows
  int CommonRows() const;
  RowHead& Head(int row);  // row 0 carries the member symbol
  void AddFormulaLine(Column column, std::string text54);
  void DropLastBar();
  void ClearMemberRows();
  std::vector<ConcretePart> concrete;
  std::vector<FormworkPart> formwork;
  std::vector<BarPart> bars;
  std::vector<RowHead> heads;
  std::array<std::vector<std::string>, 3> formulas;
};

}  // namespace engine
