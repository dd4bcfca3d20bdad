#include "plan/engine/fit.h"

#include "plan/engine/sorts.h"

namespace plan {

using namespace takeoff;

constexpr int kLineSupports = kColumns | kFootings | kBeams;  // where beams and continuous footings end and are divided

void Cad_Sub::BeginChange(const Box& area, int kinds) {
  const Box before = fitArea_;
  const int kindsBefore = std::exchange(fitKinds_, fitKinds_ | kinds);
  fitArea_ = changes_ == 0 ? area : BoxOf(std::array{before.low, before.high, area.low, area.high});
  const bool loosened = changes_++ > 0 && fitArea_ == before && fitKinds_ == kindsBefore;
  if (!loosened) LoosenMembers(area, kinds);
}

void Cad_Sub::LoosenMembers(const Box& area, int kinds) {
  if (!IsEverywhere(area) && (kinds & ~kSlabs)) NoteBays(area);
  if (kinds & kLineSupports) LoosenLines(area);
  LoosenWalls(area);
}

void Cad_Sub::EndChange() {
  if (--changes_ == 0) Fit(fitArea_, std::exchange(fitKinds_, 0));
}

// Each kind after those that carry or bound it
void Cad_Sub::Fit(const Box& area, int kinds) {
  const bool onlyWalls = IsEverywhere(area) && state_.operationKinds == kWalls;
  if (!onlyWalls) {
    if (kinds & kLineSupports) FitLines(area);
    FitSlabs(area);
  }
  FitWalls(area);
  if (onlyWalls) return;
  const auto outlines = [&] {
    std::vector<Box> found;
    for (const Slab& slab : state_.now.slabs.Used()) found.push_back(RectangleOf(slab.outline));
    return found;
  };
  const std::vector<Box> before = outlines();
  FitSlabs(area);                            // walls end under slabs, but slabs end at walls too, and only now these have their thickness
  if (outlines() != before) FitWalls(area);  // where a slab ends at a wall now, this one is no longer under it
}

void Cad_Sub::LoosenStorey(int kinds) {
  LoosenMembers(kEverywhere, kEveryKind);
  std::erase_if(divided_, [&](const DividedLine& line) { return (MaskOf(line.kind) & kinds) == 0; });
  if (kinds & kWalls) return;
  wallEnds_.clear();
  wallsDividedAt_.clear();
}

void Cad_Sub::RecalculateStorey(const std::function<void()>& change) {
  Refitted(kEverywhere, [&] {
    if (change) change();
    if (state_.operationKinds == kWalls) return;
    FitColumns();
    FitIsolatedFootings();
    SortContinuousFootings(state_.now);
    SortBeams(state_.now);
  });
  BlankLinesOfFreeSlots();
  state_.modified = true;
  ForgetMemberNumbers();
}

}  // namespace plan
