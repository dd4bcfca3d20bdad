// The item that prints the plan. Here: what its box answers.
#pragma once
#include "planedit/controller/controller.h"

namespace plan {

bool AwaitPrint(Controller& editor, bool wanted);  // true: the storey is saved and its files are closed, the printer may start

}  // namespace plan
