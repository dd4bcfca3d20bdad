// How far a beam's bars reach beyond its faces and into its span, by the estimation specification for its kind and supports
#pragma once
#include <optional>

#include "common/bars/bar_zones.h"
#include "common/bars/beam_bars.h"

namespace takeoff {

struct BeamBar {
  enum Place { kTop = 1, kBottom = 2, kWeb = 3 } place;
  int diameter, group;
};

// What the rules see of the supports. A foundation beam is anchored at a free end as in a column, a precast one as if it
// stood alone below the columns of the next storey.
struct BarSupports {
  explicit BarSupports(const BeamSpan& span);
  std::array<Support, 2> carrier;
  std::array<int, 2> above;  // as in BeamEnd
  std::array<Mm, 2> width;
  bool Free(std::size_t end) const { return carrier[end] == Support::None; }
  bool OneFree() const { return Free(0) != Free(1); }
  bool Alike() const { return carrier[0] == carrier[1] && carrier[0] != Support::Beam; }  // both free, or on columns
};

struct BeamBarEnds {
  struct Step {  // of bottom bars in a deeper end zone
    Mm anchorage, inner;
  };
  std::array<ZoneEnd, 2> end;
  std::optional<std::array<Step, 2>> steps;  // none: they are as all others there
  bool mayBeEntered = true;                  // the length of bars that end within the span
  bool centre = true;                        // there are bars in the middle alone
};
BeamBarEnds BarEndsOf(const BeamBars& beam, const BarSupports& supports, BeamBar bar);
Mm LapOf(const BeamBars& beam, const BarSupports& supports, BeamBar bar);

}  // namespace takeoff
