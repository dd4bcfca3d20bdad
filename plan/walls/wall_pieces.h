// Walls in line that a column or another wall has divided, and what they are together when nothing does any more
#pragma once
#include "plan/walls/wall_meeting.h"

namespace plan {

std::optional<Wall> JoinedWall(const Wall& first, const Wall& second);                      // none: they differ
bool IsDivided(const StoreyTables& storey, const Wall& first, const Wall& second);  // by a column, or a wall that runs through

template <class Visit>
void ForNeighbours(StoreyTables& storey, const Box& area, Visit visit) {  // two of one section: the second begins where the first ends
  for (Wall& first : storey.walls.Used()) {
    if (!IsStraight(storey, first) || !Touches(area, first)) continue;
    for (Wall& second : storey.walls.Used()) {
      if (LineOf(first.axis).b == LineOf(second.axis).a && IsStraight(storey, second) && first.section == second.section &&
          !Crosses(first, second) && SideOfLine({LineOf(first.axis).a, LineOf(second.axis).b}, LineOf(first.axis).b) == 0)
        visit(first, second);
    }
  }
}

}  // namespace plan
