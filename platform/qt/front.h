// Window managers keep a program that was not used last from taking the keyboard. But when another program of the suite raises
// its window, the estimator has asked for it there.
#pragma once
class QWidget;

namespace platform {

void AskForFront(const QWidget& window);

}  // namespace platform
