// Walls of older projects, in which they began and ended at the faces of what they met, or overlapped there. A fit puts them right.
#pragma once
#include "plan/walls/wall_meeting.h"

namespace plan {

void MoveEndsOntoAxes(StoreyTables& storey, Wall& wall);                           // of the walls that it meets
bool HasFormworkWithin(const StoreyTables& storey, const Wall& wall, bool atEnd);  // where something has closed an end later

}  // namespace plan
