// The part of a beam that is built out keeps its place when the beam gets other ends, is divided, or becomes one with the next.
#pragma once
#include <array>

#include "plan/model/members.h"

namespace plan {

void KeepBuildoutInPlace(const Beam& old, std::array<bool, 2> hasEnd, Beam& beam);  // which has its shape already
// Of two in line that become one, which has its shape already. False: one beam can't have what they have
bool JoinBuildouts(const Beam& first, const Beam& second, Beam& joined);

}  // namespace plan
