#include "ui/shell_window.h"

#include <utility>

namespace ui {

ShellWindow::ShellWindow(std::string_view caption, Colour ground, int closeMessage, MakeMain makeMain)
    : Dialog(nullptr, Layout{"", 0, 0, {}, {}, ground}, {}, platform::Shape::Program),
      closeMessage_(closeMessage),
      makeMain_(std::move(makeMain)) {
  SetCaption(caption);
  SetPlace(0, platform::Screen());
}

void ShellWindow::EvPaint(Canvas&) {
  if (!std::exchange(painted_, true)) StartTimer(1, 100);
}

void ShellWindow::EvTimer(int) { Open(makeMain_(*this)); }

int ShellWindow::EvMessage(Message message) {
  if (message.number == closeMessage_ && message.word == kEnd) Close();
  return 0;
}

void ShellWindow::Report() { platform::Quit(); }

}  // namespace ui
