#include "gridedit/menu.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/program_caption.h"
#include "common/files/record_files.h"
#include "common/files/today.h"
#include "common/records/programs.h"
#include "gridedit/dialog.h"
#include "gridedit/foundation_dialog.h"
#include "gridedit/left_behind.h"
#include "gridedit/names_dialog.h"
#include "gridedit/own_words.h"
#include "gridedit/reblock.h"
#include "gridedit/span_dialogs.h"
#include "gridedit/storey_dialog.h"
#include "ui/messages.h"
#include "ui/programs.h"

using namespace ui;

namespace {

constexpr int kPrint = 106, kGothic = 201, kMincho = 202, kYear = 302, kDay = 304;
constexpr int kMinchoBit = 1, kOldestVersion = 700;
constexpr Ids kOpeners = {101, 106}, kButtons = {101, kF10}, kDate = {kYear, kDay};
constexpr Colour kRing = {0, 128, 255}, kGreen = {0, 191, 0};

const Control kControls[] = {
    // clang-format off
    {Frame,    {1001, 1006}, {8, 6, 100, 18}, "", {0, 20}},
    {Frame,    1008,         {8, 130, 100, 18}},
    {Button,   kOpeners,     {10, 8, 96, 14}, "［Ｆ１］  階 方 向    \t［Ｆ２］  Ｘスパン    \t［Ｆ３］  Ｙスパン    \t［Ｆ４］  基礎、梁ﾊﾝﾁ "
                                              "\t［Ｆ５］  名称登録    \t［Ｆ６］  印    刷    ", {0, 20}},
    {Button,   kF10,         {10, 132, 96, 14}, "［Ｆ10］  終　　了    "},
    {CheckBox, kGothic,      {116, 90, 84, 12}, "ゴシック体で印刷"},
    {CheckBox, kMincho,      {116, 104, 84, 12}, "明朝体で印刷"},
    {Label,    301,          {116, 119, 18, 10}, "平成"},
    {Edit,     kDate,        {135, 118, 13, 11}, "", {23, 0}},
    {Label,    300,          {149, 119, 9, 10}, "年\t月\t日", {23, 0}},
    {Button,   kHelpButton,  {170, 132, 34, 14}, "ﾍﾙﾌﾟ"},
    // clang-format on
};
const Tint kTints[] = {{{1001, 1008}, kBlack, kLightGrey}};
const Layout IDD_DIALOG_1 = {"キープラン入力", 212, 154, kControls, kTints, kLightGrey};

const std::vector<Move> kMoves = {
    // clang-format off
    {kUp,   101,                  kHelpButton},
    {kUp,   {102, 106},           By(-1)},
    {kUp,   kF10,                 kPrint},
    {kUp,   kGothic,              kPrint},
    {kUp,   kMincho,              kGothic},
    {kUp,   kYear,                kMincho},
    {kUp,   kDate,                By(-1)},
    {kDown, kHelpButton,          101},
    {kDown, {101, 105},           By(+1)},
    {kDown, kPrint,               kF10},
    {kDown, kGothic,              kMincho},
    {kDown, kMincho,              kYear},
    {kDown, kDate,                By(+1)},
    // clang-format on
};

bool IsChanged(const Session& session) {
  KeyPlan plan = session.saved;
  TakeKeyPlan(plan, session.plan);
  return !std::ranges::equal(BytesOf(plan), BytesOf(session.saved));
}

bool StorePlan(Owner owner, const Session& session) {
  MarkWhatIsLeftBehind(session);
  const auto store = [&](KeyPlan& file) { TakeKeyPlan(file, session.plan); };
  return UpdateRecord<KeyPlan>(owner, PathOf(session.Folder(), "kpl.dat"), store);
}

}  // namespace

// ---- the frame ----------------------------------------------------------------------------------------------------

std::unique_ptr<TxWindow> StartGridedit() {
  if (const platform::Window running = platform::FindTopLevel(kGridedit.title)) {
    platform::Raise(running);
    platform::Box(running, "現在実行中です！", "Message", platform::Icon::None);
    return nullptr;
  }
  return std::make_unique<TxWindow>();
}

TxWindow::TxWindow()
    : ShellWindow(ProgramCaption(kGridedit.title), kGreen, UM_KEYPLAN_CLOSE_FRAME,
                  [this](Dialog& frame) { return std::make_unique<TxMain>(frame, session_); }) {}

