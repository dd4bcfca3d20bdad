// Printing where nobody can answer a dialog: tests, and programs that print everything for a look
#pragma once

namespace platform {

void ChoosePdf();  // from now on `Printer::SetUp` takes "PDF" on A4 landscape without asking

}  // namespace platform
