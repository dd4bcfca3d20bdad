// The files of a new project, with which all programs start without an error
#pragma once
#include <string>
#include <string_view>

#include "common/files/record_files.h"

struct NewProject {
  std::string folder, libraryFolder, buildingName;  // folders without a final backslash, made when missing
  int basements = 0, aboveGround = 1, penthouses = 0, foundationLayers = 1;
};
std::string DefaultStoreyName(int storey, int basements);    // 0: "基礎階"
bool CreateProject(Owner owner, const NewProject& project);  // false: told in a box; never overwrites a project
bool OpenProject(Owner owner, std::string_view folder, std::string_view libraryFolder, platform::Window launcher);  // writes drv.dat
