#include "fitsect/rows.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/core/text.h"

namespace fitsect {

namespace {

constexpr const char* kFurtherName = "･･････";

Row RowOf(const FittingTable& table, int at) {
  const std::string name(CutText(table.name[at].view(), kNameBytes));
  const Shape shape = table.shape[at];
  if (name == kFurtherName || shape == Shape::Further) return {kFurtherName, Shape::Further, table.width[at], table.height[at]};
  const bool known = shape >= Shape::Rectangle && shape <= Shape::TallMiddle;
  if (name.empty() && !known) return {};
  return {name,
          known ? shape : Shape::None,
          table.width[at],
          table.height[at],
          int{table.sill[at]},
          table.sealing[at].AlongWidth(),
          table.sealing[at].AlongHeight()};
}

}  // namespace

void Row::SealAsUsual() {
  alongWidth = IsRound() ? 1 : 2;
  alongHeight = IsRound() ? 0 : 2;
}

std::string Row::Text(Column column) const {
  const std::string hasNone = "    -";
  const auto number = [](std::optional<int> value) { return value ? Format("%5d", *value) : ""; };
  switch (column) {
    case Column::Name: return name;
    case Column::Type: return shape > Shape::None ? Format("%2d", static_cast<int>(shape)) : "";
    case Column::Width: return width != 0 ? number(width) : "";
    case Column::Height: return height != 0 ? number(height) : "";
    case Column::Sill: return IsFurther() ? hasNone : number(sill);
    case Column::SealingAlongWidth: return IsFurther() ? hasNone : number(alongWidth);
    case Column::SealingAlongHeight: return IsFurther() || IsRound() ? hasNone : number(alongHeight);
  }
  return "";
}

Rows::Rows(const FittingTable& table) {
  for (int at = 0; at < kRows; ++at) rows_[at] = RowOf(table, at);
  for (int row = 1; row <= kRows; ++row) SetShape(row, (*this)[row].shape);  // a part that had no width yet was not stored
}

FittingTable Rows::Table() const {
  FittingTable table{};
  for (int at = 0; at < kRows; ++at) {
    const Row& row = rows_[at];
    table.width[at] = row.width;
    if (row.shape == Shape::None || row.width == 0) continue;
    table.name[at].set(row.name);
    table.height[at] = row.height;
    table.sill[at] = row.sill.value_or(0);
    table.shape[at] = row.shape;
    const auto places = [](std::optional<int> entered) { return static_cast<unsigned>(entered.value_or(0)); };
    table.sealing[at] = SealedPlaces::Word(places(row.alongWidth), row.IsRound() ? 0 : places(row.alongHeight));
  }
  return table;
}

int Rows::Registered() const {
  int row = kRows;
  while (row > 0 && (*this)[row].width == 0) --row;
  return row;
}

std::optional<std::pair<int, Column>> Rows::Gap() const {
  for (int at = 1; at <= kRows; ++at) {
    const Row& row = (*this)[at];
    if (row.shape == Shape::None && (row.width != 0 || row.height != 0)) return std::pair(at, Column::Type);
    if (row.shape <= Shape::None) continue;
    if (row.width == 0) return std::pair(at, Column::Width);
    if (row.height == 0 && !row.IsRound()) return std::pair(at, Column::Height);
    if (row.name.empty()) return std::pair(at, Column::Name);
  }
  return {};
}

int Rows::HeadOf(int row) const {
  int head = row;
  while (head > 1 && (*this)[head].IsFurther()) --head;
  return row < head + RowsOf((*this)[head].shape) ? head : row;  // a part that has lost its fitting stands alone
}

bool Rows::HasRoom(int row, Shape shape) const {
  for (int further = row + 1; further < row + RowsOf(shape); ++further)
    if (further > kRows || !(*this)[further].name.empty() || (*this)[further].shape != Shape::None) return false;
  return true;
}

void Rows::SetShape(int row, Shape shape) {
  (*this)[row].shape = shape;
  if (shape == Shape::Circle) (*this)[row].height = 0;  // its width is its diameter
  for (int further = row + 1; further < row + RowsOf(shape) && further <= kRows; ++further) {
    Row& part = (*this)[further];
    if (part.name.empty() && part.shape == Shape::None) part = {kFurtherName, Shape::Further, part.width, part.height};
  }
}

void Rows::Delete(int row) {
  const int head = HeadOf(row), end = head + RowsOf((*this)[head].shape);
  (*this)[head] = {};
  for (int further = head + 1; further < end && further <= kRows && (*this)[further].IsFurther(); ++further) (*this)[further] = {};
}

void Rows::SealAllAsUsual() {
  for (Row& row : rows_)
    if (row.shape > Shape::None) row.SealAsUsual();
}

std::optional<std::string> Rows::NameAfterThatAbove(int row) const {
  if (row == 1) return {};
  Row above = (*this)[HeadOf(row - 1)];
  if (above.IsFurther()) return {};
  IncrementName(above.name);
  return above.name;
}

int RowsOf(Shape shape) { return shape == Shape::TallMiddle ? 3 : shape == Shape::TallStart || shape == Shape::TallEnd ? 2 : 1; }

int FirstFreeRow(const FittingTable& table, int from) {
  int at = from - 1;
  while (at < kRows &&
         (!table.name[at].view().empty() || table.width[at] || table.height[at] || table.sill[at] || table.shape[at] != Shape::None))
    ++at;
  return at + 1;
}

}  // namespace fitsect
