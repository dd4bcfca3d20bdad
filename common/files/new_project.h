// The files of a new project, with which all programs start without an error
#pragma once
#include <string>
#include <string_view>

#include "common/files/record_files.h"

struct NewProject {
  std::string folder, libraryFolder, buildingName;  // folders without a final backslash, made when missing
  int basements = 0, aboveGround = 1, penthouses = 0, foundationLayers = 1;
};
std::string DefaultStoreyName(int storey, int basements);  // 0: "基礎階"
// koj.dat has this name until all other files are there: a project that was not finished may be created again
inline constexpr const char* kUnfinished = "koj.new";
bool HoldsProject(std::string_view folder);                          // also one that has lost files: they can be restored from a copy
bool CreateProject(Owner owner, const NewProject& project);          // false: told in a box; never overwrites a project
bool PrepareWorkplace(Owner owner, std::string_view libraryFolder);  // what all projects share, where it is missing or damaged
bool OpenProject(Owner owner, std::string_view folder, std::string_view libraryFolder, platform::Window launcher);  // writes drv.dat
