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
QEventLoop* program = nullptr;

}  // namespace

int Run() {
  Application();
  QEventLoop loop;
  program = &loop;
  if (!result) loop.exec();
  program = nullptr;
  return result.value_or(0);
}

void Quit(int with) {  // after the current handler, and after the box that it may still show
  result = with;
  if (program) program->quit();
}

void HandleMessages(int ms) {
  Application();
  if (ms <= 0) return QCoreApplication::processEvents();
  QEventLoop loop;
  QTimer::singleShot(ms, Qt::PreciseTimer, &loop, &QEventLoop::quit);
  loop.exec();
}

}  // namespace platform
