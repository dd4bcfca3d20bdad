#pragma once
#include "plan/model/plan_state.h"

namespace plan {

constexpr Mm kMostStep = 250;  // above or below one wall

struct SectionScope {
  int fitted = 0;          // number of a wall that is set again: those behind it came later, and low ones stand under high ones
  bool mayBeFull = false;  // without a panel
  bool slabs = true;       // limit the panels
  bool stepsAbove = false, stepsBelow = false;  // divide them where what lies there ends or changes its height
};
// Fills state.section; its shape is set. False: the line is too short, or no panel is left on it.
bool BuildLineSection(PlanState& state, Segment line, Mm arcLength, SectionScope scope = {});

}  // namespace plan
