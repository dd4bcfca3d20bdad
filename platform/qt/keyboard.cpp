#include "platform/qt/keyboard.h"

#include <QApplication>
#include <QTimer>

#include "platform/qt/messenger.h"

namespace platform {

Keyboard keyboard;

void Keyboard::Ask(Pane& window) {
  if (asking_ || !window.isActiveWindow()) Insist(window, true);
}

void Keyboard::Insist(Pane& window, bool twice) {
  if (!window.isVisible()) return;
  window.activateWindow();
  asking_ = true;
  QTimer::singleShot(250, &window, [this, twice, ask = ++asks_, handle = window.handle] {
    if (ask == asks_) OutsideSend(handle, [this, twice] { Settle(twice); });
  });
}

void Keyboard::Settle(bool again) {
  asking_ = false;
  auto* const active = dynamic_cast<Pane*>(QApplication::activeWindow());
  if (again && active && holder_ && &holder_->Top() != active) return Insist(holder_->Top(), false);  // a window manager's own idea
  if (active) return Heard(*active, QEvent::WindowActivate);
  if (holder_) Heard(holder_->Top(), QEvent::WindowDeactivate);  // the estimator has gone to another program meanwhile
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
  if (!asking_) Touched(pane);
  return holder_ ? *holder_ : pane;
}

void Keyboard::Heard(Pane& window, QEvent::Type activity) {
  if (loans_ > 0 || asking_) return;
  const bool holds = holder_ && &holder_->Top() == &window;
  if (activity == QEvent::WindowActivate && !holds) Give(&window.LastReader());
  if (activity == QEvent::WindowDeactivate && holds) Give(nullptr);
}

void Keyboard::Lost(Pane& pane) {
  if (holder_ == &pane) holder_ = nullptr;
  if (&pane.Top().LastReader() == &pane) pane.Top().SetLastReader(nullptr);
}

void Keyboard::Refresh() {
  if (holder_) Insist(holder_->Top(), true);
}

KeyboardLoan::KeyboardLoan(bool told) : before_(keyboard.holder_) {
  ++keyboard.loans_;
  if (told) keyboard.Give(nullptr);
}

KeyboardLoan::~KeyboardLoan() {
  --keyboard.loans_;
  if (!keyboard.holder_ && before_ && before_->isVisible()) {
    keyboard.Ask(before_->Top());
    keyboard.Give(before_);  // now: the window system's own event would come after the handler's next steps
  } else {
    keyboard.Refresh();  // it was only a menu, or a message has opened another dialog
  }
}

}  // namespace platform
