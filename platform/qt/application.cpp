#include "platform/qt/application.h"

#include <QApplication>

namespace platform {

QApplication& Application() {
  static char name[] = "suite";
  static char* arguments[] = {name, nullptr};
  static int count = 1;
  static QApplication* const application = [] {
    auto* made = new QApplication(count, arguments);  // lives as long as the process: windows may be closed after main
    QApplication::setQuitOnLastWindowClosed(false);   // a box that closes must not end a program that shows no other window
    return made;
  }();
  return *application;
}

}  // namespace platform
