#include "specedit/rules/rule_menus.h"

#include <algorithm>

#include "specedit/session/dialog.h"
#include "ui/messages.h"
#include "ui/moves.h"
#include "ui/programs.h"

namespace specedit {

namespace {

constexpr int kKeyCaps = 100, kBox = 199, kToLabel = 100;
constexpr ui::Ids kButtons = {kF1, kF10}, kLabels = {201, 210};

// clang-format off
const ui::Control kMemberControls[] = {
    {ui::Label,  kKeyCaps, {10, 1, 20, 8}, kArrowKeys},
    {ui::Frame,  kBox,     {6, 11, 113, 183}},
    {ui::Button, kButtons, {11, 14, 40, 15}, "Ｆ１\tＦ２\tＦ３\tＦ４\tＦ５\tＦ６\tＦ７\tＦ８\tＦ９\tＦ１０", {0, 18}},
    {ui::Label,  kLabels,  {58, 17, 54, 9},
     "　基　礎\t　基礎梁　\t　底　盤\t　　柱\t　大　梁\t　小　梁\t　床　板\t　　壁\t　階　段\t　終　了", {0, 18}},
};
const ui::Control kDetailControls[] = {
    {ui::Label,  kKeyCaps,   {10, 1, 20, 8}, kArrowKeys},
    {ui::Frame,  kBox,       {6, 11, 115, 77}},
    {ui::Button, {kF1, kF3}, {11, 15, 40, 15}, "Ｆ１\tＦ２\tＦ３", {0, 18}},
    {ui::Button, kF10,       {11, 69, 40, 15}, "Ｆ１０"},
    {ui::Label,  {201, 203}, {58, 18, 56, 9}, "　折り曲げ\t　基礎取合\t　床板補強", {0, 18}},
    {ui::Label,  210,        {58, 72, 56, 9}, "　終　了"},
};
// clang-format on
const ui::Tint kTints[] = {{kBox, kBlack, kLightGrey}, {kLabels, kBlue, kLightGrey}};
const ui::Move kMoves[] = {{kUp, kF10, ui::LastOf({kF1, kF9})}, {kUp, kButtons, ui::By(-1)}, {kDown, kButtons, ui::By(+1), kF10}};

DialogMaker* const kMemberDialogs[] = {PadDialog,  FoundationBeamDialog, BaseSlabDialog, ColumnDialog, GirderDialog,
                                       BeamDialog, SlabDialog,           WallDialog,     StairDialog};
DialogMaker* const kDetailDialogs[] = {BendLimitDialog, JointDialog, SlabReinforcementDialog};

}  // namespace

Ksn_30::Ksn_30(ui::Dialog& mainMenu, Session& session)
    : RuleMenu(mainMenu, session,
               {{"躯体別配筋", 125, 199, kMemberControls, kTints, kLightYellow}, kMemberDialogs, UM_MEMBER_RULES_DONE, kF3}) {}

Ksn_40::Ksn_40(ui::Dialog& mainMenu, Session& session)
    : RuleMenu(mainMenu, session, {{"細部配筋", 127, 93, kDetailControls, kTints, kLightYellow}, kDetailDialogs, UM_DETAILING_DONE, kF4}) {}

RuleMenu::RuleMenu(ui::Dialog& mainMenu, Session& session, const Choices& choices)
    : MenuDialog(&mainMenu, choices.layout, IDA_ACCEL_1, kButtons), session_(session), choices_(choices) {}

std::unique_ptr<ui::Dialog> RuleMenu::ChildOf(int button) {
  return choices_.dialogs[static_cast<std::size_t>(button - kF1)](*this, session_);
}

void RuleMenu::EvInitDialog() {
  constexpr int kFurtherLeft = 50;  // pixels: the main menu's choice stays in sight
  const ui::Rect menu = Owner().Place(), own = Place();
  const int left = std::max(platform::Screen().left, menu.left - kFurtherLeft);
  SetPlace(0, {left, menu.top, left + own.right - own.left, menu.top + own.bottom - own.top});
}

void RuleMenu::EvCommand(int key) {
  if (OpenChild()) return;
  if (kButtons.Has(key)) return PressButton(key);
  switch (key) {
    case kEnter: return PressButton(Focused());
    case kEscape: return Close();
    case kHome: return ui::OpenCalculator(Handle());
    default: ui::Follow(*this, kMoves, key);
  }
}

void RuleMenu::Command(int button) {
  if (button != kF10) return MenuDialog::Command(button);
  if (!OpenChild()) Close();
}

void RuleMenu::EvSetFocus(int button) {
  SetTint({kLabels, kBlue, kLightGrey});
  SetTint({button + kToLabel, kBlue, kYellow});
}

int RuleMenu::EvMessage(ui::Message message) {
  if (message.number != choices_.childDone) return 0;
  EvChildDone();
  return 1;
}

void RuleMenu::Report() {
  ui::CloseCalculator();
  platform::Post(Owner().Handle(), {UM_MENU_CHILD_DONE, choices_.button});
}

}  // namespace specedit
