// What would make the totals of a take-off too low without anybody seeing it
#pragma once
#include <string>

#include "common/files/record_files.h"

namespace engine {

// False: a file is missing or damaged, which was told once. Nothing is written then.
bool CheckSettings(Owner owner, Folder folder);  // key plan and estimation specification; a change of them would hide a lost end
bool CheckInput(Owner owner, Folder folder, const TakeoffOptions& chosen);  // those, and all else that the chosen kinds read

// The chosen kinds and storeys with placed members that are left out, one kind a line: "柱 : 1F 2F". Empty: none.
std::string MembersWithoutSection(Owner owner, Folder folder, const TakeoffOptions& chosen);

}  // namespace engine
