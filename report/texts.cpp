#include "report/texts.h"

#include "common/core/number.h"

namespace report {

std::string NumberOrBlanks(int value, int width) { return value ? Format("%*d", width, value) : std::string(width, ' '); }

std::string DateText(std::string_view era, int year, int month, int day) {
  return std::string(era) + NumberOrBlanks(year, 3) + "年" + NumberOrBlanks(month, 2) + "月" + NumberOrBlanks(day, 2) + "日";
}

}  // namespace report
