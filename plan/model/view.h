// What part of the plan the window shows, and the lines to which marker and line ends jump
#pragma once
#include <vector>

#include "plan/model/units.h"
#include "platform/canvas.h"

namespace plan {

struct Scope {
  Point origin{};    // world point at the lower left corner
  double scale = 1;  // pixels per mm
  platform::Rect client;

  platform::Point ToScreen(Point world) const;
  Point ToWorld(platform::Point screen) const;
};

struct GridLists {
  static constexpr std::size_t kRoom = 1998;  // the print request holds 2000, the last of them empty
  std::vector<Mm> x, y;                       // ascending, each once

  void Add(Point point);
  void Add(Segment line);                                                   // its two ends
  static Mm DistanceToNext(const std::vector<Mm>& list, Mm from, bool up);  // signed; 0: there is none
};

}  // namespace plan
