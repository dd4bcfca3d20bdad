// Walls follow what stands around them, as if they were set again in the order of their table: where they end, where they are divided,
// how high they are. Their axes tell where they were entered: an end that meets something lies on the axis or reference point of that.
//
//    +-----------------+     The wall that has a corner (see plan/meeting/meeting.h) reaches over it to the far face of the other one: it is
//    |_________________|     longer than its clear span by that one's thickness, half at each end of its axis.
//    | |             | |     A column or a wall that runs through divides it. Each opening keeps its place in the plan and belongs to the
//    | |             | |     piece that holds its middle; one that no piece has room for is told by name.
#pragma once
#include <vector>

#include "plan/site/site.h"

namespace plan {

struct WallsBefore {  // a change: what the fit compares with
  struct End {
    Point at;  // just outside
    bool closed;
    bool operator==(const End&) const = default;
  };
  std::vector<End> ends;

  void TakeEnds(const Wall& wall, bool startClosed, bool endClosed);  // as they were taken to be
  void FreeEnds(const Wall& wall);  // it comes from elsewhere: the fit frees and closes them as what stands there tells
  bool HasChanged(const StoreyTables& storey, const Wall& wall, bool atEnd) const;  // does something close it that didn't, or nothing now?
};

void LoosenWalls(Site& site, const Box& changed, WallsBefore& before);
// Equal ones that were set as one become one again when nothing divides them any more, unless they are in parts for a dialog
void FitWalls(Site& site, const Box& changed, const WallsBefore& before, bool inParts);

}  // namespace plan
