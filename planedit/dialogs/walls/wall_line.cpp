#include "planedit/dialogs/walls/wall_line.h"

#include <set>

#include "common/records/proposals.h"
#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "plan/walls/wall_edit.h"
#include "plan/walls/wall_record.h"
#include "planedit/dialogs/walls/wall_rules.h"

namespace plan {
namespace {

using Record = WallEditRecord;

constexpr Mm kShortestPiece = 10;
constexpr Mm kRoundingOfDiagonals = 5;  // by which their ends may seem to lie further out

Record AsLongAsItIs(Record wall) {  // from its start to where it really ends
  wall.frameEnd = wall.frameStart + wall.length;
  wall.endShortening = 0;
  return wall;
}

Record PieceOf(Record wall, Mm from, Mm to) {
  const int jamb = wall.block ? 0 : kPlainFormwork;
  if (from != wall.frameStart) wall.edges.start = wall.choices.slits.start = false, wall.formwork[WallFace::Start] = jamb;
  if (to != wall.frameEnd) wall.edges.end = wall.choices.slits.end = false, wall.formwork[WallFace::End] = jamb;
  KeepOpeningsIn(wall, {{from - wall.frameStart, 0}, {to - wall.frameStart, wall.height}});
  if (!wall.edges.IsPartHigh()) wall.edges.form = FormByEnds(wall.edges);
  wall.frameStart = from;
  wall.frameEnd = to;
  wall.length = to - from;
  return wall;
}

}  // namespace

Segment WithWholeWalls(const PlanState& state, Segment picked) {
  if (state.section.shape == MemberShape::Arc) return picked;
  picked = OrderSegmentEnds(picked);
  const AxisFrame frame(picked);
  const Segment reach = ToFrame(frame, picked);
  const Mm rounding = IsOblique(ClassifySegment(picked)) ? kRoundingOfDiagonals : 0;
  Mm start = reach.a.x, end = reach.b.x;
  for (const Wall& wall : state.now.walls.Used()) {
    if (!StandsOn(state.now.walls, wall, picked)) continue;
    const Box body = Widened(BoxIn(frame, OutlineOf(wall).quad), rounding, 0);
    const Segment axis = OrderSegmentEnds(ToFrame(frame, LineOf(wall.axis)));
    if (body.low.x < reach.a.x) start = std::min({start, body.low.x, axis.a.x});
    if (body.high.x > reach.b.x) end = std::max({end, body.high.x, axis.b.x});
  }
  return {picked.a + Along(frame, start - reach.a.x), picked.b + Along(frame, end - reach.b.x)};
}

void KeepStoredDiagonal(const LineSection& line, std::size_t endingBreak, const Record& stored, Record& wall) {
  if (wall.shape == MemberShape::Arc || !IsOblique(line.orientation) || line.breaks[endingBreak].code != LineSection::WallAlong) return;
  wall.axis = stored.axis;
  std::copy(stored.outline.begin() + 1, stored.outline.end(), wall.outline.begin() + 1);  // all but its thickness
}

void StoreWithOpenings(PlanState& state, const Record& wall, int number, LostOpenings& lost) {
  StoreWallEdit(state, wall, number);
  const Wall entered = state.now.walls[number - 1];
  TrimOpenings(state, number, wall.length, wall.height);
  AddLostOpenings(state, entered, state.now.walls[number - 1], lost);
}

bool WallLine::Build() {
  section_.currentWall = 0;
  if (section_.shape != MemberShape::Arc) engine_.DivideWalls(state_.picked.FirstTwo());
  return engine_.BuildLineSection(WithWholeWalls(state_, state_.picked.FirstTwo()), section_.direction, section_.arcLength);
}

int WallLine::WallIn(int division) const {
  const LineSection::Break& end = section_.breaks[Division(division).end];
  return end.code == LineSection::WallAlong ? end.member : 0;
}

bool WallLine::Load(int division, Record& wall) {
  if (!engine_.PreparePanelWall(static_cast<std::size_t>(division), wall)) return false;
  if (section_.newWall) BeginNewWall(state_, wall);
  if (wall.shape == MemberShape::Arc) {  // also one that stands takes the rise that was entered
    const Mm length = wall.length;
    if (const auto arc = ArcFromChord(section_.line, section_.arcRise)) TakeArc(wall, *arc, section_.arcRise);
    if (wall.fixed.length) wall.length = length;
  }
  if (!section_.newWall && wall.shape != MemberShape::Arc &&
      !IsOblique(section_.orientation)) {  // its division may begin a little before it
    wall.frameStart = wall.outline[section_.orientation == LineClass::Horizontal ? 0 : 1];
    wall.frameEnd = wall.frameStart + wall.length;
  }
  const WallSectionRecord* section = Registered(state_.now.sections.walls, wall.section);
  if (section && IsFrameless(*section) && wall.edges.form != WallForm::Standing) wall.topLevel = 0;
  if (wall.choices.verticalLap == kLapByForm) wall.choices.verticalLap = UsualLap(state_.spec.wall.lowWall, wall);
  CloseOpeningGaps(wall);
  return true;
}

bool WallLine::HasRoom(int division, int walls) const {
  return state_.now.walls.used - (WallIn(division) != 0) + walls <= state_.now.walls.Capacity();
}

int WallLine::NewSlot() {
  WallTable& walls = state_.now.walls;
  Empty(walls[walls.used]);
  return ++walls.used;
}

void WallLine::PlaceEnds(Record& wall, std::size_t endingBreak) const {
  const Record former = wall;
  if (wall.shape != MemberShape::Arc) wall.axis = section_.line;
  PanelWallEnds(state_, wall, static_cast<int>(endingBreak));
  const Segment picked = OrderSegmentEnds(state_.picked.FirstTwo());
  const Segment& line = section_.line;
  if (line.a != picked.a && wall.axis.a == line.a) wall.axis.a = former.axis.a;  // an overhang does not lengthen it
  if (line.b != picked.b && wall.axis.b == line.b) wall.axis.b = former.axis.b;
  KeepStoredDiagonal(section_, endingBreak, former, wall);
}

void WallLine::Store(Record wall, int number, std::size_t endingBreak) {
  DropUnfinishedEntries(wall);
  PlaceEnds(wall, endingBreak);
  const Wall& old = state_.now.walls[number - 1];
  const Segment before = old.section != 0 ? LineOf(old.axis) : wall.axis;
  engine_.Refitted(BoxOf(std::array{before.a, before.b, wall.axis.a, wall.axis.b}), kWalls,
                   [&] { StoreWithOpenings(state_, wall, number, lost_); });
  state_.slitClass = wall.choices.slits.widthClass;
  state_.lastWall = wall;
}

void WallLine::StorePart(const Record& part, const Wall& whole, int number, std::size_t endingBreak) {
  const int stored = number != 0 ? number : NewSlot();
  Store(part, stored, endingBreak);
  if (stored == number) return;
  Wall& wall = state_.now.walls[stored - 1];
  CopyBuildoutWords(whole, wall);
  LeaveFixedLines(wall);
}

bool WallLine::Register(int division, const Record& wall) {
  if (!HasRoom(division, 1)) return false;
  const LineSection::Panel panel = Division(division);
  if (const int number = WallIn(division)) return Store(wall, number, panel.end), true;
  Refitted([&] {
    const int number = NewSlot();
    Store(wall, number, panel.end);
    engine_.EndsFollow(state_.now.walls[number - 1], !section_.IsFreeBefore(panel), !section_.IsFreeAfter(panel));
  });
  return true;
}

bool WallLine::SplitBeside(int division, const Record& whole, const WallOpening& gap) {
  const Record wall = AsLongAsItIs(whole);
  const Mm gapStart = wall.frameStart + gap.x, gapEnd = gapStart + gap.width;
  const bool before = gapStart - wall.frameStart >= kShortestPiece, after = wall.frameEnd - gapEnd >= kShortestPiece;
  if (!HasRoom(division, before + after)) return false;
  if (!before && !after) return Delete(division), true;

  int reused = WallIn(division);
  const Wall entered = reused != 0 ? state_.now.walls[reused - 1] : Wall{};
  const std::size_t end = Division(division).end;
  section_.breaks[end].code = LineSection::Free;
  section_.breaks.insert(section_.breaks.begin() + static_cast<std::ptrdiff_t>(end), {{gapStart}, {gapEnd}});
  if (before) StorePart(PieceOf(wall, wall.frameStart, gapStart), entered, std::exchange(reused, 0), end);
  if (after) StorePart(PieceOf(wall, gapEnd, wall.frameEnd), entered, reused, end + 2);
  return true;
}

bool WallLine::SplitAlong(int division, const Record& whole, const WallOpening& gap) {
  if (!HasRoom(division, 1)) return false;
  Record wall = AsLongAsItIs(whole);
  const bool hangs = gap.y == 0;
  KeepOpeningsIn(wall, {{0, hangs ? gap.height : 0}, {wall.length, hangs ? wall.height : gap.y}});
  wall.height -= gap.height;
  if (hangs) {
    wall.edges.form = WallForm::Hanging;
    wall.edges.bottom = wall.choices.slits.bottom = false;
    wall.formwork[WallFace::Bottom] = wall.block ? 0 : FaceFormwork(wall);
  } else {
    wall.edges.form = WallForm::Standing;
    wall.edges.top = false;
    wall.formwork[WallFace::Bottom] = 0;
    wall.frameTop -= gap.height;
  }
  wall.choices.verticalLap = UsualLap(state_.spec.wall.lowWall, wall);
  StorePart(wall, {}, WallIn(division), Division(division).end);
  return true;
}

bool WallLine::CopyToFreeDivisions(int from) {
  Record wall{};
  if (!LoadWallEdit(state_.now, WallIn(from), wall) || wall.shape == MemberShape::Arc) return true;
  int free = 0;
  for (int division = 0; division < Divisions(); ++division) free += WallIn(division) == 0;
  const bool room = state_.now.walls.used + free <= state_.now.walls.Capacity();
  wall.axis = section_.line;
  const int before = state_.now.walls.used;
  Refitted([&] {
    engine_.StorePanelWalls(0, wall);
    for (int slot = before; slot < state_.now.walls.used; ++slot)
      AddLostOpenings(state_, state_.now.walls[WallIn(from) - 1], state_.now.walls[slot], lost_);
  });
  return room;
}

void WallLine::Delete(int division) {
  if (WallIn(division) != 0) Refitted([&] { engine_.DeleteMember(MemberKind::Wall, WallIn(division) - 1); });
}

void WallLine::DeleteAll() {
  std::set<int, std::greater<>> walls;  // those behind a deleted one move up
  for (int division = 0; division < Divisions(); ++division) walls.insert(WallIn(division));
  walls.erase(0);
  Refitted([&] {
    for (const int wall : walls) engine_.DeleteMember(MemberKind::Wall, wall - 1);
  });
}

std::string WallLine::TakeLostOpenings() {
  const LostOpenings lost = std::exchange(lost_, {});
  return lost.empty() ? "" : TextOfLostOpenings(state_, lost);
}

}  // namespace plan
