#include "common/core/number.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdarg>
#include <cstdio>
#include <limits>

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string_view Digits(std::string_view text) {  // without blanks and a plus in front
  text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
  if (text.starts_with('+')) text.remove_prefix(1);
  return text;
}

}  // namespace

int Number(std::string_view text) {
  text = Digits(text);
  int value = 0;
  if (std::from_chars(text.data(), text.data() + text.size(), value).ec != std::errc::result_out_of_range) return value;
  return text.starts_with('-') ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
}

double Real(std::string_view text) {
  text = Digits(text);
  const std::string_view unsignedPart = text.substr(text.starts_with('-') ? 1 : 0);
  if (unsignedPart.empty() || !(IsDigit(unsignedPart[0]) || unsignedPart[0] == '.')) return 0;  // no "inf", no "nan"
  double value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

std::string Format(const char* format, ...) {
  std::va_list arguments, again;
  va_start(arguments, format);
  va_copy(again, arguments);
  char usual[256];  // a longer text is written a second time
  const auto length = static_cast<std::size_t>(std::max(0, std::vsnprintf(usual, sizeof usual, format, arguments)));
  std::string text(usual, std::min(length, sizeof usual));
  if (length >= sizeof usual) {
    text.resize(length);
    std::vsnprintf(text.data(), length + 1, format, again);
  }
  va_end(again);
  va_end(arguments);
  return text;
}

int NumberInName(std::string_view text) {
  const std::size_t digits = text.find_first_of("0123456789");
  return digits == text.npos ? 0 : Number(text.substr(digits));
}

int ParseDigitsWithoutPoint(std::string_view text) {
  std::string digits(text);
  std::erase(digits, '.');
  return Number(digits);
}

void FormatThousands(std::string& number) {
  const double value = Real(number);
  const std::string digits = Format("%.0f", std::abs(value));
  number.assign(value < 0 ? 1 : 0, '-');
  for (std::size_t i = 0; i < digits.size(); ++i) {
    const std::size_t left = digits.size() - i;
    if (i > 0 && left % 3 == 0 && left <= 9) number += ',';
    number += digits[i];
  }
}
