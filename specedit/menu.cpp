#include "specedit/menu.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/program_caption.h"
#include "common/files/today.h"
#include "common/records/programs.h"
#include "specedit/dialogs.h"
#include "specedit/rules/rule_menus.h"
#include "specedit/saving.h"
#include "ui/messages.h"
#include "ui/programs.h"

namespace specedit {

namespace {

using namespace ui;

constexpr int kEnded = 999, kAtOnce = 9999;  // words of messages
constexpr int kKeyCaps = 100, kDate = 120, kHelp = 130, kPanel = 199, kNameTitle = 200, kName = 201;
constexpr Ids kButtons = {kF1, kF10}, kRings = {1001, 1010};
constexpr Colour kTeal = {0, 191, 191}, kDarkGrey = {64, 64, 64};

// clang-format off
const Control kControls[] = {
    {Label,  kKeyCaps,   {40, 1, 20, 8}, kArrowKeys},
    {Label,  kDate,      {196, 1, 90, 8}},
    {Frame,  kPanel,     {38, 11, 214, 180}},
    {Frame,  kRings,     {45, 15, 200, 17}, "", {0, 17}},
    {Button, kButtons,   {47, 17, 196, 13},
     "［Ｆ１］　型　　　　　　　　　　　　　枠\t［Ｆ２］　鉄　筋　一　般　事　項　　　　\t［Ｆ３］　　〃　　躯　体　別　配　筋　　\t"
     "［Ｆ４］　　〃　　細　部　の　配　筋　　\t［Ｆ５］　印　　　　　　　　　　　　　刷\t［Ｆ６］　鉄　筋　記　号　の　設　定　　\t"
     "［Ｆ７］　鉄筋のロス率／単位重量　　　　\t［Ｆ８］　「計算ﾗｲﾌﾞﾗﾘ」からの読み込み　\t［Ｆ９］　「計算ﾗｲﾌﾞﾗﾘ」への書き込み保存\t"
     "［Ｆ10］　終　　　　　　　　　　　　　了", {0, 17}},
    {Label,  kNameTitle, {4, 196, 41, 9}, "積算仕様："},
    {Label,  kName,      {47, 196, 241, 9}},
    {Label,  kHintLine,  {4, 211, 240, 9}},
    {Button, kHelp,      {254, 208, 32, 13}, "ﾍﾙﾌﾟ"},
};
const Tint kTints[] = {
    {kDate, kGreen}, {kPanel, kBlack, kLightGrey}, {kRings, kBlack, kLightGrey}, {kNameTitle, kYellow, kDarkGrey}, {kHintLine, kRed},
};
// clang-format on
const Layout IDD_DIALOG_0 = {"積算仕様", 290, 224, kControls, kTints, kLightYellow};
const Move kMoves[] = {{kUp, {kF2, kF10}, By(-1)}, {kDown, {kF1, kF9}, By(+1)}};

}  // namespace

// ---- the frame

std::unique_ptr<TxWindow> StartSpecedit() {
  const platform::Window running = platform::FindTopLevel(kSpecedit.title);
  if (!running) return std::make_unique<TxWindow>();
  platform::Raise(running);
  return nullptr;
}

TxWindow::TxWindow()
    : ShellWindow(ProgramCaption(kSpecedit.title), kTeal, UM_SPEC_CLOSE_FRAME,
                  [this](Dialog& frame) { return std::make_unique<Ksn_00>(frame, session_); }) {}

void TxWindow::EvSysCommand() {
  const platform::Window menu = session_.drive.specedit;
  menu ? platform::Close(menu) : Close();
}

void TxWindow::EndSession() {
  if (!std::ranges::equal(BytesOf(session_.spec), BytesOf(session_.lastSaved))) SaveSpec({}, session_);
}

void TxWindow::Report() {
  platform::Send(session_.drive.launcher, {UM_LAUNCHER_NOTICE, kEnded});
  ShellWindow::Report();
}

// ---- start

Ksn_00::Ksn_00(Dialog& frame, Session& session) : MenuDialog(&frame, IDD_DIALOG_0, IDA_ACCEL_1, kButtons), session_(session) {}

void Ksn_00::EvInitDialog() {
  if (!OpenProject()) {
    CloseFrame();
    return Close();  // it is not even shown
  }
  TodayRecord today;
  GetToday(today);
  const std::string era(session_.project.eraName.view()), weekday(today.weekdayName);
  SetText(kDate,
          Format("%s%2d年%2d月%2d日(%s)", era.c_str(), today.year - session_.project.eraBase, today.month, today.day, weekday.c_str()));
  Enable(kHelp, false);  // the system offers no help any more
  ShowIdle();
}

bool Ksn_00::OpenProject() {
  if (!ReadDrvFile(Handle(), session_.drive) || platform::Send(session_.drive.launcher, {UM_LAUNCHER_QUERY}) == 0) return false;
  session_.drive.specedit = Handle();
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.specedit = Handle(); });
  ReadKeyPlan(Handle(), session_.Folder(), session_.plan, session_.limits);
  ReadKojFile(Handle(), session_.Folder(), session_.project);
  return LoadSpec(Handle(), session_);
}

