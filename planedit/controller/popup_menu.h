// The popup menu of the member set: it switches the input modes, and offers the commands that belong to them
#pragma once
#include "planedit/controller/controller.h"

namespace plan {

struct PopupLine {
  std::string text;
  bool enabled, ticked;
};

std::vector<PopupLine> PopupLines(const PlanState& state);
void ChoosePopupLine(Controller& editor, int line);  // -1: none
const char* NameOf(InputMode mode);

}  // namespace plan
