// The openings of a stored wall: nine values each, in the 16-bit halves of its words
#pragma once
#include "plan/model/members.h"

namespace plan {

enum OpeningValue { kFitting, kWidth, kHeight, kOffsetX, kOffsetY, kVerticalBars, kHorizontalBars, kDiagonalBars, kOpeningValues };
constexpr int kArcPlace = 9;  // of an arc wall this opening holds its centre, angles, radius and rise, in plan units

int GetOpening(const WallPlacementRecord& wall, int value, int opening);
void SetOpening(WallPlacementRecord& wall, int value, int opening, int to);
inline int OpeningsOf(const WallPlacementRecord& wall) { return wall.shapeAndDummy / 256 == kArc ? kArcPlace : 10; }

}  // namespace plan
