// With the change of sections, members follow their sections, doors, windows and the estimation specification, but for what was typed.
// That is what these have never proposed since the members of all storeys last followed: a file of its own tells what they have.
#pragma once
#include "common/files/record_files.h"
#include "plan/walls/proposals.h"

namespace plan {

inline constexpr const char* kProposalsFile = "proposed.dat";
bool NoteProposals(Owner owner, const PlanState& state);   // members that are stored now may have them; false: told
bool RenewProposals(Owner owner, const PlanState& state);  // all members have followed them
std::vector<ProposalsRecord> NotedProposals(const PlanState& state);

}  // namespace plan
