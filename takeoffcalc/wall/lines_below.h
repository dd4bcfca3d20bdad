// Lines below the rows of a wall, apart from them by an empty one
#pragma once
#include "takeoffcalc/engine/rows.h"

namespace walls {

class LinesBelow {
 public:
  explicit LinesBelow(engine::MemberRowTables& rows) : rows_(rows) {}
  template <class AddRows>
  void Add(const engine::RowHead& head, AddRows add) {  // without rows there is no line
    const int end = rows_.CommonRows();
    if (first_) {
      rows_.AddBlankRow();
    } else {
      rows_.PadToCommonRow();
    }
    const int line = rows_.CommonRows();
    add();
    if (rows_.CommonRows() == line) return rows_.CutTo(end);
    rows_.Head(line) = head;
    first_ = false;
  }

 private:
  engine::MemberRowTables& rows_;
  bool first_ = true;
};

}  // namespace walls
