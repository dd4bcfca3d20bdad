// The message loop of a program
#include <QApplication>
#include <QEventLoop>
#include <QTimer>
#include <optional>

#include "platform/desktop.h"
#include "platform/qt/application.h"

namespace platform {

namespace {

std::optional<int> result;  // of a program that has been told to end
bool running = false;

}  // namespace

int Run() {
  QApplication& application = Application();
  running = true;
  if (!result) application.exec();
  running = false;
  return result.value_or(0);
}

void Quit(int with) {
  result = with;
  if (running) QCoreApplication::exit(with);
}

void HandleMessages(int ms) {
  Application();
  if (ms <= 0) return QCoreApplication::processEvents();
  QEventLoop loop;
  QTimer::singleShot(ms, Qt::PreciseTimer, &loop, &QEventLoop::quit);
  loop.exec();
}

}  // namespace platform
