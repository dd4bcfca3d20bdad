#include "plan/walls/wall_fit.h"

#include "common/buildout/line_store.h"
#include "common/members/wall_openings.h"
#include "common/records/proposals.h"
#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "plan/walls/line_section.h"
#include "plan/walls/older_walls.h"
#include "plan/walls/proposals.h"
#include "plan/walls/trim_openings.h"
#include "plan/walls/wall_edit.h"
#include "plan/walls/wall_pieces.h"
#include "plan/walls/wall_record.h"

namespace plan {

using namespace takeoff;

namespace {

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

// A wall that runs through at its end reaches to the far face of the walls that end there: the corner is its own. Where one goes on in line,
// the thicker one of both has what lies between these faces; two alike meet in the middle.
void ReachOverCorners(const StoreyTables& storey, const Wall& wall, LineSection& section) {
  const auto thickness = [](const Wall& each) { return OutlineOf(each).body.Depth(); };
  for (const bool atEnd : {false, true}) {
    const LineSection::Panel& panel = atEnd ? section.panels.back() : section.panels.front();
    const Mm from = atEnd ? section.breaks[panel.end].at : section.StartOf(panel.end);
    if (from != (atEnd ? section.end : section.start)) continue;
    const Wall *next = nullptr, *ending = nullptr;
    Mm low = from, high = from;  // of those that end there
    const Point beyond = Beyond(wall, atEnd);
    for (const Wall& other : storey.walls.Used()) {
      if (!StandsAt(storey, other, wall, beyond)) continue;
      if (!Crosses(other, wall)) {
        if (IsLow(other) == IsLow(wall)) next = &other;
        continue;
      }
      if (IsOblique(ClassifySegment(LineOf(other.axis))) || RunsThrough(storey, other, wall)) continue;
      ending = &other;
      const Box body = RectangleOf(other.outline);
      const bool alongX = section.orientation == LineClass::Horizontal;
      low = std::min(low, alongX ? body.low.x : body.low.y);
      high = std::max(high, alongX ? body.high.x : body.high.y);
    }
    if (!next && !ending) continue;
    const bool stronger = !next || thickness(wall) > thickness(*next);
    const Mm reach = next && thickness(wall) == thickness(*next) ? from : stronger == atEnd ? high : low;
    const LineSection::Break corner{reach, next ? LineSection::WallBeyond : LineSection::WallAcross,
                                    storey.walls.SlotOf(next ? *next : *ending) + 1};
    if (atEnd) {
      section.breaks[panel.end].at = reach;
      section.breaks.insert(section.breaks.begin() + static_cast<std::ptrdiff_t>(panel.end) + 1, corner);
    } else {
      section.breaks[panel.end - 1] = corner;
    }
  }
}

// What one panel has of a wall that lies along the line from `start` on. At a mere step it goes on into the next one
WallEditRecord PieceOf(const WallEditRecord& whole, Mm start, const LineSection& line, const LineSection::Panel& panel) {
  const Mm from = line.StartOf(panel.end), to = line.breaks[panel.end].at;
  const bool first = &panel == &line.panels.front(), last = &panel == &line.panels.back();
  WallEditRecord piece = whole;
  piece.fixed.goesOnAtStart |= !first;
  piece.fixed.goesOnAtEnd |= !last;
  const auto goOn = [](bool& anchored, int& formwork, bool& slit) { anchored = true, formwork = 0, slit = false; };
  if (!first && line.IsFreeBefore(panel)) goOn(piece.edges.start, piece.formwork[WallFace::Start], piece.choices.slits.start);
  if (!last && line.IsFreeAfter(panel)) goOn(piece.edges.end, piece.formwork[WallFace::End], piece.choices.slits.end);
  if (whole.fixed.length) {  // an entered length is that of the last piece
    const Mm reach = start + whole.length;
    piece.length = std::min(reach, to) - from;
    piece.fixed.length = reach < to || last;
  }
  for (WallOpening& opening : piece.Openings()) {
    const Mm middle = opening.NearEdge() + opening.width / 2;
    if (middle < from - start || middle > to - start || (middle == to - start && !last)) opening = {};
  }
  return piece;
}

void KeepOpeningsInPlace(WallEditRecord& wall, Mm moved) {  // in the plan, where the wall begins elsewhere now
  for (WallOpening& opening : wall.Openings()) {
    if (opening.width != 0) opening.MoveNearEdgeTo(std::max(opening.NearEdge() - moved, std::min(opening.NearEdge(), 0)));
  }
}

// An empty wall behind the one before it, with the bars and marks of the whole one. False: the block is full
bool AddPiece(Site& site, int slot, const Wall& whole) {
  WallTable& walls = site.storey.walls;
  if (walls.used == walls.Capacity()) {
    site.TellFull(walls.Capacity());
    return false;
  }
  std::rotate(walls.slots.begin() + slot, walls.slots.begin() + walls.used, walls.slots.begin() + walls.used + 1);
  ++walls.used;
  Empty(walls[slot]);
  static_cast<WallPlacementRecord&>(walls[slot]) = whole;
  walls[slot].supplement = whole.supplement;
  LeaveFixedLines(walls[slot]);
  site.ForgetMemberNumbers();
  return true;
}

void FitWall(Site& site, int number, const WallsBefore& past, bool inParts, LostOpenings& lost) {
  PlanState& state = site.state;
  WallTable& walls = site.storey.walls;
  LineSection& section = state.section;
  const Wall before = walls[number - 1];
  WallEditRecord whole{};
  if (!LoadWallEdit(site.storey, number, whole)) return Empty(walls[number - 1]);
  const WallEditRecord stood = whole;
  TakeFittings(state.fittings, whole);
  const bool straight = whole.shape != MemberShape::Arc;
  const Segment axis = LineOf(before.axis);
  state.picked = {2, {axis.a, axis.b}};
  section.direction = 1;
  section.shape = whole.shape;
  section.dummy = whole.dummy;
  const bool steps = straight && !inParts && !IsFrameless(*site.storey.sections.Of(before));
  const bool topEntered = whole.edges.form == WallForm::Standing || whole.fixed.height || whole.fixed.level;
  const SectionScope scope{.fitted = number,
                           .slabs = !whole.fixed.level,
                           .stepsAbove = steps && !topEntered,
                           .stepsBelow = steps && whole.edges.form != WallForm::Hanging};
  if (!BuildLineSection(state, axis, whole.length, scope)) return Empty(walls[number - 1]);
  if (straight && !IsOblique(section.orientation) && !whole.fixed.length) ReachOverCorners(site.storey, before, section);
  Follow(state, stood, whole);

  LineSection line = section;
  const bool divided = line.panels.size() > 1;
  const bool otherEnds = straight && (past.HasChanged(site.storey, before, false) || past.HasChanged(site.storey, before, true));
  const Mm start = straight ? OutlineOf(before).body.low.x : 0;
  whole.axis = line.line;
  std::vector<Wall> pieces;
  for (const LineSection::Panel& panel : line.panels) {
    const Mm from = straight ? line.StartOf(panel.end) : 0;
    if (divided && whole.fixed.length && from >= start + whole.length) break;
    const int slot = number - 1 + static_cast<int>(pieces.size());
    if (!pieces.empty()) {
      if (!AddPiece(site, slot, before)) break;
      for (LineSection::Break& at : line.breaks) at.member += at.code != LineSection::Column && at.member > slot;  // those behind it
    }
    WallEditRecord piece = divided ? PieceOf(whole, start, line, panel) : whole;
    KeepOpeningsInPlace(piece, std::abs(from - start) < 2 * kPlanUnit ? 0 : from - start);  // an oblique one is rounded
    section = line;
    if (otherEnds || divided) {
      const bool first = panel.end == line.panels.front().end, last = panel.end == line.panels.back().end;
      TakeEnds(first && !IsClosed(site.storey, before, false), last && !IsClosed(site.storey, before, true), piece);
    }
    StoreInPanel(state, panel, piece, slot + 1);
    walls[slot].verticalLapOption = whole.choices.verticalLap;
    pieces.push_back(walls[slot]);
  }
  if (pieces.empty()) return Empty(walls[number - 1]);
  Wall kept = pieces.front();  // an opening is lost when no piece has it
  for (const Wall& piece : pieces)
    for (int n = 0; n < OpeningsOf(piece); ++n)
      if (OpeningAt(piece, n).width != 0) SetOpening(kept, n, OpeningAt(piece, n));
  AddLostOpenings(state, before, kept, lost);
}

bool AreLevel(const Wall& first, const Wall& second) {
  return std::abs(ToMm(first.height - second.height)) <= kMostStep && std::abs(ToMm(first.topLevel - second.topLevel)) <= kMostStep;
}

bool JoinWalls(Site& site, const Box& area) {  // what nothing divides any more
  StoreyTables& storey = site.storey;
  bool any = false;
  for (bool found = true; found; any |= found) {
    found = false;
    int gone = 0;
    ForNeighbours(storey, area, [&](Wall& first, Wall& second) {
      if (found || !AreLevel(first, second) || IsDivided(storey, first, second)) return;
      const std::optional<Wall> joined = JoinedWall(first, second);
      if (!joined) return;
      found = true;
      gone = storey.walls.SlotOf(second);
      if (HasHandLines(second.buildout)) second.buildout = first.buildout;
      first = *joined;
    });
    if (found) site.Delete(MemberKind::Wall, gone);
  }
  return any;
}

}  // namespace

void WallsBefore::TakeEnds(const Wall& wall, bool startClosed, bool endClosed) {
  ends.push_back({Beyond(wall, false), startClosed});
  ends.push_back({Beyond(wall, true), endClosed});
}

void WallsBefore::FreeEnds(const Wall& wall) {
  TakeEnds(wall, false, false);
  TakeEnds(wall, true, true);
}

bool WallsBefore::HasChanged(const StoreyTables& storey, const Wall& wall, bool atEnd) const {
  const End other{Beyond(wall, atEnd), !IsClosed(storey, wall, atEnd)};
  return std::ranges::find(ends, other) != ends.end();
}

void LoosenWalls(Site& site, const Box& changed, WallsBefore& before) {
  StoreyTables& storey = site.storey;
  const Box area = WithMeetings(storey, changed);
  for (Wall& wall : storey.walls.Used()) {
    if (!IsStraight(storey, wall) || !Touches(area, wall)) continue;
    MoveEndsOntoAxes(storey, wall);
    const auto closed = [&](bool atEnd) {
      return IsClosed(storey, wall, atEnd) && !(IsEverywhere(area) && HasFormworkWithin(storey, wall, atEnd));
    };
    before.TakeEnds(wall, closed(false), closed(true));
  }
}

void FitWalls(Site& site, const Box& changed, const WallsBefore& before, bool inParts) {
  PlanState& state = site.state;
  StoreyTables& storey = site.storey;
  const Box area = WithMeetings(storey, changed);
  const LineSection shown = state.section;  // by a dialog
  const PickedPoints picked = state.picked;
  const CrossingBars crossingBars = state.crossingBars;
  const bool modified = state.modified;
  for (Wall& wall : storey.walls.Used()) {
    const WallSectionRecord* section = storey.sections.Of(wall);
    if (!section || !Touches(area, wall)) continue;
    if (IsFrameless(*section)) {  // it ends at the floor above
      wall.topLevel = 0;
      WallFixed fixed = WallFixed::Of(wall.fixedFlags);
      fixed.level = true;
      wall.fixedFlags = fixed.Word();
    }
    if (IsStraight(storey, wall)) StoreAcross(wall, section->thickness);
  }
  LostOpenings lost;
  const auto fit = [&] {
    for (int slot = 0; slot < storey.walls.used; ++slot)
      if (storey.walls[slot].section != 0 && Touches(area, storey.walls[slot])) FitWall(site, slot + 1, before, inParts, lost);
  };
  if (!inParts) JoinWalls(site, area);
  fit();
  if (!inParts && JoinWalls(site, area)) fit();  // those that have become as high as each other
  for (int slot = storey.walls.used - 1; slot >= 0; --slot)
    if (storey.walls[slot].section == 0) site.Delete(MemberKind::Wall, slot);
  state.section = shown;
  state.picked = picked;
  state.crossingBars = crossingBars;
  state.modified = modified || storey.walls.used != 0;
  if (!lost.empty()) site.host.Message(TextOfLostOpenings(state, lost), "警告！");
}

}  // namespace plan
