// The key-plan editor: storeys, grid, foundation data and names of a building
#include "gridedit/menu.h"

int main() {
  const auto frame = StartGridedit();
  if (!frame) return 0;
  frame->Create();
  return platform::Run();
}
