// What the keys mean in both dialogs
#pragma once
#include <span>

#include "ui/dialog.h"

enum : int {
  kF1 = 101,
  kF4 = 104,
  kF7 = 107,
  kF9 = 109,
  kF10,
  kEnter,
  kEscape,
  kUp,
  kDown,
  kHome,
  kPadMinus,
  kMinus,
  kPadPlus,
  kPlus,
  kMakerInfo = 888,
};
extern const std::span<const ui::KeyCommand> IDA_ACCEL_1;

inline constexpr ui::Colour kBlack = {}, kWhite = {255, 255, 255}, kLightGrey = {192, 192, 192}, kBlue = {0, 0, 255}, kNavy = {0, 0, 127};
