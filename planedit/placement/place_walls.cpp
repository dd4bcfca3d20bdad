#include "planedit/placement/place_walls.h"

#include "common/buildout/line_store.h"
#include "plan/bodies/bodies.h"
#include "plan/walls/proposals.h"
#include "plan/walls/wall_record.h"
#include "planedit/placement/change_members.h"

namespace plan {

using namespace takeoff;

namespace {

std::string CopiedLinesFile(const PlanState& state) { return PathOf(state.folder, "F-TRN.TMQ"); }

Wall Moved(Wall wall, Point by) {
  const StoredArc arc = ArcOf(wall);
  const Unit x = ToUnits(by.x), y = ToUnits(by.y);
  const auto move = [&](I32(&words)[4]) { Store(words, LineOf(words) + Point{ToMm(x), ToMm(y)}); };
  if (!IsOblique(ClassifySegment(LineOf(wall.axis)))) move(wall.outline);  // else it is measured from the axis
  move(wall.axis);
  if (ShapeOf(wall) == MemberShape::Arc)
    SetArc(wall, {arc.centreX + x, arc.centreY + y, arc.startAngle, arc.endAngle, arc.radius, arc.rise});
  return wall;
}

std::vector<int> WallsAlong(const LineSection& line) {  // numbers, ascending
  std::vector<int> walls;
  for (std::size_t i = 0; i < line.breaks.size(); ++i) {
    const auto& [to, code, member] = line.breaks[i];
    const Mm from = line.StartOf(i), within = std::min(to, line.end) - std::max(from, line.start);
    if (code == LineSection::WallAlong || (code == LineSection::WallBeyond && !IsOnlyOverhang(within, to - from))) walls.push_back(member);
  }
  std::ranges::sort(walls);
  walls.erase(std::ranges::unique(walls).begin(), walls.end());
  return walls;
}

}  // namespace

bool TakeWallsOfRange(Project& project) {
  PlanState& state = project.state;
  CopiedWalls copied{{}, state.picked.at[0]};
  std::vector<BuildoutLineRecord> lines;
  for (const int number : state.range.members) {
    BuildoutIndexRecord& index = copied.walls.emplace_back(state.now.walls[number - 1]).buildout;
    for (std::size_t slot = 0; slot < std::size(index.inUse); ++slot) {
      if (index.inUse[slot] != kInUse) continue;
      I32& line = NumberAt(index, slot);
      lines.push_back(project.lines.ReadLine(line).value_or(BuildoutLineRecord{}));
      line = static_cast<int>(lines.size());
    }
  }
  if (!platform::Replace(CopiedLinesFile(state), std::as_bytes(std::span(lines)))) {
    ShowFileError(project.owner, CopiedLinesFile(state), FileFault::Write);
    return false;
  }
  copied.storey = state.currentStorey;
  state.copiedWalls = std::move(copied);
  return true;
}

bool PasteWalls(Project& project, Point at) {
  PlanState& state = project.state;
  WallTable& walls = state.now.walls;
  std::vector<Wall> copies;
  for (const Wall& wall : state.copiedWalls.walls) copies.push_back(Moved(wall, at - state.copiedWalls.origin));
  for (const Wall& copy : copies)
    if (ShapeOf(copy) == MemberShape::Straight) project.engine.DivideWalls(LineOf(copy.axis));
  std::vector<int> replaced;  // two walls in one place would both be taken off
  for (const Wall& wall : walls.Used()) {
    const auto covers = [&](const Wall& copy) {
      const Segment axis = LineOf(copy.axis);
      return ShapeOf(copy) == ShapeOf(wall) && (axis == LineOf(wall.axis) || StandsOn(walls, wall, axis));
    };
    if (std::ranges::any_of(copies, covers)) replaced.push_back(walls.SlotOf(wall) + 1);
  }
  if (walls.used - std::ssize(replaced) + std::ssize(copies) > walls.Capacity()) return false;

  std::vector<Point> ends;
  for (const Wall& copy : copies) ends.insert(ends.end(), {LineOf(copy.axis).a, LineOf(copy.axis).b});
  project.engine.Refitted(BoxOf(ends), kWalls, [&] {
    project.engine.DeleteMembers(MemberKind::Wall, replaced);
    BuildoutFiles linesThen(project.owner, "", CopiedLinesFile(state));
    for (const Wall& copy : copies) {
      const int slot = walls.used++;
      Empty(walls[slot]);
      static_cast<WallPlacementRecord&>(walls[slot]) = copy;
      walls[slot].supplement = copy.supplement;
      AnchorInStorey(state, state.copiedWalls.storey, walls[slot]);
      project.engine.PasteWallBuildout(copy, linesThen, slot);
      project.engine.EndsFollow(copy);
    }
  });
  return true;
}

Placed SetWallRun(Project& project) {
  PlanState& state = project.state;
  const Segment line = state.picked.FirstTwo();
  if (!state.lastWall) return Placed::Nothing;
  WallEditRecord wall = *state.lastWall;
  const Mm rise = wall.shape == MemberShape::Arc ? ToMm(wall.arc.rise) : 0;
  wall.shape = state.section.shape = ShapeOf(state.pickMode);
  wall.axis = line;
  wall.dummy = false;
  wall.endShortening = 0;
  wall.choices.junctions = JunctionsOf(state.crossingBars);
  if (wall.shape == MemberShape::Arc) {
    const auto arc = rise <= SegmentLength(line) / 2 ? ArcFromChord(line, rise) : std::nullopt;
    if (!arc || !IsStorable(*arc)) return Placed::Nothing;
    TakeArc(wall, *arc, rise);
  }
  if (wall.shape != MemberShape::Arc) project.engine.DivideWalls(line);
  const auto evaluate = [&] { return project.engine.EvaluateLineSection(line, 1, wall.length); };
  if (!evaluate()) return Placed::Nothing;
  const std::vector<int> old = WallsAlong(state.section);

  const WallTable before = state.now.walls;  // a trial, which leaves their build-out lines alone
  for (const int number : old) state.now.walls[number - 1].section = 0;
  evaluate();
  const auto needed = std::ssize(state.section.panels);
  state.now.walls = before;
  if (needed == 0) return Placed::Nothing;
  if (before.used - std::ssize(old) + needed > before.Capacity()) return Placed::Full;

  project.engine.Refitted(BoxBetween(line.a, line.b), kWalls, [&] {
    project.engine.DeleteMembers(MemberKind::Wall, old);
    evaluate();
    project.engine.StorePanelWalls(0, wall);
  });
  return Placed::Done;
}

}  // namespace plan
