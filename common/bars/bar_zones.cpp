#include "common/bars/bar_zones.h"

namespace takeoff {
namespace {

int Take(int& from, int& other) {  // what both have
  const int both = std::min(from, other);
  from -= both;
  other -= both;
  return both;
}

int Share(int& open, int bars) {  // of these bars, how many run on
  const int share = std::min(open, bars);
  open -= share;
  return share;
}

}  // namespace

std::array<int, kBarRuns> SplitBarRuns(int start, int centre, int end, int openStart, int openEnd) {
  const int through = std::min({start, centre, end});
  start -= through;
  centre -= through;
  end -= through;
  const int startCentre = Take(start, centre), centreEnd = Take(end, centre);

  const int throughStart = Share(openStart, through), startCentreOpen = Share(openStart, startCentre), startOpen = Share(openStart, start);
  const int throughEnd = Share(openEnd, through), centreEndOpen = Share(openEnd, centreEnd), endOpen = Share(openEnd, end);
  const int both = std::min(throughStart, throughEnd);

  std::array<int, kBarRuns> runs{};
  runs[kThroughOpen] = both;
  runs[kThroughOpenEnd] = throughEnd - both;
  runs[kThroughOpenStart] = throughStart - both;
  runs[kThroughAnchored] = through - throughStart - throughEnd + both;
  runs[kStartOpen] = startOpen;
  runs[kStartAnchored] = start - startOpen;
  runs[kCentre] = centre;
  runs[kEndOpen] = endOpen;
  runs[kEndAnchored] = end - endOpen;
  runs[kStartCentreOpen] = startCentreOpen;
  runs[kStartCentreAnchored] = startCentre - startCentreOpen;
  runs[kCentreEndOpen] = centreEndOpen;
  runs[kCentreEndAnchored] = centreEnd - centreEndOpen;
  return runs;
}

std::array<RunLength, kBarRuns> RunLengths(Mm through, Mm start, Mm centre, Mm end, const ZoneEnd& a, const ZoneEnd& b) {
  std::array<RunLength, kBarRuns> runs{};
  runs[kThroughOpen] = {through, a.throughOpen, b.throughOpen};
  runs[kThroughOpenEnd] = {through, a.throughAnchored, b.throughOpen};
  runs[kThroughOpenStart] = {through, a.throughOpen, b.throughAnchored};
  runs[kThroughAnchored] = {through, a.throughAnchored, b.throughAnchored};
  runs[kStartOpen] = {start, a.zoneOpen, a.inner};
  runs[kStartAnchored] = {start, a.zoneAnchored, a.inner};
  runs[kCentre] = {centre, a.centre, b.centre};
  runs[kEndOpen] = {end, b.zoneOpen, b.inner};
  runs[kEndAnchored] = {end, b.zoneAnchored, b.inner};
  runs[kStartCentreOpen] = {start + centre, a.zoneOpen, a.inner};
  runs[kStartCentreAnchored] = {start + centre, a.zoneAnchored, a.inner};
  runs[kCentreEndOpen] = {centre + end, b.zoneOpen, b.inner};
  runs[kCentreEndAnchored] = {centre + end, b.zoneAnchored, b.inner};
  return runs;
}

}  // namespace takeoff
