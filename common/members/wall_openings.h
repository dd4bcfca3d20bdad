// Openings of a wall and the parts of their fittings
#pragma once
#include <vector>

#include "common/geometry/rounding.h"
#include "common/records/buildout.h"
#include "common/records/wall_words.h"

namespace takeoff {

struct Opening {
  int fitting = 0;                                             // number of the fitting, negative: mirrored; 0: none
  Mm width = 0, height = 0, position = 0, sill = 0;            // position from the wall's start to its nearer edge
  int verticalBars = 0, horizontalBars = 0, diagonalBars = 0;  // BarCounts
  int number = 0;                                              // in the wall's record, from 0
};
Opening OpeningOf(const WallPlacementRecord& wall, int n);
int RegisteredFitting(const Opening& opening, int registered);                 // from 1; 0: none, or one that is not registered
bool HasSize(Opening& opening, const FittingTable& fittings, int registered);  // a round one is as high as wide
std::vector<Opening> OpeningsOf(const WallPlacementRecord& wall, const FittingTable& fittings, int registered);  // that it has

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
  Part start, end;  // the low parts on either side, below its top
  Mm HeightAtStart() const { return start.height != 0 ? start.height : main.height; }
  Mm HeightAtEnd() const { return end.height != 0 ? end.height : main.height; }
  double Area() const;  // in m2
};
// With its jambs. A fitting outside the table or without its further rows: the rectangle of the opening's own size.
OpeningParts PartsOf(const Opening& opening, const FittingTable& fittings, int registered, const Jambs& jambs = {});

// Where an opening interrupts the bars of a wall, which stand upright or lie level. With parts they are cut in turn
enum class Way { Upright, Level };
struct CutBars {
  Way way;
  Mm across, length;            // how wide they lie there; what is missing of each
  int less = 0;                 // so many of them are counted with the other cuts
  Mm fromStart = 0, toEnd = 0;  // of the opening, to where level bars are cut
};
std::vector<CutBars> CutsOf(const OpeningParts& parts, Mm squareSide);
Mm SquareSide(const OpeningParts& parts);  // of a square as large

Mm RevealLength(const Opening& opening, const OpeningParts& parts, Mm wallLength, Mm wallHeight);  // round it, within the wall

}  // namespace takeoff
