// The openings of a wall and the parts of their fittings
#include <gtest/gtest.h>

#include <functional>
#include "common/members/wall_openings.h"

namespace takeoff {
namespace {

TEST(WallOpenings, HaveThePartsOfTheirFitting) {
  FittingTable fittings = {};
  const int rows[][3] = {{900, 2000, 1},  {800, 0, 2},    {1800, 2000, 3}, {800, 1000, -1},
                         {3000, 2000, 5}, {600, 900, -1}, {700, 1100, -1}, {1800, 2000, 4}};
  for (int i = 0; i < 8; ++i) fittings.width[i] = rows[i][0], fittings.height[i] = rows[i][1], fittings.shape[i] = OpeningShape{rows[i][2]};
  const struct {
    int fitting;
    Mm width;
    Jambs jambs;
    OpeningShape shape;
    std::array<Mm, 6> parts;  // main, start, end
  } cases[] = {
      {0, 900, {}, OpeningShape::Rectangle, {900, 2000}},
      {1, 900, {100, 50, 150}, OpeningShape::Rectangle, {1050, 2000}},
      {2, 800, {}, OpeningShape::Circle, {800, 800}},
      {3, 1800, {}, OpeningShape::TallStart, {800, 2000, 0, 0, 1000, 1000}},
      {-3, 1800, {10, 20, 150}, OpeningShape::TallEnd, {970, 2000, 860, 1000}},
      {5, 3000, {}, OpeningShape::TallMiddle, {1700, 2000, 600, 900, 700, 1100}},
      {-5, 3000, {}, OpeningShape::TallMiddle, {1700, 2000, 700, 1100, 600, 900}},
      {8, 1800, {}, OpeningShape::Rectangle, {1800, 2000}},  // its low part is missing
      {301, 900, {}, OpeningShape::Rectangle, {900, 2000}},  // not registered
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.fitting);
    const auto [shape, main, start, end] = PartsOf({.fitting = c.fitting, .width = c.width, .height = 2000}, fittings, 8, c.jambs);
    EXPECT_EQ(shape, c.shape);
    EXPECT_EQ((std::array{main.width, main.height, start.width, start.height, end.width, end.height}), c.parts);
  }

  WallPlacementRecord wall = {};
  wall.opening[0][2][1] = 0xFFFD;  // the eighth opening: mirrored fitting 3, placed by its far edge
  wall.opening[1][2][1] = 1800;
  wall.opening[3][2][1] = 40000;
  EXPECT_EQ(OpeningOf(wall, 7).fitting, -3);
  EXPECT_EQ(OpeningOf(wall, 7).position, 38200);
}

TEST(WallOpenings, HaveNoRevealWhereTheyReachTheEdgeOfTheWall) {  // in a wall of 5000 x 3000
  FittingTable fittings = {};
  const int rows[][3] = {{800, 0, 2}, {1800, 2000, 3}, {800, 1000, -1}, {3000, 2000, 5}, {600, 900, -1}, {700, 1100, -1}};
  for (int i = 0; i < 6; ++i) fittings.width[i] = rows[i][0], fittings.height[i] = rows[i][1], fittings.shape[i] = OpeningShape{rows[i][2]};
  const struct {
    const char* what;
    Opening opening;
    Mm length;
    double area;
  } cases[] = {
      {"a window", {0, 900, 2000, 100, 500}, 5800, 1.8},
      {"a door", {0, 900, 2000, 100, 0}, 4900, 1.8},
      {"as high as the wall, at its end", {0, 900, 3000, 4100, 0}, 3000, 2.7},
      {"a round one", {1, 800, 800, 0, 0}, 2513, 0.502656},
      {"a door with a window beside it", {2, 1800, 2000, 100, 0}, 6800, 2.6},
      {"beginning with the door", {2, 1800, 2000, 0, 0}, 4800, 2.6},
      {"the other way round", {-2, 1800, 2000, 0, 0}, 5800, 2.6},
      {"windows on both sides, from end to end", {4, 5000, 2000, 0, 0}, 8300, 8.71},
  };
  for (const auto& c : cases) {
    const OpeningParts parts = PartsOf(c.opening, fittings, 6);
    EXPECT_EQ(RevealLength(c.opening, parts, 5000, 3000), c.length) << c.what;
    EXPECT_DOUBLE_EQ(parts.Area(), c.area) << c.what;
  }
}

}  // namespace
}  // namespace takeoff
