// The ground that a member covers in the plan, and the member under a point
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

std::vector<Point> AreaOf(const StoreyTables& storey, const Slab& slab);
std::vector<Point> MemberArea(const StoreyTables& storey, MemberKind kind, int slot);  // its corners; arcs in short steps
Box GroundIn(const PlanState& state, int kinds, Box region);  // of the members there, which may reach far beyond it
bool AreaHolds(std::span<const Point> corners, Point point);                           // with its edges
int MemberAtPoint(const PlanState& state, MemberKind kind, Point point);  // at the current level, walls at any; number, 0: none

}  // namespace plan
