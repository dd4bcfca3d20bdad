#include "companions/calcpad/calcpad.h"
#include "ui/programs.h"

int main() {
  if (const platform::Window running = platform::FindTopLevel(ui::kCalculatorTitle)) {
    platform::Raise(running);
    return 0;
  }
  Calcpad calcpad;
  calcpad.Create();
  return platform::Run();
}
