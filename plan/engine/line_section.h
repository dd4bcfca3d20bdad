#pragma once
#include "plan/model/plan_state.h"

namespace plan {

struct SectionScope {
  int exceptWall = 0;        // number of a wall that does not count
  bool wallsBeyond = false;  // also walls along the line that reach past its ends
  bool slabs = true;         // limit the panels
};
// Fills state.section; its shape is set. False: the line is too short, or no panel is left on it and walls beyond it are not asked for.
bool BuildLineSection(PlanState& state, Segment line, Mm arcLength, SectionScope scope = {});

}  // namespace plan
