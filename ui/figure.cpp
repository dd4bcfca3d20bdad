#include "ui/figure.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace ui::figure {

namespace {

using platform::Brush, platform::Canvas;

constexpr Pen Thin(Colour colour, Pen::Style style = Pen::Solid) { return {style, 1, colour}; }
Point Nearest(double x, double y) { return {static_cast<int>(std::lround(x)), static_cast<int>(std::lround(y))}; }
double Distance(Point from, Point to) { return std::hypot(to.x - from.x, to.y - from.y); }

// The corner gives way to a curve that leaves each leg `radius` before it, at most in the leg's middle.
void AddBend(Path& path, Point before, Point corner, Point after, int radius) {
  constexpr int kPieces = 4;
  const double in = Distance(corner, before), out = Distance(corner, after);
  const double reach = std::min({static_cast<double>(radius), in / 2, out / 2});
  if (reach < 2) return path.push_back(corner);
  for (int piece = 0; piece <= kPieces; ++piece) {
    const double done = static_cast<double>(piece) / kPieces;
    const double back = (1 - done) * (1 - done) * reach / in, on = done * done * reach / out;
    path.push_back(Nearest(corner.x + back * (before.x - corner.x) + on * (after.x - corner.x),
                           corner.y + back * (before.y - corner.y) + on * (after.y - corner.y)));
  }
}

void DrawLine(Canvas& canvas, const Path& corners, int radius) {
  Path path = {corners.front()};
  for (std::size_t i = 1; i + 1 < corners.size(); ++i) AddBend(path, corners[i - 1], corners[i], corners[i + 1], radius);
  path.push_back(corners.back());
  for (std::size_t i = 1; i < path.size(); ++i) canvas.Line(path[i - 1], path[i]);
}

void DrawTick(Canvas& canvas, Point end, Point from) {
  constexpr double kHalf = 3;
  const double length = std::max(1.0, Distance(from, end));
  const Point across = Nearest(kHalf * (from.y - end.y) / length, kHalf * (end.x - from.x) / length);
  canvas.Line({end.x - across.x, end.y - across.y}, {end.x + across.x, end.y + across.y});
}

void DrawMark(Canvas& canvas, const Mark& mark) {
  const Path& path = mark.path;
  const Point first = path.front();
  canvas.SetPen(mark.pen);
  canvas.SetBrush(mark.brush);
  switch (mark.kind) {
    case Mark::Line: return DrawLine(canvas, path, mark.radius);
    case Mark::Measure:
      DrawLine(canvas, path, mark.radius);
      DrawTick(canvas, first, path[1]);
      return DrawTick(canvas, path.back(), path[path.size() - 2]);
    case Mark::Area: return canvas.Polygon(path);
    case Mark::Circle:
      return canvas.Ellipse({first.x - mark.radius, first.y - mark.radius, first.x + mark.radius + 1, first.y + mark.radius + 1});
    case Mark::Text:
      canvas.SetFont(mark.font);
      canvas.SetTextColour(mark.pen.colour);
      return canvas.Text(first, mark.text);
  }
}

}  // namespace

void Draw(Canvas& canvas, const Figure& figure) {
  canvas.SetTextGround({});
  for (const Mark& mark : figure) DrawMark(canvas, mark);
}

Figure operator+(Figure below, const Figure& above) {
  below.insert(below.end(), above.begin(), above.end());
  return below;
}

Figure Moved(Figure figure, Point by) {
  for (Mark& mark : figure)
    for (Point& point : mark.path) point = {point.x + by.x, point.y + by.y};
  return figure;
}

Path Around(Rect box) {
  return {{box.left, box.top}, {box.right, box.top}, {box.right, box.bottom}, {box.left, box.bottom}, {box.left, box.top}};
}

Mark Concrete(Path path) { return Stroke(std::move(path), Thin(kGrey)); }
Mark Hidden(Path path) { return Stroke(std::move(path), Thin(kGrey, Pen::Dot)); }
Mark Axis(Path path, Pen::Style style) { return Stroke(std::move(path), Thin(kGrey, style)); }
Mark Bar(Path path, int bend) { return Stroke(std::move(path), Thin(kBarRed), bend); }
Mark BarEnd(Point centre, int radius) { return {Mark::Circle, {centre}, Thin(kBarRed), radius}; }
Mark Dimension(Path path, int bend, Colour colour) { return {Mark::Measure, std::move(path), Thin(colour), bend}; }
Mark Leader(Path path) { return Stroke(std::move(path), Thin(kMeasureBlue)); }
Mark Ring(Point centre, int radius) { return {Mark::Circle, {centre}, Thin(kMeasureBlue), radius}; }

Mark Tag(Point at, std::string text, Colour colour) { return Title(at, std::move(text), kSmallGothic, colour); }
Mark Title(Point at, std::string text, platform::Font font, Colour colour) {
  return {.kind = Mark::Text, .path = {at}, .pen = Thin(colour), .text = std::move(text), .font = font};
}

Mark Stroke(Path path, Pen pen, int bend) { return {Mark::Line, std::move(path), pen, bend}; }
Mark Filled(Path path, Colour colour, Pen rim) { return {Mark::Area, std::move(path), rim, 0, {Brush::Solid, colour}}; }
Mark Disc(Point centre, int radius, Colour colour, Colour rim) {
  return {Mark::Circle, {centre}, Thin(rim), radius, {Brush::Solid, colour}};
}

Figure Legend(Rect box, Point firstLine, const std::vector<std::string>& lines, int step) {
  constexpr Colour kBlack = {}, kWhite = {255, 255, 255};
  Figure legend = {Filled(Around(box), kInk, Thin(kBlack))};
  for (const std::string& line : lines) {
    legend.push_back(Title(firstLine, line, kLargeMincho, kWhite));
    firstLine.y += step;
  }
  return legend;
}

}  // namespace ui::figure
