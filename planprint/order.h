// What the plan editor wants printed, with all that the sheets show
#pragma once
#include <memory>

#include "plan/model/plan_state.h"
#include "plan/model/print_choice.h"
#include "planprint/formulas.h"

namespace planprint {

struct Order {
  plan::PlanState state;  // the storey as the plan window shows it; for an elevation also the storey below
  plan::PrintChoice choice;
  int planWidth = 0, planHeight = 0;                // of that window, in pixels
  double elevationScaleX = 1, elevationScaleY = 1;  // by which it enlarges its figures
  bool hasElevation = false;                        // the line is long enough and has room for a wall
  UserSettings user{};
  ProjectRecord project{};
  FormulaStore formulas;
};

std::unique_ptr<Order> ReadOrder(Owner owner, Folder folder);  // none: told. No file stays open.

}  // namespace planprint
