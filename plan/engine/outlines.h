// The body of a beam or footing follows its section and ends at the members that it runs into
#pragma once
#include "plan/engine/supports.h"

namespace plan {

void ResizeAcross(I32 (&outline)[4], Segment axis, Mm width,
                  int alignment);  // alignment 0 keeps the high edge, 1 the middle, 2 the low edge

// First pass: across the axis. False: the member has no section any more.
bool RecalcBeamOutline(const StoreyTables& storey, Beam& beam);
bool RecalcFootingTiers(const StoreyTables& storey, ContinuousFooting& footing);
// Second pass: its ends. A member is cut only by those of its kind that stand before it. False: nothing is left of it.
bool TrimBeamEnds(const StoreyTables& storey, const KeyPlan& building, Beam& beam);
bool TrimFootingEnds(const StoreyTables& storey, ContinuousFooting& footing);

Mm BaseBeyondStem(const ContinuousFootingSectionRecord& section);  // on each side, and at a free end

}  // namespace plan
