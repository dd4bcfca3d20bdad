#include "takeoffcalc/keys.h"

using namespace platform;

namespace {

const ui::KeyCommand kTable[] = {
    // clang-format off
    {F1, kF1}, {F2, 102}, {F3, 103}, {F4, kF4}, {F5, 105}, {F6, 106}, {F7, kF7}, {F8, 108}, {F9, kF9}, {F10, kF10},
    {Enter, kEnter}, {Escape, kEscape}, {Up, kUp}, {Down, kDown}, {Home, kHome},
    {PadMinus, kPadMinus}, {'-', kMinus}, {PadPlus, kPadPlus}, {'+', kPlus}, {End, 330},
    {Ctrl + Shift + F1, kMakerInfo}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
    // clang-format on
};

}  // namespace

const std::span<const ui::KeyCommand> IDA_ACCEL_1 = kTable;
