#include "tests/qt_bench/picture.h"

#include "platform/qt/pane.h"

namespace platform {

bool SaveWindowPicture(Window window, const std::string& fileName) {
  Pane* const pane = PaneOf(window);
  return pane && pane->grab().save(QString::fromStdString(fileName));
}

}  // namespace platform
