#include "takeoffcalc/wall/wall.h"

namespace walls {

int Junctions::All() const {
  int all = 0;
  for (const Count& of : count) all += of.single + of.doubled;
  return all;
}

bool IsBearing(const WallSectionRecord& section) {
  constexpr int kThickWall = 4;
  return section.wallTypeStructure != 0 && section.typeCode != kThickWall;
}

constexpr int kMostPlaces = 100'000;

Wall::Wall(const PlacedWall& wall, const Situation& at)
    : section(*wall.section),
      place(&at),
      length(std::max(wall.length, 0)),
      height(std::max(wall.height, 0)),
      thickness(std::max(wall.thickness, 0)),
      formwork(WallFormwork::Of(wall.record->formwork)),
      edges(WallEdges::Of(wall.record->edgeJointsAndForm)),
      bearing(IsBearing(section)),
      shearRules(IsShearWall(section) || section.typeCode == 4),
      lapOption(wall.record->verticalLapOption),
      endBars{wall.record->endVerticalBars[0], wall.record->endVerticalBars[1]},
      levelEndBars(wall.record->endHorizontalBars),
      throughBars(wall.record->throughVerticalBars.value),
      levelThroughBars(wall.record->throughHorizontalBars) {}

Wall::Wall(const SingleWallRecord& wall, const WallSectionRecord& sectionOf)
    : section(sectionOf),
      places(std::min<int>(wall.places, kMostPlaces)),
      length(ToMm(wall.length)),
      height(ToMm(wall.height)),
      thickness(std::max(WithinReach(section.thickness), 0)),
      formwork(WallFormwork::Of(wall.formwork)),
      edges(WallEdges::Of(wall.edgeJointsAndForm)),
      shearRules(IsShearWall(section)),
      lapOption(wall.lapOption),
      endBars{wall.endVerticalBars},
      levelEndBars(wall.endHorizontalBars),
      throughBars(wall.extraVerticalBars),
      levelThroughBars(wall.extraHorizontalBars) {}

}  // namespace walls
