// Bars of a beam or slab by where they run: a zone at either end and the centre between them
#pragma once
#include <array>

#include "common/geometry/rounding.h"

namespace takeoff {

// The number of a run is also the shape that the list shows.
enum BarRun {
  kThroughOpen = 1,     // from end to end, running on at both
  kThroughOpenEnd = 2,  // running on at the far end only
  kThroughOpenStart = 3,
  kThroughAnchored = 4,
  kStartOpen = 5,  // in the start zone only
  kStartAnchored = 6,
  kStartStep = 7,  // of a deeper start zone; counted by the module
  kCentre = 8,
  kEndOpen = 9,
  kEndAnchored = 10,
  kEndStep = 11,
  kStartCentreOpen = 12,  // through the start zone and the centre
  kStartCentreAnchored = 13,
  kCentreEndOpen = 14,
  kCentreEndAnchored = 15,
  kBarRuns = 16
};
// Bars of each zone, and how many of them run on beyond the member; counts by run
std::array<int, kBarRuns> SplitBarRuns(int start, int centre, int end, int openStart, int openEnd);

struct ZoneEnd {  // what a bar gets at one end of the member, and where it stops inside
  Mm throughOpen = 0, throughAnchored = 0;
  Mm zoneOpen = 0, zoneAnchored = 0;  // bars that do not reach the other end
  Mm inner = 0;                       // their inner end
  Mm centre = 0;                      // end of a centre bar on this side
};
struct RunLength {
  Mm length = 0, end1 = 0, end2 = 0;
};
// Without the runs at a step. `through`: a bar from end to end, which may be more than its zones
std::array<RunLength, kBarRuns> RunLengths(Mm through, Mm start, Mm centre, Mm end, const ZoneEnd& atStart, const ZoneEnd& atEnd);

}  // namespace takeoff
