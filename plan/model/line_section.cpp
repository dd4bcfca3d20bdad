#include "plan/model/line_section.h"

#include <limits>

namespace plan {

bool LineSection::InsertBreak(int code, int member, Mm entry, Mm exit) {
  constexpr Mm kNear = 100, kLeast = 50;
  const auto before = std::find_if(breaks.rbegin(), breaks.rend(), [&](const Break& b) { return b.at <= entry; }).base();
  auto from = before;  // the first place after the break at which the member begins
  if (before == breaks.begin()) {
    from = breaks.insert(before, {entry, Free, 0}) + 1;
  } else if (before == breaks.end() || before->code == Free) {
    if (entry - (before - 1)->at >= kNear) from = breaks.insert(before, {entry, Free, 0}) + 1;
  } else {
    if (exit - before->at < kLeast) return false;
    from = before + 1;
  }
  const auto to = std::find_if(from, breaks.end(), [&](const Break& b) { return b.at > exit; });
  if (to != from) {  // breaks that it covers
    *from = {exit, code, member};
    breaks.erase(from + 1, to);
  } else if (to != breaks.end() && (to->code != Free || code == WallAlong) && to->at - exit < kNear) {
    *to = {to->at, code, member};
  } else {
    breaks.insert(to, {exit, code, member});
  }
  return true;
}

void LineSection::CollectPanels() {
  constexpr Mm kLeast = 10;
  panels.clear();
  for (std::size_t i = 0; i < breaks.size(); ++i) {
    const auto& [at, code, member] = breaks[i];
    if (at < start || at > end || (code != Free && code != WallAlong) || at - StartOf(i) < kLeast) continue;
    panels.push_back({i, std::numeric_limits<Mm>::min(), std::numeric_limits<Mm>::max()});
  }
}

void LineSection::CopyTo(PlanPrintRequest::Elevation& request) const {
  constexpr std::size_t kRoom = 200;
  request = {};
  request.orientation = static_cast<int>(orientation);
  request.shape = static_cast<int>(shape);
  request.dummy = dummy;
  request.direction = direction;
  request.arcRise = arcRise;
  request.arcLength = arcLength;
  request.start = start;
  request.end = end;
  request.offset = offset;
  request.floorLevel = floorLevel;
  request.upperFloorLevel = upperFloorLevel;
  request.topLevel = topLevel;
  request.panelMode = newWall ? 1 : 2;
  request.currentWall = currentWall;
  const std::size_t breakCount = std::min(breaks.size(), kRoom), panelCount = std::min(panels.size(), kRoom);
  request.nextBreak = static_cast<int>(breakCount) + 1;
  for (std::size_t i = 0; i < breakCount; ++i) {
    request.breakPos[i] = breaks[i].at;
    request.breakCode[i] = breaks[i].code;
    request.breakMember[i] = breaks[i].member;
  }
  request.panelCount = static_cast<int>(panelCount);
  for (std::size_t i = 0; i < panelCount; ++i) {
    request.panelBreak[i] = static_cast<int>(panels[i].end) + 1;
    request.panelBottom[i] = panels[i].bottom;
    request.panelTop[i] = panels[i].top;
    request.panelFullBottom[i] = floorLevel;
    request.panelFullTop[i] = upperFloorLevel;
  }
}

}  // namespace plan
