// Items that belong to no placed member. None can be registered: the take-off then finds none.
#include "platform/desktop.h"

int main() {
  platform::Box({}, "単独の雑項目は、登録出来ません。\n\n部材ごとの雑項目は、伏図入力の「ふかし・雑入力」で入力して下さい。",
                "雑入力（単独）", platform::Icon::Information);
  return 0;
}
