// Walls follow what stands around them, as if they were set again in the order of their table: where they end, where they are divided,
// how high they are. Their axes tell where they were entered: an end that meets something lies on the axis or reference point of that.
#include "common/buildout/line_store.h"
#include "common/core/number.h"
#include "common/members/wall_openings.h"
#include "plan/engine/fit.h"
#include "plan/engine/line_section.h"
#include "plan/engine/trim_openings.h"
#include "plan/engine/wall_meeting.h"
#include "plan/engine/wall_record.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

bool Touches(const Box& area, const Wall& wall) {
  const Segment axis = LineOf(wall.axis);
  return IsEverywhere(area) || !Apart(BoxBetween(axis.a, axis.b), Widened(area, kMostBeside, kMostBeside));
}

Point EndOf(const Wall& wall, bool atEnd) { return atEnd ? LineOf(wall.axis).b : LineOf(wall.axis).a; }

Point Beyond(const Wall& wall, bool atEnd) {  // just outside that end
  const Segment axis = LineOf(wall.axis);
  const Point step = Along(AxisFrame(axis), kWallGap);
  return atEnd ? axis.b + step : axis.a - step;
}

bool IsNear(const Wall& wall, Point point) { return NearLine(LineOf(wall.axis), point, kMostBeside); }

bool Covers(const Wall& wall, Point point, Mm pastEnds) {
  const Outline body = OutlineOf(wall);
  const AxisFrame frame(body.axis);
  const Segment reach = OrderSegmentEnds(ToFrame(frame, body.axis));
  return Holds(Widened({{reach.a.x, body.body.low.y}, {reach.b.x, body.body.high.y}}, pastEnds, kWallGap), frame.To(point));
}

// Does the other one stand at the end of this one, just outside of which the point lies? It may end at the face of this one.
bool StandsAt(const StoreyTables& storey, const Wall& other, const Wall& wall, Point beyond) {
  return &other != &wall && IsNear(other, beyond) && IsStraight(storey, other) &&
         Covers(other, beyond, Crosses(other, wall) ? OutlineOf(wall).body.Depth() / 2 + 2 * kWallGap : 0);
}

bool ColumnAt(const StoreyTables& storey, Point point) {
  return std::ranges::any_of(storey.columns.Used(),
                             [&](const Column& column) { return Holds(BoxOf(column), point) && storey.sections.Of(column); });
}

bool IsClosed(const StoreyTables& storey, const Wall& wall, bool atEnd) {
  const Point beyond = Beyond(wall, atEnd);
  return ColumnAt(storey, EndOf(wall, atEnd)) || std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
           if (!StandsAt(storey, other, wall, beyond)) return false;
           const bool leans = Crosses(other, wall) && IsOblique(ClassifySegment(LineOf(other.axis)));  // it can close no corner
           return !leans || RunsThrough(storey, other, wall);
         });
}

// With the walls that meet there, up to the next columns: where one ends follows from the other one.
Box WithMeetings(const StoreyTables& storey, Box area) {
  if (IsEverywhere(area)) return area;
  Box before;
  do {
    before = area;
    for (const Wall& wall : storey.walls.Used()) {
      const Segment axis = LineOf(wall.axis);
      const Box whole = BoxOf(std::array{area.low, area.high, axis.a, axis.b});
      if (whole != area && Touches(area, wall) && IsStraight(storey, wall) && !(ColumnAt(storey, axis.a) && ColumnAt(storey, axis.b)))
        area = whole;
    }
  } while (area != before);
  return area;
}

// An end that was free when its wall was set, in an older project: it kept its formwork when something closed it.
bool HasFormworkWithin(const StoreyTables& storey, const Wall& wall, bool atEnd) {
  const WallSlits slits = WallSlits::Of(wall.slit);
  const int formwork = WallFormwork::Of(wall.formwork)[atEnd ? WallFace::End : WallFace::Start];
  if (formwork != kPlainFormwork || (atEnd ? slits.end : slits.start)) return false;
  const Point beyond = Beyond(wall, atEnd);
  return ColumnAt(storey, EndOf(wall, atEnd)) || std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
           const bool low = WallEdges::Of(other.edgeJointsAndForm).IsPartHigh() || WallFixed::Of(other.fixedFlags).height;
           return !low && StandsAt(storey, other, wall, beyond);
         });
}

