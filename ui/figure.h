// The reference figures of dialogs: a table of strokes and labels, in pixels
#pragma once
#include <string>

#include "platform/canvas.h"

namespace ui::figure {

using platform::Colour, platform::Pen, platform::Point, platform::Rect;
using Path = std::vector<Point>;

struct Mark {  // made by the functions below
  enum Kind { Line, Measure, Area, Circle, Text } kind;
  Path path;       // of a circle: its centre; of a text: its upper left corner
  Pen pen;         // of a text: its colour
  int radius = 0;  // of a circle, or of the bends of a line
  platform::Brush brush = {};
  std::string text = {};
  platform::Font font = {};
};
using Figure = std::vector<Mark>;  // later marks cover earlier ones

void Draw(platform::Canvas& canvas, const Figure& figure);
Figure operator+(Figure below, const Figure& above);
Figure Moved(Figure figure, Point by);

inline constexpr Colour kGrey = {128, 128, 128}, kBarRed = {255, 0, 0}, kMeasureBlue = {0, 0, 255}, kInk = {0, 0, 128};
inline constexpr platform::Font kSmallGothic = {platform::Face::Gothic, 14, 7}, kLargeGothic = {platform::Face::Gothic, 16, 8},
                                kSmallMincho = {platform::Face::Mincho, 14, 7}, kLargeMincho = {platform::Face::Mincho, 16, 8};

Path Around(Rect box);  // closed, through all four corners

// What a line means in the building
Mark Concrete(Path path);
Mark Hidden(Path path);                                 // an edge behind other concrete
Mark Axis(Path path, Pen::Style style = Pen::DashDot);  // a line that lengths are measured from
Mark Bar(Path path, int bend = 5);
Mark BarEnd(Point centre, int radius = 3);                              // a bar seen end-on
Mark Dimension(Path path, int bend = 0, Colour colour = kMeasureBlue);  // along the path, a tick across each end
Mark Leader(Path path);                                                 // from a label or a dimension to what it means
Mark Ring(Point centre, int radius = 7);                                // around a bar that a label means

Mark Tag(Point at, std::string text, Colour colour = kInk);  // the number or letter of a dimension
Mark Title(Point at, std::string text, platform::Font font = kLargeGothic, Colour colour = kInk);

// Anything else
Mark Stroke(Path path, Pen pen, int bend = 0);
Mark Filled(Path path, Colour colour, Pen rim = {});
Mark Disc(Point centre, int radius, Colour colour, Colour rim);

// A navy box over the figure that explains the numbers of a field: white lines of text, `step` apart
Figure Legend(Rect box, Point firstLine, const std::vector<std::string>& lines, int step = 28);

}  // namespace ui::figure
