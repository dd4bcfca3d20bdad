// One group of equal pieces of continuous footings, and the quantities that are worked out for it
#pragma once
#include <span>

#include "common/geometry/nearby.h"
#include "takeoffcalc/foundation/strip_piece.h"

namespace strip {

struct Layer {
  StoreyMembers members;
  std::vector<Piece> pieces;
  Nearby<Piece> nearby;
  FootingColumns columns;
};

struct StripGroup {
  std::span<const Piece* const> pieces;
  const Layer& layer;
  Mm baseLength, stemLength;  // the stem ends at the columns, which are thicker in the ground
  bool slopesFormed;          // the sides of the haunch take formwork
  Mm baseHeight = First().tiers[kBaseTier].Height(), haunchHeight = First().tiers[kHaunchTier].Height();
  Mm stemHeight = First().tiers[kStemTier].Height();
  Mm baseWidth = SizeOf(Section().baseWidth), stemWidth = First().stemWidth;

  const Piece& First() const { return *pieces[0]; }
  const ContinuousFootingSectionRecord& Section() const { return First().Section(); }
  Mm SlopeRun() const { return RoundHalfUp((baseWidth - stemWidth) * 0.5); }
  Mm Slope() const;  // of the sides of the haunch, to tens of millimetres
  bool TakesFormwork(Tiers tier) const { return tier != kHaunchTier || slopesFormed; }
};

void AddConcrete(TakeoffEngineState& e, const StripGroup& group);
void AddSideFormwork(TakeoffEngineState& e, const StripGroup& group);  // less what slabs cover
void AddEndFormwork(TakeoffEngineState& e, const StripGroup& group);
void AddStemBars(TakeoffEngineState& e, const StripGroup& group);
void AddBaseBars(TakeoffEngineState& e, const StripGroup& group);
void DeductJoiningStrips(TakeoffEngineState& e, const StripGroup& group);   // which end at a side
void DeductFootingsInside(TakeoffEngineState& e, const StripGroup& group);  // concrete that another footing has already

}  // namespace strip