void StoreAcross(Wall& wall, Mm thickness) {  // its body, in the middle of its axis
  const LineClass cls = ClassifySegment(LineOf(wall.axis));
  if (IsOblique(cls)) {
    wall.outline[kHalfWidth] = ToUnits(thickness / 2);
    return;
  }
  const int across = cls == LineClass::Vertical ? 0 : 1;
  const Mm low = ToMm(wall.axis[across]) - thickness / 2;
  wall.outline[across] = ToUnits(low);
  wall.outline[across + 2] = ToUnits(low + thickness);
}

void TakeFittings(const FittingTable& fittings, WallEditRecord& wall) {  // as large as they are now
  for (WallOpening& opening : wall.Openings()) {
    const int row = std::abs(opening.fitting) - 1;
    if (row < 0 || row >= std::ssize(fittings.width)) continue;
    const bool round = fittings.shape[row] == OpeningShape::Circle;  // it has a diameter only
    const Mm width = fittings.width[row], height = round ? width : Mm{fittings.height[row]};
    if (width == 0 || height == 0) continue;  // no longer registered: the opening keeps its size
    opening.width = width;
    opening.height = height;
  }
}

// ---- pieces that a column or a wall has divided

// What both have wherever they stand
WallPlacementRecord Unplaced(WallPlacementRecord wall) {
  WallEdges edges = WallEdges::Of(wall.edgeJointsAndForm);
  WallFormwork formwork = WallFormwork::Of(wall.formwork);
  WallSlits slits = WallSlits::Of(wall.slit);
  edges.start = edges.end = slits.start = slits.end = false;
  formwork[WallFace::Start] = formwork[WallFace::End] = 0;
  if (!edges.IsPartHigh()) edges.form = WallForm::FillsPanel;
  if (!edges.IsPartHigh() && !WallFixed::Of(wall.fixedFlags).height) wall.height = 0, slits.widthClass = 0;
  WallFixed fixed = WallFixed::Of(wall.fixedFlags);
  if (!fixed.level) wall.topLevel = 0;
  fixed.length = false;
  wall.fixedFlags = fixed.Word();
  wall.edgeJointsAndForm = edges.Word();
  wall.formwork = formwork.Word();
  wall.slit = static_cast<std::uint16_t>(slits.Word());
  for (int n = 0; n < OpeningsOf(wall); ++n) SetOpening(wall, n, {});
  std::ranges::fill(wall.axis, 0);
  std::ranges::fill(wall.outline, 0);
  wall.length = wall.axisLength = 0;
  if ((wall.buildoutFlags.flags & kLinesFixed) == 0) wall.buildoutFlags.section = 0;  // these two follow from the others
  wall.buildoutKindCode = 0;
  return wall;
}

