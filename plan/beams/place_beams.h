// Beams and continuous footings that are placed along a line. They take the place of what lies there.
#pragma once
#include "plan/site/site.h"

namespace plan {

struct LinePlacementRequest {
  Segment line{};
  int family = kGirder, section = 0, digit = 0;
  MemberShape shape = MemberShape::Straight;
  bool projectBase = false;  // of a footing, beyond its free ends
  Alignment alignment;
  Mm level = 0;              // top of a beam, underside of a footing
  bool keepsLevels = false;  // what lies there already stays at its own
  int concreteKind = 0;
  BeamPlacementRecord beam{};  // its formwork, extension, build-out, joints and priority
};
Placed PlaceLineMember(Site& site, const LinePlacementRequest& request);                    // an arc rises as the placement state says
void DeleteOnLine(Site& site, MemberKind kind, Segment line, MemberShape shape, Mm level);  // what reaches beyond the line stays

void SetBeamFormwork(PlanState& state, MemberShape shape);  // of every beam on the picked line, as the placement state has it

// The words of the first beam on a picked line, as the panel offers them to all of them
BeamPlacementRecord BeamToSetAgain(const BeamPlacementRecord& beam, PickStatus picked);
// A new beam has what lay in its place, but for what the estimator has changed
void TakeOver(Site& site, const std::vector<Beam>& before, Beam& piece);

}  // namespace plan
