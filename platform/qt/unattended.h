// For a program that nobody looks at
#pragma once

namespace platform {

// At the start, also for the programs that it starts: no window is seen. `Printer::SetUp` takes "PDF" on A4 landscape; the
// boxes of this program go to the terminal and are answered as by Enter.
void RunUnattended();

}  // namespace platform
