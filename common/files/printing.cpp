#include "common/files/printing.h"

namespace {

constexpr const char* kHeld = "printing.run";  // beside drv.dat; only whether it is in use counts

}  // namespace

platform::File BeginPrinting() { return platform::File::New(kHeld); }

bool ReportsArePrinted() { return platform::Exists(kHeld) && !platform::File::ReadOnly(kHeld); }
