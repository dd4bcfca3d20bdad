#include "common/records/wall_words.h"

#include <algorithm>

namespace {

enum Value { kFitting, kWidth, kHeight, kOffsetX, kOffsetY, kVerticalBars, kHorizontalBars, kDiagonalBars, kOfTheWall };
enum OfTheWall { kExtraVertical, kExtraHorizontal, kThroughFlags };  // in the places of the first openings
enum ArcValue { kCentreX, kCentreY, kStartAngle, kEndAngle, kRadius, kRise };
constexpr int kArcPlace = kWallOpenings - 1;

int Unsigned(const WallPlacementRecord& wall, int value, int n) { return wall.opening[value][n % 5][n / 5]; }
int Signed(const WallPlacementRecord& wall, int value, int n) { return static_cast<std::int16_t>(Unsigned(wall, value, n)); }
void Put(WallPlacementRecord& wall, int value, int n, int to) { wall.opening[value][n % 5][n / 5] = static_cast<std::uint16_t>(to); }

// Far out in the plan the centre of an arc does not fit into 16 bits: it is stored halved.
int CentreUnit(const WallPlacementRecord& wall) {
  return std::ranges::any_of(wall.axis, [](int at) { return at > 32767; }) ? 2 : 1;
}

}  // namespace

int OpeningsOf(const WallPlacementRecord& wall) { return wall.shape == MemberShape::Arc ? kArcPlace : kWallOpenings; }

WallOpening OpeningAt(const WallPlacementRecord& wall, int n) {
  return {.fitting = Signed(wall, kFitting, n),
          .width = Unsigned(wall, kWidth, n),
          .height = Signed(wall, kHeight, n),
          .x = Unsigned(wall, kOffsetX, n),
          .y = Signed(wall, kOffsetY, n),
          .verticalBars = Signed(wall, kVerticalBars, n),
          .horizontalBars = Signed(wall, kHorizontalBars, n),
          .diagonalBars = Signed(wall, kDiagonalBars, n),
          .runsThrough = (Unsigned(wall, kOfTheWall, kThroughFlags) >> n & 1) != 0};
}

void SetOpening(WallPlacementRecord& wall, int n, const WallOpening& opening) {
  const int values[] = {opening.fitting, opening.width,        opening.height,         opening.x,
                        opening.y,       opening.verticalBars, opening.horizontalBars, opening.diagonalBars};
  for (int value = kFitting; value < kOfTheWall; ++value) Put(wall, value, n, values[value]);
  Put(wall, kOfTheWall, kThroughFlags, (Unsigned(wall, kOfTheWall, kThroughFlags) & ~(1 << n)) | opening.runsThrough << n);
}

StoredArc ArcOf(const WallPlacementRecord& wall) {
  const auto at = [&](ArcValue value) { return Signed(wall, value, kArcPlace); };
  return {at(kCentreX) * CentreUnit(wall), at(kCentreY) * CentreUnit(wall), at(kStartAngle), at(kEndAngle), at(kRadius), at(kRise)};
}

void SetArc(WallPlacementRecord& wall, const StoredArc& arc) {
  const int values[] = {arc.centreX / CentreUnit(wall), arc.centreY / CentreUnit(wall), arc.startAngle, arc.endAngle, arc.radius, arc.rise};
  for (int value = kCentreX; value <= kRise; ++value) Put(wall, value, kArcPlace, values[value]);
}

WallExtraLengths ExtraLengthsOf(const WallPlacementRecord& wall) {
  return {Signed(wall, kOfTheWall, kExtraVertical), Signed(wall, kOfTheWall, kExtraHorizontal)};
}

void SetExtraLengths(WallPlacementRecord& wall, WallExtraLengths lengths) {
  Put(wall, kOfTheWall, kExtraVertical, lengths.vertical);
  Put(wall, kOfTheWall, kExtraHorizontal, lengths.horizontal);
}
