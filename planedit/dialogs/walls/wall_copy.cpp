#include "planedit/dialogs/walls/wall_copy.h"

#include <set>

#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "plan/walls/wall_record.h"
#include "planedit/dialogs/walls/wall_line.h"
#include "planedit/dialogs/walls/wall_rules.h"

namespace plan {
namespace {

constexpr Mm kShortestLine = 10;

using Record = WallEditRecord;
using Source = const TakenWalls::Panel*;

CopyFault Build(const PlanState& state, Cad_Sub& engine, Segment line, Mm arcLength) {
  if (SegmentLength(line) < kShortestLine) return CopyFault::LineTooShort;
  return engine.BuildLineSection(WithWholeWalls(state, line), 1, arcLength) ? CopyFault::None : CopyFault::NoPanel;
}

Mm StartOn(const LineSection& section, Segment line) { return AxisFrame(section.line).To(OrderSegmentEnds(line).a).x; }

std::vector<TakenWalls::Panel> PanelsOn(const LineSection& section, Segment line) {
  std::vector<TakenWalls::Panel> panels;
  for (const LineSection::Panel& panel : section.panels) {
    const LineSection::Break& end = section.breaks[panel.end];
    const Mm start = StartOn(section, line);
    panels.push_back({end.code == LineSection::Free ? 0 : end.member, section.StartOf(panel.end) - start, end.at - start});
  }
  return panels;
}

struct Division {  // between two walls, or a wall and a free place: as wide as what stands there, if anything does
  Mm from, to;
  Mm Middle() const { return (from + to) / 2; }
};

void DivideFreePanel(LineSection& section, Division at) {  // in the middle of the place, unless something else stands there
  const auto holds = [&](const LineSection::Panel& panel) {
    const LineSection::Break& end = section.breaks[panel.end];
    return end.code == LineSection::Free && section.StartOf(panel.end) + kShortestLine <= at.from && at.to + kShortestLine <= end.at;
  };
  const auto found = std::ranges::find_if(section.panels, holds);
  if (found == section.panels.end()) return;
  const LineSection::Panel before = *found;  // the new break takes the place of the old one
  section.breaks.insert(section.breaks.begin() + static_cast<std::ptrdiff_t>(before.end), {at.Middle(), LineSection::Free, 0});
  for (auto behind = found; behind != section.panels.end(); ++behind) ++behind->end;
  section.panels.insert(found, before);
}

Mm PastAxis(const Wall& wall, bool atEnd) {  // what it has of a corner there
  const Outline body = OutlineOf(wall);
  const AxisFrame frame(body.axis);
  return atEnd ? body.body.high.x - frame.To(body.axis.b).x : frame.To(body.axis.a).x - body.body.low.x;
}

std::vector<Division> DivisionsOf(const StoreyTables& storey, const std::vector<TakenWalls::Panel>& panels) {
  std::vector<Division> divisions;
  for (std::size_t i = 1; i < panels.size(); ++i) {
    const TakenWalls::Panel &before = panels[i - 1], &behind = panels[i];
    const bool shortened = before.end == behind.start && before.wall != 0 && WallFixed::Of(storey.walls[before.wall - 1].fixedFlags).length;
    if ((before.wall == 0 && behind.wall == 0) || shortened) continue;
    Division division{before.end, behind.start};
    if (division.from == division.to)
      division.from = division.to +=
          before.wall != 0 ? -PastAxis(storey.walls[before.wall - 1], true) : PastAxis(storey.walls[behind.wall - 1], false);
    divisions.push_back(division);
  }
  return divisions;
}

Source SourceAt(const TakenWalls& taken, const TakenWalls::Panel& place) {  // the wall that shares most with it
  Source found = nullptr;
  Mm most = 0;
  for (const TakenWalls::Panel& panel : taken.panels) {
    const Mm shared = std::min(panel.end, place.end) - std::max(panel.start, place.start);
    const Mm length = std::min(panel.end - panel.start, place.end - place.start);
    if (panel.wall == 0 || shared <= most || IsOnlyOverhang(shared, length)) continue;
    found = &panel;
    most = shared;
  }
  return found;
}

// Walls on the line that are divided otherwise make room. False: the block has none for more of them.
bool Replace(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken) {
  LineSection& section = state.section;
  const std::vector<Division> divisions = DivisionsOf(state.now, taken.panels);
  const std::vector<TakenWalls::Panel> there = PanelsOn(section, line);
  std::set<int, std::greater<>> replaced;  // those behind a deleted one move up
  for (const TakenWalls::Panel& panel : there)
    if (panel.wall != 0 && SourceAt(taken, panel)) replaced.insert(panel.wall);
  const bool alike = std::ranges::equal(DivisionsOf(state.now, there), divisions, {}, &Division::Middle, &Division::Middle);
  const bool itself = std::ranges::any_of(taken.panels, [&](const auto& panel) { return replaced.contains(panel.wall); });
  if (!alike && !itself && !replaced.empty()) {
    const auto most = std::ssize(taken.panels) + std::ssize(there);
    if (state.now.walls.used - std::ssize(replaced) + most > state.now.walls.Capacity()) return false;
    TakenWalls kept = taken;  // deleting empties the list in the box
    for (const int number : replaced) {
      engine.DeleteMember(MemberKind::Wall, number - 1);
      for (TakenWalls::Panel& panel : kept.panels) panel.wall -= panel.wall > number;
    }
    taken = kept;
    engine.BuildLineSection(section.line, 1, 0);
  }
  const Mm start = StartOn(section, line);
  for (const auto& [from, to] : divisions) DivideFreePanel(section, {start + from, start + to});
  return true;
}

// All of the source but for its place; it ends as what stands there tells
Record CopyOf(const PlanState& state, const Record& source, const LineSection::Panel& panel, Mm length) {
  Record wall = source;
  wall.length = std::min(wall.length, length);
  if (!wall.fixed.level) wall.height = std::min(wall.height, panel.top - panel.bottom);
  TakeEnds(state, panel, wall);
  return wall;
}

}  // namespace

CopyFault TakeWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken) {
  taken = {};
  if (state.section.shape == MemberShape::Arc) {
    for (const Wall& wall : state.now.walls.Used())
      if (ShapeOf(wall) == MemberShape::Arc && LineOf(wall.axis) == line) taken.panels.push_back({state.now.walls.SlotOf(wall) + 1});
    taken.arc = !taken.panels.empty();
    return CopyFault::None;
  }
  const CopyFault fault = Build(state, engine, line, 0);
  if (fault != CopyFault::None) return fault;
  taken.length = RoundHalfUp(SegmentLength(line));
  taken.panels = PanelsOn(state.section, line);
  return CopyFault::None;
}

