// The pictures beside the table: the five shapes to choose from, and the one measure that is being entered
#pragma once
#include "fitsect/moves.h"
#include "platform/canvas.h"

namespace fitsect {

inline constexpr platform::Colour kLightYellow = {255, 255, 223};

void DrawIcon(platform::Canvas& canvas, Shape shape, platform::Point corner);  // 16 x 16 pixels
void DrawTypeChoice(platform::Canvas& canvas);
void DrawSketch(platform::Canvas& canvas, Shape shape, int part, Column measure);  // part 0: the fitting's first row

}  // namespace fitsect
