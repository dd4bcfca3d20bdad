// Equal openings of a wall: what they take off, and what is cast and laid around them
#pragma once
#include "common/members/wall_openings.h"
#include "takeoffcalc/engine/project_snapshot.h"
#include "takeoffcalc/engine/work_runs.h"
#include "takeoffcalc/wall/bar_rows.h"

namespace walls {

struct WallCut : CutBars {
  int anchored = 0;  // ends that would lie in a member
};

struct OpeningGroup {
  std::string name = {};  // of the fitting
  int count = 1;          // in all equal walls
  Opening opening = {};
  Jambs jambs = {};  // of a block wall, as the lintel
  Mm lintelLength = 0, lintelHeight = 0;
  OpeningParts parts = {};
  std::vector<WallCut> cuts = {};
  std::optional<int> splices = {};                   // of the upright bars there; otherwise by their length
  bool IsCounted(const EstimationSpec& spec) const;  // small ones are not taken off
};
std::vector<Opening> OpeningsOf(const TakeoffEngineState& e, const WallPlacementRecord& wall);
int FittingOf(const TakeoffEngineState& e, const Opening& opening);  // from 1; 0: none
std::string NameOf(const TakeoffEngineState& e, const Opening& opening, const char* without);
OpeningParts PartsOf(const TakeoffEngineState& e, const Wall& wall, const Opening& opening, const Jambs& jambs);

struct OpeningFace {  // a part of the wall's formwork that is missing
  int kind;
  bool shaped;  // the opening with its parts, otherwise these sizes
  Mm width, height;
  auto operator<=>(const OpeningFace&) const = default;
};
void AddBothFaces(WorkRuns<OpeningFace>& faces, const Wall& wall, const OpeningGroup& group);

// Concrete and formwork; `faces` of one of `places` equal openings
void AddOpening(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group, WorkRuns<OpeningFace>& faces, int places);

std::vector<CutBars> CutsOf(const OpeningGroup& group, Mm squareSide);  // the bars of a block wall go on through the jambs
int CutOver(const FaceBars& bars, const Wall& wall, Way way, Mm across);
void DeductBars(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group, LayerOf layer);
std::vector<WallBars> ReinforcementOf(const TakeoffEngineState& e, const Wall& wall, const Opening& opening);
void AddLintelBars(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group);

void AddPlacedOpenings(TakeoffEngineState& e, const Wall& wall);  // all of a wall on a plan

}  // namespace walls
