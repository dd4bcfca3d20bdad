#include "takeoffcalc/slab/bar_runs.h"

#include <cmath>

#include "common/rules/lengths.h"

namespace slabs {
namespace {

Mm PitchOf(const PitchedBars& bars, int diameter) {  // of one size: two are laid in turn
  if (!bars.Exist() || (bars.first != diameter && bars.second != diameter)) return 0;
  return WithinReach((bars.second != 0 ? 2LL : 1LL) * bars.pitch);
}

bool Hold(const PitchedBars& bars, int one, int other) {
  return bars.second == 0 ? bars.first == one : std::minmax(bars.first, bars.second) == std::minmax(one, other);
}

}  // namespace

std::vector<BarSet> BarSetsOf(const ZonedBars& bars) {
  std::vector<BarSet> sets;
  for (std::size_t layer = 0; layer < 2; ++layer) {
    PitchedBars ends = bars.atEnds[layer];
    const PitchedBars& centre = bars.inCentre[layer];
    if (ends.second != 0 && ends.second == centre.first) std::swap(ends.first, ends.second);
    const std::size_t first = sets.size();
    for (const int diameter : {ends.first, ends.second, centre.first, centre.second}) {
      const BarSet set{diameter, layer == 0 ? kTopBar : kBottomBar, PitchOf(ends, diameter), PitchOf(centre, diameter)};
      const bool known = std::any_of(sets.begin() + static_cast<std::ptrdiff_t>(first), sets.end(),
                                     [&](const BarSet& other) { return other.diameter == diameter; });
      if (diameter != 0 && !known && set.endPitch + set.centrePitch != 0) sets.push_back(set);
    }
  }
  return sets;
}

std::vector<BarSet> BentBarSetsOf(const ZonedBars& bars) {
  const auto& [top, bottom] = bars.atEnds;
  const auto& [topCentre, bottomCentre] = bars.inCentre;
  if (!top.Exist() || topCentre.second != 0 || bottom.first == 0 || bottom.second != 0 || bottomCentre.first == 0) return {};
  int straight = top.first, bent = top.first;
  if (top.second != 0) {
    if (Hold(bottomCentre, top.first, bottom.first)) {
      straight = top.second;
    } else if (Hold(bottomCentre, top.second, bottom.first)) {
      bent = top.second;
    } else {
      return {};
    }
  }
  if (topCentre.first != 0 && topCentre.first != straight) return {};
  const Mm pitch = WithinReach(2LL * top.pitch);
  return {{straight, kTopBar, pitch, topCentre.first != 0 ? pitch : 0},
          {bottom.first, kBottomBar, pitch, pitch},
          {bent, kBentBar, pitch, pitch}};
}

BarRuns::BarRuns(int size, BarName as) : diameter(size), name(as) {
  constexpr int kBent = 27, kBentInPart = 29;  // further shapes
  for (int run = 0; run < kBarRuns; ++run)
    position[static_cast<std::size_t>(run)] = run + (as != kBentBar ? 0 : run <= kThroughAnchored ? kBent : kBentInPart);
}

void AddRuns(const TakeoffEngineState& e, const BarRuns& runs, const Joining& joining, std::vector<BarPart>& rows) {
  const int size = FindDiameterIndex(runs.diameter, 0, e.spec);
  if (size == 0) return;
  int name = runs.name;
  for (std::size_t i = 1; i < kBarRuns; ++i) {
    const RunLength& length = runs.length[i];
    if ((i >= kStartOpen && i <= kStartStep) || (i >= kEndOpen && i <= kEndStep)) name = runs.count[i] > 0 ? kEndZoneBar : name;
    if (runs.count[i] <= 0 || (length.length == 0 && length.end1 == 0 && length.end2 == 0)) continue;
    BarPart& bar = rows.emplace_back();
    bar.code = size;
    bar.members = e.group.count;
    bar.length = length.length;
    bar.end1 = length.end1;
    bar.end2 = length.end2;
    bar.perMember = runs.count[i];
    bar.nameCode = name;
    bar.positionCode = runs.position[i];
    const double splices = joining.welded ? std::floor(2 * runs.splices[i] + 1e-6) / 2 : runs.splices[i];
    AddSplices(bar, splices, joining.welded, joining.lap, joining.rounding);
    bar.metres = BarMetres(bar, StockRule::PerBar, StockFromSize(e.options));
  }
}

}  // namespace slabs
