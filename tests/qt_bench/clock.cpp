#include "tests/qt_bench/clock.h"

#include <QApplication>
#include <algorithm>

#include "platform/qt/application.h"
#include "platform/qt/pane.h"

namespace platform {

Clock::Clock() { Application().installEventFilter(this); }

bool Clock::eventFilter(QObject* object, QEvent* event) {  // one that runs out before `RingNext` has found it
  auto* const timer = event->type() == QEvent::Timer ? qobject_cast<QTimer*>(object) : nullptr;
  if (!timer || !dynamic_cast<Pane*>(timer->parent())) return false;
  TakeOver(*timer);
  return true;
}

void Clock::TakeOver(QTimer& timer) {
  timer.stop();
  std::erase_if(waiting_, [&](const Waiting& other) { return other.timer == &timer; });  // it was started again
  waiting_.push_back({&timer, now_ + timer.interval()});
}

bool Clock::RingNext(long long until) {
  for (QWidget* const widget : QApplication::allWidgets()) {
    if (!dynamic_cast<Pane*>(widget)) continue;
    for (QTimer* const timer : widget->findChildren<QTimer*>(Qt::FindDirectChildrenOnly))
      if (timer->isActive()) TakeOver(*timer);
  }
  const auto next = std::ranges::min_element(waiting_, {}, &Waiting::due);
  const bool rings = next != waiting_.end() && next->due <= until;
  now_ = std::max(now_, rings ? next->due : until);
  if (!rings) return false;
  const QPointer<QTimer> timer = next->timer;
  waiting_.erase(next);
  if (timer) QMetaObject::invokeMethod(timer, "timeout");
  return true;
}

}  // namespace platform
