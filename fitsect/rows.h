// The table of fittings while it is edited. A fitting keeps its row, because the openings of walls refer to that number.
#pragma once
#include <array>
#include <optional>
#include <string>
#include <utility>

#include "common/records/buildout.h"

namespace fitsect {

inline constexpr int kRows = 300, kNameBytes = 6;

using Shape = OpeningShape;
enum class Column { Name, Type, Width, Height, Sill, SealingAlongWidth, SealingAlongHeight };

struct Row {
  std::string name;
  Shape shape = Shape::None;
  int width = 0, height = 0;                                        // millimetres
  std::optional<int> sill = {}, alongWidth = {}, alongHeight = {};  // the last two: places that are sealed
  bool IsFurther() const { return shape == Shape::Further; }
  bool IsRound() const { return shape == Shape::Circle; }
  void SealAsUsual();
  std::string Text(Column column) const;  // as its field shows it
  bool operator==(const Row&) const = default;
};

class Rows {  // counted from 1
 public:
  explicit Rows(const FittingTable& table = {});
  FittingTable Table() const;                         // a row without a shape or a width is no fitting
  int Registered() const;                             // the last row with a width
  std::optional<std::pair<int, Column>> Gap() const;  // a row with sizes is no fitting without this

  Row& operator[](int row) { return rows_[row - 1]; }
  const Row& operator[](int row) const { return rows_[row - 1]; }
  int HeadOf(int row) const;  // the first row of its fitting
  bool HasRoom(int row, Shape shape) const;
  void SetShape(int row, Shape shape);  // takes the rows of its further parts
  void Delete(int row);                 // all rows of its fitting
  void SealAllAsUsual();
  std::optional<std::string> NameAfterThatAbove(int row) const;  // "AW2" below "AW1"
  bool operator==(const Rows&) const = default;

 private:
  std::array<Row, kRows> rows_;
};

int RowsOf(Shape shape);
int FirstFreeRow(const FittingTable& table, int from = 1);  // kRows + 1: none

}  // namespace fitsect
