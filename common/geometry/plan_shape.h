// Area and perimeter of the sections that columns and isolated footings have in the plan
#pragma once
#include <vector>

#include "common/geometry/rounding.h"
#include "common/records/members.h"

namespace takeoff {

struct CornerCut {  // legs of a triangle, or sides of a notch
  Mm shorter = 0, longer = 0;
  auto operator<=>(const CornerCut&) const = default;
};
std::vector<CornerCut> CornerCuts(const I32 (&x)[4], const I32 (&y)[4]);  // ascending; one of 0 when there are none

// In metres. a, b: the sides; of a hexagon in turn, of a circle the diameter. Of a trapezoid a is its height, b its bottom and
// c its top side, which begins e beside the bottom.
double SectionArea(ColumnShape shape, double a, double b, double c, const std::vector<CornerCut>& cuts);
double SectionPerimeter(ColumnShape shape, double a, double b, double c, double e, const std::vector<CornerCut>& cuts);

}  // namespace takeoff
