#include "tallyprint/data/load.h"

#include <algorithm>

#include "common/core/number.h"

bool LoadWhole(Owner owner, Folder folder, const std::string& name, const std::function<std::span<std::byte>(std::size_t)>& room) {
  const char* fault = "オープン";
  if (platform::File file = OpenPatiently(PathOf(folder, name))) {
    const std::size_t size = static_cast<std::size_t>(file.Size());
    std::span<std::byte> to = room(size);
    to = to.first(std::min(size, to.size()));
    if (file.Read(0, to) == to.size()) return true;
    fault = "読み込み";
  }
  platform::Box(owner, Format("%s ファイルの%sエラー！", name.c_str(), fault), "Error !");
  return false;
}