std::optional<Wall> Joined(const Wall& first, const Wall& second) {
  if (WallFixed::Of(first.fixedFlags).length || (HasHandLines(first.buildout) && HasHandLines(second.buildout))) return {};
  const WallPlacementRecord one = Unplaced(first), other = Unplaced(second);
  if (std::memcmp(&one, &other, sizeof one) != 0) return {};
  Wall joined = first;
  const Segment axis{LineOf(first.axis).a, LineOf(second.axis).b};
  if (SegmentLength(axis) > kLongestWall) return {};
  Store(joined.axis, axis);
  WallEdges edges = WallEdges::Of(first.edgeJointsAndForm);
  WallFormwork formwork = WallFormwork::Of(first.formwork);
  WallSlits slits = WallSlits::Of(first.slit);
  edges.end = WallEdges::Of(second.edgeJointsAndForm).end;
  formwork[WallFace::End] = WallFormwork::Of(second.formwork)[WallFace::End];
  slits.end = WallSlits::Of(second.slit).end;
  joined.edgeJointsAndForm = edges.Word();
  joined.formwork = formwork.Word();
  joined.slit = static_cast<std::uint16_t>(slits.Word());
  if (HasHandLines(second.buildout)) joined.buildout = second.buildout;

  int next = 0;
  const Mm shift = OutlineOf(second).body.low.x - OutlineOf(first).body.low.x;
  joined.fixedFlags = second.fixedFlags;
  joined.length = second.length + ToUnits(shift);
  for (int n = 0; n < OpeningsOf(second); ++n) {
    WallOpening opening = OpeningAt(second, n);
    if (opening.width == 0) continue;
    while (next < OpeningsOf(joined) && OpeningAt(joined, next).width != 0) ++next;
    if (next == OpeningsOf(joined)) return {};
    opening.x += shift;
    SetOpening(joined, next, opening);
    for (auto& extra : joined.supplement.openingExtra)
      extra[next] = second.supplement.openingExtra[&extra - joined.supplement.openingExtra][n];
  }
  return joined;
}

// At its end, by such a wall?
template <class Such>
bool IsCrossed(const StoreyTables& storey, const Wall& first, Such such) {
  const Point beyond = Beyond(first, true);
  return std::ranges::any_of(storey.walls.Used(), [&](const Wall& other) {
    return StandsAt(storey, other, first, beyond) && Crosses(other, first) && such(other);
  });
}

// By a column, or a wall that runs through
bool IsDivided(const StoreyTables& storey, const Wall& first, const Wall& second) {
  return ColumnAt(storey, LineOf(second.axis).a) ||
         IsCrossed(storey, first, [&](const Wall& other) { return RunsThrough(storey, other, first); });
}

template <class Visit>
void ForNeighbours(StoreyTables& storey, const Box& area, Visit visit) {
  for (Wall& first : storey.walls.Used()) {
    if (!IsStraight(storey, first) || !Touches(area, first)) continue;
    for (Wall& second : storey.walls.Used()) {
      if (LineOf(first.axis).b == LineOf(second.axis).a && IsStraight(storey, second) && first.section == second.section &&
          !Crosses(first, second) && SideOfLine({LineOf(first.axis).a, LineOf(second.axis).b}, LineOf(first.axis).b) == 0)
        visit(first, second);
    }
  }
}

}  // namespace

void Cad_Sub::EndsFollow(const Wall& wall) {
  for (const bool atEnd : {false, true})
    for (const bool closed : {false, true}) wallEnds_.push_back({Beyond(wall, atEnd), closed});
}

void Cad_Sub::EndsFollow(const Wall& wall, bool startClosed, bool endClosed) {
  wallEnds_.push_back({Beyond(wall, false), startClosed});
  wallEnds_.push_back({Beyond(wall, true), endClosed});
}

void Cad_Sub::NoteSlitAtColumn(const Wall& wall, bool atEnd) {
  if (!ColumnAt(state_.now, EndOf(wall, atEnd))) return;
  const SlitPlace place{state_.currentStorey, Beyond(wall, atEnd)};
  std::erase(slitsAtColumns_, place);
  const WallSlits slits = WallSlits::Of(wall.slit);
  if (atEnd ? slits.end : slits.start) slitsAtColumns_.push_back(place);
}

void Cad_Sub::TakeSlitsAtColumns(Wall& wall) {
  WallSlits slits = WallSlits::Of(wall.slit);
  WallEdges edges = WallEdges::Of(wall.edgeJointsAndForm);
  for (const bool atEnd : {false, true}) {
    const SlitPlace place{state_.currentStorey, Beyond(wall, atEnd)};
    if (!ColumnAt(state_.now, EndOf(wall, atEnd)) || std::ranges::find(slitsAtColumns_, place) == slitsAtColumns_.end()) continue;
    (atEnd ? slits.end : slits.start) = true;
    (atEnd ? edges.end : edges.start) = false;
  }
  wall.slit = static_cast<std::uint16_t>(slits.Word());
  wall.edgeJointsAndForm = edges.Word();
}

