// Placed members keep the sizes that they were set with, until the plan editor fits them anew. Who changes a size says so.
#pragma once
#include "common/files/record_files.h"

void TellOfOldSizes(Owner owner, std::string_view what);  // has changed and has stayed; the box adds what to do about it
