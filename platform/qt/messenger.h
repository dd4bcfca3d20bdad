// Windows as the other windows and programs see them: a handle, a caption, and what they answer.
// Behind it stand Post, Send, FindTopLevel, Raise and Close of platform/desktop.h.
#pragma once
#include <functional>
#include <string_view>

#include "platform/desktop.h"

namespace platform {

struct Answers {                        // what a window does when asked; each of them may end the window
  std::function<int(Message)> message;  // sent or posted
  std::function<void()> raise;          // come to the front
  std::function<void()> closeBox;       // as if it had been pressed
};

class Registration {  // a window's handle, valid as long as this lives
 public:
  explicit Registration(Answers answers);
  ~Registration();
  Registration(const Registration&) = delete;
  Registration& operator=(const Registration&) = delete;
  Window Handle() const { return handle_; }
  void SetCaption(std::string_view caption);  // top-level windows only: FindTopLevel finds them by it

 private:
  const Window handle_;
};

// While a Send waits for its answer, only painting and the sends of others go on. What else comes without the program's doing
// (a timer, an activation) passes through here: it runs at once, or after the wait, or never when the window has gone by then.
void OutsideSend(Window window, std::function<void()> work);

}  // namespace platform