void Cad_Sub::LoosenWalls(const Box& changed) {
  StoreyTables& storey = state_.now;
  const Box area = WithMeetings(storey, changed);
  if (fitKinds_ == kWalls)  // others may come to stand there
    std::erase_if(slitsAtColumns_, [&](const SlitPlace& place) { return Holds(Widened(changed, kWallGap, kWallGap), place.at); });
  for (Wall& wall : storey.walls.Used()) {
    if (!IsStraight(storey, wall) || !Touches(area, wall)) continue;
    for (const bool atEnd : {false, true}) {  // onto the axis of what it meets: once it began and ended at faces
      const Point beyond = Beyond(wall, atEnd), end = EndOf(wall, atEnd);
      for (const Wall& other : storey.walls.Used()) {
        if (!StandsAt(storey, other, wall, beyond) || ColumnAt(storey, end)) continue;
        Point at = EndOf(other, !atEnd);  // of one in line: once both could overlap by their thickness
        const bool found = Crosses(other, wall) ? LineIntersection(LineOf(wall.axis), LineOf(other.axis), at)
                                                : &other < &wall && SegmentLength({at, end}) <= OutlineOf(wall).body.Depth();
        if (!found) continue;
        wall.axis[atEnd ? 2 : 0] = ToUnits(at.x);
        wall.axis[atEnd ? 3 : 1] = ToUnits(at.y);
        break;
      }
    }
    for (const bool atEnd : {false, true}) {
      NoteSlitAtColumn(wall, atEnd);
      const bool stale = IsEverywhere(area) && HasFormworkWithin(storey, wall, atEnd);
      wallEnds_.push_back({Beyond(wall, atEnd), !stale && IsClosed(storey, wall, atEnd)});
    }
  }
  ForNeighbours(storey, area, [&](const Wall& first, const Wall& second) {
    const bool apart = OutlineOf(second).body.low.x - OutlineOf(first).body.high.x > kWallGap;  // once the first one to come ran through
    const auto goesOn = [&](const Wall& other) { return !StopsAt(storey, other, first); };
    if (IsDivided(storey, first, second) || (apart && IsCrossed(storey, first, goesOn))) wallsDividedAt_.push_back(Beyond(first, true));
  });
}

void Cad_Sub::JoinAcrossWalls() {
  StoreyTables& storey = state_.now;
  const Segment line = state_.section.line;
  const Box area = BoxBetween(line.a, line.b);
  const AxisFrame frame(line);
  const auto isBeside = [&](Point point) { return std::abs(frame.To(point).y - frame.To(line.a).y) > kWallGap; };
  std::vector<Point> crossed;
  ForNeighbours(storey, area, [&](const Wall& first, const Wall& second) {
    const Point at = LineOf(second.axis).a;
    if (isBeside(LineOf(first.axis).a) || isBeside(at) || at == line.a || at == line.b || !Holds(area, at)) return;
    const bool divided = !IsCrossed(storey, first, [](const Wall&) { return true; }) || IsDivided(storey, first, second);
    if (!divided && Joined(first, second)) crossed.push_back(Beyond(first, true));
  });
  if (!crossed.empty()) Refitted(area, kWalls, [&] { wallsDividedAt_.insert(wallsDividedAt_.end(), crossed.begin(), crossed.end()); });
}

void Cad_Sub::JoinWalls(const Box& area) {  // what nothing divides any more
  StoreyTables& storey = state_.now;
  for (bool found = !wallsDividedAt_.empty(); found;) {
    found = false;
    int gone = 0;
    ForNeighbours(storey, area, [&](Wall& first, Wall& second) {
      if (found || std::ranges::find(wallsDividedAt_, Beyond(first, true)) == wallsDividedAt_.end() || IsDivided(storey, first, second))
        return;
      const std::optional<Wall> joined = Joined(first, second);
      if (!joined) return;
      found = true;
      gone = storey.walls.SlotOf(second);
      if (HasHandLines(second.buildout)) second.buildout = first.buildout;
      first = *joined;
    });
    if (found) DeleteMember(MemberKind::Wall, gone);
  }
}

