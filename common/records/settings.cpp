#include "common/records/settings.h"

#include <cstring>

void CompleteOptions(TakeoffOptions& options, std::size_t read) {
  if (read >= sizeof options) return;
  std::memset(reinterpret_cast<std::byte*>(&options) + read, 0, sizeof options - read);
  options.word[TakeoffOptions::DataVersion] = options.word[TakeoffOptions::OldVersion];
}
