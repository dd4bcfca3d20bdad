// What a wall takes over from its section, its doors and windows and the estimation specification: when it is set, and again when these
// have changed, but for what was typed there.
#pragma once
#include "common/records/proposals.h"
#include "plan/walls/wall_record.h"

namespace plan {

ProposalsRecord ProposalsOf(const PlanState& state);  // as they are now

constexpr Mm kHighestOpening = 32767;  // stored in 16 bits, with a sign
void KeepInside(const WallEditRecord& wall, WallOpening& opening);
bool ReachesAcross(const WallEditRecord& wall, const WallOpening& opening);  // at its top or its bottom: no bars lie around it
void SetOpeningBars(const WallSectionProposals& section, const WallEditRecord& wall, WallOpening& opening);
Mm AddedToUprightBars(const WallSectionProposals& section, const LineSection::Panel& panel);

void AnchorWithoutFrame(const BuildingHeight& building, int storey, WallEdges& edges);  // the bars run from storey to storey
void AnchorInStorey(const PlanState& state, int from, Wall& wall);  // one that comes from another storey, as those that are set in this one
void PartAtSlits(WallEditRecord& wall);

// While the state tells what was proposed: then the wall on the line of its section takes what is proposed now.
void Follow(const PlanState& state, WallEditRecord before, WallEditRecord& wall);
void FollowFrames(PlanState& state);  // walls that have got one end below the slabs again, which they have divided

}  // namespace plan
