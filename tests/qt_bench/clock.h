// The timers of the windows go by the clock of the test, as on the other bench: a slow machine changes nothing of what they do
#pragma once
#include <QPointer>
#include <QTimer>
#include <vector>

namespace platform {

class Clock : public QObject {
 public:
  Clock();
  bool RingNext(long long until);  // false: no timer is due before then, and it is that time now
  long long Now() const { return now_; }

 private:
  struct Waiting {
    QPointer<QTimer> timer;
    long long due;  // ms
  };

  bool eventFilter(QObject* object, QEvent* event) override;
  void TakeOver(QTimer& timer);

  std::vector<Waiting> waiting_;
  long long now_ = 0;
};

}  // namespace platform
