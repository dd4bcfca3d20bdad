// Writes the tables of a tally into the project folder
#pragma once
#include "companions/tallyrun/project.h"

namespace tally {

bool WithdrawTables(platform::Window owner, Folder folder);     // no report is offered: while they are written, and after an error
std::string StoreTables(Project& project, const Tally& tally);  // answers the file that cannot be written; empty: all are there
bool OfferTables(platform::Window owner, Folder folder, const Tally& tally, bool perStorey);

}  // namespace tally
