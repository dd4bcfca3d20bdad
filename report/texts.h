// Texts that the lists of several programs have in common
#pragma once
#include <string>
#include <string_view>

namespace report {

std::string NumberOrBlanks(int value, int width);                          // right-aligned; blanks for 0
std::string DateText(std::string_view era, int year, int month, int day);  // "令和  8年 4月 1日"; a part that is 0 stays blank

}  // namespace report
