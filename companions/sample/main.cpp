// For a first look at the suite: `sample` makes a small building and opens it for the launcher, when no project is open yet;
// `sample print` takes it off and prints its papers, without a screen.
#include "common/files/new_project.h"
#include "companions/sample/building.h"
#include "companions/sample/printing.h"
#include "platform/qt/unattended.h"

int main(int count, char**) {
  platform::RunUnattended();
  const bool print = count > 1, isOpen = platform::Exists("drv.dat");
  if (!platform::Exists(PathOf(kSample, "koj.dat")) && !BuildSample(kSample)) return 1;
  if ((print || !isOpen) && !OpenProject({}, kSample, kLibrary, 0)) return 1;
  return !print || (TakeOff(kSample) && PrintReports()) ? 0 : 1;
}
