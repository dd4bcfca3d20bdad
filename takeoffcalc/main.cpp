// 拾い出し処理: the take-off of the project that drv.dat names
#include "common/files/damage.h"
#include "common/files/program_caption.h"
#include "common/files/record_files.h"
#include "common/records/programs.h"
#include "takeoffcalc/main_dialog.h"
#include "ui/messages.h"
#include "ui/shell_window.h"

namespace {

bool CanBeTakenOff(Folder folder) {  // false: told
  if (!CheckFoldersAreWritable({}, folder)) return false;
  const int version = ReadTakeoffVersion({}, folder);
  if (version >= TakeoffOptions::kOldestVersion) return true;
  if (version >= 0) platform::Box({}, "このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！", "警告！");
  return false;
}

}  // namespace

int main() {
  if (const platform::Window running = platform::FindTopLevel(kTakeoffcalc.title)) {
    platform::Raise(running);
    return 0;
  }
  DriveSettings drive;
  if (!platform::Exists("drv.dat") || !ReadDrvFile({}, drive)) return 0;
  if (CanBeTakenOff(drive.projectFolder.view())) {
    ui::ShellWindow frame(ProgramCaption(kTakeoffcalc.title), {191, 191, 0}, UM_CLOSE_FRAME,
                          [](ui::Dialog& shell) { return std::make_unique<Hir_1>(shell); });
    frame.Create();
    platform::Run();
  }
  platform::Send(drive.launcher, {UM_LAUNCHER_NOTICE, 999});
  return 0;
}
