#include "plan/drawing/section_shape.h"

namespace plan {
namespace {

struct Cut {
  Mm x = 0, y = 0;
};
using Cuts = std::array<Cut, 4>;  // bottom left, top left, top right, bottom right

std::vector<Point> Corners(ColumnShape shape, Mm w, Mm h, const Cuts& cuts) {
  if (shape == ColumnShape::Circle) return {};
  if (shape == ColumnShape::Trapezoid) {  // offset and length of its short side
    const auto [offset, length] = cuts[0];
    return {{0, 0}, {0, h}, {w, h - offset}, {w, h - offset - length}};
  }
  std::vector<Point> corners;
  const auto corner = [&](Point at, Cut cut, Point inward, bool alongX) {  // where it is reached, and where it is left
    const Point x = at + Point{cut.x * inward.x, 0}, y = at + Point{0, cut.y * inward.y};
    if (shape == ColumnShape::Rectangle || cut.x == 0 || cut.y == 0) return corners.push_back(at);
    corners.push_back(alongX ? x : y);
    if (shape == ColumnShape::NotchedCorners) corners.push_back({x.x, y.y});
    corners.push_back(alongX ? y : x);
  };
  corner({0, 0}, cuts[0], {1, 1}, true);
  corner({0, h}, cuts[1], {1, -1}, false);
  corner({w, h}, cuts[2], {-1, -1}, true);
  corner({w, 0}, cuts[3], {-1, 1}, false);
  return corners;
}

std::vector<Point> Place(ColumnShape shape, Box placed, int turns, const Cuts& cuts) {
  Mm w = placed.Width(), h = placed.Depth();
  if (turns % 2 != 0) std::swap(w, h);
  std::vector<Point> corners = Corners(shape, w, h, cuts);
  for (int turn = 0; turn < turns % 4; ++turn) {
    for (Point& p : corners) p = {p.y, w - p.x};
    std::swap(w, h);
  }
  for (Point& p : corners) p = p + placed.low;
  return corners;
}

template <class Section>
Cuts CutsOf(const Section& section) {
  Cuts cuts;
  for (std::size_t i = 0; i < cuts.size(); ++i) cuts[i] = {section.cutX[i], section.cutY[i]};
  if (section.shape == ColumnShape::Trapezoid) cuts[0] = {TopSideOf(section).beside, TopSideOf(section).length};
  return cuts;
}

}  // namespace

std::vector<Point> ShapeOutline(const ColumnSectionRecord& section, Box placed, int quarterTurns) {
  return Place(section.shape, placed, quarterTurns, CutsOf(section));
}

std::vector<Point> ShapeOutline(const IsolatedFootingSectionRecord& section, Box placed, int quarterTurns) {
  Cuts cuts = CutsOf(section);
  if (section.shape == ColumnShape::Hexagon) {  // of alternate sides, the box round it
    const Mm h = quarterTurns % 2 == 0 ? placed.Depth() : placed.Width(), low = static_cast<Mm>(section.sizeY * 0.8660254);
    const Cut bottom{section.sizeY / 2, low}, top{section.sizeX / 2, h - low};
    cuts = {bottom, top, top, bottom};
  }
  return Place(section.shape, placed, quarterTurns, cuts);
}

}  // namespace plan
