// The items that take whole storeys: choose, copy, clear, and fit the members to changed sections. Here: what their boxes answer.
#pragma once
#include "planedit/controller/controller.h"

namespace plan {

constexpr int kWholeStorey = 0x20;  // beside the kinds in the answer of the box that clears

struct CopyChoice {  // empty: cancelled
  int kinds = 0;
  std::vector<int> storeys;
  bool slits = false;  // their thickness is worked out again
};

// What stands in the way of a copy or is going to be cleared, and whether to go on; empty: nothing
std::string QuestionBeforeCopy(Project& project, const CopyChoice& choice);
std::string QuestionBeforeClear(const Project& project, int kinds, std::optional<Box> area = {});

enum class Refit { Nothing, ThisStorey, AllStoreys };

void ChooseStorey(Controller& editor, std::optional<int> storey);
void CopyStorey(Controller& editor, CopyChoice choice);
void ChangeSections(Controller& editor, Refit refit, bool slits);

}  // namespace plan
