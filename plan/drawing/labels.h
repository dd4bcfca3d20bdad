// The texts that stand at the members of the plan
#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/canvas.h"

namespace plan {

enum class Direction { Level, Upward };

struct Look {
  platform::Font font;
  platform::Colour colour;
  std::optional<platform::Colour> ground;
};

struct Member {
  platform::Point middle;
  int reach = 0;        // from there to its end, along its texts
  bool isLine = false;  // a beam or wall
};

struct Text {
  std::string text;
  Look look;
  platform::Rect place;
  std::optional<platform::Rect> room;  // which it does not leave
  Member member;
  bool first;  // of its member: the name

  platform::Point At() const { return {place.left, look.font.upward ? place.bottom : place.top}; }
};

// All of a plan, found by their places and drawn over all outlines
class Texts {
 public:
  explicit Texts(int cell) : cell_(cell) {}
  void Add(Text text);
  void GiveWay();  // those that cover each other
  void Draw(platform::Canvas& canvas) const;

  template <class Visit>
  void ForThoseIn(platform::Rect place, Visit visit) const {  // some more than once
    ForTiles(place, [&](int tile) {
      const auto found = tiles_.find(tile);
      if (found == tiles_.end()) return;
      for (const std::size_t number : found->second) {
        const platform::Rect& text = all_[number].place;
        if (text.left < place.right && place.left < text.right && text.top < place.bottom && place.top < text.bottom) visit(all_[number]);
      }
    });
  }

 private:
  template <class Visit>
  void ForTiles(platform::Rect place, Visit visit) const {
    constexpr int kCells = 16, kTilesInARow = 1 << 12;
    const int size = kCells * cell_;
    for (int row = place.top / size; row <= place.bottom / size; ++row) {
      for (int column = place.left / size; column <= place.right / size; ++column) visit(row * kTilesInARow + column);
    }
  }
  void Index(std::size_t number);
  std::vector<platform::Rect> Others(const Text& self, platform::Rect place) const;
  void Move(std::size_t number, int widestSign);

  int cell_;
  std::vector<Text> all_;
  std::unordered_map<int, std::vector<std::size_t>> tiles_;  // also those that have moved away
};

// Those of one member. They all run one way. One whose place is taken by another moves on by a line. None leaves the room.
class Labels {
 public:
  using Place = platform::Point;
  // Without a plan they only take their places
  Labels(Texts* plan, int cell, Look font, Member member, std::optional<platform::Rect> room)
      : look(font), plan_(plan), cell_(cell), member_(member), room_(room) {}

  Place Write(Place at, std::string_view text);       // where it has come to stand
  Place Moved(Place at, int cells, int lines) const;  // as one reads: to the right, and down
  Direction Runs() const { return look.font.upward ? Direction::Upward : Direction::Level; }
  std::span<const platform::Rect> Taken() const { return taken_; }

  Look look;  // of the next one

 private:
  platform::Rect PlaceOf(Place at, std::string_view text) const;
  Place Inside(Place at, std::string_view text) const;

  Texts* const plan_;
  const int cell_;  // width of a character; a line is twice as high
  const Member member_;
  const std::optional<platform::Rect> room_;
  std::vector<platform::Rect> taken_;
};

bool Overprint(std::span<const platform::Rect> own, platform::Point moved, std::span<const platform::Rect> others);
// By how much all must move to stand above those that they overprint
platform::Point Above(std::span<const platform::Rect> own, Direction direction, std::span<const platform::Rect> others);

}  // namespace plan
