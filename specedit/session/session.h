// What the program holds of the project while it runs. Its dialogs change these images; the main menu has them written.
#pragma once
#include <string>

#include "common/records/key_plan.h"
#include "common/records/spec.h"
#include "common/records/storey_blocks.h"

namespace specedit {

struct Session {
  DriveSettings drive{};
  KeyPlan plan{};
  StoreyBlockLimits limits{};
  ProjectRecord project{};
  EstimationSpec spec{};
  EstimationSpec lastSaved{};  // or read: what differs from it was changed here
  std::string Folder() const { return std::string(drive.projectFolder.view()); }
};

}  // namespace specedit
