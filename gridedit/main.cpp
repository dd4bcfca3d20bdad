// The key-plan editor: storeys, grid, foundation data and names of a building
#include "gridedit/menu.h"
#include "platform/session.h"

int main() {
  const auto frame = StartGridedit();
  if (!frame) return 0;
  frame->Create();
  platform::AtSessionEnd([&] { frame->EndSession(); });
  const int result = platform::Run();
  platform::AtSessionEnd({});
  return result;
}
