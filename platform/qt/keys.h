// The key of an event as the tables of the dialogs name it
#pragma once
class QKeyEvent;

namespace platform {

int KeyOf(const QKeyEvent& event);  // 0: none that a table could hold

}  // namespace platform
