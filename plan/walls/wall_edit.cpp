#include "plan/walls/wall_edit.h"

#include "common/records/proposals.h"
#include "plan/bodies/bodies.h"
#include "plan/walls/trim_openings.h"
#include "plan/walls/wall_record.h"

namespace plan {

using Record = WallEditRecord;

namespace {

void InitNew(const LineSection& section, std::size_t panel, Record& record) {
  const LineSection::Panel& row = section.panels[panel];
  const Mm start = section.StartOf(row.end), end = section.breaks[row.end].at;
  const bool arc = section.shape == MemberShape::Arc;
  ClearWallEdit(record);
  Segment axis = section.line;
  if (!arc && section.orientation == LineClass::Horizontal) axis = {{start, axis.a.y}, {end, axis.a.y}};
  if (!arc && section.orientation == LineClass::Vertical) axis = {{axis.a.x, start}, {axis.a.x, end}};
  if (!arc && IsOblique(section.orientation)) axis = {};  // placed when the wall is stored
  record.axis = axis;

  record.frameStart = start;
  record.frameBottom = row.bottom;
  record.frameEnd = end;
  record.frameTop = row.top;
  record.length = end - start;
  record.height = row.top - row.bottom;
  record.topLevel = row.top - section.upperFloorLevel;
  record.shape = section.shape;
  record.dummy = section.dummy;
  record.edges = {true, true, !section.IsFreeBefore(row), !section.IsFreeAfter(row)};
  record.edges.form = FormByEnds(record.edges);
  record.formwork = UsualFormwork(section, row, record);
}

// Where a wall ends at what stands there
Point BreakEndPosition(const PlanState& state, int atBreak, Point end, Segment axis) {
  const LineSection& section = state.section;
  if (atBreak < 0 || atBreak >= static_cast<int>(section.breaks.size())) return end;
  const auto& [at, code, member] = section.breaks[static_cast<std::size_t>(atBreak)];
  const bool oblique = IsOblique(section.orientation);
  if (code == LineSection::WallAcross || (code != LineSection::Column && member != 0 && !oblique)) {
    const Wall& wall = state.now.walls[member - 1];
    const Segment other = LineOf(wall.axis);
    Point meeting;
    if (code == LineSection::WallAcross) return LineIntersection(other, axis, meeting) && NearLine(axis, meeting) ? meeting : end;
    const Point nearest = SegmentLength({other.a, end}) < SegmentLength({other.b, end}) ? other.a : other.b;
    const bool overCorner = takeoff::Holds(OutlineOf(wall), nearest) && SegmentLength({nearest, end}) <= takeoff::kMostOverhang;
    return code == LineSection::WallBeyond || overCorner ? nearest : end;
  }
  if (code != LineSection::Column) return end;

  const Column& column = state.now.columns[member - 1];
  const Box box = BoxOf(column);
  if (oblique) {
    for (const Point picked : {state.picked.at[0], state.picked.at[1]}) {
      if (Holds(box, picked)) return picked;
    }
    Segment inside;
    if (LineThroughQuad(CornersOf(box), state.picked.FirstTwo(), 0, inside) == Crossing::None) return box.Centre();
    return {(inside.a.x + inside.b.x) / 2, (inside.a.y + inside.b.y) / 2};
  }
  const Point reference{ToMm(column.referenceX), ToMm(column.referenceY)};
  if (section.orientation == LineClass::Horizontal && box.low.x <= reference.x && reference.x <= box.high.x) end.x = reference.x;
  if (section.orientation == LineClass::Vertical && box.low.y <= reference.y && reference.y <= box.high.y) end.y = reference.y;
  return end;
}

}  // namespace

bool PreparePanelWall(Site& site, std::size_t panel, Record& record) {
  LineSection& section = site.state.section;
  WallTable& walls = site.storey.walls;
  if (panel >= section.panels.size()) return false;
  const LineSection::Panel& row = section.panels[panel];
  LineSection::Break& end = section.breaks[row.end];
  section.currentWall = end.code == LineSection::Free ? 0 : end.member;
  if (end.code != LineSection::Free && end.code != LineSection::WallAlong) return false;

  const int current = section.currentWall;
  const bool there = current >= 1 && current <= walls.used && site.storey.sections.Of(walls[current - 1]);
  if (!there && walls.used >= walls.Capacity()) {
    site.host.Message("「データオーバーです。\n\n  これ以上、壁をセットできません。」", "警 告！");
    return false;
  }
  section.newWall = !there;
  if (there) {
    LoadWallEdit(site.storey, current, record);
    record.frameStart = section.StartOf(row.end);
    record.frameEnd = record.frameStart + record.length;
    record.frameTop = record.topLevel + section.upperFloorLevel;
    record.frameBottom = record.frameTop - record.height;
  } else {
    section.currentWall = walls.used + 1;
    end = {end.at, LineSection::Free, 0};
    InitNew(section, panel, record);
  }
  return true;
}

void PanelWallEnds(const PlanState& state, Record& record, int endingBreak) {
  const LineSection& section = state.section;
  const AxisFrame frame(section.line);
  Segment& axis = record.axis;
  if (section.shape != MemberShape::Arc && state.picked.count != 0) {
    const Segment before = axis;
    axis = OrderSegmentEnds({BreakEndPosition(state, endingBreak - 1, FromFrame(frame, {record.frameStart, section.offset}), before),
                             BreakEndPosition(state, endingBreak + 1, FromFrame(frame, {record.frameEnd, section.offset}), before)});
    if (state.picked.count == 2) {  // onto the picked line where it is near
      const Segment picked = OrderSegmentEnds(state.picked.FirstTwo());
      const auto take = [](Mm& at, Mm line) {
        if (std::abs(at - line) <= 35) at = line;
      };
      take(axis.a.x, picked.a.x);
      take(axis.a.y, picked.a.y);
      take(axis.b.x, picked.b.x);
      take(axis.b.y, picked.b.y);
    }
  }

  const WallSectionRecord* wallSection = Registered(state.now.sections.walls, record.section);
  const Mm thickness = wallSection ? Mm{wallSection->thickness} : 0, low = section.offset - thickness / 2, high = low + thickness;
  const Segment inFrame = ToFrame(frame, axis);
  const Mm horizontal[]{record.frameStart, low, record.frameEnd, high}, vertical[]{low, record.frameStart, high, record.frameEnd},
      diagonal[]{thickness / 2, 0, record.frameStart - inFrame.a.x, inFrame.b.x - record.frameEnd};
  const Mm* words = section.orientation == LineClass::Horizontal ? horizontal
                    : section.orientation == LineClass::Vertical ? vertical
                                                                 : diagonal;
  std::copy(words, words + 4, record.outline.begin());
}

bool StoreInPanel(PlanState& state, const LineSection::Panel& panel, Record& record, int number) {
  const LineSection& section = state.section;
  WallTable& walls = state.now.walls;
  record.frameStart = section.shape == MemberShape::Arc ? 0 : section.StartOf(panel.end);
  record.frameEnd = section.shape == MemberShape::Arc ? record.length : section.breaks[panel.end].at;

  const WallSectionRecord* wallSection = Registered(state.now.sections.walls, record.section);
  record.frameBottom = panel.bottom;
  record.frameTop = panel.top;
  if (record.fixed.level && wallSection && IsFrameless(*wallSection)) {
    record.frameBottom = section.floorLevel;
    record.frameTop = section.upperFloorLevel;
    if (record.edges.form != WallForm::Standing) record.topLevel = 0;
    if (record.frameTop > record.frameBottom && !record.fixed.height) record.height = record.frameTop - record.frameBottom;
  }
  if (record.choices.verticalLap == kLapByForm) record.choices.verticalLap = UsualLap(state.spec.wall.lowWall, record);
  if (record.edges.form == WallForm::Hanging) {
    record.frameBottom = record.frameTop - record.height;
    record.choices.verticalLap = kLapByForm;
  }
  if (record.edges.form == WallForm::Standing) {
    const bool levelEntered = record.fixed.level && !(wallSection && IsFrameless(*wallSection));
    if (levelEntered) record.height = std::max(record.topLevel + section.upperFloorLevel - record.frameBottom, 0);
    record.frameTop = record.frameBottom + record.height;
    if (record.height < state.spec.wall.lowWall) record.choices.verticalLap = kLapByForm;
  }
  if (!record.fixed.length) record.length = record.frameEnd - record.frameStart;
  record.endShortening = std::max(record.frameEnd - record.frameStart - record.length, 0);  // by a length that was entered
  if (!record.fixed.height) record.height = std::max(record.frameTop - record.frameBottom, 0);
  if (state.spec.refitSlits != 0) { record.choices.slits.widthClass = state.slitClass >= 0 ? state.slitClass : SlitClassOf(record.height); }

  PanelWallEnds(state, record, static_cast<int>(panel.end));
  const Point extent = record.axis.b - record.axis.a;
  if ((std::abs(extent.x) <= 10 && std::abs(extent.y) <= 10) || number > walls.Capacity()) return false;
  if (number > walls.used) Empty(walls[number - 1]);
  walls.Count(number - 1);
  StoreWallEdit(state, record, number);
  TrimOpenings(state, number, record.length, record.height);
  return true;
}

void StorePanelWalls(Site& site, int number, Record record, WallsBefore& before) {
  PlanState& state = site.state;
  const LineSection& section = state.section;
  const Record kept = record;
  for (const LineSection::Panel& panel : section.panels) {
    if (section.breaks[panel.end].code != LineSection::Free) continue;
    record = kept;
    if (number == 0) {
      record.fixed.length = record.fixed.height = false;
      record.fixed.goesOnAtStart = panel.end != section.panels.front().end;
      record.fixed.goesOnAtEnd = panel.end != section.panels.back().end;
      TakeEnds(state, panel, record);
    }
    const int used = state.now.walls.used, slot = number != 0 ? number : used + 1;
    if (StoreInPanel(state, panel, record, slot) && slot > used)  // the section does not show one in line that ends just there
      before.TakeEnds(state.now.walls[slot - 1], !section.IsFreeBefore(panel), !section.IsFreeAfter(panel));
  }
}

int SlitClassOf(Mm height) {
  const int half = static_cast<int>(height * 0.01 + 4.9);
  return std::clamp((half - 15) / 5, 0, 7);
}

}  // namespace plan
