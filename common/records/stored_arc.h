// How beams, slabs and walls keep an arc, whose chord is their axis
#pragma once

struct StoredArc {  // lengths in units of 5 mm, angles in degrees
  int centreX = 0, centreY = 0, startAngle = 0, endAngle = 0, radius = 0, rise = 0;
};
