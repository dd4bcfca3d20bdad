#include "common/geometry/grid_codes.h"

#include <utility>

namespace takeoff {

int GridCode(const GridAxis& axis, Unit low, Unit high) {
  if (low > high) std::swap(low, high);
  const int lines = std::clamp<int>(axis.spans, 0, 30) + 1;
  int below = lines, above = lines;
  while (below > 0 && axis.line[below - 1] > low) --below;
  while (above > 0 && axis.line[above - 1] > high) --above;
  if (above == 0 || axis.line[above - 1] != high) above = above == lines ? 0 : above + 1;
  return 100 * below + above;
}

}  // namespace takeoff
