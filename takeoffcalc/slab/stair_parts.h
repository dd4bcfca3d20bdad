// The parts of a stair, each with all its quantities, and what they have in common
#pragma once
#include "common/records/single_items.h"
#include "common/records/wall_words.h"
#include "takeoffcalc/engine/quantities.h"
#include "takeoffcalc/slab/bar_runs.h"

namespace stairs {

using namespace slabs;

// Counted from 0. An empty part adds nothing
void TakeFlight(TakeoffEngineState& e, const StairRecord& stair, std::size_t number);
void TakeExtraBars(TakeoffEngineState& e, const StairRecord& stair);
void TakeLanding(TakeoffEngineState& e, const StairRecord& stair, std::size_t number);
void TakeHandrailWall(TakeoffEngineState& e, const StairRecord& stair, std::size_t number);

void BeginPart(TakeoffEngineState& e, int count);  // equal parts; an empty row lies between it and those before

struct Anchored {  // ends of the bars that run along a part and across it; of a flight from below, and its two sides
  explicit Anchored(int flags);
  std::array<bool, 2> along, across;
};

// ---- bars

Mm RuleLength(const TakeoffEngineState& e, LengthSpec rule, int diameter, bool slab = false);

struct StairBars {
  int diameter, members;
  Mm length;
  std::array<Mm, 2> ends{};
  int count;  // in one member
  int name, position;
};
void AddStairBars(TakeoffEngineState& e, const StairBars& bars);
inline int CountAcross(Mm width, Mm pitch) { return CountAtPitch(width, pitch, kZoneBars); }

struct BarLayer {  // top and bottom bars that lie side by side
  Mm length, width;
  Mm endZone = 0;    // of zoned bars
  bool main = true;  // otherwise they distribute the load
  bool slabStair = false;
  Mm thickness = 0;
  std::array<bool, 2> anchored{};
};
void AddLayer(TakeoffEngineState& e, const BarLayer& layer, const std::array<PitchedBars, 2>& bars);
void AddZonedLayer(TakeoffEngineState& e, const BarLayer& layer, const ZonedBars& bars, bool bent);

// ---- formulas

void AddFormula(TakeoffEngineState& e, Column column, FormulaText text);  // not twice in turn

}  // namespace stairs
