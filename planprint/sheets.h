// The two drawings on paper, each with its title: the framing plan of a storey and the elevation of a line
#pragma once
#include "planprint/order.h"
#include "platform/canvas.h"

namespace planprint {

struct Paper {        // its printable area
  int width, height;  // dots
  int widthInMm;
};

void DrawPlanSheet(const Order& order, Paper paper, platform::Canvas& canvas);
void DrawElevationSheet(const Order& order, Paper paper, platform::Canvas& canvas);

}  // namespace planprint
