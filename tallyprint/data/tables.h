// The tables of the tally, read whole. None: the file is missing or cannot be read, which was told; then there is no report.
#pragma once
#include <memory>
#include <span>

#include "common/records/tally.h"
#include "tallyprint/data/session.h"

enum class TallyBy { Member = 1, Storey = 2 };

std::unique_ptr<IntermediateTallyTable> LoadIntermediateIndex(Owner owner, Folder folder, TallyBy by, int group);  // group 0 to 4
std::unique_ptr<GroupGrandTallyTable> LoadGroupGrandTally(Owner owner, Folder folder, TallyBy by, int group);
std::unique_ptr<GrandTallyTable> LoadGrandTally(Owner owner, Folder folder, TallyBy by);

std::unique_ptr<IntermediateTallyTable> LoadBuildoutIntermediateIndex(Owner owner, Folder folder, TallyBy by);
std::unique_ptr<GroupGrandTallyTable> LoadBuildoutGroupGrandTally(Owner owner, Folder folder, TallyBy by);
std::unique_ptr<BuildoutGrandTallyTable> LoadBuildoutGrandTally(Owner owner, Folder folder, TallyBy by);

// The grand tally by storey of some rebar groups (0 to 4), for the list of all groups and for couplers and anchor plates:
// that of all groups when the tally keeps the bars apart, else merged from the tables of these groups.
std::unique_ptr<GrandTallyTable> LoadStoreyBars(Owner owner, const Session& session, std::span<const int> groups);
