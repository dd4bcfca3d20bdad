// Between what a beam spans: what carries its ends, which beams go on beyond them, and what of its section stands where
#pragma once
#include <array>

#include "common/members/members.h"
#include "common/records/beam_words.h"
#include "common/records/key_plan.h"
#include "common/records/spec.h"

namespace takeoff {

bool IsBeam(const PlacedBeam& beam);                       // it has a known shape and a size: others neither count nor carry
bool IsDummy(const PlacedBeam& beam);                      // it carries others, but is not taken off
Mm ColumnThickening(const KeyPlan& building, int storey);  // on each side; only in the foundation storey, 0

constexpr Mm kLeastBeamLength = 10;  // a shorter one is not taken off

enum class Support { None, Column, Beam };

struct BeamEnd {
  const PlacedColumn* column = nullptr;  // carries this end, or
  const PlacedBeam* beam = nullptr;
  Mm supportWidth = 0;                       // along the beam
  const PlacedBeam* corner = nullptr;        // nothing carries this end, but it makes a corner with this one, which ends at its side
  Mm inCorner = 0;                           // from the near face of that one on
  const PlacedBeam* next = nullptr;          // goes on in the same line
  int nextPosition = 0;                      // of its section, as `position`, where both meet
  Support nextFar = Support::None;           // at its other end
  bool topStops = true, bottomStops = true;  // no bars run on into it
  int above = 0;                             // a beam between columns: 2 a column of the next storey stands here, 1 the beam goes on
  int position = 0;                          // which sizes and bars of the section stand here: 1 to 3
  Mm haunch = 0;                             // length of the zone with other sizes
  Mm topBars = 0;                            // entered length of bars that end within the span
  Support Carrier() const { return column ? Support::Column : beam ? Support::Beam : Support::None; }
};

struct BeamSpan {
  const PlacedBeam* beam = nullptr;
  std::array<BeamEnd, 2> ends;  // start and end
  int centre = 0;               // position of its section in the middle; 0: it tapers from end to end
  Mm length = 0;                // of its concrete
  BarJoints joints;
  bool onFooting = false;  // a foundation beam
  bool precast = false;    // counts as a beam of its own between columns; set by the caller

  void Turn();  // the other way round
  Support Carrier(std::size_t end) const { return precast ? Support::Column : ends[end].Carrier(); }
  Mm BetweenColumns(Mm thickening) const { return length - thickening * ((ends[0].column != nullptr) + (ends[1].column != nullptr)); }
  int Carriers() const { return 10 * static_cast<int>(ends[0].Carrier()) + static_cast<int>(ends[1].Carrier()); }
};

// Of all beams of a storey, in their order. `above`: the columns of the next one
std::vector<BeamSpan> FindBeamSpans(const StoreyMembers& storey, const std::vector<PlacedColumn>& above, const EstimationSpec& spec);

struct SpanSizes {  // at the start, in the middle and at the end; a tapering beam has no sizes in the middle
  std::array<Mm, 3> width{}, depth{};
  Mm MeanWidth() const { return width[1] != 0 ? width[1] : (width[0] + width[2]) / 2; }
  Mm MeanDepth() const { return depth[1] != 0 ? depth[1] : (depth[0] + depth[2]) / 2; }
  Mm Drop(std::size_t end) const;  // of its underside at a haunch
};
SpanSizes SizesOf(const BeamSpan& span);

Mm BeamLength(const BeamPlacementRecord& beam);  // between its faces; a sloping beam is longer than in the plan

}  // namespace takeoff
