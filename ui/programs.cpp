#include "ui/programs.h"

#include "common/core/number.h"

namespace ui {

bool StartProgram(platform::Window owner, std::string_view program, std::string_view errorCaption, int* process) {
  const platform::Started started = platform::Start(program);
  if (process) *process = started.process;
  if (started.error) platform::Box(owner, Format("Error No. = %d", started.error), errorCaption);
  return started.error == 0;
}

bool RaiseOrStart(platform::Window owner, std::string_view caption, std::string_view program, std::string_view errorCaption, int* process) {
  if (const platform::Window running = platform::FindTopLevel(caption)) {
    platform::Raise(running);
    return true;
  }
  return StartProgram(owner, program, errorCaption, process);
}

void OpenCalculator(platform::Window owner) { RaiseOrStart(owner, kCalculatorTitle, "calcpad.exe", "ERROR CALCPAD"); }
void CloseCalculator() {
  if (const platform::Window running = platform::FindTopLevel(kCalculatorTitle)) platform::Close(running);
}

}  // namespace ui
