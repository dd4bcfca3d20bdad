#include "fitsect/sketch.h"

#include "common/core/number.h"

namespace fitsect {

namespace {

using enum Shape;
using enum Column;
using platform::Brush, platform::Canvas, platform::Colour, platform::Pen, platform::Point, platform::Rect;

constexpr Colour kBlack = {}, kBlue = {0, 0, 255}, kYellow = {255, 255, 0};
constexpr platform::Font kFont = {platform::Face::Mincho, 16, 8};
constexpr Point kCorner = {673, 127};  // of every shape in the sketch
constexpr int kShapeSize = 127;

struct Stroke {
  int fromX, fromY, toX, toY;
};
struct Measure {
  Shape shape;
  int part;
  Column column;
  Point letter;
  std::vector<Stroke> lines;
};
// clang-format off
const Measure kSill = {None, 0, Sill, {651, 267}, {{661, 254, 670, 254}, {661, 292, 670, 292}, {665, 254, 665, 292}}};
const Measure kMeasures[] = {
    {Rectangle,  0, Width,  {708,  99}, {{673, 114, 673, 123}, {750, 114, 750, 123}, {673, 118, 750, 118}}},
    {Rectangle,  0, Height, {762, 182}, {{753, 127, 762, 127}, {753, 254, 762, 254}, {757, 127, 757, 254}}},
    {Circle,     0, Width,  {733, 169}, {{675, 191, 800, 191}}},
    {TallStart,  0, Width,  {727,  99}, {{673, 114, 673, 123}, {788, 114, 788, 123}, {673, 118, 788, 118}}},
    {TallStart,  0, Height, {651, 182}, {{661, 127, 670, 127}, {661, 254, 670, 254}, {665, 127, 665, 254}}},
    {TallStart,  1, Width,  {708, 267}, {{673, 258, 673, 267}, {750, 258, 750, 267}, {673, 262, 750, 262}}},
    {TallStart,  1, Height, {800, 140}, {{792, 127, 800, 127}, {792, 165, 800, 165}, {795, 127, 795, 165}}},
    {TallEnd,    0, Width,  {727,  99}, {{673, 114, 673, 123}, {788, 114, 788, 123}, {673, 118, 787, 118}}},
    {TallEnd,    0, Height, {800, 182}, {{792, 127, 800, 127}, {792, 254, 800, 254}, {795, 127, 795, 254}}},
    {TallEnd,    1, Width,  {746, 267}, {{712, 258, 712, 267}, {788, 258, 788, 267}, {712, 262, 788, 262}}},
    {TallEnd,    1, Height, {651, 140}, {{661, 127, 670, 127}, {661, 165, 670, 165}, {665, 127, 665, 165}}},
    {TallMiddle, 0, Width,  {732,  99}, {{673, 114, 673, 123}, {800, 114, 800, 123}, {673, 118, 800, 118}}},
    {TallMiddle, 0, Height, {813, 182}, {{804, 127, 813, 127}, {804, 254, 813, 254}, {808, 127, 808, 254}}},
    {TallMiddle, 1, Width,  {686, 178}, {{673, 169, 673, 178}, {673, 173, 712, 173}}},
    {TallMiddle, 1, Height, {651, 140}, {{661, 127, 670, 127}, {661, 165, 670, 165}, {665, 127, 665, 165}}},
    {TallMiddle, 2, Width,  {781, 178}, {{800, 169, 800, 178}, {800, 173, 762, 173}}},
    {TallMiddle, 2, Height, {813, 140}, {{804, 127, 813, 127}, {804, 165, 813, 165}, {808, 127, 808, 165}}},
};

const std::vector<Point> kOutlines[] = {  // by shape, from the rectangle on; the circle's is its box
    {{673, 127}, {750, 127}, {750, 254}, {673, 254}},
    {{673, 127}, {800, 127}, {800, 254}, {673, 254}},
    {{673, 127}, {788, 127}, {788, 165}, {750, 165}, {750, 254}, {673, 254}},
    {{673, 127}, {788, 127}, {788, 254}, {712, 254}, {712, 165}, {673, 165}},
    {{673, 127}, {800, 127}, {800, 165}, {762, 165}, {762, 254}, {712, 254}, {712, 165}, {673, 165}},
};
// clang-format on

void DrawShape(Canvas& canvas, Shape shape, Point corner, int size) {
  std::vector<Point> points = kOutlines[static_cast<int>(shape) - 1];
  for (Point& at : points) at = {corner.x + (at.x - kCorner.x) * size / kShapeSize, corner.y + (at.y - kCorner.y) * size / kShapeSize};
  canvas.SetPen({Pen::Solid, 1, kBlue});
  canvas.SetBrush({Brush::Solid, kYellow});
  if (shape == Circle) return canvas.Ellipse({points[0].x, points[0].y, points[2].x, points[2].y});
  canvas.Polygon(points);
  if (shape != Rectangle) return;
  canvas.Line(points[0], points[2]);
  canvas.Line(points[1], points[3]);
}

void DrawCard(Canvas& canvas, Rect outer, Rect inner, Colour line, Colour rim) {
  constexpr int kRounding = 19;
  canvas.SetFont(kFont);
  canvas.SetPen({Pen::Solid, 1, line});
  canvas.SetBrush({Brush::Solid, rim});
  canvas.Rectangle(outer, kRounding);
  canvas.SetBrush({Brush::Solid, kLightYellow});
  canvas.Rectangle(inner, kRounding);
}

void DrawMeasure(Canvas& canvas, const Measure& measure) {
  canvas.SetPen({Pen::Solid, 1, {255, 0, 255}});
  for (const Stroke& line : measure.lines) canvas.Line({line.fromX, line.fromY}, {line.toX, line.toY});
  canvas.Text(measure.letter, measure.column == Width ? "W" : measure.column == Height ? "H" : "T");
}

}  // namespace

void DrawIcon(Canvas& canvas, Shape shape, Point corner) {
  if (shape > None) DrawShape(canvas, shape, corner, 15);
}

void DrawTypeChoice(Canvas& canvas) {
  DrawCard(canvas, {584, 70, 749, 311}, {590, 76, 742, 305}, kBlack, {255, 63, 0});
  canvas.SetTextColour({0, 0, 127});
  canvas.Text({603, 83}, "< タイプ選択 >");
  int number = 0;
  for (const int y : {114, 152, 191, 229, 267}) {
    canvas.Text({603, y}, Format("%d:", ++number));
    DrawIcon(canvas, Shape{number}, {628, y});
  }
  for (const Point at : {Point{679, 114}, {679, 152}, {679, 190}, {679, 229}, {670, 267}}) canvas.Text(at, Format("%d:", ++number));
}

void DrawSketch(Canvas& canvas, Shape shape, int part, Column measure) {
  if (shape <= None) return;
  DrawCard(canvas, {585, 70, 830, 324}, {591, 76, 824, 317}, kBlue, {127, 127, 255});
  DrawShape(canvas, shape, kCorner, kShapeSize);
  canvas.Line({635, 292}, {813, 292});  // the floor
  canvas.SetTextColour(kBlack);
  canvas.Text({597, 102}, Format("ﾀｲﾌﾟ:%d", static_cast<int>(shape)));
  canvas.SetPen({Pen::Solid, 2, {255, 0, 0}});
  canvas.Line({597, 122}, {648, 122});
  if (measure == Sill) DrawMeasure(canvas, kSill);
  for (const Measure& known : kMeasures)
    if (known.shape == shape && known.part == part && known.column == measure) DrawMeasure(canvas, known);
}

}  // namespace fitsect
