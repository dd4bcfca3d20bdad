// Placed members keep the sizes that they were set with, until the plan editor fits them anew. Who changes a size says so, and the
// project keeps a mark of it, which the take-off tells.
#pragma once
#include "common/files/record_files.h"

void TellOfOldSizes(Owner owner, std::string_view what);  // has changed and has stayed; the box adds what to do about it
bool MarkOldSizes(Folder project);                        // before a size is stored. False: no member is placed yet
void EndOldSizes(Folder project);                         // the members of all storeys have been fitted anew
bool AcceptsOldSizes(Owner owner, Folder project);        // before a take-off: there are none, or the estimator goes on with them
