// The result files of a run before its first step
#pragma once
#include "common/files/record_files.h"

namespace engine {

// Empties the results of the run before, and begins conc_a.csv when the concrete is taken off.
// false: a file cannot be made, which was told.
bool ClearResults(Owner owner, Folder folder, bool concrete);

}  // namespace engine
