// Continuous footings are laid in straight pieces, from one member that they meet to the next
#pragma once
#include "takeoffcalc/foundation/footing.h"

namespace strip {

using namespace foundation;

struct Piece;

struct End {
  enum Member { kNone, kPad, kStrip, kColumn, kBeam };
  Member meets = kNone;
  Mm width = 0;            // of that member, along the piece
  Mm baseWidth = 0;        // of the base, where it is a continuous footing
  Member carrier = kNone;  // a column or foundation beam there, also when it stands in a footing
  Mm carrierWidth = 0;
  const Piece* next = nullptr;  // goes on in the same line
  bool topRunsOn = false, haunchRunsOn = false;
  int NextSection() const;
};

struct Tier {  // base, haunch and stem stand on one another
  Outline outline;
  Band band;  // empty: there is none
  Mm Height() const { return std::max(band.top - band.bottom, 0); }
};
enum Tiers { kBaseTier, kHaunchTier, kStemTier, kTiers };

struct Piece {
  const PlacedStrip* placed;
  Segment axis;  // from the end with the smaller x, then the smaller y
  AxisFrame frame;
  std::array<Tier, kTiers> tiers;  // without a base or a stem the other one tells the outline
  Box reach;                       // of all of them
  Mm stemWidth;                    // without a stem: of the foundation beam on it
  std::array<End, 2> ends;         // in a standard order, so that mirrored pieces are equal

  const ContinuousFootingSectionRecord& Section() const { return *placed->section; }
  bool BaseOnly() const { return placed->hasBase && !placed->hasStem; }
  Mm Top() const { return tiers[kStemTier].band.top; }
  Mm Length(Tiers tier) const { return std::max(tiers[tier].outline.body.Width(), 0); }
  bool Continues(std::size_t end) const { return ends[end].NextSection() == placed->record->section; }  // in an equal piece
};

std::vector<Piece> PiecesOf(const StoreyMembers& layer, const EstimationSpec& spec);

bool AreSquare(const Piece& a, const Piece& b);  // only such pieces are compared face by face
// x along the piece, y across it
Box Along(const Piece& piece, const Outline& part);
Box Along(const Piece& piece, const Box& footing);  // of an oblique piece: where its axis lies in the footing, as wide as it may be

}  // namespace strip
