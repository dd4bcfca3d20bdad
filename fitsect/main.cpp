// The register of the fittings: the doors and windows to which the openings of walls refer
#include "fitsect/fittings_dialog.h"

int main() {
  const auto dialog = fitsect::StartFitsect();
  if (!dialog) return 0;
  dialog->Create();
  return platform::Run();
}
