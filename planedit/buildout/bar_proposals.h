// The bars that are proposed when the estimator names their kind on a line; he confirms them one figure after the other
#pragma once
#include "planedit/buildout/member_figures.h"

namespace plan {

struct BarProposal {
  takeoff::BuildoutBar bar;
  enum State { kMade, kLacksData, kUnsoundSection } state = kMade;
};
BarProposal SupplementaryBarDefaults(const MemberFigures& member, int barKind, const EstimationSpec& spec);  // a kind that it may have

}  // namespace plan
