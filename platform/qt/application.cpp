#include "platform/qt/application.h"

#include <QApplication>

#include "platform/qt/style.h"

namespace platform {

QApplication& Application() {
  static char name[] = "suite";
  static char* arguments[] = {name, nullptr};
  static int count = 1;
  static QApplication* const application = [] {
    QApplication::setDesktopSettingsAware(false);     // the dialogs bring their colours and fonts
    auto* made = new QApplication(count, arguments);  // lives as long as the process: windows may be closed after main
    QApplication::setQuitOnLastWindowClosed(false);   // a box that closes must not end a program that shows no other window
    QApplication::setStyle(new Style);
    QApplication::setFont(FontOf({Face::Proportional, 16, 8}));
    return made;
  }();
  return *application;
}

}  // namespace platform
