#include "tallyprint/data/load.h"

#include <algorithm>

void TellReadError(Owner owner, const std::string& name) { platform::Box(owner, name + " ファイルの読み込みエラー！", "Error !"); }

bool LoadWhole(Owner owner, Folder folder, const std::string& name, const std::function<std::span<std::byte>(std::size_t)>& room) {
  platform::File file = OpenPatiently(PathOf(folder, name));
  if (!file) {
    platform::Box(owner, name + " ファイルのオープンエラー！", "Error !");
    return false;
  }
  const std::size_t size = static_cast<std::size_t>(file.Size());
  std::span<std::byte> to = room(size);
  to = to.first(std::min(size, to.size()));
  if (file.Read(0, to) == to.size()) return true;
  file = {};  // not held while the box is open
  TellReadError(owner, name);
  return false;
}
