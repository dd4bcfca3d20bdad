#include "planedit/dialogs/walls/wall_copy.h"

#include "plan/engine/bodies.h"
#include "plan/engine/wall_record.h"
#include "planedit/dialogs/walls/wall_line.h"
#include "planedit/dialogs/walls/wall_rules.h"

namespace plan {
namespace {

constexpr Mm kShortestLine = 10;

using Record = WallEditRecord;

CopyFault Build(const PlanState& state, Cad_Sub& engine, Segment line, Mm arcLength) {
  if (SegmentLength(line) < kShortestLine) return CopyFault::LineTooShort;
  return engine.BuildLineSection(WithWholeWalls(state, line), 1, arcLength) ? CopyFault::None : CopyFault::NoPanel;
}

// All that a wall is but for its place, its concrete and the places of its end bars
Record CopyOf(const Record& wall, const Record& place) {
  Record copy = wall;
  copy.outline = place.outline;
  for (Mm Record::*word : {&Record::frameStart, &Record::frameBottom, &Record::frameEnd, &Record::frameTop, &Record::length,
                           &Record::height, &Record::topLevel})
    copy.*word = place.*word;
  copy.choices.concreteKind = place.choices.concreteKind;
  copy.choices.endBarPlaces = place.choices.endBarPlaces;
  return copy;
}

}  // namespace

CopyFault TakeWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken) {
  taken = {};
  if (state.section.shape == MemberShape::Arc) {
    for (const Wall& wall : state.now.walls.Used())
      if (ShapeOf(wall) == MemberShape::Arc && LineOf(wall.axis) == line) taken.walls.push_back(state.now.walls.SlotOf(wall) + 1);
    taken.arc = !taken.walls.empty();
    return CopyFault::None;
  }
  const CopyFault fault = Build(state, engine, line, 0);
  if (fault != CopyFault::None) return fault;
  for (const LineSection::Panel& panel : state.section.panels) {
    const LineSection::Break& end = state.section.breaks[panel.end];
    taken.walls.push_back(end.code == LineSection::Free ? 0 : end.member);
  }
  return CopyFault::None;
}

CopyFault CopyWalls(PlanState& state, Cad_Sub& engine, Segment line, const TakenWalls& taken) {
  const LineSection& section = state.section;
  WallTable& walls = state.now.walls;
  Mm rise = 0;
  std::optional<ArcData> arc;
  if (taken.arc) {
    Record first{};
    LoadWallEdit(state.now, taken.walls.front(), first);
    rise = ToMm(first.arc.rise);
    arc = ArcFromChord(line, rise);
    if (!arc) return CopyFault::LineTooShort;
  }
  const CopyFault fault = Build(state, engine, line, arc ? arc->length : 0);
  if (fault != CopyFault::None) return fault;

  for (std::size_t i = 0; i < std::min(taken.walls.size(), section.panels.size()); ++i) {
    Record source{}, place{};
    const int from = taken.walls[i];
    if (from == 0 || !LoadWallEdit(state.now, from, source)) continue;
    if (!engine.PreparePanelWall(i, place)) return CopyFault::Target;
    const LineSection::Panel& panel = section.panels[i];
    const int end = static_cast<int>(panel.end), number = section.currentWall;
    Record wall = CopyOf(source, place);
    if (arc) TakeArc(wall, *arc, rise);
    if (Registered(state.now.sections.walls, wall.section)->wallTypeStructure != 0) RunFromFloorToFloor(section, wall);
    if (wall.edges.IsPartHigh()) wall.height = source.height;
    if (wall.edges.form == WallForm::Standing) wall.frameTop = panel.bottom + source.height;
    wall.axis = line;
    engine.PanelWallEnds(wall, end);
    KeepStoredDiagonal(section, panel.end, place, wall);

    if (section.newWall) Empty(walls[number - 1]);
    walls.Count(number - 1);
    engine.StoreWallEdit(wall, number);
    engine.TrimOpenings(number, wall.length, wall.height);
    if (!IsOblique(section.orientation)) {
      engine.JoinWallAtBreak(end - 1, wall);
      engine.JoinWallAtBreak(end + 1, wall);
    }
    engine.CopyMemberBuildout(MemberKind::Wall, from - 1, number - 1);
  }
  return CopyFault::None;
}

}  // namespace plan
