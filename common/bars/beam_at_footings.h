// Where foundation beams run into footings, and the bars that join them there
#pragma once
#include "common/bars/beam_bars.h"

namespace takeoff {

// The length of a line over an isolated footing. A diagonal line meets it as a square round the column that it carries.
Mm LengthOverPad(Segment line, const PlacedPad& pad, const std::vector<PlacedColumn>& columns);

struct FootingCrossing {
  enum Footing { kPad = 1, kStrip = 2 } footing;
  int section;
  Mm aboveTop, aboveBase;  // from the top of the footing and of its base up to the beam's underside; not below its top
  Mm length;               // of the beam over the footing
  bool within;             // the footing does not reach beyond the beam
  Mm baseHeight;           // of the footing
  auto operator<=>(const FootingCrossing&) const = default;
};
struct EqualCrossings {
  FootingCrossing at;
  int count;
};
// Of equal foundation beams, with the footings that are near enough below them; first those into whose top they reach.
// `thickening`: by which columns are thicker in the ground, on each side
std::vector<EqualCrossings> CrossingsOf(std::span<const BeamSpan* const> spans, const StoreyMembers& storey, const EstimationSpec& spec,
                                        Mm thickening);
bool NeedsBars(const FootingCrossing& crossing, const EstimationSpec& spec);  // the step is high enough

struct JointBars {  // of equal crossings
  const EstimationSpec& spec;
  int members, strength;
  Mm width, depth;  // of the beam
  int stockFromSize;
};
void AddBarsAt(const FootingCrossing& crossing, const JointBars& joint, std::vector<BarPart>& rows);

}  // namespace takeoff
