#include "common/files/journal.h"

#include <algorithm>
#include <cctype>

bool IsBareName(std::string_view name) {
  const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_' || c == '.'; };
  return !name.empty() && name[0] != '.' && std::ranges::all_of(name, isPlain);
}

void PutAside(Owner owner, Folder folder, std::string_view journal) {
  const std::string name = PathOf(folder, journal);
  platform::Rename(name, name.substr(0, name.rfind('.')) + ".bak");
  ShowFileError(owner, name, FileFault::Read);
}
