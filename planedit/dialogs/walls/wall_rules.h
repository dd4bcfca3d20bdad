// What follows from an entry for the rest of the wall that is being entered
#pragma once
#include "plan/walls/proposals.h"

namespace plan {

constexpr int kWeldedMesh = 99;

void BeginNewWall(const PlanState& state, WallEditRecord& wall);  // as the engine has prepared it for a free division
void ChangeSection(const PlanState& state, const LineSection::Panel& division, WallEditRecord& wall, int number);
void RunFromFloorToFloor(const LineSection& line, WallEditRecord& wall);  // as those of a structure without a frame do
void SetLevel(const PlanState& state, const LineSection::Panel& division, WallEditRecord& wall, Mm topLevel);
void SetHeight(const PlanState& state, const LineSection::Panel& division, WallEditRecord& wall, Mm height);

// A slit parts the wall from its neighbour: no bar is anchored there
enum class SlitSide { Start, End, Bottom };
void SetSlit(const PlanState& state, const LineSection::Panel& division, WallEditRecord& wall, SlitSide side, bool on);

bool IsUsableFitting(const PlanState& state, int number);
bool IsComposite(const PlanState& state, int fitting);  // of several parts, so that it can be mirrored
WallOpening OpeningFor(const PlanState& state, int fitting);
void CloseOpeningGaps(WallEditRecord& wall);
void KeepOpeningsIn(WallEditRecord& wall, const Box& part);  // of its elevation, from which they are measured then

// Bars without a diameter, openings without a size, sealing without a slit
void DropUnfinishedEntries(WallEditRecord& wall);

}  // namespace plan
