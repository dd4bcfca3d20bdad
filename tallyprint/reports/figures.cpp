#include "tallyprint/reports/figures.h"

#include <cmath>
#include <cstring>

#include "common/core/number.h"

namespace {

constexpr const char* kTriangle = "\xF5\x49";

}  // namespace

std::string Written(double quantity, const Figure& figure, MinusSign minus) {
  if (quantity == 0) return {};
  if (figure.decimals == 0) quantity = std::trunc(quantity);
  const bool triangle = quantity < 0 && minus == MinusSign::Triangle;
  return figure.mark + Format("%s%.*f", triangle ? kTriangle : "", figure.decimals, triangle ? -quantity : quantity) + figure.unit;
}

Figure FigureOf(BarKind kind, int weightDecimals) {
  switch (kind) {
    case kEqualWelds: return {"*", 1};
    case kSpirals: return {"$", 2};
    case kWeights: return {"", weightDecimals, "t"};
    case kSpiralWeights: return {"$", weightDecimals, "t"};
    case kWelds: return {"#", 0};
    case kUnequalWelds: return {"/", 1};
    case kMarkedLengths: return {"c", 2};
    default: return {};
  }
}

std::string KindLetter(std::string_view letters, int kind) {
  return std::string(kind >= 1 && kind <= std::ssize(letters) ? letters.substr(static_cast<std::size_t>(kind - 1), 1) : "");
}

void PutCell(std::string& line, int end, std::string_view text) {
  if (text.find_first_not_of(' ') == std::string_view::npos) return;
  const std::size_t used = line.find_last_not_of(' ') + 1, size = static_cast<std::size_t>(end);
  const bool isNumber = text[0] == '-' || (text[0] >= '0' && text[0] <= '9');
  const std::size_t first = used > 0 && isNumber ? used + 1 : used;  // two numbers never touch
  line.resize(std::max(first, size - std::min(size, text.size())), ' ');
  line += text;
}

std::string Grouped(std::string number) {
  const std::size_t first = number.find_first_of("0123456789"), end = std::min(number.find('.'), number.size());
  for (std::size_t at = end; first != std::string::npos && at > first + 3;) number.insert(at -= 3, 1, ',');
  return number;
}

std::string Filled(std::string_view name, int width) {
  std::string text(name);
  text.resize(std::max(text.size() + 1, static_cast<std::size_t>(width)), ' ');
  return text;
}
