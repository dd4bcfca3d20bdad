// What the program holds of the project while it is open
#pragma once
#include <string>

#include "common/records/key_plan.h"
#include "common/records/spec.h"

struct TakeoffSession {
  DriveSettings drive{};
  KeyPlan plan{};
  ProjectRecord project{};
  EstimationSpec spec{};
  TakeoffOptions options{};
  std::string Folder() const { return std::string(drive.projectFolder.view()); }
};
