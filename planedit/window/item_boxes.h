// What the items that take whole storeys ask, and the options of display and print: each box is filled, and its choice told to the controller
#pragma once
#include "planedit/window/plan_editor.h"

void OpenStoreyList(Cad_1& window, const plan::Effect&);
void OpenCopyBox(Cad_1& window, const plan::Effect&);
void OpenClearBox(Cad_1& window, const plan::Effect&);
void OpenSectionBox(Cad_1& window, const plan::Effect&);
void OpenDisplayBox(Cad_1& window, const plan::Effect&);
void OpenPrintBox(Cad_1& window, const plan::Effect&);
