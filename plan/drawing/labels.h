// The texts that stand at one member of the plan
#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/canvas.h"

namespace plan {

enum class Direction { Level, Upward };

// They all run one way, in the font that is set. One whose place is taken by another moves on by a line. None leaves the room.
class Labels {
 public:
  using Place = platform::Point;
  // Without a canvas they only take their places
  Labels(platform::Canvas* canvas, int cell, Direction direction, std::optional<platform::Rect> room = {},
         std::vector<platform::Rect>* written = nullptr)
      : canvas_(canvas), cell_(cell), direction_(direction), room_(room), written_(written), sign_(cell) {}

  Place Write(Place at, std::string_view text);       // where it has come to stand
  Place Moved(Place at, int cells, int lines) const;  // as one reads: to the right, and down
  void SetSignWidth(int dots) { sign_ = dots; }       // of another font
  Direction Runs() const { return direction_; }
  std::span<const platform::Rect> Taken() const { return taken_; }

 private:
  platform::Rect PlaceOf(Place at, std::string_view text) const;
  Place Inside(Place at, std::string_view text) const;

  platform::Canvas* const canvas_;
  const int cell_;  // width of a character; a line is twice as high
  const Direction direction_;
  const std::optional<platform::Rect> room_;
  std::vector<platform::Rect>* const written_;  // of all members
  int sign_;
  std::vector<platform::Rect> taken_;
};

bool Overprint(std::span<const platform::Rect> own, platform::Point moved, std::span<const platform::Rect> others);
// By how much all must move to stand above those that they overprint
platform::Point Above(std::span<const platform::Rect> own, Direction direction, std::span<const platform::Rect> others);

}  // namespace plan
