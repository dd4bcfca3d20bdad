// The register of the fittings: the doors and windows to which the openings of walls refer
#include "fitsect/fittings_dialog.h"
#include "platform/session.h"

int main() {
  const auto dialog = fitsect::StartFitsect();
  if (!dialog) return 0;
  dialog->Create();
  platform::AtSessionEnd([&] { dialog->EndSession(); });
  const int result = platform::Run();
  platform::AtSessionEnd({});
  return result;
}
