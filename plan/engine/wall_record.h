// A stored wall in the words in which it is edited
#pragma once
#include "plan/model/sections.h"
#include "plan/model/wall_edit.h"

namespace plan {

bool LoadWallEdit(const StoreyTables& storey, int wall, WallEditRecord& record);  // false: its section is not registered
void ClearWallEdit(WallEditRecord& record);                                       // but for the choices that the next wall takes over

}  // namespace plan
