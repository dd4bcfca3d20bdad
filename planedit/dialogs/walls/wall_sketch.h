// What is drawn behind the controls of the wall dialog, below its elevation
#pragma once
#include "plan/model/wall_edit.h"
#include "platform/canvas.h"

namespace wall_dialog {

void DrawFormGround(platform::Canvas& canvas);
void DrawSketch(platform::Canvas& canvas, const plan::WallEditRecord& wall);  // where its bars are anchored, which faces have formwork

}  // namespace wall_dialog
