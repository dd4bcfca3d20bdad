// The lines of a column's build-out, as the take-off writes them and the editor shows them
#pragma once
#include <span>
#include <string>

#include "common/buildout/buildout_sheet.h"
#include "common/members/column_heights.h"

namespace takeoff {

struct ColumnPlace {           // what the building says about a column
  bool foundationStorey;       // the lowest one
  bool footings;               // a storey with footings
  Mm foundationDepth;          // of this storey
  int concreteKind, strength;  // of the storey's columns
};

enum AnchorFlag { kAnchoredBelow = 1, kAnchoredAbove = 2 };  // of a column: its added bars end there

// Sides 0 to 3: left, above, right, below
struct ColumnBuildout {
  struct Side {
    Mm thickness = 0;
    int formwork[2] = {};  // kinds at both ends of its build-out
  };
  bool round = false;
  bool hooped = true;  // no hoops fit hexagons and trapezoids
  Side side[4];
  Mm sizeX = 0, sizeY = 0, height = 0;  // of the column; round: its diameter
  int concreteKind = 0, strength = 0;
  bool formwork = true, bars = true;
  int mainBar = 0, hoop = 0;  // diameters
  Mm hoopPitch = 0, jointPitch = 0;
  bool anchoredBelow = false, anchoredAbove = false;
  bool onSupport = false, footings = false;
  Mm generalZone = 0, jointZone = 0;  // where hoops stand at either pitch
  bool closingHoop = false;           // one more, at the end of the joint zone
};
ColumnBuildout BuildoutOf(const PlacedColumn& column, const ColumnHeights& heights, const ColumnPlace& place);

struct HoopLengths {
  Mm first = 0, second = 0;  // the second: of two that hold opposite sides
};
HoopLengths ColumnHoopLength(const ColumnBuildout& column, const EstimationSpec& spec);
int HoopCount(const ColumnBuildout& column);
BuildoutBar MainBarsOf(const ColumnBuildout& column, const EstimationSpec& spec, bool spliced);  // a short one on a footing never is

struct PassingMember {  // takes its place in the build-out of one side
  enum Kind { kBeam, kStrip, kWall } kind;
  int side;
  Mm width, depth;
  std::string name;
};
std::vector<PassingMember> MembersThroughBuildout(const PlacedColumn& column, const ColumnHeights& heights, const ColumnPlace& place,
                                                  const StoreyMembers& storey);

void BuildColumnLines(const ColumnBuildout& column, std::span<const PassingMember> members, const EstimationSpec& spec,
                      BuildoutSheet& sheet);

}  // namespace takeoff
