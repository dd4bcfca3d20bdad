// What the answer of the member-set panel does to the storey: a member of the current kind is placed at the picked points,
// replaced or deleted, as the placement state tells
#pragma once
#include "plan/engine/cad_sub.h"

namespace plan {

enum class Setting { Delete, Place, Replace, Nothing };  // as the panel answers

Mm LowEdge(Alignment alignment, Mm size);  // of a column or isolated footing, from its reference point
void SetMember(PlanState& state, PlanHost& host, Cad_Sub& engine, Setting setting);

}  // namespace plan
