// One group of equal beams, and the quantities that are worked out for it
#pragma once
#include <span>

#include "common/members/beam_ends.h"
#include "common/members/nearby_members.h"
#include "takeoffcalc/engine/quantities.h"

namespace beams {

using namespace engine;

struct StoreyAround {
  StoreyMembers members;
  NearbyMembers nearby;
};

struct BeamGroup {
  std::span<const BeamSpan* const> spans;
  const StoreyAround& storey;
  SpanSizes sizes;
  Mm length;  // between its columns, which are thicker in the ground
  const BeamSpan& First() const { return *spans[0]; }
  const PlacedBeam& Beam() const { return *First().beam; }
  bool Haunched() const { return sizes.width[1] != 0; }  // otherwise it may taper
  Band Levels(const PlacedBeam& beam) const { return {beam.level, beam.level - sizes.MeanDepth()}; }
};

void AddConcrete(TakeoffEngineState& e, const BeamGroup& group);
void AddFormwork(TakeoffEngineState& e, const BeamGroup& group);          // less what slabs cover
void AddHaunches(TakeoffEngineState& e, const BeamGroup& group);          // below all other rows, as the next ones
void DeductBeamsAndWalls(TakeoffEngineState& e, const BeamGroup& group);  // which cover its formwork
void AddJointsWithFootings(TakeoffEngineState& e, const BeamGroup& group, Mm thickening);

void AddHaunchConcrete(TakeoffEngineState& e, const BeamGroup& group);
void AddHaunchFormwork(TakeoffEngineState& e, const BeamGroup& group);

}  // namespace beams
