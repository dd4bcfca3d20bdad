#include "fitsect/layout.h"

#include "common/records/programs.h"
#include "fitsect/sketch.h"

namespace fitsect {

using namespace ui;

// clang-format off
const std::array<ColumnField, 7> kColumns = {{
    {Column::Name,               201, kNameBytes, "※　建具の名称を入力して下さい。"},
    {Column::Type,               202, 2, "※　建具の形状タイプを番号で入力して下さい。"},
    {Column::Width,              203, 5, "※　建具の寸法Ｗを入力して下さい。【F8】前値コピー"},
    {Column::Height,             204, 5, "※　建具の寸法Ｈを入力して下さい。【F8】前値コピー"},
    {Column::Sill,               205, 5, "※　建具の腰高を入力して下さい。【F8】前値コピー"},
    {Column::SealingAlongWidth,  305, 5, "※　シーリングか所（Ｗ）のか所数を入力して下さい。【F8】前値コピー"},
    {Column::SealingAlongHeight, 405, 5, "※　シーリングか所（Ｈ）のか所数を入力して下さい。【F8】前値コピー"},
}};
// clang-format on

namespace {

constexpr int kBand = 120, kTitles = 121, kStrips = 199;

std::vector<Control> Controls() {
  constexpr int kTop = 39, kPitch = 13;
  std::vector<Control> controls = {
      // clang-format off
      {Label,   180,        {6, 4, 66, 10}, "データ登録件数⇒"},
      {Label,   kCount,     {74, 4, 32, 10}},
      {Label,   kStrips,    {4, 15, 220, 1}, "\t", {0, 156}},
      {Label,   kBand,      {4, 16, 220, 21}},
      {Label,   kTitles,    {4, 27, 160, 10}, " No.  名称    形状　　  Ｗ　　Ｈ　 腰高"},
      {Label,   kTitles,    {171, 17, 46, 10}, "ｼｰﾘﾝｸﾞか所"},
      {Label,   kTitles,    {179, 27, 36, 10}, "Ｗ　　Ｈ"},
      {Label,   {kRowNumbers, kRowNumbers + kLines - 1}, {5, kTop + 2, 17, 9}, "", {0, kPitch}},
      {Label,   {kIcons, kIcons + kLines - 1},           {72, kTop + 2, 8, 8}, "", {0, kPitch}},
      {Button,  kInput,     {4, 200, 72, 14}, "[F 1]   入  力   "},
      {Button,  {kClearAll, kDelete}, {77, 200, 72, 14}, "[F 6] 全ﾃﾞｰﾀ削除 \t[F 7] １ﾃﾞｰﾀ削除 ", {73, 0}},
      {Button,  kEnd,       {223, 200, 72, 14}, "[F10]   終  了   "},
      {Button,  kCancel,    {296, 200, 72, 14}, "[ESC]  取り消し  "},
      {Frame,   500,        {4, 173, 220, 24}, "シーリングか所"},
      {Radio,   {kSealingOff, kSealingOn}, {12, 183, 56, 11}, "入力しない\t入力する　", {60, 0}},
      {Button,  kResetSealing, {148, 181, 70, 13}, "ｼｰﾘﾝｸﾞか所ﾘｾｯﾄ"},
      {Button,  kHelp,      {336, 181, 32, 14}, "ﾍﾙﾌﾟ"},
      {Centred, kHintLine,  {4, 217, 364, 10}},
      // clang-format on
  };
  constexpr int kLeft[] = {24, 57, 86, 112, 138, 168, 194};
  for (int line = 0; line < kLines; ++line) {
    for (const ColumnField& field : kColumns)
      controls.push_back({Edit, field.At(line), {kLeft[static_cast<int>(field.column)], kTop + line * kPitch, 4 * field.limit + 4, 12}});
  }
  return controls;
}

const std::vector<Control> kControls = Controls();
constexpr Colour kDarkGreen = {0, 127, 0};
const Tint kTints[] = {{kCount, {255, 0, 255}},
                       {kBand, kDarkGreen, kLightYellow},
                       {kTitles, kDarkGreen},
                       {kStrips, {}, Colour{192, 192, 192}},
                       {kHintLine, {255, 0, 0}}};

constexpr KeyCommand kKeys[] = {
    // clang-format off
    {platform::F1, kInput}, {platform::F6, kClearAll}, {platform::F7, kDelete}, {platform::F8, kCopyAbove}, {platform::F10, kEnd},
    {platform::Enter, kEnter}, {platform::Escape, kCancel}, {platform::Shift + platform::Tab, kBack}, {platform::Tab, kOn},
    {platform::Up, kUp}, {platform::Down, kDown}, {platform::PageDown, kPageDown}, {platform::PageUp, kPageUp},
    {platform::Home, kCalculator}, {platform::End, kHelp},
    // clang-format on
};

constexpr Move kMoves[] = {
    // clang-format off
    {kOn,   kInput, kClearAll}, {kOn,   kClearAll, kDelete},   {kOn,   kDelete, kCancel},   {kOn,   kCancel, kEnd},    {kOn,   kEnd, kInput},
    {kBack, kInput, kEnd},      {kBack, kClearAll, kInput},    {kBack, kDelete, kClearAll}, {kBack, kCancel, kDelete}, {kBack, kEnd, kCancel},
    {kDown, kInput, kClearAll}, {kDown, kClearAll, kDelete},   {kDown, kDelete, kEnd},      {kDown, kEnd,    kCancel},
    {kUp,   kCancel, kEnd},     {kUp,   kEnd,      kDelete},   {kUp,   kDelete, kClearAll}, {kUp,   kClearAll, kInput},
    // clang-format on
};

}  // namespace

const Layout IDD_DIALOG_39 = {kFitsect.title, 374, 230, kControls, kTints, kWhite};
const std::span<const KeyCommand> IDA_ACCEL_1 = kKeys;
const std::span<const Move> kButtonMoves = kMoves;

std::optional<Cell> CellOf(int id, int top) {
  for (const ColumnField& field : kColumns) {
    for (int line = 0; line < kLines; ++line)
      if (field.At(line) == id) return Cell{top + line, field.column};
  }
  return {};
}

}  // namespace fitsect
