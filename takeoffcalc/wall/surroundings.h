// What stands around the walls of a storey
#pragma once
#include "common/members/nearby_members.h"
#include "takeoffcalc/wall/wall.h"

namespace walls {

struct Surroundings {
  StoreyMembers storey, below, above;
  NearbyMembers nearby, nearbyBelow;  // of the first two
  Mm height = 0;                      // of the storey: the one below lies so much lower
  bool onFoundation = false;
};

struct Junction {  // another wall that ends at a side of this one
  const PlacedWall* wall;
  bool left;                                     // of this one, seen from its end with the smaller x, then the smaller y
  Mm height, width;                              // of the face that it covers
  Point at;                                      // on the axis
  enum { Alone, First, Elsewhere } tee = Alone;  // where two walls in line meet there, the thicker one has the bars
};
std::vector<Junction> JunctionsOf(const PlacedWall& wall, const Surroundings& around);
Situation SituationOf(const PlacedWall& wall, const std::vector<Junction>& junctions, const Surroundings& around);

// Formwork, concrete and bars that belong to the members which meet the wall
void DeductContacts(TakeoffEngineState& e, const Wall& wall, const PlacedWall& placed, const std::vector<Junction>& junctions,
                    const Surroundings& around);

inline Band LevelsOf(const PlacedWall& wall) { return {wall.top, wall.top - wall.height}; }
inline Band Lowered(Band band, Mm by) { return {band.top - by, band.bottom - by}; }
bool RunAlong(const Outline& one, const Outline& other);  // the axis of either from end to end of the other

}  // namespace walls
