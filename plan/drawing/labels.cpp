#include "plan/drawing/labels.h"

#include <algorithm>

namespace plan {
namespace {

using platform::Rect;

bool OverlapsAny(Rect room, std::span<const Rect> others) {
  return std::ranges::any_of(others, [&](Rect other) {
    return room.left < other.right && other.left < room.right && room.top < other.bottom && other.top < room.bottom;
  });
}

}  // namespace

Labels::Place Labels::Moved(Place at, int cells, int lines) const {
  if (direction_ == Direction::Upward) return {at.x + 2 * lines * cell_, at.y - cells * cell_};
  return {at.x + cells * cell_, at.y + 2 * lines * cell_};
}

Labels::Place Labels::Within(Rect area, Place at, int length) const {
  if (direction_ == Direction::Upward) return {at.x, std::min(std::max(at.y, area.top + length), area.bottom)};
  return {std::max(std::min(at.x, area.right - length), area.left), at.y};
}

Rect Labels::RoomOf(Place at, std::string_view text) const {
  const Place end = Moved(at, static_cast<int>(text.size()), 1);
  return {at.x, std::min(at.y, end.y), end.x, std::max(at.y, end.y)};
}

Labels::Place Labels::Write(Place at, std::string_view text) {
  if (text.empty()) return at;
  while (OverlapsAny(RoomOf(at, text), taken_)) at = Moved(at, 0, 1);
  taken_.push_back(RoomOf(at, text));
  if (canvas_) canvas_->Text(at, text);
  return at;
}

Labels::Place Labels::Above(std::span<const Rect> others) const {
  const bool upward = direction_ == Direction::Upward;
  const auto top = upward ? &Rect::left : &Rect::top, bottom = upward ? &Rect::right : &Rect::bottom;
  int by = 0;
  for (const Rect& other : others) {
    if (!OverlapsAny(other, taken_)) continue;
    for (const Rect& own : taken_) by = std::min(by, other.*top - own.*bottom);
  }
  return upward ? Place{by, 0} : Place{0, by};
}

}  // namespace plan
