// A menu that opens one dialog at a time
#pragma once
#include <utility>

#include "ui/dialog.h"

namespace ui {

class MenuDialog : public Dialog {
 public:
  MenuDialog(Dialog* owner, const Layout& layout, std::span<const KeyCommand> keys, Ids buttons)
      : Dialog(owner, layout, keys), buttons_(buttons) {}

 protected:
  virtual std::unique_ptr<Dialog> ChildOf(int button) = 0;  // none: it cannot be opened, the menu unlocks

  int OpenChild() const { return open_; }  // its button, 0: none
  void PressButton(int button) {           // by its key: it is seen to go down
    if (open_ || !Enabled(button)) return;
    Focus(button);
    FlashButton(button);
    Command(button);
  }
  void Command(int button) override {
    if (open_) return;
    Lock(button);
    if (auto child = ChildOf(button))
      Open(std::move(child));
    else
      EvChildDone();
  }
  void Lock(int button) {  // until EvChildDone
    Focus(button);
    open_ = button;
    Enable(buttons_, false);
    Enable(button);
  }
  void EvChildDone() {  // the child's report
    Enable(buttons_);
    if (const int button = std::exchange(open_, 0)) Focus(button);
  }

 private:
  Ids buttons_;
  int open_ = 0;
};

}  // namespace ui
