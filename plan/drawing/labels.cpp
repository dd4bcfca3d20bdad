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

Rect Labels::PlaceOf(Place at, std::string_view text) const {
  const int length = static_cast<int>(text.size()) * sign_, line = 2 * cell_;
  if (direction_ == Direction::Upward) return {at.x, at.y - length, at.x + line, at.y};
  return {at.x, at.y, at.x + length, at.y + line};
}

Labels::Place Labels::Inside(Place at, std::string_view text) const {
  if (!room_) return at;
  const auto [left, top, right, bottom] = PlaceOf(at, text);
  const auto into = [](int from, int to, int low, int high) { return std::max(std::min(0, high - to), low - from); };
  return {at.x + into(left, right, room_->left, room_->right), at.y + into(top, bottom, room_->top, room_->bottom)};
}

Labels::Place Labels::Write(Place at, std::string_view text) {
  if (text.empty()) return at;
  const Place wanted = at = Inside(at, text);
  for (int lines = 1; OverlapsAny(PlaceOf(at, text), taken_);) {
    at = Moved(at, 0, lines);
    const Place inside = Inside(at, text);
    if (lines > 0 && (inside.x != at.x || inside.y != at.y)) at = wanted, lines = -1;  // from the edge back
  }
  taken_.push_back(PlaceOf(at, text));
  if (!canvas_) return at;
  canvas_->Text(at, text);
  if (written_) written_->push_back(taken_.back());
  return at;
}

bool Overprint(std::span<const Rect> own, platform::Point moved, std::span<const Rect> others) {
  return std::ranges::any_of(own, [&](Rect text) {
    return OverlapsAny({text.left + moved.x, text.top + moved.y, text.right + moved.x, text.bottom + moved.y}, others);
  });
}

platform::Point Above(std::span<const Rect> own, Direction direction, std::span<const Rect> others) {
  const bool upward = direction == Direction::Upward;
  const auto top = upward ? &Rect::left : &Rect::top, bottom = upward ? &Rect::right : &Rect::bottom;
  int by = 0;
  for (const Rect& other : others) {
    if (!OverlapsAny(other, own)) continue;
    for (const Rect& text : own) by = std::min(by, other.*top - text.*bottom);
  }
  return upward ? platform::Point{by, 0} : platform::Point{0, by};
}

}  // namespace plan
