// The bars that are added in a beam's build-out: how thick, how long, how many
#pragma once
#include "common/buildout/beam_buildout.h"

namespace takeoff {

void AddBeamBars(const BeamBuildout& beam, const EstimationSpec& spec, BuildoutSheet& sheet);

bool RulesOutJoint(const BeamPlacementRecord& beam);  // a side or the underside has bars of its own
int MainBarCount(const BeamBuildout& beam);
BuildoutBar MainBarsOf(const BeamBuildout& beam, const EstimationSpec& spec);  // without their splices
BuildoutBar Spliced(BuildoutBar bar, double splices, const BeamBuildout& beam, const EstimationSpec& spec);

struct StirrupZone {
  BeamBuildout::Stirrups bars;
  Mm length = 0;  // of one
  int count = 0;  // along the whole beam
};
using StirrupZones = std::array<StirrupZone, 3>;                                  // from its start; those that it lacks are empty
std::array<BeamBuildout::Stirrups, 3> StirrupsInForce(const BeamBuildout& beam);  // the section's, a joint's, or as entered
bool StirrupsFitSection(const BeamBuildout& beam);                                // false: some zones have a pitch, others lack it
StirrupZones BeamStirrupZones(const BeamBuildout& beam, const EstimationSpec& spec);
int ShareOfPiece(const BeamBuildout& beam, int count);  // a part of the beam has its part of the stirrups

constexpr Mm kWebBarAnchorage = 30, kWebBarLap = 150;
int WebBarRows(const BeamBuildout& beam);  // on one side
Mm TieLength(const BeamBuildout& beam);

}  // namespace takeoff
