// What the program holds of the project while it runs. Its dialogs change these images; the main menu alone writes them.
#pragma once
#include <string>

#include "common/records/key_plan.h"
#include "common/records/storey_blocks.h"
#include "platform/view.h"

struct Session {
  DriveSettings drive{};
  UserSettings user{};
  KeyPlan plan{}, saved{};  // `saved`: as it was read, or last written
  StoreyBlockLimits limits{};
  ProjectRecord project{};
  platform::Rect client = platform::Screen();  // of the frame: the dialogs stand in its middle
  std::string Folder() const { return std::string(drive.projectFolder.view()); }
};
