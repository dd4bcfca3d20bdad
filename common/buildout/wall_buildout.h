// The lines of a wall's build-out, as the take-off writes them and the editor shows them
#pragma once
#include <string>

#include "common/buildout/buildout_sheet.h"
#include "common/members/members.h"
#include "common/members/wall_openings.h"

namespace takeoff {

struct WallPlace {  // what the building says about a wall
  int concreteKind, strength;
};

struct WallBuildout {
  struct Side {
    Mm thickness = 0;
    Mm length = 0, height = 0;  // of the part that is built out; 0: the whole wall
    int formwork = 0;           // of the wall's face, for the edges of such a part
    bool IsWhole() const { return thickness != 0 && length == 0; }
    bool HasBars() const { return thickness >= 50; }
  };
  std::array<Side, 2> side;  // left and right; of a wall along x above and below
  Mm length = 0, height = 0;
  int startFormwork = 0, endFormwork = 0, bottomFormwork = 0, revealFormwork = 0;
  int concreteKind = 0, strength = 0;
  bool bars = true;
  int uprightBar = 0, levelBar = 0;  // diameters
  Mm levelPitch = 0;
  int uprightCount = 0, levelCount = 0;                          // where the section has them in place of a pitch
  bool top = false, bottom = false, start = false, end = false;  // the bars are anchored there
  struct Gap {
    std::string name;  // of the fitting
    Opening opening;
    OpeningParts parts;
    Mm reveal = 0;
  };
  std::vector<Gap> openings;
};
WallBuildout BuildoutOf(const PlacedWall& wall, const WallPlace& place, const FittingTable& fittings, int registeredFittings);
void TakeSides(const WallPlacementRecord& wall, WallBuildout& buildout);  // thickness and part

struct WallBarLengths {
  Mm anchorage, lap;
  Mm LapsOf(Mm bar) const { return bar / 6000 * lap; }  // no bar is longer
};
WallBarLengths BarLengthsOf(const WallBuildout& wall, const EstimationSpec& spec);
BuildoutBar WallBarsOf(const WallBuildout& wall, const WallBuildout::Side& side, Way way, const EstimationSpec& spec);

void BuildWallLines(const WallBuildout& wall, const EstimationSpec& spec, BuildoutSheet& sheet);

}  // namespace takeoff
