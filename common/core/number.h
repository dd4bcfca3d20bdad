// Numbers in texts, and texts from numbers
#pragma once
#include <string>
#include <string_view>

int Number(std::string_view text);                                          // the whole number it begins with, 0: none
double Real(std::string_view text);                                         // the same with decimals
[[gnu::format(printf, 1, 2)]] std::string Format(const char* format, ...);  // counts bytes of Shift-JIS
int NumberInName(std::string_view text);                                    // "Fc24" is 24
int ParseDigitsWithoutPoint(std::string_view text);                         // "12.5" is 125
void FormatThousands(std::string& number);                                  // "1234567.6" becomes "1,234,568"
