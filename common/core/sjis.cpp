#include "common/core/sjis.h"

#include <cstring>

std::string_view CutText(std::string_view text, std::size_t bytes) {
  std::size_t end = 0;
  while (end < text.size()) {
    const std::size_t next = end + (IsLeadByte(static_cast<unsigned char>(text[end])) ? 2 : 1);
    if (next > std::min(bytes, text.size())) break;
    end = next;
  }
  return text.substr(0, end);
}

void StoreText(char* field, std::size_t size, std::string_view text) {
  const std::string_view kept = CutText(text.substr(0, text.find('\0')), size - 1);
  std::memcpy(field, kept.data(), kept.size());
  std::memset(field + kept.size(), 0, size - kept.size());
}
