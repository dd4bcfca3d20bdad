// The body of a beam or footing is as wide as its section
#pragma once
#include "plan/bodies/bodies.h"

namespace plan {

void ResizeAcross(I32 (&outline)[4], Segment axis, Mm width,
                  int alignment);  // alignment 0 keeps the high edge, 1 the middle, 2 the low edge
void CentreOn(I32 (&outline)[4], const I32 (&other)[4], Segment axis, Mm width);  // a base under its stem, or the other way round

// False: the member has no section any more
bool FitWidth(const StoreyTables& storey, Beam& beam);
bool FitWidth(const StoreyTables& storey, ContinuousFooting& footing);

Mm BaseBeyondStem(const ContinuousFootingSectionRecord& section);  // on each side, and at a free end

}  // namespace plan
