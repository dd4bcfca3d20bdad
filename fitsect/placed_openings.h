// The openings of placed walls refer to a fitting by its row, and keep the sizes that it had when they were set
#pragma once
#include "common/files/record_files.h"

namespace fitsect {

struct LeftBehind {
  bool oldSizes = false, noFitting = false;  // noFitting: it was deleted, or another one stands in its row now
};
LeftBehind OpeningsLeftBehind(Folder folder, const FittingTable& before, const FittingTable& now);

}  // namespace fitsect
