// The walls along a line, taken in panel by panel, and set again along another one
#pragma once
#include "plan/engine/cad_sub.h"

namespace plan {

struct TakenWalls {
  bool arc = false;
  std::vector<int> walls;  // numbers, one for each panel; 0: a free one
  bool Any() const {
    return std::ranges::any_of(walls, [](int wall) { return wall != 0; });
  }
};

enum class CopyFault { None, LineTooShort = 1, NoPanel, Target };

CopyFault TakeWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken);        // the way of picking tells arcs
CopyFault CopyWalls(PlanState& state, Cad_Sub& engine, Segment line, const TakenWalls& taken);  // walls that are there are changed

}  // namespace plan
