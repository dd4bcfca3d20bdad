// The end of the desktop session: a logout, a shutdown, or a display that is lost
#pragma once
#include <functional>

namespace platform {

void AtSessionEnd(std::function<void()> lastWork);  // runs once, between two handlers; the process ends after it. Empty: nothing runs.

}  // namespace platform
