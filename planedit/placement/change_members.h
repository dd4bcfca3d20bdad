// What the items of the menu do to members that stand already
#pragma once
#include "plan/engine/cad_sub.h"

namespace plan {

void SetLevels(PlanState& state, Cad_Sub& engine, int kinds, Box area, Mm level);  // footings: their underside
void FlipDummy(PlanState& state, MemberKind kind, int member);                     // a dummy is drawn dotted and not taken off
// The part between what meets it, which has its own mark and build-out. Walls stay in parts until the engine joins them.
int WallPartAtMarker(PlanState& state, Cad_Sub& engine, int wall);
void ExtendBeams(PlanState& state);  // those of the range, by the rate or the rise in the placement state

}  // namespace plan