// Where a later wall closes the end of this one, it reaches to the far face of that: the corner is its own, unless one goes on in line.
void Cad_Sub::ReachOverCorners(int number) {
  const StoreyTables& storey = state_.now;
  LineSection& section = state_.section;
  const Wall& wall = storey.walls[number - 1];
  for (const bool atEnd : {false, true}) {
    const LineSection::Panel& panel = atEnd ? section.panels.back() : section.panels.front();
    const Mm from = atEnd ? section.breaks[panel.end].at : section.StartOf(panel.end);
    if (from != (atEnd ? section.end : section.start)) continue;
    Mm reach = from;
    LineSection::Break corner;
    const Point beyond = Beyond(wall, atEnd);
    for (const Wall& other : storey.walls.Used()) {
      if (!StandsAt(storey, other, wall, beyond)) continue;
      const int number = storey.walls.SlotOf(other) + 1;
      if (!Crosses(other, wall)) {
        reach = from;
        corner = {reach, LineSection::WallBeyond, number};
        break;
      }
      const LineClass cls = ClassifySegment(LineOf(other.axis));
      if (IsOblique(cls) || RunsThrough(storey, other, wall)) continue;
      const Box body = RectangleOf(other.outline);
      const bool alongX = section.orientation == LineClass::Horizontal;
      reach = atEnd ? std::max(reach, alongX ? body.high.x : body.high.y) : std::min(reach, alongX ? body.low.x : body.low.y);
      corner = {reach, LineSection::WallAcross, number};
    }
    if (corner.code == LineSection::Free) continue;
    if (atEnd) {
      section.breaks[panel.end].at = reach;
      section.breaks.insert(section.breaks.begin() + static_cast<std::ptrdiff_t>(panel.end) + 1, corner);
    } else {
      section.breaks[panel.end - 1] = corner;
    }
  }
}

