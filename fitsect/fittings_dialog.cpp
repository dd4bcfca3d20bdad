#include "fitsect/fittings_dialog.h"

#include "common/core/number.h"
#include "common/files/change_together.h"
#include "common/files/damage.h"
#include "common/files/old_sizes.h"
#include "common/files/program_caption.h"
#include "common/records/programs.h"
#include "ui/messages.h"
#include "ui/programs.h"

namespace fitsect {

using platform::Icon, platform::OnEnter;

namespace {

constexpr int kEnded = 909, kToFirstName = 1;                             // words of messages
constexpr ui::Point kSmallFrame = {942, 580}, kLargeFrame = {1128, 695};  // pixels, in the launcher's two layouts

bool Store(Folder folder, const FittingTable& table, int registered, std::string& missing) {  // the file that could not be opened
  const platform::Time now = platform::Now();
  Date saved{};
  saved.year = now.year, saved.month = now.month, saved.day = now.day;
  I32 next;
  next = registered + 1;
  ChangeTogether change(folder, {});
  change.Set("r-t.dat", 0, BytesOf(table));
  change.Set("kpl.dat", offsetof(KeyPlan, nextSection) + KeyPlan::kFittings * sizeof next, BytesOf(next));
  change.Set("kpl.dat", offsetof(KeyPlan, fittingsSaved), BytesOf(saved));
  const bool stored = change.Store();
  missing = change.Missing();
  return stored;
}

}  // namespace

std::unique_ptr<R_T_1> StartFitsect() {
  if (const platform::Window running = platform::FindTopLevel(kFitsect.title)) {
    platform::Raise(running);
    return nullptr;
  }
  DriveSettings drive{};
  if (!platform::Exists("drv.dat") || !ReadDrvFile({}, drive) || !platform::Exists(PathOf(drive.projectFolder.view(), "kpl.dat")))
    return nullptr;
  if (!CheckFoldersAreWritable({}, drive.projectFolder.view())) return nullptr;  // before anything is typed
  const int screen = platform::Send(drive.launcher, {UM_LAUNCHER_QUERY});        // its height and width
  const bool large = platform::Send(drive.launcher, {UM_LAUNCHER_LAYOUT}) != 0;
  if (screen == 0) return nullptr;

  auto dialog = std::make_unique<R_T_1>();
  const ui::Point frame = large ? kLargeFrame : kSmallFrame;
  const int left = static_cast<std::int16_t>(screen) / 2 - frame.x / 2, top = (screen >> 16) / 2 - frame.y / 2;
  const ui::Rect place = dialog->Place();
  dialog->SetPlace(0, {left, top, left + place.right - place.left, top + place.bottom - place.top});
  return dialog;
}

R_T_1::R_T_1() : Dialog(nullptr, IDD_DIALOG_39, IDA_ACCEL_1) {
  SetCaption(ProgramCaption(kFitsect.title));
  for (const ColumnField& field : kColumns) {
    for (int line = 0; line < kLines; ++line) SetLimit(field.At(line), field.limit);
  }
}

void R_T_1::EvInitDialog() {
  KeyPlan plan{};
  StoreyBlockLimits limits;
  if (!ReadDrvFile(Handle(), drive_)) return Close();
  UpdateRecord<DriveSettings>(Handle(), "drv.dat", [&](DriveSettings& drive) { drive.sectionMode = Handle(); });
  if (!ReadKeyPlan(Handle(), drive_.projectFolder.view(), plan, limits)) return Close();
  const Folder folder = drive_.projectFolder.view();
  read_ = CheckFittings(Handle(), folder, plan) && ReadFittingTable(Handle(), folder, stored_);
  rows_ = Rows(stored_);
  top_ = TopAround(FirstFreeRow(stored_));
  ShowPage();
  ShowCount(RegisteredFittings(plan));
  Tick(kSealingOff);
  Enable(kHelp, false);  // the system offers no help any more
  SetText(kHintLine, "※  【F1】データ入力  【F10】入力終了  【PageUp/PageDown】");
  Focus(kInput);
}

void R_T_1::Report() {
  platform::Send(drive_.fittingsListener, {UM_FITTINGS_CLOSED, kEnded});
  platform::Quit();
}

int R_T_1::EvMessage(ui::Message message) {
  if (message.number != UM_FITTINGS_FOCUS) return 0;
  if (message.word == kToFirstName) GoTo({top_, Column::Name});
  return 1;
}

void R_T_1::EvCommand(int key) {
  if (key == kCalculator) return ui::OpenCalculator(Handle());
  if (key == kEnter && !inField_) key = Focused();
  if (key == kInput || key == kClearAll || key == kDelete || key == kEnd || key == kCancel || key == kResetSealing) {
    Focus(key);
    FlashButton(key);
    return Command(key);
  }
  if (inField_) return TableKey(key);
  if (ui::Follow(*this, kButtonMoves, key) || current_.row != 0) return;
  if (key == kPageDown) top_ = TopOfNextPage(top_);
  if (key == kPageUp) top_ = TopOfPageBefore(top_);
  ShowPage();
}

void R_T_1::Command(int id) {
  switch (id) {
    case kInput: return StartInput();
    case kClearAll: return ClearAll();
    case kDelete: return DeleteFitting();
    case kEnd: return CmOk();
    case kCancel: return CmCancel();
    case kResetSealing: return ResetSealing();
    case kSealingOff:
    case kSealingOn: return GoBack();
  }
}

LeftBehind R_T_1::MarkOpenings(const FittingTable& table) const {
  const Folder folder = drive_.projectFolder.view();
  const LeftBehind openings = OpeningsLeftBehind(folder, stored_, table);
  if (openings.oldSizes) MarkOldSizes(folder);
  return openings;
}

bool R_T_1::Save(const FittingTable& table, int registered) {
  const Folder folder = drive_.projectFolder.view();
  const LeftBehind openings = MarkOpenings(table);
  std::string missing;
  if (!Store(folder, table, registered, missing)) {
    ShowFileError(Handle(), PathOf(folder, missing.empty() ? "r-t.dat" : missing), missing.empty() ? FileFault::Write : FileFault::Open);
    return false;
  }
  stored_ = table;
  read_ = true;
  // Only when all is stored: the boxes may stand open until the session ends
  if (openings.noFitting)
    platform::Box(Handle(),
                  "配置済みの壁の開口に、削除された建具が使われています。\n\n拾い出しの前に、伏図入力で開口を入力し直して下さい。",
                  "注　意！", Icon::Information);
  if (openings.oldSizes) TellOfOldSizes(Handle(), "建具の寸法が変わりました。配置済みの開口は、元の寸法のままです。");
  return true;
}

void R_T_1::EndSession() {
  std::string missing;
  const FittingTable table = rows_.Table();
  if (!read_ || rows_ == Rows(stored_)) return;
  MarkOpenings(table);
  Store(drive_.projectFolder.view(), table, rows_.Registered(), missing);
}

void R_T_1::CmOk() {
  if (IsTyping() && !TakeField()) return GoBack();
  LeaveField();
  if (const auto gap = rows_.Gap()) {  // it would be dropped, or no wall would take it
    platform::Beep();
    return GoTo({gap->first, gap->second});
  }
  SetText(kHintLine, "※　データ更新中！");
  if (read_ ? Save(rows_.Table(), rows_.Registered()) : rows_.Registered() == 0) return Close();
  // Rows that never saw the file would wipe out the fittings in it.
  const std::string file = PathOf(drive_.projectFolder.view(), "r-t.dat");
  if (!read_) ShowFileError(Handle(), file, platform::Exists(file) ? FileFault::Read : FileFault::Open);
  SetText(kHintLine, "");
  GoBack();
}

void R_T_1::EvSysCommand() { IsTyping() || rows_ != Rows(stored_) ? CmCancel() : Close(); }

void R_T_1::CmCancel() {
  if (platform::Ask(Handle(), "新規に入力したデータは、登録されません。\n処理を終了しますか？", "注 意！", Icon::Information, OnEnter::No))
    return Close();
  GoBack();
}

void R_T_1::ClearAll() {
  platform::Beep(platform::Sound::Information);
  if (!platform::Ask(Handle(), "建具データを全てクリアします。\n\n    よろしいでしょうか？", "注　意！", Icon::Question, OnEnter::No))
    return GoBack();
  SetText(kHintLine, "※　建具データ・クリア中！");
  const bool cleared = Save({}, 0);
  SetText(kHintLine, "");
  if (!cleared) return GoBack();
  rows_ = Rows();
  current_ = {};
  top_ = 1;
  ShowPage();
  ShowCount(0);
  Focus(kInput);
}

void R_T_1::DeleteFitting() {
  if (current_.row == 0) {
    platform::Box(Handle(), "削除データを選択した後に[F7]キーを押して下さい。", "ERROR !");
    return GoBack();
  }
  platform::Beep(platform::Sound::Information);
  if (!platform::Ask(Handle(), Format("レコードＮｏ．%d のデータを削除します！\n\n    よろしいでしょうか？", current_.row), "確 認！",
                     Icon::Question, OnEnter::No))
    return GoBack();
  SetText(kHintLine, "※　レコード削除中！");
  const int head = rows_.HeadOf(current_.row);
  rows_.Delete(head);
  GoTo({std::max(head, top_), Column::Name});
}

void R_T_1::ResetSealing() {
  if (platform::Ask(Handle(), "全てのシーリングか所数をデフォルトに設定しなおします。\n\n処理を続行しますか？", "注 意！",
                    Icon::Information, OnEnter::No))
    rows_.SealAllAsUsual();
  ShowPage();
  GoBack();
}

}  // namespace fitsect
