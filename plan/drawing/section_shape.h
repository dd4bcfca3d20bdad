// The outline of a column or isolated footing, turned as it was placed
#pragma once
#include <vector>

#include "plan/model/sections.h"
#include "plan/model/units.h"

namespace plan {

std::vector<Point> ShapeOutline(const ColumnSectionRecord& section, Box placed, int quarterTurns);  // empty: an ellipse in the box
std::vector<Point> ShapeOutline(const IsolatedFootingSectionRecord& section, Box placed, int quarterTurns);

}  // namespace plan
