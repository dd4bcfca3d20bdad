#include "common/core/text.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/core/sjis.h"

void PadRight(int width, std::string& text) {
  const std::size_t size = static_cast<std::size_t>(std::max(width, 0));
  if (text.size() > size) text.resize(CutText(text, size).size());
  text.resize(size, ' ');
}

void PadLeft(int width, std::string& text) {
  const std::size_t size = static_cast<std::size_t>(std::max(width, 0));
  if (text.size() < size) text.insert(0, size - text.size(), ' ');
}

std::string Padded(std::string_view text, int width) {
  std::string padded(text);
  PadRight(width, padded);
  return padded;
}

void IncrementName(std::string& name) {
  constexpr std::string_view kDigits = "0123456789";
  constexpr std::size_t kLongestName = 6, kLongestNumber = 5;
  const std::size_t letter = std::min(name.find_first_not_of(kDigits), name.size());
  const std::size_t after = name.find_first_of(kDigits, letter);
  const std::size_t start = after == std::string::npos ? 0 : after;
  const std::size_t end = std::min(name.find_first_not_of(kDigits, start), name.size());

  std::string next = name.substr(0, start);
  const std::size_t digits = end - start;
  if (digits > 0 && digits <= kLongestNumber) next += Format("%0*d", static_cast<int>(digits), Number(name.substr(start, digits)) + 1);
  if (next.size() <= kLongestName) name = next;
}
