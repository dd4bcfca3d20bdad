// The editor of the estimation specification: grades, anchorages, laps, splices and losses of a job
#include "platform/session.h"
#include "specedit/menu.h"

int main() {
  const auto frame = specedit::StartSpecedit();
  if (!frame) return 0;
  frame->Create();
  platform::AtSessionEnd([&] { frame->EndSession(); });
  const int result = platform::Run();
  platform::AtSessionEnd({});
  return result;
}
