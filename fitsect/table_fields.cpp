// The ten lines of the table of fittings: what they show, what a field takes, and how the focus walks through them
#include <algorithm>
#include <utility>

#include "common/core/number.h"
#include "fitsect/fittings_dialog.h"
#include "fitsect/sketch.h"

namespace fitsect {

using enum Column;

void R_T_1::ShowPage() {
  constexpr ui::Colour kGreen = {0, 255, 0};
  for (int line = 0; line < kLines; ++line) {
    const int row = top_ + line;
    SetText(kRowNumbers + line, Format("%3d:", row));
    SetTint({kRowNumbers + line, kBlue, row == current_.row ? kGreen : kWhite});
    for (const ColumnField& field : kColumns) {
      const bool iconTells = field.column == Type && !(inField_ && current_ == Cell{row, Type});
      SetText(field.At(line), iconTells ? "" : rows_[row].Text(field.column));
    }
  }
  Repaint();
}

void R_T_1::ShowCount(int registered) { SetText(kCount, Format("%3d/%3d", registered, kRows)); }

void R_T_1::EvPaint(ui::Canvas& canvas) {
  for (int line = 0; line < kLines; ++line) {
    const ui::Rect place = Place(kIcons + line);
    DrawIcon(canvas, rows_[top_ + line].shape, {place.left + 1, place.top + 1});
  }
  if (!inField_) return;
  canvas.SetScale(ui::zoom, ui::zoom);
  const int head = rows_.HeadOf(current_.row);
  if (current_.column == Type) DrawTypeChoice(canvas);
  if (current_.column >= Width && current_.column <= Sill) DrawSketch(canvas, rows_[head].shape, current_.row - head, current_.column);
}

// ---- the focus ----------------------------------------------------------------------------------------------------

void R_T_1::StartInput() {
  if (current_.row != 0) return GoBack();
  const int free = FirstFreeRow(stored_);
  top_ = TopAround(free);
  ShowPage();
  if (free <= kRows) GoTo({free, Name});
}

void R_T_1::GoTo(Cell cell, bool forward) {
  LeaveField();
  current_ = Moves{rows_, Ticked(kSealingOn) != 0}.PassOver(cell, forward);
  top_ = std::clamp(top_, current_.row - kLines + 1, current_.row);
  inField_ = true;
  ShowPage();
  ShowCount(rows_.Registered());
  SetText(kHintLine, FieldOf(current_.column).hint);
  moving_ = true;
  Focus(CurrentField());
  moving_ = false;
}

void R_T_1::GoBack() { current_.row != 0 ? GoTo(current_) : void(Focus(kInput)); }

void R_T_1::LeaveField() {
  if (!std::exchange(inField_, false)) return;
  if (current_.column == Name) rows_[current_.row].name = Text(CurrentField(), kNameBytes);  // all else counts only after Enter
  ShowPage();
  ShowCount(rows_.Registered());
  SetText(kHintLine, "");
}

void R_T_1::EvSetFocus(int id) {
  const std::optional<Cell> cell = CellOf(id, top_);
  if (cell && !moving_) GoTo(*cell, current_ < *cell);
}

void R_T_1::EvKillFocus(int) {
  if (!moving_ && Focused() != kEnd) LeaveField();  // what is typed there is stored, too
}

void R_T_1::TableKey(int key) {
  const Moves moves{rows_, Ticked(kSealingOn) != 0};
  if (key == kCopyAbove) return CopyFromAbove();
  if (key == kBack) return GoTo(moves.Previous(current_), false);
  if (key == kUp || key == kDown) {
    const Cell cell = moves.InColumn(current_, key == kUp ? -1 : +1);
    if (cell != current_) GoTo(cell, key == kDown);
  }
  if (key != kEnter && key != kOn) return;
  if ((key == kEnter || current_.column >= SealingAlongWidth) && !TakeField()) return GoBack();
  GoTo(moves.Next(current_));
  if (key == kEnter && current_.column == Name && rows_[current_.row].name.empty()) CopyFromAbove();
}

void R_T_1::CopyFromAbove() {
  if (current_.row == 1 || current_.column == Type) return;
  const auto text = current_.column == Name ? rows_.NameAfterThatAbove(current_.row) : rows_[current_.row - 1].Text(current_.column);
  if (text) SetText(CurrentField(), *text);
}

// ---- what a field takes -------------------------------------------------------------------------------------------

bool R_T_1::Refuse(const char* text, const char* caption) {
  platform::Box(Handle(), text, caption);
  return false;
}

bool R_T_1::IsTyping() const { return inField_ && Text(CurrentField()) != rows_[current_.row].Text(current_.column); }

bool R_T_1::TakeField() {
  constexpr int kMostSealedPlaces = 10;
  Row& row = rows_[current_.row];
  const int number = Number(Text(CurrentField()));
  switch (current_.column) {
    case Name: return true;
    case Type: return TakeShape(number);
    case Width:
      if (number == 0 || !TakesSize(number)) return false;
      row.width = number;
      return true;
    case Height:
      if (number == 0) platform::Beep();
      if (number == 0 || !TakesSize(number)) return false;
      row.height = number;
      return true;
    case Sill:
      if (!TakesSize(number)) return false;
      if (!row.alongWidth && !row.alongHeight) row.SealAsUsual();
      row.sill = number;
      return true;
    case SealingAlongWidth:
    case SealingAlongHeight:
      if (number < 0 || number > kMostSealedPlaces) return Refuse("入力可能範囲を越えています。\n\n   ( 0 ～ 10 )", "入力エラー！");
      (current_.column == SealingAlongWidth ? row.alongWidth : row.alongHeight) = number;
      return true;
  }
  return false;
}

bool R_T_1::TakeShape(int number) {
  const Shape shape{number}, stored = rows_[current_.row].shape;
  if (shape < Shape::Rectangle || shape > Shape::TallMiddle) return Refuse("建具の形状タイプは、1 ～ 5 を\n入力して下さい。", "ERROR !");
  if (shape == stored) return true;
  if (stored != Shape::None) return Refuse("建具タイプを変更する場合は、データ削除後に行ってください。", "ERROR !");
  if (!rows_.HasRoom(current_.row, shape)) return Refuse("この建具タイプは、現在のレコード位置には収まりきれません。", "ERROR !");
  rows_.SetShape(current_.row, shape);
  return true;
}

bool R_T_1::TakesSize(int size) {
  constexpr int kLargest = 32767, kSmallestLikely = 50;
  if (size < 0 || size > kLargest) return Refuse("入力可能範囲を越えています。\n\n   ( 0 ～ 32,767 )", "入力エラー！");
  return size == 0 || size >= kSmallestLikely || !platform::Ask(Handle(), "値が小さすぎるようですが？", "確認！");
}

}  // namespace fitsect
