#pragma once
#include "plan/model/sections.h"

namespace plan {

void SortBeams(StoreyTables& storey);  // closes the gaps of deleted members, as the next one
void SortContinuousFootings(StoreyTables& storey);
void SortForStoring(StoreyTables& storey);  // both, and no gaps in any kind: in a file they are taken for lost members

}  // namespace plan
