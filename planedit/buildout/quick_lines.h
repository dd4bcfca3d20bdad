// Concrete and formwork of one face of the member, proposed for a line that is entered by hand
#pragma once
#include "planedit/buildout/member_figures.h"

namespace plan {

struct UsualKinds {  // of the last line that had one
  int concrete = 0, formwork = 1;
};

// Faces 0 to 3. A slab has none and a wall only two: the line stays as it is. False: a column without a height.
bool FillQuickLine(const MemberFigures& member, std::size_t face, UsualKinds usual, BuildoutLineRecord& line);

}  // namespace plan
