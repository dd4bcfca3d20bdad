// Bars of a slab, a landing or a slab stair: their sizes in zones, and the rows of their runs
#pragma once
#include "common/bars/bar_zones.h"
#include "common/bars/slab_section.h"
#include "takeoffcalc/engine/state.h"

namespace slabs {

using namespace engine;

struct BarSet {  // of one size
  int diameter;
  BarName name;
  Mm endPitch, centrePitch;  // 0: it has none there
};
struct ZonedBars {  // top and bottom bars
  std::array<PitchedBars, 2> atEnds, inCentre;
};
std::vector<BarSet> BarSetsOf(const ZonedBars& bars);
// Top bars that are missing in the centre go down there. Empty: they cannot, as the bottom has no place for them
std::vector<BarSet> BentBarSetsOf(const ZonedBars& bars);

struct BarRuns {
  BarRuns(int diameter, BarName name);
  int diameter, name;
  std::array<int, kBarRuns> count{};  // in one member
  std::array<RunLength, kBarRuns> length{};
  std::array<double, kBarRuns> splices{};
  std::array<int, kBarRuns> position;  // the shape that the list shows
};
struct Joining {
  bool welded;
  Mm lap;
  LapRounding rounding;
};
void AddRuns(const TakeoffEngineState& e, const BarRuns& runs, const Joining& joining, std::vector<BarPart>& rows);

}  // namespace slabs
