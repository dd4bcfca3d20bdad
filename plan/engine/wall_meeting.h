// Where two straight walls meet, one runs through and the other one ends at its face. Which of them follows from their axes and sections,
// so it does not matter in which order they came.
#pragma once
#include "plan/model/plan_state.h"

namespace plan {

constexpr Mm kWallGap = 25;       // by which an end may miss what it meets
constexpr Mm kMostBeside = 1000;  // so far at most a wall or column reaches from its axis

bool IsStraight(const StoreyTables& storey, const Wall& wall);                     // and registered
bool Crosses(const Wall& one, const Wall& other);                                  // or do they run in line?
bool RunsThrough(const StoreyTables& storey, const Wall& one, const Wall& other);  // or does the other one?
bool StopsAt(const StoreyTables& storey, const Wall& wall, const Wall& other);     // nothing goes on behind the other one
Outline WholeOutline(const Wall& wall, Mm past);                                   // so far past its axis, whatever has cut it off

}  // namespace plan
