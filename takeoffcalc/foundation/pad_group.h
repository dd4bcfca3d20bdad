// One group of equal isolated footings, and the quantities that are worked out for it
#pragma once
#include <span>

#include "common/geometry/nearby.h"
#include "common/geometry/plan_shape.h"
#include "takeoffcalc/foundation/footing.h"

namespace pad {

using namespace foundation;

struct Head {  // the box of the columns on a footing, along the sides of its section; 0: none, or not asked for
  Mm a = 0, b = 0;
  bool operator==(const Head&) const = default;
};
struct Footing {
  const PlacedPad* placed;
  Head head;
  bool turned;  // by a quarter: side a of the section lies along y
};

struct PadGroup {
  explicit PadGroup(std::span<const Footing> footings);
  std::span<const Footing> footings;
  const IsolatedFootingSectionRecord& section;
  ColumnShape shape;
  std::vector<CornerCut> cuts;
  Mm a, b;
  Mm height, slope;        // of the base, and of the sloped part on it
  double area, perimeter;  // of the base in the plan, in m2 and m
};

struct TopFace {
  Mm run = 0, slant = 0;  // of a sloped face; 0 where it takes no formwork
  bool formed = false;
};
struct TopFaces {  // two of each
  TopFace alongA, alongB;
};
TopFaces FacesAbove(const EstimationSpec& spec, const PadGroup& group, Head head);

// What members of the same storey and layer cover
struct Neighbour {
  struct Part {
    Box box;  // along and across its axis
    Band band;
    bool rests;  // a low gap below it counts as closed
  };
  int member;  // SectionNumber
  std::string_view name;
  bool oblique;
  AxisFrame frame;
  std::vector<Part> parts;
  Box Reach() const;  // in the plan
};
std::vector<Neighbour> NeighboursIn(const StoreyMembers& storey);

void AddBaseConcrete(TakeoffEngineState& e, const PadGroup& group);
void AddSideFormwork(TakeoffEngineState& e, const PadGroup& group);
void AddBaseBars(TakeoffEngineState& e, const PadGroup& group);
void AddUpperParts(TakeoffEngineState& e, const PadGroup& group);  // above the base, for each size of head
void AddUpperBars(TakeoffEngineState& e, const PadGroup& group, Head head, int members, double upperVolume);
void DeductSlabs(TakeoffEngineState& e, const PadGroup& group, const std::vector<PlacedSlab>& slabs);
void DeductNeighbours(TakeoffEngineState& e, const PadGroup& group, const Nearby<Neighbour>& neighbours);

}  // namespace pad
