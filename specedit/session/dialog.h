// What the keys, colours and hints mean in all dialogs of this program
#pragma once
#include "common/core/number.h"
#include "specedit/session/session.h"
#include "ui/field_dialog.h"

namespace specedit {

using ui::kEnter, ui::kF10;
enum : int {  // the commands of the keys; a button has the number of its key
  kF1 = 101,
  kF2,
  kF3,
  kF4,
  kF5,
  kF6,
  kF7,
  kF8,
  kF9,
  kEscape = 112,
  kUp,
  kDown,
  kHome = 120,
  kPadPlus,
  kPlus = 123,
  kMinus,
  kEnd = 130,
  kMakerInfo = 888,
  kAltA = 1001,  // then Alt with S, D, F and G: the five bar groups
};
enum : int { kHintLine = 900 };

extern const std::span<const ui::KeyCommand> IDA_ACCEL_1, IDA_ACCEL_2, IDA_ACCEL_3, IDA_ACCEL_5;

inline constexpr ui::Colour kBlack = {}, kWhite = {255, 255, 255}, kLightYellow = {255, 255, 223}, kYellow = {255, 255, 0},
                            kLightGrey = {192, 192, 192}, kRed = {255, 0, 0}, kBlue = {0, 0, 255}, kGreen = {0, 128, 0},
                            kMagenta = {255, 0, 255}, kDarkBlue = {0, 0, 223};

inline constexpr const char *kRestingHint = "※ 【F10】確  定    【ESC】取り消し", *kInputError = "入力エラー！",
                            *kOpenError = "File Open Error !";
inline constexpr const char *kConfirmCaption = "[F10] 確　定 ", *kCancelCaption = "[ESC] 取り消し";
inline constexpr const char* kArrowKeys = "\xF5\x4A\xF5\x4B";  // the key caps of Up and Down, above the buttons of a menu

std::vector<std::string> NumberedLines(const auto& names) {  // of a list: " 1: SD295A"
  std::vector<std::string> lines;
  for (const auto& name : names) lines.push_back(Format("%2zu: ", lines.size() + 1).append(name.view()));
  return lines;
}

double TypedNumber(std::string_view text);  // letters and an empty field are no 0: they fit into no range

// A run of check boxes as the bits of a word, the first box the lowest
void TickBits(ui::Dialog& dialog, ui::Ids boxes, int bits);
int TickedBits(const ui::Dialog& dialog, ui::Ids boxes);

// F10 stores the confirmed texts in the session, Esc drops them, Enter takes a field, Home calls the calculator;
// all other keys follow the moves. `rules.report` is the message to the owner (ui/messages.h).
class SettingsDialog : public ui::FieldDialog {
 public:
  SettingsDialog(ui::Dialog& owner, Session& session, const ui::Layout& layout, ui::Rules rules,
                 std::span<const ui::KeyCommand> keys = IDA_ACCEL_1);

 protected:
  void EvCommand(int key) override;
  void Command(int id) override;
  void PressButton(int id);  // by its key, if it is enabled: it is seen to go down

  Session& session_;
  bool flashes_ = true;  // F10 and Esc are seen to press their buttons
};

}  // namespace specedit
