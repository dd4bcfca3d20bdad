#pragma once
#include "plan/model/sections.h"

namespace plan {

void SortBeams(StoreyTables& storey);  // closes the gaps of deleted members, as the next one
void SortContinuousFootings(StoreyTables& storey);

}  // namespace plan
