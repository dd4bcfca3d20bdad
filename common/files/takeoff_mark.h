// What the last take-off was made of. Who shows its results asks first: no part of a building, and no bars under other diameters,
// may pass for the whole.
#pragma once
#include "common/files/record_files.h"

bool MarkTakeoff(Owner owner, Folder folder);  // begins a take-off, while the results of before are still there. False: told
long long TakeoffMark(Folder folder);          // to compare: with another number it is another take-off

// Why the results can't be shown; empty: they can. `spec`: the diameters matter. Results of an older version say nothing of themselves.
std::string FaultOfResults(Folder folder, const TakeoffOptions& options, const KeyPlan& plan, const EstimationSpec* spec);
inline constexpr int kTallyPending = TakeoffOptions::KindPending + 2;    // beside those of the members; the tally clears it
std::string FaultOfTally(Folder folder, const TakeoffOptions& options);  // why the tally isn't that of these results; empty: it is
bool PlanHasChanged(Folder folder, const KeyPlan& plan);                 // since the take-off

// The list of the build-outs is printed from the lines themselves, its sums are those of the tally: that notes what it has read.
inline constexpr const char* kBuildoutSources = "f-src.dat";
Le<long long> BuildoutSources(Folder folder);     // a number that tells the lines, and which member has which
std::string FaultOfBuildoutLines(Folder folder);  // why they can't be printed; empty: they can
