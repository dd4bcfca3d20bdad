#include "takeoffcalc/wall/opening_group.h"

namespace walls {
namespace {

using enum Way;

Mm LengthWord(const TakeoffEngineState& e, int word, int diameter) {  // millimetres, or the negative number of an anchorage
  return word < 0 && word >= -3 ? Length(e, LengthSpec::Of(LengthSpec::kSymbol, -word), diameter) : WithinReach(word);
}

}  // namespace

std::vector<CutBars> CutsOf(const OpeningGroup& group, Mm squareSide) {
  OpeningParts parts = group.parts;
  if (parts.shape == OpeningShape::Rectangle) parts.main.width = group.opening.width;
  return takeoff::CutsOf(parts, squareSide);
}

int CutOver(const FaceBars& bars, const Wall& wall, Way way, Mm across) {
  constexpr Mm kNarrow = 100;  // narrower openings lie between the bars
  if (across < kNarrow) return 0;
  const Mm whole = way == Upright ? wall.length : wall.height;
  if (bars.number != 0) return whole > 0 ? static_cast<int>(std::int64_t{bars.number} * across / whole) : 0;
  return CountAtPitch(across, bars.pitch, kWallSpaces);
}

void DeductBars(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group, LayerOf layer) {
  const std::array bars{BarsOf(e.spec, wall.section, Upright, layer), BarsOf(e.spec, wall.section, Level, layer)};
  for (const WallCut& cut : group.cuts) {
    const bool upright = cut.way == Upright;
    const auto& [first, second] = bars[upright ? 0 : 1];
    const auto count = [&](const FaceBars& face) { return CutOver(face, wall, cut.way, cut.across) - cut.less; };
    for (const SizedBars& size : BySize({first, second}, {count(first), count(second)})) {
      const Mm end = cut.anchored != 0 ? Anchorage(e, wall, cut.way, size.diameter) : 0;
      AddRow(e, wall,
             {upright ? kUprightBar : kLevelBar, upright ? kUprightMain : kLevelMain, size.diameter, size.count, cut.length, end,
              cut.anchored == 2 ? end : 0, upright ? group.splices : std::nullopt},
             -group.count);
    }
  }
}

std::vector<WallBars> ReinforcementOf(const TakeoffEngineState& e, const Wall& wall, const Opening& opening) {
  constexpr int kMeshDiameter = 99;
  const WallSectionRecord& section = wall.section;
  const BarCount upright = BarCount::Of(opening.verticalBars), level = BarCount::Of(opening.horizontalBars),
                 diagonal = BarCount::Of(opening.diagonalBars);
  const Mm above = LengthWord(e, section.openingVerticalExtension, upright.diameter),
           beside = LengthWord(e, section.openingHorizontalExtension, level.diameter);
  std::vector<WallBars> bars{{kUprightReinforcement, kUprightShape, upright.diameter, upright.count, opening.height, above, above, 0},
                             {kLevelReinforcement, kLevelShape, level.diameter, level.count, opening.width, beside, beside, 0}};
  if (diagonal.diameter == kMeshDiameter) {
    bars.push_back({kMesh, kMeshShape, 0, diagonal.count, 0, 0, 0, 0});
  } else {
    const int word = section.openingDiagonalLength;
    const Mm length = LengthWord(e, word, diagonal.diameter) * (word < 0 && wall.place ? 2 : 1);  // anchored both ways
    bars.push_back({kDiagonalReinforcement, kDiagonalShape, diagonal.diameter, diagonal.count, length, 0, 0, 0});
  }
  return bars;
}

void AddLintelBars(TakeoffEngineState& e, const Wall& wall, const OpeningGroup& group) {
  constexpr int kUpToTop = 1;
  const WallSectionRecord& section = wall.section;
  if (!wall.IsBlock() || group.lintelLength <= 0) return;
  const auto add = [&](Way way, DiameterPair diameters, WallSpacing spacing, Mm across, Mm length) {
    const FaceBars bars = BarsOf(e.spec, diameters, spacing);
    const bool upright = way == Upright;
    for (const SizedBars& size : BySize({bars, {}}, {bars.Across(across, Spacing(wall, way)), 0}))
      AddRow(e, wall, {upright ? kUprightBar : kLevelBar, upright ? kUprightMain : kLevelShape, size.diameter, size.count, length},
             group.count);
  };
  const int length = section.lintelVerticalLength;
  const WallSpacing level = section.lintelHorizontalPitch;
  add(Upright, section.lintelVerticalBars, section.lintelVerticalPitch, group.lintelLength,
      length != 0 ? WithinReach(length) : group.lintelHeight);
  add(Level, section.lintelHorizontalBars, section.lintelHeight == kUpToTop ? level : WallSpacing::Number(level.Value()),
      group.lintelHeight, group.lintelLength);
}

}  // namespace walls
