#include "gridedit/dialog.h"

#include <algorithm>

using namespace platform;

namespace {

std::vector<ui::Ids> FieldsOf(const ui::Rules& rules) {
  std::vector<ui::Ids> fields;
  for (const ui::Field& field : rules.fields) fields.push_back(field.ids);
  return fields;
}

const ui::KeyCommand kLongTable[] = {
    // clang-format off
    {F1, 101}, {F2, 102}, {F3, kF3}, {F4, 104}, {F5, 105}, {F6, 106}, {F7, 107}, {F8, 108}, {F9, kF9}, {F10, kF10},
    {PageUp, kPageUp}, {PageDown, kPageDown}, {Enter, kEnter}, {Up, kUp}, {Down, kDown},
    {Shift + Up, kShiftUp}, {Shift + Down, kShiftDown}, {Shift + Right, kShiftRight}, {Shift + Left, kShiftLeft},
    {Home, kHome}, {'=', kEquals}, {Escape, kEscape}, {End, kEnd},
    {Ctrl + Shift + F1, kMakerInfo}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
    // clang-format on
};
const ui::KeyCommand kShortTable[] = {
    // clang-format off
    {F10, kF10}, {Enter, kEnter}, {Up, kUp}, {Down, kDown}, {Home, kHome}, {'=', kEquals}, {Escape, kEscape}, {End, kEnd},
    {Ctrl + Shift + F1, kMakerInfo}, {Shift + Enter, 889}, {Ctrl + Enter, 890}, {Ctrl + Shift + Enter, 891},
    // clang-format on
};

}  // namespace

const std::span<const ui::KeyCommand> IDA_ACCEL_1 = kLongTable, IDA_ACCEL_2 = kShortTable;

const std::vector<ui::Hint>& ButtonHints() {
  static const std::vector<ui::Hint> hints = {{kF10, "※　入力データを確定します。"},
                                              {kCancelButton, "※　入力データを取り消します。"},
                                              {kHelpButton, "※　ヘルプ処理を実行します。"}};
  return hints;
}

void Centre(ui::Dialog& dialog, const Session& session) { dialog.CentreAt({session.client.right / 2, session.client.bottom / 2}); }

KeyPlanDialog::KeyPlanDialog(ui::Dialog& menu, Session& session, const ui::Layout& layout, const ui::Rules& rules,
                             std::vector<ui::Ids> copied, std::span<const ui::KeyCommand> keys)
    : FieldDialog(menu, layout, keys, rules),
      session_(session),
      copied_(std::move(copied)),
      fields_(FieldsOf(rules)),
      caption_(layout.caption) {}

void KeyPlanDialog::EvInitDialog() {
  Enable(kHelpButton, false);  // the system offers no help any more
  FieldDialog::EvInitDialog();
  Centre(*this, session_);
  before_ = Entered();
}

std::string KeyPlanDialog::Entered() {
  std::string texts;
  for (const ui::Ids& ids : fields_)
    for (int id = ids.first; id <= ids.last; ++id) texts += Text(id) + '\t';
  return texts;
}

void KeyPlanDialog::EvSysCommand() {
  const std::string question = std::string(caption_) + "\n\n入力した内容は、まだ確定されていません。取り消してもよろしいですか？";
  const int field = Focused();
  const std::string typed = Text(field);
  if (Entered() == before_ || platform::Ask(Handle(), question, "確　認！", platform::Icon::Question, platform::OnEnter::No))
    return Close();
  SetText(field, typed);  // the box took the keyboard from the field, which put it back
}

void KeyPlanDialog::EvCommand(int key) {
  const int field = Focused();
  switch (key) {
    case kF10: FlashButton(kF10); return CmOk();
    case kEnter: return EnterField();
    case kEscape: FlashButton(kCancelButton); return EvSysCommand();
    case kHome: return RunCalculator();
    case kEquals:
      if (std::ranges::any_of(copied_, [&](const ui::Ids& ids) { return ids.Has(field); })) SetText(field, Text(field - 1, 10));
      return;
    default: Follow(key);
  }
}

void KeyPlanDialog::Command(int id) {
  if (id == kF10) CmOk();
  if (id == kCancelButton) EvSysCommand();
}
