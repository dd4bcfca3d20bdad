#include "plan/engine/fit.h"

#include "plan/engine/sorts.h"

namespace plan {

using namespace takeoff;

namespace {

using SlabOutlines = std::vector<std::array<Mm, 4>>;  // sorted

SlabOutlines OutlinesOf(const SlabTable& slabs) {
  SlabOutlines outlines;
  for (const Slab& slab : slabs.Used()) {
    const Box body = RectangleOf(slab.outline);
    outlines.push_back({body.low.x, body.low.y, body.high.x, body.high.y});
  }
  std::ranges::sort(outlines);
  return outlines;
}

}  // namespace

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
  SlabOutlines before = OutlinesOf(state_.now.slabs);
  const auto underChangedSlabs = [&] {  // a bay reaches further than what has changed in it
    SlabOutlines now = OutlinesOf(state_.now.slabs), changed;
    std::ranges::set_symmetric_difference(before, now, std::back_inserter(changed));
    before.swap(now);
    Box reach = area;
    for (const auto& [x, y, right, top] : changed) reach = BoxOf(std::array{reach.low, reach.high, Point{x, y}, Point{right, top}});
    return std::pair(reach, !changed.empty());
  };
  if (kinds & kLineSupports) FitLines(area);
  FitSlabs(area);
  FitWalls(underChangedSlabs().first);
  FitSlabs(area);  // walls end under slabs, but slabs end at walls too, and only now these have their thickness
  if (const auto [reach, changed] = underChangedSlabs(); changed) FitWalls(reach);  // no longer under a slab that ends at them now
}

void Cad_Sub::LoosenStorey(int kinds) {
  LoosenMembers(kEverywhere, kEveryKind);
  std::erase_if(divided_, [&](const DividedLine& line) { return (MaskOf(line.kind) & kinds) == 0; });
  if (kinds & kWalls) return;
  wallEnds_.clear();
  wallsDividedAt_.clear();
}

void Cad_Sub::RecalculateStorey(const std::function<void()>& change) {
  const int kinds = state_.operationKinds == kWalls ? kWalls : kEveryKind;
  Refitted(kEverywhere, kinds, [&] {
    if (change) change();
    if (kinds == kWalls) return;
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
