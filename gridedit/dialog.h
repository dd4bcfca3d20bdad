// What the keys, colours and hints mean in all data dialogs of this program
#pragma once
#include "gridedit/session.h"
#include "ui/field_dialog.h"

using ui::kEnter, ui::kF10;
enum : int {
  kPageUp = 101,
  kPageDown,
  kF3,
  kF9 = 109,
  kUp = 112,
  kDown,
  kShiftUp,
  kShiftDown,
  kShiftRight,
  kShiftLeft,
  kHome = 120,
  kEquals,
  kEscape,
  kEnd = 130,
  kMakerInfo = 888,
};
enum : int { kCancelButton = 2, kHelpButton = 130, kHintLine = 900 };

extern const std::span<const ui::KeyCommand> IDA_ACCEL_1, IDA_ACCEL_2;

inline constexpr ui::Colour kBlack = {}, kWhite = {255, 255, 255}, kYellow = {255, 255, 223}, kLightGrey = {192, 192, 192},
                            kRed = {255, 0, 0}, kBlue = {0, 0, 255}, kNavy = {0, 0, 127};

const std::vector<ui::Hint>& ButtonHints();
void Centre(ui::Dialog& dialog, const Session& session);

class KeyPlanDialog : public ui::FieldDialog {
 public:
  // `copied`: fields into which "=" copies the one before them
  KeyPlanDialog(ui::Dialog& menu, Session& session, const ui::Layout& layout, const ui::Rules& rules, std::vector<ui::Ids> copied = {},
                std::span<const ui::KeyCommand> keys = IDA_ACCEL_1);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSysCommand() override;   // as [Esc]: asks when something would be lost
  virtual std::string Entered();  // all that can be entered, as it stands

  Session& session_;

 private:
  const std::vector<ui::Ids> copied_, fields_;
  const char* const caption_;
  std::string before_;  // what stood there when the dialog was opened
};
