// Quantities as the tally tables write them: with a mark for what they count, in cells that end below each other
#pragma once
#include <string>
#include <string_view>

#include "common/records/tally.h"

enum class MinusSign { Plain = 1, Triangle };  // of deductions, numbered as on the main form

struct Figure {
  const char* mark = "";  // "$" of spirals
  int decimals = 2;       // 0: whole places, the rest is cut off
  const char* unit = "";
};
std::string Written(double quantity, const Figure& figure, MinusSign minus);  // empty for 0

Figure FigureOf(BarKind kind, int weightDecimals = 3);

std::string KindLetter(std::string_view letters, int kind);  // empty for a kind that has none

// Adds a text that ends at `end`. A longer one uses the blanks before it and is never cut.
void PutCell(std::string& line, int end, std::string_view text);
std::string Grouped(std::string number);               // "$1234567.50" as "$1,234,567.50"
std::string Filled(std::string_view name, int width);  // with blanks behind it; a longer one stays whole, with one blank