CopyFault CopyWalls(PlanState& state, Cad_Sub& engine, Segment line, TakenWalls& taken, LostOpenings& lost) {
  LineSection& section = state.section;
  WallTable& walls = state.now.walls;
  Mm rise = 0;
  std::optional<ArcData> arc;
  if (taken.arc) {
    rise = ToMm(ArcOf(walls[taken.panels.front().wall - 1]).rise);
    arc = ArcFromChord(line, rise);
    if (!arc) return CopyFault::LineTooShort;
  }
  const auto standsThere = [&](const TakenWalls::Panel& panel) { return panel.wall != 0 && StandsOn(walls, walls[panel.wall - 1], line); };
  if (!arc && std::ranges::none_of(taken.panels, standsThere)) engine.DivideWalls(line);  // what reaches beyond it stays as it is
  const CopyFault fault = Build(state, engine, line, arc ? arc->length : 0);
  if (fault != CopyFault::None) return fault;
  const bool byPlace = !arc && std::abs(taken.length - SegmentLength(line)) < kShortestLine;
  if (byPlace && !Replace(state, engine, line, taken)) return CopyFault::Target;

  const std::vector<TakenWalls::Panel> places = PanelsOn(section, line);
  LineSection whole = section;
  std::vector<Source> sources;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Source next = i < taken.panels.size() && taken.panels[i].wall != 0 ? &taken.panels[i] : nullptr;
    sources.push_back(byPlace ? SourceAt(taken, places[i]) : next);
    if (sources.back()) whole.breaks[whole.panels[i].end].code = LineSection::WallAlong;  // the wall beside it does not end free
  }
  std::set<Source> copied;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Source source = sources[i];
    const auto& [there, start, end] = places[i];
    Record wall{};
    if (!source || !LoadWallEdit(state.now, source->wall, wall)) continue;
    if (there == 0 && walls.used == walls.Capacity()) return CopyFault::Target;
    const int number = there != 0 ? there : walls.used + 1;
    const Wall stood = walls[number - 1];

    if (std::ranges::count(sources, source) > 1) {  // something that stands there divides it
      const Mm from = std::max(start - source->start, 0);
      KeepOpeningsIn(wall, {{from, 0}, {from + end - start, wall.height}});
      wall.length -= from;
    }
    section = whole;
    wall = CopyOf(state, wall, whole.panels[i], end - start);
    wall.axis = line;
    if (arc) TakeArc(wall, *arc, rise);
    section.panels = {whole.panels[i]};
    section.breaks[whole.panels[i].end].code = LineSection::Free;
    if (there == 0) Empty(walls[number - 1]);
    walls.Count(number - 1);
    engine.StorePanelWalls(number, wall);

    Wall& copy = walls[number - 1];
    engine.EndsFollow(copy);
    if (there != 0 && IsOblique(section.orientation)) {  // measured anew, it would creep by its rounding
      std::copy(std::begin(stood.axis), std::end(stood.axis), copy.axis);
      std::copy(std::begin(stood.outline) + 1, std::end(stood.outline), copy.outline + 1);
      copy.length = stood.length;
    }
    Wall entered = copy;
    for (int n = 0; n < wall.OpeningRows(); ++n) SetOpening(entered, n, wall.opening[static_cast<std::size_t>(n)]);
    AddLostOpenings(state, entered, copy, lost);
    if (copied.insert(source).second) {
      engine.CopyMemberBuildout(MemberKind::Wall, source->wall - 1, number - 1);
    } else {
      CopyBuildoutWords(walls[source->wall - 1], copy);
      LeaveFixedLines(copy);
    }
  }
  return CopyFault::None;
}

}  // namespace plan
