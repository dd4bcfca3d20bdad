#include "companions/tallyrun/window.h"

#include "common/core/number.h"
#include "companions/tallyrun/store.h"
#include "ui/messages.h"

namespace tally {
namespace {

constexpr int kProgress = 1, kPause = 100, kTries = 50;  // ms; another program may keep its files for 5 s
const ui::Control kControls[] = {{ui::Centred, kProgress, {8, 18, 184, 12}, "集計処理中です・・・"}};
const ui::Layout kLayout = {kCaption, 200, 48, kControls, {}, {240, 240, 240}, 12, platform::Face::Proportional};

void TellFile(platform::Window owner, const std::string& name, const char* fault) {
  platform::Box(owner, Format("%s ファイルの%sエラー！", name.c_str(), fault), "ERROR TALLYRUN");
}

}  // namespace

TallyWindow::TallyWindow() : Dialog(nullptr, kLayout, {}, platform::Shape::Program) {}

void TallyWindow::EvInitDialog() { StartTimer(1, kPause); }

void TallyWindow::EvTimer(int) {
  opened_ = ReadDrvFile(Handle(), drive_);
  if (opened_) {
    Project project;
    project.folder = drive_.projectFolder.view();
    const Loaded loaded = LoadProject(project);
    if (loaded.state == Loaded::InUse && ++tries_ < kTries) {
      SetText(kProgress, "他の処理が終わるのを待っています・・・");
      return StartTimer(1, kPause);
    }
    SetText(kProgress, "集計処理中です・・・");
    unchanged_ = loaded.state == Loaded::InUse || loaded.state == Loaded::Refused;
    if (loaded.state == Loaded::InUse) {
      platform::Box(Handle(), "他の処理でデータを使用中のため集計できません！", kCaption);
    } else if (loaded.state == Loaded::Refused) {
      platform::Box(Handle(), loaded.file, kCaption);
    } else if (loaded.state == Loaded::Failed) {
      if (loaded.file != "d-hir.dat") WithdrawTables(Handle(), project.folder);
      TellFile(Handle(), loaded.file, "読み込み");
    } else {
      MakeTables(project);
    }
  }
  Close();
}

void TallyWindow::MakeTables(Project& project) {
  bool perStorey = project.options.word[TakeoffOptions::TallyOptions] & 1;
  Tally tally = MakeTally(project.source, perStorey);
  if (perStorey && !tally.Fits()) {
    platform::Box(Handle(), "階別に分けて集計できません。通常の集計を行います。", kCaption, platform::Icon::Information);
    perStorey = false;
    tally = MakeTally(project.source, perStorey);
  }
  const int damaged = tally.damaged;
  const bool fits = tally.Fits();
  if (!fits) tally = {};

  if (!WithdrawTables(Handle(), project.folder)) return;
  if (const std::string failed = StoreTables(project, tally); !failed.empty()) return TellFile(Handle(), failed, "書き込み");
  if (!OfferTables(Handle(), project.folder, tally, perStorey)) return;
  if (!fits) platform::Box(Handle(), "集計データがオーバーしました！", kCaption);
  if (damaged > 0) platform::Box(Handle(), Format("%d 件の小計データが異常です！", damaged), kCaption);
}

void TallyWindow::Report() {
  if (opened_) ReadDrvFile(Handle(), drive_);  // a program may have been opened meanwhile
  platform::Post(drive_.tallyprint, {UM_TALLY_FINISHED, unchanged_});
  platform::Post(drive_.takeoffcalc, {UM_TAKEOFF_DONE, 0});
  platform::Quit();
}

}  // namespace tally