void Cad_Sub::FitWall(int number, LostOpenings& lost) {
  WallTable& walls = state_.now.walls;
  LineSection& section = state_.section;
  const Wall before = walls[number - 1];
  WallEditRecord whole{};
  if (!LoadWallEdit(state_.now, number, whole)) return Empty(walls[number - 1]);
  TakeFittings(state_.fittings, whole);
  const bool straight = whole.shape != MemberShape::Arc;
  const Segment axis = LineOf(before.axis);
  state_.picked = {2, {axis.a, axis.b}};
  section.direction = 1;
  section.shape = whole.shape;
  section.dummy = whole.dummy;
  if (!plan::BuildLineSection(state_, axis, whole.length, {.fitted = number, .slabs = !whole.fixed.level})) return Empty(walls[number - 1]);
  if (straight && !IsOblique(section.orientation) && !whole.fixed.length) ReachOverCorners(number);

  const auto changed = [&](bool atEnd) {
    const bool closed = IsClosed(state_.now, before, atEnd);
    const Point beyond = Beyond(before, atEnd);
    return std::ranges::any_of(wallEnds_, [&](const WallEnd& end) { return end.at == beyond && end.closed != closed; });
  };
  const bool otherEnds = straight && (changed(false) || changed(true));
  const Mm start = straight ? OutlineOf(before).body.low.x : 0, reach = start + whole.length;
  LineSection all = section;
  std::vector<Wall> pieces;
  for (const LineSection::Panel& panel : all.panels) {
    const Mm from = straight ? all.StartOf(panel.end) : 0, to = all.breaks[panel.end].at;
    const bool divided = all.panels.size() > 1;
    if (divided && whole.fixed.length && from >= reach) break;
    const int slot = number - 1 + static_cast<int>(pieces.size());
    if (!pieces.empty()) {  // behind the one before it
      if (walls.used == walls.Capacity()) {
        host_.Message(Format("オーバーフロー！\n\n登録可能件数は %d 件です。", walls.Capacity()), "Error !");
        break;
      }
      std::rotate(walls.slots.begin() + slot, walls.slots.begin() + walls.used, walls.slots.begin() + walls.used + 1);
      ++walls.used;
      Empty(walls[slot]);
      static_cast<WallPlacementRecord&>(walls[slot]) = before;
      walls[slot].supplement = before.supplement;
      LeaveFixedLines(walls[slot]);
      ForgetMemberNumbers();
      for (LineSection::Break& at : all.breaks) at.member += at.code != LineSection::Column && at.member > slot;  // those behind it
    }
    WallEditRecord piece = whole;
    piece.axis = all.line;
    if (divided && whole.fixed.length) {  // an entered length is that of the last piece
      piece.length = std::min(reach, to) - from;
      piece.fixed.length = reach < to || to == all.breaks[all.panels.back().end].at;
    }
    const Mm moved = std::abs(from - start) < 2 * kPlanUnit ? 0 : from - start;  // an oblique one is rounded
    for (WallOpening& opening : piece.Openings()) {                              // they keep their place in the plan
      const Mm middle = opening.NearEdge() + opening.width / 2 - moved;
      if (divided && (middle < 0 || middle > to - from)) opening = {};
      if (opening.width != 0) opening.MoveNearEdgeTo(std::max(opening.NearEdge() - moved, std::min(opening.NearEdge(), 0)));
    }
    section = all;
    if (otherEnds || divided) TakeEnds(state_, panel, piece);
    StoreInPanel(panel, piece, slot + 1);
    if (straight && (otherEnds || divided)) TakeSlitsAtColumns(walls[slot]);
    walls[slot].verticalLapOption = before.verticalLapOption;
    pieces.push_back(walls[slot]);
  }
  if (pieces.empty()) return Empty(walls[number - 1]);
  Wall kept = pieces.front();  // an opening is lost when no piece has it
  for (const Wall& piece : pieces)
    for (int n = 0; n < OpeningsOf(piece); ++n)
      if (OpeningAt(piece, n).width != 0) SetOpening(kept, n, OpeningAt(piece, n));
  AddLostOpenings(state_, before, kept, lost);
}

void Cad_Sub::FitWalls(const Box& changed) {
  StoreyTables& storey = state_.now;
  const Box area = WithMeetings(storey, changed);
  const LineSection shown = state_.section;  // by a dialog
  const PickedPoints picked = state_.picked;
  const CrossingBars crossingBars = state_.crossingBars;
  const bool modified = state_.modified;
  for (Wall& wall : storey.walls.Used()) {
    const WallSectionRecord* section = storey.sections.Of(wall);
    if (!section || !Touches(area, wall)) continue;
    if (section->wallTypeStructure != 0) {  // it ends at the floor above
      wall.topLevel = 0;
      WallFixed fixed = WallFixed::Of(wall.fixedFlags);
      fixed.level = true;
      wall.fixedFlags = fixed.Word();
    }
    if (IsStraight(storey, wall)) StoreAcross(wall, section->thickness);
  }
  JoinWalls(area);
  LostOpenings lost;
  for (int slot = 0; slot < storey.walls.used; ++slot)
    if (storey.walls[slot].section != 0 && Touches(area, storey.walls[slot])) FitWall(slot + 1, lost);
  for (int slot = storey.walls.used - 1; slot >= 0; --slot)
    if (storey.walls[slot].section == 0) DeleteMember(MemberKind::Wall, slot);
  wallEnds_.clear();
  wallsDividedAt_.clear();
  state_.section = shown;
  state_.picked = picked;
  state_.crossingBars = crossingBars;
  state_.modified = modified || storey.walls.used != 0;
  if (!lost.empty()) host_.Message(TextOfLostOpenings(state_, lost), "警告！");
}

}  // namespace plan
