// Sounds and time
#include <QApplication>
#include <QDateTime>

#include "platform/desktop.h"
#include "platform/qt/application.h"

namespace platform {

void Beep(Sound) {
  Application();
  QApplication::beep();
}

Time Now() {
  const QDateTime now = QDateTime::currentDateTime();
  const QDate day = now.date();
  const QTime time = now.time();
  return {day.year(), day.month(), day.day(), time.hour(), time.minute(), time.second()};
}

}  // namespace platform
