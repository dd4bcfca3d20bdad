// The editor of the estimation specification: grades, anchorages, laps, splices and losses of a job
#include "specedit/menu.h"

int main() {
  const auto frame = specedit::StartSpecedit();
  if (!frame) return 0;
  frame->Create();
  return platform::Run();
}
