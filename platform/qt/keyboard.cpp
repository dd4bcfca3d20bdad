#include "platform/qt/keyboard.h"

#include <QApplication>
#include <QTimer>

#include "platform/qt/messenger.h"
#include "platform/qt/pane.h"

namespace platform {

Keyboard keyboard;

void Keyboard::Ask(Pane& window) {
  if (!window.isVisible()) return;
  asked_ = &window;
  window.activateWindow();
  QTimer::singleShot(250, &window, [this, ask = ++asks_, handle = window.handle] {
    if (ask == asks_ && asked_) OutsideSend(handle, [this] { Settle(); });
  });
}

void Keyboard::Settle() {  // an activation that never came: the window was active, or the estimator has gone elsewhere
  asked_ = nullptr;
  auto* const active = dynamic_cast<Pane*>(QApplication::activeWindow());
  if (active)
    Heard(*active, QEvent::WindowActivate);
  else if (holder_)
    Heard(holder_->Top(), QEvent::WindowDeactivate);
}

void Keyboard::Give(Pane* pane) {
  const QPointer<Pane> next = pane;
  if (Pane* const before = std::exchange(holder_, nullptr)) before->Tell([](ViewEvents& events) { events.OnActive(false); });
  if (holder_ || !next) return;  // a handler has moved it on
  holder_ = next;
  next->Tell([](ViewEvents& events) { events.OnActive(true); });
}

void Keyboard::Take(Pane& pane) {
  holder_ = &pane;
  pane.Top().SetLastReader(&pane);
  Ask(pane.Top());
}

void Keyboard::Touched(Pane& pane) {
  Pane& window = pane.Top();
  if (holder_ && &holder_->Top() == &window) return;
  Ask(window);
  Give(&window.LastReader());
}

Pane& Keyboard::ReaderOf(Pane& pane) {
  if (!asked_) Touched(pane);
  return holder_ ? *holder_ : pane;
}

void Keyboard::Heard(Pane& window, QEvent::Type activity) {
  if (loans_ > 0 || (asked_ && asked_ != &window)) return;
  const bool holds = holder_ && &holder_->Top() == &window;
  if (activity == QEvent::WindowActivate) {
    asked_ = nullptr;
    if (!holds) Give(&window.LastReader());
  } else if (!asked_ && holds) {
    Give(nullptr);
  }
}

void Keyboard::Lost(Pane& pane) {
  if (holder_ == &pane) holder_ = nullptr;
  if (asked_ == &pane) asked_ = nullptr;
  if (&pane.Top().LastReader() == &pane) pane.Top().SetLastReader(nullptr);
}

void Keyboard::Refresh() {
  if (holder_) Ask(holder_->Top());
}

KeyboardLoan::KeyboardLoan() : before_(keyboard.holder_) {
  ++keyboard.loans_;
  keyboard.Give(nullptr);
}

KeyboardLoan::~KeyboardLoan() {
  --keyboard.loans_;
  if (!keyboard.holder_ && before_ && before_->isVisible()) {
    keyboard.Ask(before_->Top());
    keyboard.Give(before_);  // now: the window system's own event would come after the handler's next steps
  } else {
    keyboard.Refresh();  // a message has opened another dialog
  }
}

}  // namespace platform
