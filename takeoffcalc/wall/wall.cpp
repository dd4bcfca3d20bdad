#include "takeoffcalc/wall/wall.h"

#include "common/records/proposals.h"

namespace walls {

int Junctions::All() const {
  int all = 0;
  for (const Count& of : count) all += of.single + of.doubled;
  return all;
}

bool IsOrdinaryThick(const WallSectionRecord& section) {
  return section.typeCode.Kind() == kOrdinaryWall && section.typeCode.Layers() == kThickWall;
}

bool IsBearing(const WallSectionRecord& section) { return IsFrameless(section); }

constexpr int kMostPlaces = 100'000;

Wall::Wall(const PlacedWall& wall, const Situation& at)
    : section(*wall.section),
      place(&at),
      length(std::max(wall.length, 0)),
      height(std::max(wall.height, 0)),
      thickness(std::max(wall.thickness, 0)),
      formwork(FormworkOf(*wall.record, section)),
      edges(WallEdges::Of(wall.record->edgeJointsAndForm)),
      bearing(IsBearing(section)),
      shearRules(IsShearWall(section) || IsOrdinaryThick(section)),
      lapOption(wall.record->verticalLapOption),
      endBars{wall.record->endVerticalBars[0], wall.record->endVerticalBars[1]},
      levelEndBars(wall.record->endHorizontalBars),
      throughBars(wall.record->throughVerticalBars.value),
      levelThroughBars(wall.record->throughHorizontalBars) {}

void Wall::TakeShownEnds() {
  for (const std::size_t end : {0u, 1u}) {
    int& kind = formwork[end == 0 ? WallFace::Start : WallFace::End];
    if (kind != 0 || !place->shown[end]) continue;
    kind = formwork[place->shown[end]->face];
    endWidth[end] = place->shown[end]->width;
  }
}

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
