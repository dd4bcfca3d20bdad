// DUMMYLIST.TXT in the project folder: the cut list of the beam that was picked last, a line for each row
#pragma once
#include "common/files/record_files.h"
#include "planedit/cutlist/cut_list.h"

namespace plan {

std::string TextOf(const CutList& list, const EstimationSpec& spec);

bool WriteCutList(Owner owner, Folder folder, std::string_view text);  // false: told, the list of before is still there
std::string ReadCutList(Owner owner, Folder folder);                   // empty after a fault, which is told

}  // namespace plan
