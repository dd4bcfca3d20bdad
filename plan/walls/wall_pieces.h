// Walls in line that a column, another wall or a dialog has divided, and what they are together when nothing does any more
#pragma once
#include "plan/walls/wall_fit.h"
#include "plan/walls/wall_meeting.h"

namespace plan {

std::optional<Wall> JoinedWall(const Wall& first, const Wall& second);  // none: they differ
// By a column or a wall that runs through, or as they were set
bool IsDivided(const StoreyTables& storey, const Wall& first, const Wall& second);

// Those on a line: where it ends, and where others meet them, unless an opening lies there
void DivideWalls(StoreyTables& storey, Segment line, WallsBefore& before);
void SetAsOne(StoreyTables& storey, Segment line);  // equal ones on it that touch

template <class Visit>
void ForNeighbours(StoreyTables& storey, const Box& area, Visit visit) {  // two of one section: the second begins where the first ends
  for (Wall& first : storey.walls.Used()) {
    if (!IsStraight(storey, first) || !Touches(area, first)) continue;
    for (Wall& second : storey.walls.Used()) {
      const Segment before = LineOf(first.axis), behind = LineOf(second.axis);
      const Point gap = behind.a - before.b;  // of oblique ones, which are rounded
      if (std::abs(gap.x) <= kRounded && std::abs(gap.y) <= kRounded && LiesOn({before.a, behind.b}, behind.a) &&
          IsStraight(storey, second) && first.section == second.section && !Crosses(first, second))
        visit(first, second);
    }
  }
}

}  // namespace plan