void TxWindow::EvPaint(Canvas& canvas) {
  session_.client = Place();
  ShellWindow::EvPaint(canvas);
}

void TxWindow::EvSysCommand() {
  const platform::Window menu = session_.drive.gridedit;
  menu ? platform::Close(menu) : Close();
}

void TxWindow::EndSession() {
  if (IsChanged(session_)) StorePlan({}, session_);
}

void TxWindow::Report() {
  platform::Send(session_.drive.launcher, {UM_LAUNCHER_NOTICE, 999});
  ShellWindow::Report();
}

// ---- start and end ------------------------------------------------------------------------------------------------

TxMain::TxMain(Dialog& frame, Session& session) : MenuDialog(&frame, IDD_DIALOG_1, IDA_ACCEL_1, kButtons), session_(session) {
  SetLimit(kDate, 2);
}

void TxMain::EvInitDialog() {
  Enable(kHelpButton, false);  // the system offers no help any more
  if (!OpenProject()) {
    CloseProgram();
    return Close();  // it is not even shown
  }
  usable_ = ReadTakeoffVersion(Handle(), session_.Folder()) >= kOldestVersion;
  if (usable_) return ShowProject();
  Enable({101, kDay}, false);
  Enable(kF10);
  platform::Beep();
  platform::Box(Handle(), "このデータは、使用出来ません！", "Error !");
}

bool TxMain::OpenProject() {
  if (!ReadDrvFile(Handle(), session_.drive)) return true;                  // told; nothing else of the project can be found
  if (!CheckFoldersAreWritable(Handle(), session_.Folder())) return false;  // before anything is typed
  session_.drive.gridedit = Handle();
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.gridedit = Handle(), drive.cleared = 0; });
  ReadUsrFile(Handle(), session_.user);
  storedDivisor_ = session_.user.haunchDivisor;
  FinishStoreyChange(session_.Folder());
  if (!ReadKeyPlan(Handle(), session_.Folder(), session_.plan, session_.limits)) {
    const std::string name = PathOf(session_.Folder(), "kpl.dat");
    if (!platform::Exists(name)) ShowFileError(Handle(), name, FileFault::Open);
    return false;
  }
  session_.saved = session_.plan;
  if (platform::Send(session_.drive.launcher, {UM_LAUNCHER_QUERY}) == 0) return false;
  if (session_.plan.earthwork == 0) return true;
  platform::Box(Handle(),
                "現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n"
                "キープラン入力は“基礎のコピー処理”で復旧処理後に使用可能となります。",
                "警告！", platform::Icon::Information);
  return false;
}

void TxMain::ShowProject() {
  ReadKojFile(Handle(), session_.Folder(), session_.project);
  Centre(*this, session_);
  const bool mincho = session_.plan.printFonts & kMinchoBit;
  Tick(kGothic, !mincho);
  Tick(kMincho, mincho);
  TodayRecord today;
  GetToday(today);
  const int date[] = {today.year - session_.project.eraBase, today.month, today.day};
  SetText(301, session_.project.eraName.view());
  for (int i = 0; i < 3; ++i) SetText(kYear + i, date_[i] = Format("%2d", date[i]));
}

void TxMain::CloseProgram() { platform::Post(Owner().Handle(), {UM_KEYPLAN_CLOSE_FRAME, 999}); }

void TxMain::EvSysCommand() {
  constexpr const char* kQuestion = "変更したキープランは、[F10] 終了 で登録されます。\n\n登録せずに終了しますか？";
  const bool entering = OpenChild() && OpenChild() != kPrint;
  if ((!entering && !IsChanged(session_)) ||
      platform::Ask(Handle(), kQuestion, "確　認！", platform::Icon::Question, platform::OnEnter::No))
    CloseProgram();
}

void TxMain::Report() {
  if (!session_.drive.projectFolder.view().empty())
    UpdateRecord<DriveSettings>(Handle(), "drv.dat", [](DriveSettings& drive) { drive.gridedit = drive.cleared = 0; });
}

int TxMain::EvMessage(Message message) {
  if (message.number == UM_CLOSE_REQUEST && message.word == 9999) CloseProgram();
  if (message.number == UM_KEYPLAN_CHILD_DONE && 100 + message.word == OpenChild()) EvChildDone();  // the printer reports twice
  return 0;
}

