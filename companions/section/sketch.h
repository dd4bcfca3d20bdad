// A section as a figure in millimetres, y downwards
#pragma once
#include <vector>

#include "platform/canvas.h"

struct Sketch {
  struct Bar {  // seen from its end
    platform::Point at;
    int diameter;
  };
  struct Measure {  // below the figure, or upright to its left, `far`: to its right
    int from, to;
    bool upright = false, far = false;
    int lane = 0;  // away from the figure
  };
  std::vector<platform::Outline> concrete;
  std::vector<platform::Outline> rods;  // bars seen from the side, hoops
  std::vector<Bar> bars;
  std::vector<Measure> measures;

  void AddBox(int left, int top, int right, int bottom);
  void AddHoop(int left, int top, int right, int bottom);
  void AddRow(int count, int diameter, int left, int right, int y);  // bars side by side
};
void Draw(platform::Canvas& canvas, const Sketch& sketch, platform::Rect place);
