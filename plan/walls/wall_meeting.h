// How straight walls meet each other and the columns at their ends
#pragma once
#include "plan/meeting/meeting.h"
#include "plan/model/sections.h"

namespace plan {

constexpr Mm kMostBeside = 1000;  // so far at most a wall or column reaches from its axis

bool Touches(const Box& area, const Wall& wall);
bool IsStraight(const StoreyTables& storey, const Wall& wall);                     // and registered
bool IsLow(const Wall& wall);                                                      // or as high as the storey
bool Crosses(const Wall& one, const Wall& other);                                  // or do they run in line?
bool RunsThrough(const StoreyTables& storey, const Wall& one, const Wall& other);  // or does the other one?
bool StopsAt(const StoreyTables& storey, const Wall& wall, const Wall& other);     // nothing goes on behind the other one
Outline WholeOutline(const Wall& wall, Mm past);                                   // so far past its axis, whatever has cut it off

inline Point EndOf(const Wall& wall, bool atEnd) { return atEnd ? LineOf(wall.axis).b : LineOf(wall.axis).a; }
Point Beyond(const Wall& wall, bool atEnd);  // just outside that end
bool ColumnAt(const StoreyTables& storey, Point point);
// Does the other one stand at the end of this one, just outside of which the point lies? It may end at the face of this one.
bool StandsAt(const StoreyTables& storey, const Wall& other, const Wall& wall, Point beyond);
bool IsClosed(const StoreyTables& storey, const Wall& wall, bool atEnd);  // by a column, or a wall that is no lower

template <class Such>
bool IsCrossed(const StoreyTables& storey, const Wall& first, Such such) {  // at its end, by such a wall
  const Point beyond = Beyond(first, true);
  return std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
    return StandsAt(storey, other, first, beyond) && Crosses(other, first) && such(other);
  });
}

}  // namespace plan
