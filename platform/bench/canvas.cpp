#include <algorithm>

#include "platform/bench/state.h"

namespace platform {

namespace {

class DrawnPicture : public Picture {
 public:
  Canvas& Surface() override { return surface_; }
  std::vector<Drawn> drawn;

 private:
  Recorder surface_{drawn};
};

Rect BoundsOf(std::span<const Point> corners) {
  Rect bounds = {corners[0].x, corners[0].y, corners[0].x, corners[0].y};
  for (const Point& corner : corners) {
    bounds = {std::min(bounds.left, corner.x), std::min(bounds.top, corner.y), std::max(bounds.right, corner.x),
              std::max(bounds.bottom, corner.y)};
  }
  return bounds;
}

}  // namespace

std::unique_ptr<Picture> MakePicture(int, int) { return std::make_unique<DrawnPicture>(); }

void Recorder::Note(Drawn::Kind kind, Point from, Point to, std::string_view text) {
  drawn_.push_back({kind, Scaled(from), Scaled(to), std::string(text), font_});
}

void Recorder::Text(Point at, std::string_view text, Corner) { Note(Drawn::Text, at, {}, text); }
void Recorder::Line(Point from, Point to) { Note(Drawn::Line, from, to); }
void Recorder::Rectangle(Rect box, int) { Note(Drawn::Shape, {box.left, box.top}, {box.right, box.bottom}); }
void Recorder::Ellipse(Rect box) { Rectangle(box, 0); }
void Recorder::Arc(Rect box, Point, Point) { Rectangle(box, 0); }
void Recorder::Polygon(std::span<const Point> corners) {
  if (!corners.empty()) Rectangle(BoundsOf(corners), 0);
}
void Recorder::Fill(Rect box) { Note(Drawn::Fill, {box.left, box.top}, {box.right, box.bottom}); }
void Recorder::Fill(const Area& area) {
  for (const Outline& outline : area.within)
    if (!outline.empty()) Fill(BoundsOf(outline));
}

void Recorder::Draw(const Picture& picture, Rect to) {
  const Point at = Scaled({to.left, to.top});
  for (Drawn drawn : static_cast<const DrawnPicture&>(picture).drawn) {
    drawn.from = {drawn.from.x + at.x, drawn.from.y + at.y};
    drawn.to = {drawn.to.x + at.x, drawn.to.y + at.y};
    drawn_.push_back(drawn);
  }
}

}  // namespace platform
