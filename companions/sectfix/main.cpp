// Started after sections were changed, with the plan editor waiting. Sections keep their numbers, so no placed member has to
// change: the plan editor only has to go on.
#include "common/files/record_files.h"
#include "ui/messages.h"

int main() {
  constexpr int kReload = 915;
  DriveSettings drive{};
  if (ReadDrvFile({}, drive)) platform::Post(drive.planListener, {UM_REFRESH, kReload});
  return 0;
}