void Ksn_00::ShowIdle() {
  SetText(kName, session_.spec.name.view());
  SetText(kHintLine, "※　処理を選んで下さい。");
}

// ---- keys and buttons

void Ksn_00::EvCommand(int key) {
  if (OpenChild()) return;
  if (kButtons.Has(key)) return PressButton(key);
  switch (key) {
    case kEnter: return PressButton(Focused());
    case kHome: return OpenCalculator(Handle());
    case kMakerInfo: return ShowMakerInfo(Handle());
    default: Follow(*this, kMoves, key);
  }
}

void Ksn_00::Command(int button) {
  if (OpenChild() || !kButtons.Has(button)) return;
  if (button == kF10) return Save() ? Leave() : ShowIdle();
  SetText(kHintLine, "しばらくお待ちください・・・");
  MenuDialog::Command(button);
  SetText(kHintLine, "");
}

std::unique_ptr<Dialog> Ksn_00::ChildOf(int button) {
  switch (button) {
    case kF1: return FormworkDialog(*this, session_);
    case kF2: return BarGeneralDialog(*this, session_);
    case kF3: return std::make_unique<Ksn_30>(*this, session_);
    case kF4: return std::make_unique<Ksn_40>(*this, session_);
    case kF5: return PrintingDialog(*this, session_);
    case kF6: return SymbolDialog(*this, session_);
    case kF7: return LossDialog(*this, session_);
    case kF8: return LibraryReadDialog(*this, session_);
    default: return LibraryWriteDialog(*this, session_);
  }
}

void Ksn_00::EvSetFocus(int button) {
  SetTint({kRings, kBlack, kLightGrey});
  SetTint({kRings.first + button - kF1, kBlack, kBlue});
}

int Ksn_00::EvMessage(Message message) {
  if (message.number == UM_CLOSE_REQUEST) {
    if (message.word == kAtOnce) CloseFrame();
    return 1;
  }
  if (message.number != UM_MENU_CHILD_DONE) return 0;
  if (message.word == OpenChild()) {
    EvChildDone();
    ShowIdle();
  }
  return 1;
}

// ---- end

void Ksn_00::EvSysCommand() {
  const auto wants = [&](const char* question) {
    return platform::Ask(Handle(), question, "確　認", platform::Icon::Question, platform::OnEnter::No);
  };
  if (OpenChild() && !wants("入力中の画面の内容は、まだ確定されていません。\n\n取り消して終了しますか？")) return;
  if (Save() || wants("積算仕様を保存出来ませんでした。\n\n入力した内容を捨てて終了しますか？")) return Leave();
  ShowIdle();
}

bool Ksn_00::Save() {
  SetText(kHintLine, "※　ファイル更新中！");
  if (!SaveSpec(Handle(), session_)) return false;
  TodayRecord today;
  GetToday(today);
  Date& changed = session_.plan.specChanged;
  changed.year = today.year, changed.month = today.month, changed.day = today.day;
  SaveKeyPlanWords(Handle(), session_);  // no entry depends on it
  return true;
}

void Ksn_00::Leave() {
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [](DriveSettings& drive) { drive.specedit = 0; });
  platform::Post(session_.drive.launcher, {UM_LAUNCHER_NOTICE, kEnded});
  CloseFrame();
  Close();
}

void Ksn_00::CloseFrame() { platform::Post(Owner().Handle(), {UM_SPEC_CLOSE_FRAME, kEnded}); }
void Ksn_00::Report() { CloseCalculator(); }

}  // namespace specedit
