#include "companions/section/sketch.h"

#include <algorithm>
#include <string>

using namespace platform;

namespace {

constexpr Colour kBlack = {}, kConcrete = {226, 226, 218}, kBars = {191, 0, 0}, kBlue = {0, 0, 191};
constexpr int kMargin = 18, kLane = 20;  // pixels: around the figure, and for each row of measures
constexpr Font kFigures = {Face::Gothic, 14, 7};

struct Scale {
  double factor;
  Point origin;  // of the figure, in pixels
  Point operator()(Point at) const { return {origin.x + static_cast<int>(at.x * factor), origin.y + static_cast<int>(at.y * factor)}; }
};

Rect Extent(const Sketch& sketch) {
  Rect all = {0, 0, 1, 1};
  for (const Outline& outline : sketch.concrete) {
    for (const Point& at : outline) {
      all.right = std::max(all.right, at.x);
      all.bottom = std::max(all.bottom, at.y);
    }
  }
  return all;
}

void DrawMeasure(Canvas& canvas, const Sketch::Measure& measure, const Scale& scale, Rect figure) {
  const std::string text = std::to_string(std::abs(measure.to - measure.from));
  const int width = static_cast<int>(text.size()) * kFigures.width, away = 8 + measure.lane * kLane;
  const auto tick = [&](Point at) { canvas.Line({at.x - 3, at.y + 3}, {at.x + 4, at.y - 4}); };
  if (measure.upright) {
    const int x = measure.far ? figure.right + away : figure.left - away, top = scale({0, measure.from}).y,
              bottom = scale({0, measure.to}).y;
    canvas.Line({x, top}, {x, bottom});
    tick({x, top}), tick({x, bottom});
    canvas.Text({measure.far ? x + 6 : x - 4 - width, (top + bottom - kFigures.height) / 2}, text);
  } else {
    const int y = figure.bottom + away, left = scale({measure.from, 0}).x, right = scale({measure.to, 0}).x;
    canvas.Line({left, y}, {right, y});
    tick({left, y}), tick({right, y});
    canvas.Text({(left + right - width) / 2, y + 3}, text);
  }
}

}  // namespace

void Sketch::AddBox(int left, int top, int right, int bottom) {
  if (right > left && bottom > top) concrete.push_back({{left, top}, {right, top}, {right, bottom}, {left, bottom}});
}

void Sketch::AddHoop(int left, int top, int right, int bottom) {
  if (right > left && bottom > top) rods.push_back({{left, top}, {right, top}, {right, bottom}, {left, bottom}, {left, top}});
}

void Sketch::AddRow(int count, int diameter, int left, int right, int y) {
  constexpr int kMostDrawn = 60;
  count = std::min(count, kMostDrawn);
  for (int i = 0; i < count; ++i)
    bars.push_back({{count == 1 ? (left + right) / 2 : left + (right - left) * i / (count - 1), y}, diameter});
}

void Draw(Canvas& canvas, const Sketch& sketch, Rect place) {
  if (sketch.concrete.empty()) return;
  int below = 0, beside = 0, far = 0;  // rows of measures
  for (const Sketch::Measure& measure : sketch.measures) {
    int& lanes = measure.far ? far : measure.upright ? beside : below;
    lanes = std::max(lanes, measure.lane + 1);
  }
  const Rect extent = Extent(sketch);
  constexpr int kBeside = kLane + 2 * kFigures.width;
  const int left = place.left + kMargin + beside * kBeside, top = place.top + kMargin;
  const int width = place.right - kMargin - far * kBeside - left, height = place.bottom - kMargin - below * kLane - top;
  const double factor = std::min(width / static_cast<double>(extent.right), height / static_cast<double>(extent.bottom));
  const Scale scale = {
      factor,
      {left + static_cast<int>((width - extent.right * factor) / 2), top + static_cast<int>((height - extent.bottom * factor) / 2)}};
  const Point corner = scale({0, 0}), end = scale({extent.right, extent.bottom});

  canvas.SetPen({Pen::Solid, 2, kBlack});
  canvas.SetBrush({Brush::Solid, kConcrete});
  for (const Outline& outline : sketch.concrete) {
    Outline drawn;
    for (const Point& at : outline) drawn.push_back(scale(at));
    canvas.Polygon(drawn);
  }
  canvas.SetPen({Pen::Solid, 1, kBars});
  for (const Outline& rod : sketch.rods)
    for (std::size_t i = 1; i < rod.size(); ++i) canvas.Line(scale(rod[i - 1]), scale(rod[i]));
  canvas.SetBrush({Brush::Solid, kBars});
  for (const Sketch::Bar& bar : sketch.bars) {
    const Point at = scale(bar.at);
    const int radius = std::max(static_cast<int>(bar.diameter * factor * 0.7), 2);
    canvas.Ellipse({at.x - radius, at.y - radius, at.x + radius + 1, at.y + radius + 1});
  }
  canvas.SetPen({Pen::Solid, 1, kBlue});
  canvas.SetTextColour(kBlue);
  canvas.SetFont(kFigures);
  for (const Sketch::Measure& measure : sketch.measures)
    if (measure.from != measure.to) DrawMeasure(canvas, measure, scale, {corner.x, corner.y, end.x, end.y});
}
