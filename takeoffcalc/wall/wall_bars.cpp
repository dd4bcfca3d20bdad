// The bars of a wall without its openings
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/wall/bar_rows.h"
#include "takeoffcalc/wall/lines_below.h"

namespace walls {
namespace {

// ---- bars from edge to edge

std::optional<int> SplicesOf(const Wall& wall, const WallBars& bars) {  // of upright bars, which are joined on each storey
  constexpr Mm kLongBar = 6000;
  const bool onPlan = bars.name == kUprightReinforcement || bars.name == kUprightEndBar;
  const bool joined = bars.name == kUprightBar || bars.name == kUprightThroughBar || (onPlan && wall.place);
  if (!joined || bars.length >= kLongBar) return {};
  if (wall.bearing) return wall.Splices();
  return wall.lapOption != kLapByForm ? wall.lapOption == kWithLap : wall.edges.ReachesNextStorey();
}

Mm ExtraLength(const Wall& wall, Way way) {
  if (!wall.place) return 0;
  const WallExtraLengths extra = ExtraLengthsOf(*wall.place->record);
  return way == Way::Upright ? extra.vertical : extra.horizontal;
}

struct Reach {  // into what lies below and above, in place of the anchorage
  Mm below = 0, above = 0;
};

void AddBetweenEdges(TakeoffEngineState& e, const Wall& wall, Way way, WallBars bars, int members, Reach reach = {}) {
  const bool upright = way == Way::Upright;
  const std::array anchored{upright ? wall.edges.bottom : wall.edges.start, upright ? wall.edges.top : wall.edges.end};
  const std::array instead{reach.below, reach.above};
  const auto held = [&](std::size_t end) { return anchored[end] || (!upright && wall.place && wall.place->meets[end]); };
  const bool bent = !upright && wall.bearing && wall.IsDouble() && wall.place->record->sideBarOption == kBentTwice;
  std::array<Mm, 2> ends{};
  for (std::size_t i = 0; i < 2; ++i) {
    if (anchored[i]) {
      ends[i] = instead[i] != 0 ? instead[i] : Anchorage(e, wall, way, bars.diameter);
    } else if (bent && !held(i) && held(1 - i)) {
      ends[i] = wall.thickness;
    }
  }
  // A bearing wall that is held at its top reaches into what carries it, also where its bottom edge is free
  if (reach.below != 0 && wall.bearing && wall.edges.top && wall.place->foundation != 0) ends[0] = reach.below;
  bars.end1 = ends[0];
  bars.end2 = ends[1] + ExtraLength(wall, way);
  bars.splices = SplicesOf(wall, bars);
  AddRow(e, wall, bars, members);
}

// ---- upright bars of a face in whose place others stand

int JunctionBarsInPlace(const Wall& wall) {
  if (!wall.place) return 0;
  const Situation& place = *wall.place;
  const int all = place.junctions.All();
  if (wall.bearing) return std::max(all - place.junctions.atEnd[0] - place.junctions.atEnd[1], 0);
  for (std::size_t shape = 0; shape < 3; ++shape) {
    const auto& [single, doubled] = place.junctions.count[shape];
    const bool hasDouble = doubled != 0 && place.record->crossing.doubled[shape][0] != 0;
    if (hasDouble || (single != 0 && place.record->crossing.single[shape] != 0)) return all;
  }
  return 0;
}

int EndBarsInPlace(const TakeoffEngineState& e, const Wall& wall, LayerOf layer) {
  if (!wall.place || e.spec.wall.endBarsInPlace == 0) return 0;
  const auto faces = [&](LayerOf of) {
    const Layer bars = BarsOf(e.spec, wall.section, Way::Upright, of);
    return (bars[0].first != 0) + (bars[1].first != 0);
  };
  const int main = faces(kMainLayer), other = faces(kOtherLayer), all = main + other, own = layer == kMainLayer ? main : other;
  if (own == 0) return 0;
  const int places = wall.place->record->endBarPlaces != 0 ? 2 : 1;
  const int bars = std::min(all * places, BarCount::Of(wall.endBars[0]).count + BarCount::Of(wall.endBars[1]).count);
  if (own == all || layer == kOtherLayer) return bars / all;
  return main == 2 && bars <= 2 ? bars / 2 : (bars + all - 1) / all;
}

// ---- the bars of the wall

void AddEndCaps(TakeoffEngineState& e, const Wall& wall, const SizedBars& bars) {
  int freeEnds = 0;
  for (std::size_t end = 0; end < 2; ++end) freeEnds += wall.place->crossing[end] == 0 && !wall.place->meets[end];
  const int caps = bars.count * freeEnds / 2;
  AddCaps(e, wall, bars.diameter, wall.place->record->sideBarOption == kBentTwice ? 2 * caps : caps, wall.places);
}

void AddMainBars(TakeoffEngineState& e, const Wall& wall, Way way, LayerOf layer) {
  const bool upright = way == Way::Upright;
  const Layer bars = BarsOf(e.spec, wall.section, way, layer);
  int inPlace = 0;
  if (upright) inPlace = JunctionBarsInPlace(wall) + (bars[0].number == 0 ? EndBarsInPlace(e, wall, layer) : 0);
  const auto count = [&](const FaceBars& face) {
    const int all = face.Across(upright ? wall.ClearLength() : wall.height, Spacing(wall, way));
    return face.number != 0 ? all : all - inPlace;
  };

  const bool intoBeams = wall.place && wall.IsThick() && !wall.bearing && upright && layer == kMainLayer;
  const int above = intoBeams ? e.spec.wall.extension[rule::kTop] : 0, below = intoBeams ? e.spec.wall.extension[rule::kBottom] : 0;
  const std::vector<SizedBars> sizes =
      BySize(bars, {count(bars[0]), count(bars[1])}, above != WallRules::kOuterFace && below != WallRules::kOuterFace);
  for (const SizedBars& size : sizes) {
    const auto reaches = [&](int rule) { return rule == WallRules::kBothFaces || (rule == WallRules::kOuterFace && size.face == 0); };
    const Reach reach{reaches(below) ? wall.place->foundation : 0, reaches(above) ? wall.place->beamAbove : 0};
    const WallBars row = upright ? WallBars{kUprightBar, kUprightMain, size.diameter, size.count, wall.height}
                                 : WallBars{kLevelBar, kLevelMain, size.diameter, size.count, wall.ClearLength()};
    AddBetweenEdges(e, wall, way, row, wall.places, reach);
  }
  if (!upright && layer == kMainLayer && wall.place && wall.IsDouble() && !sizes.empty()) AddEndCaps(e, wall, sizes[0]);
}

void AddJunctionBars(TakeoffEngineState& e, const Wall& wall) {
  const Situation& place = *wall.place;
  std::vector<SizedBars> sizes;
  const auto add = [&](int word, int junctions) {
    const BarCount bars = BarCount::Of(word);
    if (bars.count <= 0 || junctions == 0) return;
    const auto same = std::ranges::find(sizes, bars.diameter, &SizedBars::diameter);
    if (same != sizes.end()) {
      same->count += bars.count * junctions;
    } else {
      sizes.push_back({bars.diameter, bars.count * junctions, 0});
    }
  };
  const auto addRows = [&] {
    for (const SizedBars& size : sizes) {
      const Mm foot = wall.bearing && place.foundation != 0 ? FootAnchorage(e, wall, size.diameter) : 0;
      const int shape = foot != 0 && !wall.edges.bottom ? kUprightShape : kFootedShape;
      AddBetweenEdges(e, wall, Way::Upright, {kUprightReinforcement, shape, size.diameter, size.count, wall.height}, wall.places,
                      {foot, 0});
    }
    sizes.clear();
  };
  for (std::size_t shape = 0; shape < 3; ++shape)
    for (const U16& bars : place.record->crossing.doubled[shape]) add(bars, place.junctions.count[shape].doubled);
  addRows();
  for (std::size_t shape = 0; shape < 3; ++shape) add(place.record->crossing.single[shape], place.junctions.count[shape].single);
  addRows();
}

void AddInterruptedBars(TakeoffEngineState& e, const Wall& wall) {
  const WallSectionRecord& section = wall.section;
  const auto add = [&](Way way, int shape, int bars, WallSpacing spacing, Mm across, int faces, Mm length) {
    const BarCount between = BarCount::Of(bars);  // of each two main bars
    const int spaces = BarsAt(spacing).Across(across, kWallBars) - 1;
    const int count = WithinReach(std::int64_t{spaces} * between.count * faces);
    AddRow(e, wall, {kInterruptedBar, shape, between.diameter, count, length, 0, ExtraLength(wall, way)}, wall.places);
  };
  const WallSpacing upright = section.cutBarPitch[0] != 0 ? section.cutBarPitch[0] : section.spacing[0];
  add(Way::Upright, kUprightPiece, section.cutBars[0].value, upright, wall.length, 1, WithinReach(section.cutBarLength[0]));
  add(Way::Level, kLevelPiece, section.cutBars[1].value, section.cutBarPitch[1], wall.height, 2, WithinReach(section.cutBarLength[1]));
}

void AddEndBars(TakeoffEngineState& e, const Wall& wall) {
  WorkRuns<std::pair<int, int>> sets;  // diameter and number
  for (const int word : wall.endBars) sets.Add({BarCount::Of(word).diameter, BarCount::Of(word).count});
  sets.ForEachRun([&](const std::pair<int, int>& bars, int equal) {
    const Mm foot = wall.bearing ? FootAnchorage(e, wall, bars.first) : 0;
    const int shape = foot != 0 && wall.edges.bottom ? kFootedShape : kUprightShape;
    AddBetweenEdges(e, wall, Way::Upright, {kUprightEndBar, shape, bars.first, bars.second, wall.height}, equal * wall.places, {foot, 0});
  });
  const BarCount level = BarCount::Of(wall.levelEndBars);
  AddBetweenEdges(e, wall, Way::Level, {kLevelEndBar, kLevelShape, level.diameter, level.count, wall.length}, wall.places);
}

void AddDowels(TakeoffEngineState& e, const Wall& wall) {
  const Situation& place = *wall.place;
  const auto add = [&](const WallPlacementRecord::Dowel& dowel, bool byNumber, int inPlace) {
    const Mm across = wall.length - place.crossing[0] - place.crossing[1];
    const int count = byNumber ? int{dowel.spacing} : CountAtPitch(across, dowel.spacing, kWallBars) - inPlace;
    AddRow(e, wall, {kDowel, kDowelShape, dowel.diameter, count, dowel.length}, wall.places);
  };
  const auto& [first, second] = place.record->dowel;
  const int inPlace = place.junctions.All() + (first.mode == 1 ? 0 : EndBarsInPlace(e, wall, kMainLayer));
  add(first, first.mode == 1, inPlace);
  add(second, second.mode == 1, inPlace);
  add(place.record->thirdDowel, place.record->thirdDowel.mode == 0, 0);
}

void AddOtherLayer(TakeoffEngineState& e, const Wall& wall) {
  std::vector<BarPart>& bars = e.rows.bars;
  const std::size_t before = bars.size(), title = std::max<std::size_t>(before, 1);  // the first row has the name of the wall
  bars.resize(title + 1);
  AddMainBars(e, wall, Way::Upright, kOtherLayer);
  AddMainBars(e, wall, Way::Level, kOtherLayer);
  if (bars.size() == title + 1) return bars.resize(before);
  e.rows.Head(static_cast<int>(title) + (wall.place ? 0 : 1)) = {"その他", '+', 0};
}

}  // namespace

void AddBars(TakeoffEngineState& e, const Wall& wall) {
  if (!e.run.materials.bars || wall.length == 0 || wall.height == 0) return;
  AddMainBars(e, wall, Way::Upright, kMainLayer);
  if (wall.place) AddJunctionBars(e, wall);
  AddMainBars(e, wall, Way::Level, kMainLayer);
  AddInterruptedBars(e, wall);
  AddEndBars(e, wall);
  AddTies(e, wall, wall.places, Ties(wall), wall.thickness);
  if (wall.place) AddDowels(e, wall);
  AddOtherLayer(e, wall);
}

void AddThroughBars(TakeoffEngineState& e, const Wall& wall) {
  if (!e.run.materials.bars) return;
  LinesBelow(e.rows).Add({}, [&] {
    const BarCount level = BarCount::Of(wall.levelThroughBars), upright = BarCount::Of(wall.throughBars);
    AddBetweenEdges(e, wall, Way::Level, {kLevelThroughBar, kLevelShape, level.diameter, level.count, wall.ClearLength()}, 1);
    const Mm foot = wall.bearing && wall.place->onFoundation ? FootAnchorage(e, wall, upright.diameter) : 0;
    const int shape = foot != 0 && wall.edges.bottom ? kFootedShape : kUprightShape;
    AddBetweenEdges(e, wall, Way::Upright, {kUprightThroughBar, shape, upright.diameter, upright.count, wall.height}, 1, {foot, 0});
  });
}

}  // namespace walls
