// A wall as its quantities see it: placed on a plan, or entered as a single item
#pragma once
#include <optional>

#include "common/members/members.h"
#include "common/records/single_items.h"
#include "common/records/wall_words.h"
#include "takeoffcalc/engine/quantities.h"

namespace walls {

using namespace engine;

struct Junctions {  // with walls that end at a side of this one
  struct Count {
    int single = 0, doubled = 0;  // by the layers of bars in the other wall
  };
  std::array<Count, 3> count;   // corners, tees, crosses
  std::array<bool, 2> atEnd{};  // some of them at its start, its end
  int All() const;
};

struct Situation {  // what only a wall on a plan has
  const WallPlacementRecord* record = nullptr;
  Junctions junctions;
  std::array<Mm, 2> crossing{};                  // the thinnest wall that crosses its start, its end
  std::array<bool, 2> meets{};                   // a wall or a column there
  struct ShownEnd {  // where it runs through a corner, or goes on as a thinner wall
    WallFace face;   // of the building: the end belongs to it
    Mm width;
  };
  std::array<std::optional<ShownEnd>, 2> shown;
  bool onFoundation = false;                     // the storey directly above it
  Mm foundation = 0;                             // depth of what carries it there
  Mm beamAbove = 0;                              // depth
  int splices = 1;                               // of the upright bars of a bearing wall, as those above and below differ
};

struct Wall {
  Wall(const PlacedWall& wall, const Situation& place);
  Wall(const SingleWallRecord& wall, const WallSectionRecord& section);

  bool IsBlock() const { return IsBlockWall(section); }
  bool IsDouble() const { return section.typeCode.Layers() >= kDoubleLayer; }
  bool IsThick() const { return section.typeCode.Layers() == kThickWall; }
  int Splices() const { return lapOption == kWithoutLap ? 0 : place->splices; }  // of the upright bars of a bearing wall
  bool SharesFaces(const EstimationSpec& spec) const { return bearing || spec.wallToWallJoint != 0; }  // with what meets it
  void TakeShownEnds();                                                                                // then these are formed, too
  Mm ClearLength() const { return bearing ? length - place->crossing[0] - place->crossing[1] : length; }

  const WallSectionRecord& section;
  const Situation* place = nullptr;  // nullptr: a single item
  int places = 1;                    // equal walls
  Mm length, height, thickness;
  WallFormwork formwork;
  std::array<Mm, 2> endWidth{thickness, thickness};  // that has formwork
  WallEdges edges;
  bool bearing = false;  // of a building without frames
  bool shearRules;       // their anchorages and laps
  int lapOption;         // UprightLap
  // BarCounts
  std::array<int, 2> endBars;
  int levelEndBars, throughBars, levelThroughBars;
};
bool IsBearing(const WallSectionRecord& section);

void AddConcrete(TakeoffEngineState& e, const Wall& wall);
void AddFormwork(TakeoffEngineState& e, const Wall& wall);
void AddBars(TakeoffEngineState& e, const Wall& wall);
void AddThroughBars(TakeoffEngineState& e, const Wall& wall);  // below all other rows

}  // namespace walls
