// The bars of a wall: they stand upright or lie level, on one face or on both
#pragma once
#include <optional>
#include <vector>

#include "common/members/wall_openings.h"
#include "takeoffcalc/wall/wall.h"

namespace walls {

struct FaceBars {  // of one diameter, or of two in turn
  int first = 0, second = 0;
  int number = 0;  // or by their pitch
  Mm pitch = 0;
  int Across(Mm length, PitchRule rule) const { return number != 0 ? number : CountAtPitch(length, pitch, rule); }
};
FaceBars BarsAt(WallSpacing spacing);                                                      // without diameters
FaceBars BarsOf(const EstimationSpec& spec, DiameterPair diameters, WallSpacing spacing);  // none when they are not in use

using Layer = std::array<FaceBars, 2>;
enum LayerOf { kMainLayer, kOtherLayer };
Layer BarsOf(const EstimationSpec& spec, const WallSectionRecord& section, Way way, LayerOf layer);
PitchRule Spacing(const Wall& wall, Way way);

struct SizedBars {
  int diameter, count;
  std::size_t face;
};
// The thicker ones of a face first; faces with the same diameters are one. `counts`: of each face
std::vector<SizedBars> BySize(const Layer& layer, std::array<int, 2> counts, bool joined = true);

struct WallBars {
  int name, shape, diameter, count;  // of one member
  Mm length, end1 = 0, end2 = 0;
  std::optional<int> splices = {};  // otherwise by their length
  auto operator<=>(const WallBars&) const = default;
};
void AddRow(TakeoffEngineState& e, const Wall& wall, const WallBars& bars, int members);  // none of a diameter that is not in use

Mm Length(const TakeoffEngineState& e, LengthSpec rule, int diameter);  // in the concrete of the wall
Mm Anchorage(const TakeoffEngineState& e, const Wall& wall, Way way, int diameter);
Mm FootAnchorage(const TakeoffEngineState& e, const Wall& wall, int diameter);   // of a bearing wall, in what it stands on
Mm FloorAnchorage(const TakeoffEngineState& e, const Wall& wall, int diameter);  // in the floors above and below it

int Ties(const Wall& wall);  // in one wall
void AddTies(TakeoffEngineState& e, const Wall& wall, int members, int count, Mm length);
void AddCaps(TakeoffEngineState& e, const Wall& wall, int diameter, int count, int members);  // that close both faces where the wall ends

}  // namespace walls
