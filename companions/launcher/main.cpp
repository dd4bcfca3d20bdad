// The first program that an estimator starts: it opens a project, and all other programs from there
#include "companions/launcher/launcher.h"

int main() {
  const auto launcher = StartLauncher();
  if (!launcher) return 0;
  launcher->Create();
  return platform::Run();
}