// ---- keys and buttons ---------------------------------------------------------------------------------------------

void TxMain::EvCommand(int key) {
  MissPrinter();
  if (OpenChild()) return key == kPrint ? StartPrinting() : void();  // brings the printer's dialog to the front
  switch (key) {
    case kF10: return PressButton(kF10);
    case kEnter: return EnterKey();
    case kHome: return OpenCalculator(Handle());
    case kMakerInfo: return ShowMakerInfo(Handle());
    default:
      if (kOpeners.Has(key))
        PressButton(key);
      else
        Follow(*this, kMoves, key);
  }
}

void TxMain::EnterKey() {
  const int id = Focused();
  if (id == kGothic || id == kMincho) {
    Tick(id, !Ticked(id));
    return SyncFontBoxes();
  }
  if (id == kF10) return SaveAndClose();
  if (!kDate.Has(id)) return PressButton(id);
  const int value = Number(Text(id));
  SetText(id, date_[id - kYear] = value ? Format("%2d", value) : "");
  Focus(id == kDay ? kPrint : id + 1);
}

void TxMain::Command(int id) {
  switch (id) {
    case kPrint: return StartPrinting();
    case kF10: return SaveAndClose();
    case kGothic:
    case kMincho: return SyncFontBoxes();
    default:
      if (kOpeners.Has(id)) MenuDialog::Command(id);
  }
}

std::unique_ptr<Dialog> TxMain::ChildOf(int button) {
  Enable(button, false);
  switch (button) {
    case 101: return std::make_unique<Kpl_1>(*this, session_);
    case 102: return std::make_unique<Kpl_2>(*this, session_);
    case 103: return std::make_unique<Kpl_3>(*this, session_);
    case 104: return std::make_unique<Kpl_4>(*this, session_);
    default: return std::make_unique<Kpl_5>(*this, session_);
  }
}

void TxMain::SyncFontBoxes() {  // exactly one of the two is on
  const int id = Focused();
  Tick(id == kGothic ? kMincho : kGothic, !Ticked(id));
}

void TxMain::EvSetFocus(int id) {  // a coloured frame follows the focused button
  const int ring = kOpeners.Has(id) ? 900 + id : id == kF10 ? 1008 : 0;
  if (ring_) SetTint({ring_, kBlack, kLightGrey});
  if (ring) SetTint({ring, kBlack, kRing});
  ring_ = ring;
}

void TxMain::EvKillFocus(int id) {
  if (kDate.Has(id)) SetText(id, date_[id - kYear]);
}

// ---- files --------------------------------------------------------------------------------------------------------

bool TxMain::SavePlan() {
  session_.plan.printFonts = (session_.plan.printFonts & ~kMinchoBit) | (Ticked(kGothic) ? 0 : kMinchoBit);
  if (!StorePlan(Handle(), session_)) return false;
  TellWhatIsLeftBehind(Handle(), session_);
  return true;
}

void TxMain::MissPrinter() {
  if (OpenChild() == kPrint && !platform::Runs(printer_)) EvChildDone();
}

void TxMain::StartPrinting() {
  MissPrinter();
  if (OpenChild() == kPrint) return platform::Raise(platform::FindTopLevel("プリンタの設定"));
  if (OpenChild()) return;
  Lock(kPrint);
  session_.plan.proofDate = Number(date_[0]) * 10000 + Number(date_[1]) * 100 + Number(date_[2]);
  if (!SavePlan() || !StartProgram(Handle(), "gridprint.exe", "ERROR RECCHANGE", &printer_)) EvChildDone();
}

void TxMain::SaveAndClose() {
  if (OpenChild()) return;
  if (!usable_) return CloseProgram();
  TodayRecord today;
  GetToday(today);
  session_.plan.saved.year = today.year;
  session_.plan.saved.month = today.month;
  session_.plan.saved.day = today.day;
  if (!SavePlan()) return;  // told; nothing is lost
  const int divisor = session_.user.haunchDivisor;
  const auto store = [&](UserSettings& file) { file.haunchDivisor = divisor; };
  if (divisor == storedDivisor_ || UpdateRecord<UserSettings>(Handle(), "usr.dat", store)) CloseProgram();
}
