// Sizes and shapes that follow from a member's own bars
#pragma once
#include "common/geometry/rounding.h"
#include "common/records/spec.h"

namespace takeoff {

int NextLargerSize(int diameter);   // D10 to D41; else 0
int NextSmallerSize(int diameter);  // at least D10

enum class BuildoutBars { Columns = EstimationSpec::kBuildoutColumns, Beams, Walls };
int BuildoutMainBarSize(const EstimationSpec& spec, BuildoutBars of, int mainBarDiameter);

// What the list shows for a kind of hoop or stirrup, and as what the tally counts it
struct HoopShape {
  int position = 0;           // 0: no such kind
  int barKind = 0;            // 0 ordinary, 1 spiral, 2 welded
  bool countsPieces = false;  // closed hoops are counted by their pieces
};
HoopShape ColumnHoop(int kind);  // 1 to 20
HoopShape Stirrup(int kind);     // 1 to 10

// Bars run on through a joint when the next member lies no more than a step away. 0: not limited in this way.
struct BendLimit {
  int slope;  // least (width of the joint - deduction) / step
  Mm deduction;
  Mm step;
};
BendLimit BendLimitOf(const EstimationSpec& spec, BendRules::Case of);
bool BarRunsOn(BendLimit limit, Mm jointWidth, Mm step);

double ShareOfSupport(int type, Mm width, double otherwise = 0.75);  // rule::Type; `otherwise`: the share for one beyond the half

}  // namespace takeoff
