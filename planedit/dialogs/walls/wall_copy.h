// The walls along a line, taken in panel by panel, and set again along another one
#pragma once
#include "plan/engine/cad_sub.h"
#include "plan/walls/trim_openings.h"

namespace plan {

struct TakenWalls {
  struct Panel {
    int wall = 0;           // its number; 0: a free one
    Mm start = 0, end = 0;  // along the line
  };
  bool arc = false;
  Mm length = 0;  // of the line
  std::vector<Panel> panels;
  bool Any() const {
    return std::ranges::any_of(panels, [](const Panel& panel) { return panel.wall != 0; });
  }
};

enum class CopyFault { None, LineTooShort = 1, NoPanel, Target };

CopyFault TakeWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken);  // the way of picking tells arcs
// Walls that are there are changed. On a line as long as the old one each wall comes to lie where it was, else division by division.
CopyFault CopyWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken, LostOpenings& lost);

}  // namespace plan
