// 伏図入力処理: the plan editor of the project that drv.dat names
#include "common/files/damage.h"
#include "planedit/window/plan_editor.h"
#include "platform/session.h"

int main() {
  DriveSettings drive{};
  if (!ReadDrvFile({}, drive) || !CheckFoldersAreWritable({}, drive.projectFolder.view())) return 0;
  const auto plan = StartPlanedit();
  if (!plan) return 0;
  plan->Create();
  platform::AtSessionEnd([&] { plan->EndSession(); });
  const int result = platform::Run();
  platform::AtSessionEnd({});
  return result;
}
