// A journal that lies in a project folder may have come with it: from another office, or cut by a copy that broke off
#pragma once
#include "common/files/record_files.h"

bool IsBareName(std::string_view name);                               // only such a file lies in the folder itself
void PutAside(Owner owner, Folder folder, std::string_view journal);  // one that no program can finish, and tells its name
