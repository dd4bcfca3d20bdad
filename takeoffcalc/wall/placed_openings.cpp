// The openings of a wall on a plan: equal ones together, as far as they touch its edges alike
#include <map>

#include "takeoffcalc/wall/lines_below.h"
#include "takeoffcalc/wall/opening_group.h"

namespace walls {
namespace {

constexpr Mm kNear = 100;  // an opening so close to an edge of the wall reaches it

struct PlacedOpening : OpeningGroup {
  Mm toEnd, toTop;
  int endsTouched;
};
using Key = std::array<int, 16>;

void AddBlockSizes(const Wall& wall, PlacedOpening& opening) {
  constexpr int kUpToTop = 1;
  const WallSectionRecord& section = wall.section;
  const auto within = [&](Mm limit) {
    return std::pair(std::clamp(opening.opening.position, 0, limit), std::clamp(opening.toEnd, 0, limit));
  };
  const Mm jamb = std::max(WithinReach(section.jambWidth), 0), bearing = std::max(WithinReach(section.lintelBearing), 0);
  const auto [start, end] = within(jamb);
  opening.jambs = {start, end, jamb};
  if (section.lintelHeight == 0 || opening.toTop <= 0) return;
  const auto [before, after] = within(bearing);
  opening.lintelLength = before + opening.opening.width + after;
  opening.lintelHeight = section.lintelHeight == kUpToTop ? opening.toTop : std::min(WithinReach(section.lintelHeight), opening.toTop);
}

int AnchoredEnds(const Wall& wall, const PlacedOpening& opening, const CutBars& cut) {
  const WallEdges& edges = wall.edges;
  const auto& [way, across, length, less, fromStart, toEnd] = cut;
  const Mm below = opening.opening.sill + opening.opening.height - length;
  if (way == Way::Upright) return (edges.top && opening.toTop < kNear) + (edges.bottom && below < kNear);
  return (edges.start && opening.opening.position + fromStart < kNear) + (edges.end && opening.toEnd + toEnd < kNear);
}

std::optional<int> CutSplices(const Wall& wall, const Opening& opening) {  // as the upright bars of the wall have them
  constexpr Mm kLongBar = 6000;
  if (wall.bearing) return std::min<int>(opening.sill == 0, wall.Splices());
  const bool joined = wall.edges.ReachesNextStorey() && wall.lapOption != kWithoutLap && wall.height < kLongBar;
  return joined ? std::optional<int>(wall.lapOption <= kWithLap) : std::nullopt;
}

PlacedOpening Place(const TakeoffEngineState& e, const Wall& wall, const Opening& opening) {
  PlacedOpening placed{};
  placed.opening = opening;
  placed.toEnd = wall.length - opening.position - opening.width;
  placed.toTop = wall.height - opening.sill - opening.height;
  placed.endsTouched = (opening.position <= 0) + (placed.toEnd <= 0);
  if (wall.IsBlock()) AddBlockSizes(wall, placed);
  placed.parts = PartsOf(e, wall, opening, placed.jambs);
  const bool round = placed.parts.shape == OpeningShape::Circle;
  for (const CutBars& cut : CutsOf(placed, SquareSide(placed.parts)))
    placed.cuts.push_back({cut, round ? 0 : AnchoredEnds(wall, placed, cut)});
  placed.splices = CutSplices(wall, opening);
  placed.name = NameOf(e, opening, " 開口 ");
  return placed;
}

Key KeyOf(const Wall& wall, const PlacedOpening& opening) {
  const auto& [start, end, widest] = opening.jambs;
  Key key{static_cast<int>(opening.parts.shape),
          opening.opening.fitting,
          opening.endsTouched,
          opening.opening.width,
          opening.opening.height,
          wall.bearing && opening.opening.sill != 0,
          opening.lintelLength,
          opening.lintelHeight,
          start,
          end};
  for (std::size_t i = 0; i < opening.cuts.size(); ++i) key[10 + i] = opening.cuts[i].anchored;
  return key;
}

// ---- formwork

void AddEndFaces(WorkRuns<OpeningFace>& faces, const Wall& wall, const PlacedOpening& opening) {
  if (wall.IsBlock() || opening.parts.shape == OpeningShape::Circle) return;
  const OpeningParts& parts = opening.parts;
  const auto& [bottom, end, start, left, right] = wall.formwork.kind;
  if (opening.opening.position < kNear) faces.Add({start, false, wall.endWidth[0], parts.HeightAtStart()});
  if (opening.toEnd < kNear) faces.Add({end, false, wall.endWidth[1], parts.HeightAtEnd()});
  if (opening.opening.sill < kNear) faces.Add({bottom, false, wall.thickness, parts.main.width});
}

void AddReveals(TakeoffEngineState& e, const Wall& wall, const std::vector<PlacedOpening>& openings) {
  const int kind = wall.place->record->revealFormwork;
  if (!e.run.materials.formwork || wall.IsBlock() || kind == 0 || !RevealFormwork::Of(e.spec.openingFormwork).taken) return;
  WorkRuns<Mm> lengths;
  for (const PlacedOpening& opening : openings)
    lengths.Add(RevealLength(opening.opening, PartsOf(e, wall, opening.opening, {}), wall.length, wall.height));
  lengths.ForEachRun([&](Mm length, int equal) { AddFace(e, kind, equal, length, wall.thickness); });
}

// ---- bars

// Level bars are bent or capped where an opening ends them. `endsTouched`: of the wall, where no bars are left beside it
void AddSideBars(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group, int endsTouched) {
  const int option = wall.place->record->sideBarOption;
  if (!wall.IsDouble() || endsTouched > 1 || (option != kCaps && option != kBentTwice)) return;
  const auto& [shape, main, start, end] = group.parts;
  const Layer layer = BarsOf(e.spec, wall.section, Way::Level, kMainLayer);
  const auto over = [&](Mm height) {
    return BySize(layer, {CutOver(layer[0], wall, Way::Level, height), CutOver(layer[1], wall, Way::Level, height)});
  };
  const std::vector<SizedBars> bars = over(main.height);
  if (bars.empty()) return;
  const auto atAnchored = std::ranges::find(group.cuts, Way::Level, &WallCut::way);
  const int anchored = wall.bearing ? endsTouched : atAnchored->anchored;
  int count = (option == kCaps ? 1 : 2) * bars[0].count;
  if (anchored == 1) count /= 2;
  if (anchored == 2) count = 0;
  if (option == kCaps && !wall.bearing && anchored > 0) {  // beside the low parts there is a further end
    const Mm atStart = start.height != 0 ? main.height - start.height : 0, atEnd = end.height != 0 ? main.height - end.height : 0;
    const std::vector<SizedBars> further = over(anchored == 2 ? atStart + atEnd : std::max(atStart, atEnd));
    if (!further.empty()) count += further[0].count / 2;
  }
  AddCaps(e, wall, bars[0].diameter, count, group.count);
}

void DeductTies(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group) {
  const double share = group.parts.Area() * 1e6 / (1.0 * std::max(wall.length, 1) * std::max(wall.height, 1));
  AddTies(e, wall, -group.count, static_cast<int>(std::min(Ties(wall) * share, 1e8)), wall.thickness);
}

WallBars RunningThrough(const TakeoffEngineState& e, const Wall& wall, const WallBars& bars) {  // from floor to floor
  const WallEdges& edges = wall.edges;
  const Mm end = FloorAnchorage(e, wall, bars.diameter);
  const bool footed = edges.bottom && wall.place->onFoundation;
  return {bars.name,           footed ? kFootedShape : kUprightShape,
          bars.diameter,       bars.count,
          wall.height,         footed ? FootAnchorage(e, wall, bars.diameter) : edges.bottom ? end : 0,
          edges.top ? end : 0, wall.place->splices};
}

void AddReinforcement(TakeoffEngineState& e, const Wall& wall, const std::vector<PlacedOpening>& openings) {
  WorkRuns<WallBars> rows;
  for (const PlacedOpening& opening : openings) {
    std::vector<WallBars> bars = ReinforcementOf(e, wall, opening.opening);
    if (wall.bearing && OpeningAt(*wall.place->record, opening.opening.number).runsThrough) bars[0] = RunningThrough(e, wall, bars[0]);
    for (const WallBars& row : bars) rows.Add(row);
  }
  rows.ForEachRun([&](WallBars bars, int equal) {
    bars.count *= equal;
    AddRow(e, wall, bars, 1);
  });
}

void AddGroup(TakeoffEngineState& e, const Wall& wall, const std::vector<PlacedOpening>& openings) {
  OpeningGroup group = openings[0];
  group.count = static_cast<int>(openings.size());
  WorkRuns<OpeningFace> faces;
  for (const PlacedOpening& opening : openings) {
    AddBothFaces(faces, wall, opening);
    AddEndFaces(faces, wall, opening);
  }
  AddOpening(e, wall, group, faces, 1);
  if (e.run.materials.bars) {
    if (group.IsCounted(e.spec)) {
      DeductBars(e, wall, group, kMainLayer);
      DeductBars(e, wall, group, kOtherLayer);
      AddSideBars(e, wall, group, openings[0].endsTouched);
      DeductTies(e, wall, group);
    }
    AddReinforcement(e, wall, openings);
    AddLintelBars(e, wall, group);
  }
  AddReveals(e, wall, openings);
}

}  // namespace

void AddPlacedOpenings(TakeoffEngineState& e, const Wall& wall) {
  std::map<Key, std::vector<PlacedOpening>> groups;
  for (const Opening& opening : OpeningsOf(e, *wall.place->record)) {
    const PlacedOpening placed = Place(e, wall, opening);
    groups[KeyOf(wall, placed)].push_back(placed);
  }
  LinesBelow lines(e.rows);
  for (const auto& [key, openings] : groups)
    lines.Add({openings[0].name, '-', static_cast<int>(openings.size())}, [&] { AddGroup(e, wall, openings); });
}

}  // namespace walls
