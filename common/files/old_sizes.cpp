#include "common/files/old_sizes.h"

#include "platform/desktop.h"

void TellOfOldSizes(Owner owner, std::string_view what) {
  platform::Box(owner, std::string(what) + "\n\n拾い出しの前に、伏図入力で [Shift+F7] 断面変更（全階）を実行して下さい。", "注　意！",
                platform::Icon::Information);
}
