// Texts are Shift-JIS; one cell for each byte
#pragma once
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace platform {

struct Colour {
  unsigned char r = 0, g = 0, b = 0;
};
struct Point {
  int x = 0, y = 0;
};
struct Rect {
  int left = 0, top = 0, right = 0, bottom = 0;
};  // right and bottom edge not included

enum class Face { Gothic, Mincho, Proportional };  // "ＭＳ ゴシック", "ＭＳ 明朝", "ＭＳ Ｐゴシック"
struct Font {
  Face face;
  int height, width;
  bool bold = false, upward = false;
};  // width of a half-width cell
struct Pen {
  enum Style { None, Solid, Dot, DashDot, DashDotDot } style;
  int width;
  Colour colour;
};
struct Brush {
  enum Style { None, Solid, Hatch } style;
  Colour colour;
};  // hatch: 45° lines rising to the right
enum class Corner { TopLeft, TopRight, BottomLeft };

using Outline = std::vector<Point>;
struct Area {
  std::vector<Outline> within, without;
};  // points inside every `within` and no `without`

class Picture;

class Canvas {  // a setting holds until the next one
 public:
  virtual ~Canvas() = default;
  virtual void SetFont(const Font& font) = 0;
  virtual void SetPen(const Pen& pen) = 0;
  virtual void SetBrush(const Brush& brush) = 0;
  virtual void SetTextColour(Colour colour) = 0;
  virtual void SetTextGround(std::optional<Colour> colour) = 0;  // none: transparent
  virtual void SetClip(std::optional<Rect> clip) = 0;            // replaces the one before
  virtual void SetScale(double x, double y) = 0;                 // of all points that follow, truncated; fonts and pens keep their size

  virtual void Text(Point at, std::string_view text, Corner corner = Corner::TopLeft) = 0;
  virtual void Line(Point from, Point to) = 0;
  virtual void Rectangle(Rect box, int rounding = 0) = 0;  // with pen and brush, as the next two; rounding: diameter of its corners
  virtual void Polygon(std::span<const Point> corners) = 0;
  virtual void Ellipse(Rect box) = 0;
  virtual void Arc(Rect box, Point fromRay, Point toRay) = 0;  // counter-clockwise
  virtual void Fill(Rect box) = 0;                             // brush only
  virtual void Fill(const Area& area) = 0;
  virtual void Draw(const Picture& picture, Rect to) = 0;  // stretched
};

class Picture {  // an image off the screen
 public:
  virtual ~Picture() = default;
  virtual Canvas& Surface() = 0;
};
std::unique_ptr<Picture> MakePicture(int width, int height);

}  // namespace platform
