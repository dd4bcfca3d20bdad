#include "common/geometry/number_texts.h"

#include <cmath>

#include "common/core/number.h"

namespace takeoff {

namespace {

std::string WithPoint(double x, int decimals) {
  std::string digits = Format("%0*lld", decimals + 1, static_cast<long long>(std::fabs(x)));
  return digits.insert(digits.size() - static_cast<std::size_t>(decimals), 1, '.');
}

}  // namespace

std::string FormatHundredths(double x) { return WithPoint(x, 2); }
std::string FormatThousandths(double x) { return WithPoint(x, 3); }

int TrimTrailingBlanks(std::string& text) {
  const std::size_t length = text.size(), kept = text.find_last_not_of(' ') + 1;
  text.resize(kept);
  return static_cast<int>(length - kept);
}

}  // namespace takeoff
