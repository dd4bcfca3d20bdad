// The popup menu of the member set: it switches the input modes, and offers the commands that belong to them
#pragma once
#include "planedit/controller/controller.h"
#include "platform/view.h"

namespace plan {

std::vector<platform::MenuLine> PopupLines(const PlanState& state);
void ChoosePopupLine(Controller& editor, int line);  // -1: none
const char* NameOf(InputMode mode);

}  // namespace plan
