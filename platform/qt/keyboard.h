// Which pane has the keyboard. The window system tells it late, more than once, and of whole windows; the dialogs are told in
// time, once, and each for itself.
#pragma once
#include <QEvent>

#include "platform/qt/pane.h"

namespace platform {

class Keyboard {
 public:
  Pane* Holder() const { return holder_; }
  void Take(Pane& pane);                            // its dialog has moved it there and knows
  void Touched(Pane& pane);                         // the estimator has used this window
  Pane& ReaderOf(Pane& pane);                       // of a key that has come to this one: typed ahead, it belongs to the next
  void Heard(Pane& window, QEvent::Type activity);  // the window system's opinion
  void Lost(Pane& pane);                            // hidden
  void Refresh();                                   // a popup may have got it: ask for it again

 private:
  friend class KeyboardLoan;
  void Ask(Pane& window);                 // to become active
  void Insist(Pane& window, bool twice);  // also when it seems to be: another one may be on its way
  void Settle(bool again);                // with what the window system has made of it
  void Give(Pane* pane);                  // with the events of both
  QPointer<Pane> holder_;
  int asks_ = 0, loans_ = 0;
  bool asking_ = false;  // a window's activation is on its way: what is heard meanwhile is out of date
};
extern Keyboard keyboard;

class KeyboardLoan {  // to a box or, without being told to its dialog, to a menu; as long as this lives
 public:
  explicit KeyboardLoan(bool told = true);
  ~KeyboardLoan();
  KeyboardLoan(const KeyboardLoan&) = delete;

 private:
  QPointer<Pane> before_;
};

}  // namespace platform
