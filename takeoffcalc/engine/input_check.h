// What would make the totals of a take-off too low without anybody seeing it
#pragma once
#include "common/files/record_files.h"

namespace engine {

// False: a file is missing or damaged, which was told once. Nothing is written then.
bool CheckSettings(Owner owner, Folder folder);  // key plan and estimation specification; a change of them would hide a lost end
bool CheckInput(Owner owner, Folder folder, const TakeoffOptions& chosen);  // those, and all else that the chosen kinds read

}  // namespace engine
