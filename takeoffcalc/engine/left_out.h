// What a take-off cannot count of the chosen kinds and storeys, told in lines. Empty: nothing
#pragma once
#include <string>

#include "takeoffcalc/engine/project_snapshot.h"

namespace engine {

std::string MembersWithoutSection(const ProjectSnapshot& project, const TakeoffOptions& chosen);  // one kind a line: "柱 : 1F 2F"
std::string UnknownBars(const ProjectSnapshot& project, const TakeoffOptions& chosen);            // to the estimation specification

}  // namespace engine
