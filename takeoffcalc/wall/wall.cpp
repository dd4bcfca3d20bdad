#include "takeoffcalc/wall/wall.h"

namespace walls {

FormworkKinds::FormworkKinds(int word)
    : right(word >> 16), left(word >> 12 & 15), start(word >> 8 & 15), end(word >> 4 & 15), bottom(word & 15) {}

Edges::Edges(int word)
    : bottom((word >> 9 & 7) != 0), top(word >> 12 != 0), start((word >> 6 & 7) != 0), end((word >> 3 & 7) != 0), form(word & 7) {}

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

static bool IsShear(const WallSectionRecord& section) { return section.typeCode / 10 == 2; }

Wall::Wall(const PlacedWall& wall, const Situation& at)
    : section(*wall.section),
      place(&at),
      length(std::max(wall.length, 0)),
      height(std::max(wall.height, 0)),
      thickness(std::max(wall.thickness, 0)),
      formwork(wall.record->formwork),
      edges(wall.record->edgeJointsAndForm),
      bearing(IsBearing(section)),
      shearRules(IsShear(section) || section.typeCode == 4),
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
      formwork(wall.formwork),
      edges(wall.edgeJointsAndForm),
      shearRules(IsShear(section)),
      lapOption(wall.lapOption),
      endBars{wall.endVerticalBars},
      levelEndBars(wall.endHorizontalBars),
      throughBars(wall.extraVerticalBars),
      levelThroughBars(wall.extraHorizontalBars) {}

}  // namespace walls
