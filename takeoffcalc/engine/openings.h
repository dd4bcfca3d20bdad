// Openings of a wall and the parts of their fittings
#pragma once
#include "common/records/buildout.h"
#include "common/records/members.h"
#include "common/takeoff/rounding.h"

namespace engine {

using takeoff::Mm;

struct Opening {
  int fitting = 0;                                   // number of the fitting, negative: mirrored; 0: none
  Mm width = 0, height = 0, position = 0, sill = 0;  // position from the wall's start
  int verticalBars = 0, horizontalBars = 0, diagonalBars = 0;
};
Opening OpeningOf(const WallPlacementRecord& wall, int n);  // 0 to 9; curved walls have nine

enum class OpeningShape { Rectangle = 1, Circle = 2, TallStart = 3, TallEnd = 4, TallMiddle = 5 };
struct Jambs {            // cast beside an opening of a block wall
  Mm start = 0, end = 0;  // their widths
  Mm widest = 0;          // of the section; mullions between the parts of a fitting are as wide
};
struct OpeningParts {  // seen from the wall's start; a mirrored fitting is already turned round
  struct Part {
    Mm width = 0, height = 0;
  };
  OpeningShape shape = OpeningShape::Rectangle;
  Part main;        // the rectangle, the circle or the tall part
  Part start, end;  // the low parts on either side
};
// With its jambs. A fitting outside the table or without its further rows: the rectangle of the opening's own size.
OpeningParts PartsOf(const Opening& opening, const FittingTable& fittings, int registered, const Jambs& jambs = {});

}  // namespace engine
