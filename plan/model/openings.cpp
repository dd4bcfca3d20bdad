#include "plan/model/openings.h"

namespace plan {
namespace {

// Far out in the plan the centre of an arc does not fit into 16 bits: it is stored halved.
bool Halved(const WallPlacementRecord& wall, int value, int opening) {
  const bool centre = opening == kArcPlace && OpeningsOf(wall) == kArcPlace && value <= 1;
  return centre && std::any_of(wall.axis, wall.axis + 4, [](int at) { return at > 32767; });
}

}  // namespace

int GetOpening(const WallPlacementRecord& wall, int value, int opening) {
  const std::uint16_t stored = wall.opening[value][opening % 5][opening / 5];
  const bool length = (value == kWidth || value == kOffsetX) && opening < OpeningsOf(wall);
  if (length) return stored;
  return static_cast<std::int16_t>(stored) * (Halved(wall, value, opening) ? 2 : 1);
}

void SetOpening(WallPlacementRecord& wall, int value, int opening, int to) {
  wall.opening[value][opening % 5][opening / 5] = static_cast<std::uint16_t>(Halved(wall, value, opening) ? to / 2 : to);
}

}  // namespace plan
