// After a change of sections the walls follow: their levels, their ends, their openings and the walls that cross them
#include "common/members/wall_openings.h"
#include "plan/engine/fit.h"
#include "plan/engine/line_section.h"
#include "plan/engine/trim_openings.h"
#include "plan/engine/wall_record.h"

namespace plan {
namespace {

bool Arc(const Wall& wall) { return ShapeOf(wall) == MemberShape::Arc; }

Mm Thickness(const Wall& wall) {  // of its outline; it can be more than that of its section
  const Box body = RectangleOf(wall.outline);
  switch (ClassifySegment(LineOf(wall.axis))) {
    case LineClass::Horizontal: return body.Depth();
    case LineClass::Vertical: return body.Width();
    default: return wall.outline[0] * 10;
  }
}

// The section's own body inside a thicker outline
MemberQuad Body(const Wall& wall, Mm beside) {
  Wall narrowed = wall;
  const LineClass cls = ClassifySegment(LineOf(wall.axis));
  const Box body = RectangleOf(wall.outline);
  if (cls == LineClass::Horizontal) Store(narrowed.outline, Widened(body, 0, -beside));
  if (cls == LineClass::Vertical) Store(narrowed.outline, Widened(body, -beside, 0));
  if (IsOblique(cls)) narrowed.outline[0] = wall.outline[0] - ToUnits(beside);
  return OutlineOf(narrowed).quad;
}

struct ThickWalls {  // that a wall meets with its ends; nullptr: none
  const Wall *start = nullptr, *end = nullptr;
};
ThickWalls FindWallsAtEnds(const StoreyTables& storey, const Wall& wall) {
  const Outline body = OutlineOf(wall);
  const Segment line = IsOblique(body.cls) ? body.axis : CentreLine(body);
  ThickWalls found;
  for (int slot = storey.walls.used - 1; slot >= 0; --slot) {
    const Wall& other = storey.walls[slot];
    const auto* section = storey.sections.Of(other);
    Segment chord;
    if (&other == &wall || !section || Thickness(other) <= section->thickness) continue;
    if (LineThroughQuad(OutlineOf(other).quad, line, 0, chord) != Crossing::AcrossFace) continue;
    const auto near = [&](Point end) {
      const auto beside = [&](Point p) { return std::abs(p.x - end.x) < 25 && std::abs(p.y - end.y) < 25; };
      return beside(chord.a) || beside(chord.b);
    };
    if (near(line.a)) {
      found.start = &other;
    } else if (near(line.b)) {
      found.end = &other;
    }
  }
  return found;
}

}  // namespace

// A wall ends at the body of a thicker wall: from a perpendicular one it reaches into what is thicker.
void Cad_Sub::JoinWallEnds(int number) {
  Wall& wall = state_.now.walls[number - 1];
  if (Arc(wall)) return;
  const ThickWalls ends = FindWallsAtEnds(state_.now, wall);
  const LineClass cls = ClassifySegment(LineOf(wall.axis));
  const int along = cls == LineClass::Vertical ? 1 : 0;

  for (const bool atStart : {true, false}) {
    const Wall* other = atStart ? ends.start : ends.end;
    if (!other) continue;
    if (Arc(*other)) return;
    const Mm beside = (Thickness(*other) - state_.now.sections.Of(*other)->thickness) / 2;
    const LineClass otherClass = ClassifySegment(LineOf(other->axis));
    const int end = along + (atStart ? 0 : 2), outward = atStart ? -1 : 1;

    if (!IsOblique(cls) && !IsOblique(otherClass) && cls != otherClass) {
      const int otherFace = along + (atStart ? 2 : 0);
      wall.outline[end] = ToUnits(ToMm(wall.outline[end]) + outward * beside);
      wall.axis[end] = ToUnits(ToMm(other->outline[otherFace]) + outward * beside);
      wall.length = ToUnits(ToMm(wall.length) + beside);
      wall.axisLength = ToUnits(ToMm(wall.axisLength) + beside);
      continue;
    }
    Segment chord;
    if (LineThroughQuad(Body(*other, beside), LineOf(wall.axis), 0, chord) != Crossing::AcrossFace) return;
    chord = OrderSegmentEnds(chord);
    const Point face = atStart ? chord.b : chord.a;  // the nearer one
    if (IsOblique(cls)) {
      wall.axis[atStart ? 0 : 2] = ToUnits(face.x);
      wall.axis[atStart ? 1 : 3] = ToUnits(face.y);
      wall.length = wall.axisLength = ToUnits(RoundHalfUp(SegmentLength(LineOf(wall.axis))));
    } else {
      wall.axis[end] = wall.outline[end] = ToUnits(along == 0 ? face.x : face.y);
      wall.length = wall.outline[along + 2] - wall.outline[along];
      wall.axisLength = wall.axis[along + 2] - wall.axis[along];
    }
  }
}

void Cad_Sub::RefitWall(int number) {
  Wall& wall = state_.now.walls[number - 1];
  LineSection& section = state_.section;
  WallEditRecord record{};
  if (!LoadWallEdit(state_.now, number, record)) return Empty(wall);
  for (WallOpening& opening : record.Openings()) {
    const int row = std::abs(opening.fitting) - 1;
    if (row < 0 || row >= std::ssize(state_.fittings.width)) continue;
    const bool round = state_.fittings.shape[row] == static_cast<int>(OpeningShape::Circle);  // it has a diameter only
    const Mm width = state_.fittings.width[row], height = round ? width : Mm{state_.fittings.height[row]};
    if (width == 0 || height == 0) continue;  // no longer registered: the opening keeps its size
    opening.width = width;
    opening.height = height;
  }

  section.direction = 1;
  section.shape = record.shape;
  section.dummy = record.dummy;
  if (!plan::BuildLineSection(state_, LineOf(wall.axis), record.length, {number, false, !record.fixed.level})) return Empty(wall);
  record.axis = section.line;

  // One wall from the first to the last free span
  const std::size_t first = section.panels.front().end, last = section.panels.back().end;
  section.breaks.erase(section.breaks.begin() + static_cast<std::ptrdiff_t>(first),
                       section.breaks.begin() + static_cast<std::ptrdiff_t>(last));
  section.breaks[first].code = LineSection::Free;
  section.panels.resize(1);
  StorePanelWalls(number, record);
}

void Cad_Sub::JoinCrossingWalls(int number) {
  WallEditRecord record{};
  if (!LoadWallEdit(state_.now, number, record) || record.shape == MemberShape::Arc) return;
  LineSection& section = state_.section;
  Segment line = OrderSegmentEnds(LineOf(state_.now.walls[number - 1].axis));
  if (IsOblique(ClassifySegment(line))) return;
  const Point beyond = Along(AxisFrame(line), 1000);
  line = {line.a - beyond, line.b + beyond};
  section.direction = 1;
  section.shape = record.shape;
  section.dummy = record.dummy;
  if (!plan::BuildLineSection(state_, line, 0, {number})) return;
  for (const LineSection::Panel& panel : section.panels) {
    JoinWallAtBreak(static_cast<int>(panel.end) - 1, record);
    JoinWallAtBreak(static_cast<int>(panel.end) + 1, record);
  }
}

void Cad_Sub::FitWalls(const Box& area) {
  if (!IsEverywhere(area)) return;
  const int picked = std::exchange(state_.picked.count, 0);  // those of another job would move walls
  const auto each = [&](auto pass) {
    for (int slot = 0; slot < state_.now.walls.used; ++slot) {
      if (state_.now.walls[slot].section != 0) pass(slot + 1);
    }
  };
  each([&](int number) {  // walls of a wall-type structure end at the floor above
    Wall& wall = state_.now.walls[number - 1];
    const auto* section = state_.now.sections.Of(wall);
    if (!section || section->wallTypeStructure == 0) return;
    wall.topLevel = 0;
    WallFixed fixed = WallFixed::Of(wall.fixedFlags);
    fixed.level = true;
    wall.fixedFlags = fixed.Word();
  });
  each([&](int number) { JoinWallEnds(number); });
  LostOpenings lost;
  each([&](int number) {
    const Wall before = state_.now.walls[number - 1];
    RefitWall(number);
    AddLostOpenings(state_, before, state_.now.walls[number - 1], lost);
  });
  each([&](int number) { JoinCrossingWalls(number); });
  state_.picked.count = picked;
  Compact(state_.now.walls);
  if (!lost.empty()) host_.Message(TextOfLostOpenings(state_, lost), "警告！");
}

}  // namespace plan
