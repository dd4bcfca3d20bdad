// A page of texts and rules on a character grid. A report lays out its pages once; an Output prints or shows them.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace report {

enum class Font { Cell = 1, Double, Heading, Condensed };  // also the text style of a display record
enum class Rule {
  Dotted = 1,
  Medium,
  Thick,
  Separator,
  Thin
};                                      // 1 to 3: line style of a display record; separator: a little above the row
enum class Grid { Main, Wide, Third };  // programs with one grid use Main
enum class Medium { Paper, Screen };

struct Place {  // row 6 + 4/15 is {column, 6, 4, 15}
  int column, row, part = 0, of = 1;
  int dots = 0;       // lower, on paper only
  bool half = false;  // half a cell to the right
};

struct Item {
  enum Kind { Text, Line, Band } kind;
  Place from, to;
  int style;    // Font or Rule
  bool onBand;  // a text on a green band, which the screen shows in blue
  std::string text;
};

struct Page {
  int number = 1;
  std::vector<Item> items = {};  // in the order of drawing
  void Text(Place at, Font font, std::string text, bool onBand = false);
  void Line(Place from, Place to, Rule rule);
  void Box(Place topLeft, Place bottomRight, Rule rule);
  void Band(Place topLeft, Place bottomRight);
  std::string Cells(int row, int column, int bytes) const;  // what stands there, for tests
};

struct PageRange {  // that the estimator has chosen
  int first = 1, last = 99999;
  bool Has(int page) const { return first <= page && page <= last; }
};

enum class Outcome { Done, Empty, Stopped, Failed };  // Empty: no page in the range; then there is no job either

class Output {  // one report after the other; pages outside the range are laid out and dropped
 public:
  virtual ~Output() = default;
  virtual Medium Shows() const = 0;
  virtual void Begin(std::string_view title, Grid grid = Grid::Main) = 0;
  virtual bool Add(const Page& page) = 0;  // false: stopped or failed, lay out no more
  virtual Outcome End() = 0;               // Stopped and Failed leave nothing of the report
};

}  // namespace report
