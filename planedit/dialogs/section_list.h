// The registered sections that a storey offers for the current kind of member, numbered through: a list of beams holds one
// family after the other
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

struct ListedSection {
  int family = 0;   // of beams and continuous footings
  int section = 0;  // its number there; 0: not in the list
  bool operator==(const ListedSection&) const = default;
};

ListedSection SectionAt(const PlanState& state, int number);
int NumberOf(const PlanState& state, ListedSection section);    // 0: not in the list
std::vector<std::string> SectionLines(const PlanState& state);  // "  1: C1"
bool IsUsable(const PlanState& state, ListedSection section);   // it has sizes

}  // namespace plan
