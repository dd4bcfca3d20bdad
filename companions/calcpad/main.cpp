#include "companions/calcpad/calcpad.h"

int main() {
  if (const platform::Window running = platform::FindTopLevel("『Qarvo』電卓")) {
    platform::Raise(running);
    return 0;
  }
  Calcpad calcpad;
  calcpad.Create();
  return platform::Run();
}
