// A window as a picture file, to look at a dialog without a screen:
//
//   SaveWindowPicture(dialog.Handle(), "/tmp/spans.png");
//
// in a test that is built with `room_tests(... ON qt_bench)`. Without any new code, `PICTURES=/tmp/seen test_ui_qt` saves
// every window of such a test there when it closes.
#pragma once
#include <string>

#include "platform/desktop.h"

namespace platform {

bool SaveWindowPicture(Window window, const std::string& fileName);

}  // namespace platform
