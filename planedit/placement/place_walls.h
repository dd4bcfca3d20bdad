// Walls that are set without their dialog: copies of a range, and a line full of walls like the last one
#pragma once
#include "planedit/placement/project.h"

namespace plan {

bool TakeWallsOfRange(Project& project);      // with their build-out as it is now; false: told
bool PasteWalls(Project& project, Point at);  // the first flag of that range comes to lie there; false: no room, nothing has changed
Placed SetWallRun(Project& project);          // on the picked line, in place of the walls that stand there

}  // namespace plan
