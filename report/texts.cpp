#include "report/texts.h"

#include "common/core/number.h"

namespace report {

std::string Blank0(int value, int width) { return value ? Format("%*d", width, value) : std::string(width, ' '); }

std::string DateText(std::string_view era, int year, int month, int day) {
  return std::string(era) + Blank0(year, 3) + "年" + Blank0(month, 2) + "月" + Blank0(day, 2) + "日";
}

}  // namespace report
