#include "platform/session.h"

#include <sys/eventfd.h>

#include <QApplication>
#include <QSocketNotifier>
#include <csignal>
#include <cstdlib>
#include <utility>

#include "platform/qt/application.h"

namespace platform {

namespace {

std::function<void()> last;
int bell = -1;  // a signal handler may do no more than ring it

void DoLastWork() {
  if (const auto work = std::exchange(last, {})) work();
}

void End() {
  DoLastWork();
  std::_Exit(0);  // a box may be open, and would wait for its answer
}

}  // namespace

void AtSessionEnd(std::function<void()> lastWork) {
  last = std::move(lastWork);
  if (bell >= 0) return;
  QApplication& application = Application();
  bell = eventfd(0, EFD_CLOEXEC);
  if (bell < 0) return;
  QObject::connect(new QSocketNotifier(bell, QSocketNotifier::Read, &application), &QSocketNotifier::activated, End);
  QObject::connect(&application, &QGuiApplication::commitDataRequest, End);
  for (const int signal : {SIGTERM, SIGHUP, SIGINT}) std::signal(signal, [](int) { eventfd_write(bell, 1); });
  std::atexit(DoLastWork);  // the toolkit exits by itself when it loses the display
}

}  // namespace platform
