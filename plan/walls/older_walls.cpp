#include "plan/walls/older_walls.h"

#include "common/records/wall_words.h"
#include "plan/bodies/bodies.h"

namespace plan {

using namespace takeoff;

void MoveEndsOntoAxes(StoreyTables& storey, Wall& wall) {
  for (const bool atEnd : {false, true}) {
    const Point beyond = Beyond(wall, atEnd), end = EndOf(wall, atEnd);
    for (const Wall& other : storey.walls.Used()) {
      if (!StandsAt(storey, other, wall, beyond) || ColumnAt(storey, end)) continue;
      Point at = EndOf(other, !atEnd);  // of one in line: once both could overlap by their thickness
      const bool found = Crosses(other, wall) ? LineIntersection(LineOf(wall.axis), LineOf(other.axis), at)
                                              : &other < &wall && SegmentLength({at, end}) <= OutlineOf(wall).body.Depth();
      if (!found) continue;
      wall.axis[atEnd ? 2 : 0] = ToUnits(at.x);
      wall.axis[atEnd ? 3 : 1] = ToUnits(at.y);
      break;
    }
  }
}

bool HasFormworkWithin(const StoreyTables& storey, const Wall& wall, bool atEnd) {
  const WallSlits slits = WallSlits::Of(wall.slit);
  const int formwork = WallFormwork::Of(wall.formwork)[atEnd ? WallFace::End : WallFace::Start];
  if (formwork != kPlainFormwork || (atEnd ? slits.end : slits.start)) return false;
  const Point beyond = Beyond(wall, atEnd);
  return ColumnAt(storey, EndOf(wall, atEnd)) || std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
           const bool low = WallEdges::Of(other.edgeJointsAndForm).IsPartHigh() || WallFixed::Of(other.fixedFlags).height;
           return !low && StandsAt(storey, other, wall, beyond);
         });
}

}  // namespace plan
