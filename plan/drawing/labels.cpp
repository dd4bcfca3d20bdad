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

Rect PlaceAt(platform::Point at, std::size_t signs, const platform::Font& font, int line) {
  const int length = static_cast<int>(signs) * font.width;
  if (font.upward) return {at.x, at.y - length, at.x + line, at.y};
  return {at.x, at.y, at.x + length, at.y + line};
}

bool Within(Rect place, Rect room) {
  return place.left >= room.left && place.top >= room.top && place.right <= room.right && place.bottom <= room.bottom;
}

Rect Signs(Rect text, bool upward) {  // without what is blank above and below them
  const int blank = (upward ? text.right - text.left : text.bottom - text.top) / 4;
  return upward ? Rect{text.left + blank, text.top, text.right - blank, text.bottom}
                : Rect{text.left, text.top + blank, text.right, text.bottom - blank};
}

}  // namespace

void Texts::Add(Text text) {
  all_.push_back(std::move(text));
  Index(all_.size() - 1);
}

void Texts::Index(std::size_t number) {
  ForTiles(all_[number].place, [&](int tile) { tiles_[tile].push_back(number); });
}

std::vector<Rect> Texts::Others(const Text& self, Rect place) const {
  std::vector<Rect> others;
  ForThoseIn(place, [&](const Text& other) {
    if (&other != &self) others.push_back(other.place);
  });
  return others;
}

// Of two that cover each other one moves along its line, or beside the text before it. Where nothing is free, its signs get narrower.
// Names stay as long as a number can move.
void Texts::GiveWay() {
  for (const bool names : {false, true}) {
    for (const int widestSign : {2 * cell_, 2 * cell_ / 3, cell_ / 2}) {
      for (std::size_t number = all_.size(); number-- > 0;) {
        const Text& text = all_[number];
        if (text.first == names && !Others(text, Signs(text.place, text.look.font.upward)).empty()) Move(number, widestSign);
      }
    }
  }
}

void Texts::Move(std::size_t number, int widestSign) {
  Text& text = all_[number];
  const bool upward = text.look.font.upward;
  const auto start = upward ? &Rect::top : &Rect::left, end = upward ? &Rect::bottom : &Rect::right;
  const auto placeAt = [&](platform::Point at) { return PlaceAt(at, text.text.size(), text.look.font, 2 * cell_); };
  const auto middle = [=](Rect place) { return (place.*start + place.*end) / 2; };

  const platform::Point from = text.At();
  text.look.font.width = std::min(text.look.font.width, widestSign);
  const Rect before = text.place = placeAt(from);
  const int member = upward ? text.member.middle.y : text.member.middle.x;
  const int farthest =
      std::clamp(text.member.reach - (before.*end - before.*start) / 2, 5 * cell_, 12 * cell_);  // so it stays by its member
  const int steps = 2 * (farthest + std::abs(middle(before) - member)) / cell_;
  std::optional<int> least;
  const auto consider = [&](Rect place, std::span<const Rect> others) {
    const int fromMember = std::abs(middle(place) - member);
    const int way = fromMember + std::abs(middle(place) - middle(before)) / 2;
    if (fromMember > farthest || (least && way >= *least) || (text.room && !Within(place, *text.room))) return;
    if (OverlapsAny(Signs(place, upward), others)) return;
    text.place = place;
    least = way;
  };
  Rect line = Signs(before, upward);
  line.*start -= steps * cell_ / 2, line.*end += steps * cell_ / 2;
  const std::vector<Rect> others = Others(text, line);
  for (int step = -steps; step <= steps; ++step) {
    const int by = step * cell_ / 2;
    consider(placeAt(upward ? platform::Point{from.x, from.y + by} : platform::Point{from.x + by, from.y}), others);
  }
  if (!text.first) {
    const Rect& previous = all_[number - 1].place;
    const int gap = text.look.font.width / 2;
    const Rect beside =
        placeAt(upward ? platform::Point{previous.left, previous.top - gap} : platform::Point{previous.right + gap, previous.top});
    consider(beside, Others(text, Signs(beside, upward)));
  }
  if (least) Index(number);
}

void Texts::Draw(platform::Canvas& canvas) const {
  for (const Text& text : all_) {
    canvas.SetFont(text.look.font);
    canvas.SetTextColour(text.look.colour);
    canvas.SetTextGround(text.look.ground);
    canvas.Text(text.At(), text.text);
  }
  canvas.SetTextGround({});
}

Labels::Place Labels::Moved(Place at, int cells, int lines) const {
  if (look.font.upward) return {at.x + 2 * lines * cell_, at.y - cells * cell_};
  return {at.x + cells * cell_, at.y + 2 * lines * cell_};
}

Rect Labels::PlaceOf(Place at, std::string_view text) const { return PlaceAt(at, text.size(), look.font, 2 * cell_); }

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
  if (plan_) plan_->Add({std::string(text), look, taken_.back(), room_, member_, taken_.size() == 1});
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
