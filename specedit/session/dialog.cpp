#include "specedit/session/dialog.h"

#include <limits>
#include <utility>

namespace specedit {

namespace {

using namespace platform;

// clang-format off
const ui::KeyCommand kMenuKeys[] = {
    {F1, kF1}, {F2, kF2}, {F3, kF3}, {F4, kF4}, {F5, kF5}, {F6, kF6}, {F7, kF7}, {F8, kF8}, {F9, kF9}, {F10, kF10},
    {Enter, kEnter}, {Escape, kEscape}, {Up, kUp}, {Down, kDown}, {Home, kHome}, {PadPlus, kPadPlus}, {'+', kPlus}, {End, kEnd},
    {Ctrl + Shift + F1, kMakerInfo}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
    {Alt + 'A', kAltA}, {Alt + 'S', kAltA + 1}, {Alt + 'D', kAltA + 2}, {Alt + 'F', kAltA + 3}, {Alt + 'G', kAltA + 4},
};
const ui::KeyCommand kShortKeys[] = {
    {F1, kF1}, {F3, kF3}, {F10, kF10}, {Enter, kEnter}, {Escape, kEscape}, {Up, kUp}, {Down, kDown},
    {Shift + Enter, 889}, {Ctrl + Enter, 890},
};
const ui::KeyCommand kListKeys[] = {
    {Enter, kEnter}, {Escape, kEscape}, {End, kEnd}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
};
const ui::KeyCommand kPrintingKeys[] = {
    {F1, kF1}, {F2, kF2}, {F3, kF3}, {F10, kF10}, {Enter, kEnter}, {Escape, kEscape}, {Up, kUp}, {Down, kDown},
    {Home, kHome}, {PadPlus, kPadPlus}, {'+', kPlus}, {'-', kMinus}, {End, kEnd},
    {Ctrl + Shift + F1, kMakerInfo}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
};
// clang-format on

}  // namespace

const std::span<const ui::KeyCommand> IDA_ACCEL_1 = kMenuKeys, IDA_ACCEL_2 = kShortKeys, IDA_ACCEL_3 = kListKeys,
                                      IDA_ACCEL_5 = kPrintingKeys;

double TypedNumber(std::string_view text) {
  const bool isNumber = text.find_first_of("0123456789") != text.npos && text.find_first_not_of(" +-.0123456789") == text.npos;
  return isNumber ? Real(text) : std::numeric_limits<double>::quiet_NaN();
}

void TickBits(ui::Dialog& dialog, ui::Ids boxes, int bits) {
  for (int id = boxes.first; id <= boxes.last; ++id) dialog.Tick(id, bits >> (id - boxes.first) & 1);
}

int TickedBits(const ui::Dialog& dialog, ui::Ids boxes) {
  int bits = 0;
  for (int id = boxes.first; id <= boxes.last; ++id) bits |= dialog.Ticked(id) << (id - boxes.first);
  return bits;
}

SettingsDialog::SettingsDialog(ui::Dialog& owner, Session& session, const ui::Layout& layout, ui::Rules rules,
                               std::span<const ui::KeyCommand> keys)
    : FieldDialog(owner, layout, keys, std::move(rules)), session_(session) {}

void SettingsDialog::EvCommand(int key) {
  switch (key) {
    case kF10:
    case kEscape:
      if (flashes_) FlashButton(key);
      return Command(key);
    case kEnter: return EnterField();
    case kHome: return RunCalculator();
    default: Follow(key);
  }
}

void SettingsDialog::Command(int id) {
  if (id == kF10) CmOk();
  if (id == kEscape) CmCancel();
}

void SettingsDialog::PressButton(int id) {
  if (!Enabled(id)) return;
  FlashButton(id);
  Command(id);
}

}  // namespace specedit
