// One row for everything that the controller can wait for: the dialog, box or program that the plan window opens
#pragma once
#include "planedit/window/plan_editor.h"

void OpenAwaited(Cad_1& window, const plan::Effect& effect);
