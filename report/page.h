// A page of texts, rules and bands on a character grid
#pragma once
#include <string>
#include <vector>
#include "platform/canvas.h"

namespace report {

enum class Font { Cell = 1, Double, Heading, Condensed };  // font slot, and text style of a display record
enum class Rule { Dotted = 1, Medium, Thick, Separator };  // 1 to 3: line style of a display record
enum class Grid { Main, Wide, Third };                     // 1.2; programs with one grid use Main
enum class Medium { Paper, Screen };

struct Place {  // row 6 + 4/15 is {column, 6, 4, 15}
  int column, row, part = 0, of = 1;
  int dots = 0;
  bool half = false;  // "10 device units lower"; half a cell to the right
};

struct Item {
  enum Kind { Text, Line, Band } kind;
  Place from, to;
  int style;
  bool onBand;
  std::string text;
};

struct Page {
  int number = 1;
  std::vector<Item> items = {};  // in the order of drawing
  void Text(Place at, Font font, std::string text, bool onBand = false);
  void Line(Place from, Place to, Rule rule);
  void Band(Place topLeft, Place bottomRight);
  std::string Cells(int row, int column, int bytes) const;  // what stands there, for tests
};

class Output {
 public:
  virtual ~Output() = default;
  virtual Medium Shows() const = 0;
  virtual void Begin(std::string_view title, Grid grid) = 0;
  virtual bool Add(const Page& page) = 0;  // drops it outside the chosen range; false: stopped or failed, end
};

struct CharGrid {  // 1.2 and 3
  int cell, line, left, top;
  platform::Font fonts[4];
  platform::Point At(Place place) const;
};

}  // namespace report
