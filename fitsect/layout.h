// What stands where in the dialog of the fittings
#pragma once
#include "fitsect/moves.h"
#include "ui/moves.h"

namespace fitsect {

enum : int {  // keys, and the buttons of the same number
  kInput = 101,
  kClearAll = 106,
  kDelete = 107,
  kCopyAbove = 108,
  kEnd = 110,
  kEnter = 111,
  kCancel = 113,
  kBack = 114,
  kOn = 115,
  kUp = 116,
  kDown = 117,
  kPageDown = 118,
  kPageUp = 119,
  kCalculator = 120,
  kHelp = 1330,
};
enum : int { kCount = 102, kRowNumbers = 130, kSealingOff = 501, kSealingOn = 502, kResetSealing = 503, kIcons = 701, kHintLine = 900 };

struct ColumnField {
  Column column;
  int first;  // its edit on the first line
  int limit;  // bytes
  const char* hint;
  int At(int line) const { return first + 5 * line; }
};
extern const std::array<ColumnField, 7> kColumns;
inline const ColumnField& FieldOf(Column column) { return kColumns[static_cast<int>(column)]; }
std::optional<Cell> CellOf(int id, int top);

inline constexpr ui::Colour kWhite = {255, 255, 255}, kBlue = {0, 0, 255};
extern const ui::Layout IDD_DIALOG_39;
extern const std::span<const ui::KeyCommand> IDA_ACCEL_1;
extern const std::span<const ui::Move> kButtonMoves;

}  // namespace fitsect
