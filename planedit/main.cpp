// 伏図入力処理: the plan editor of the project that drv.dat names
#include "planedit/window/plan_editor.h"

int main() {
  const auto plan = StartPlanedit();
  if (!plan) return 0;
  plan->Create();
  return platform::Run();
}
