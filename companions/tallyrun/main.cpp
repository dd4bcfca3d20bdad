// 明細集計処理: sums the results of the take-off of the project that drv.dat names
#include "companions/tallyrun/window.h"

int main() {
  if (const platform::Window running = platform::FindTopLevel(tally::kCaption)) {
    platform::Raise(running);
    return 0;
  }
  tally::TallyWindow window;
  window.Create();
  return platform::Run();
}
