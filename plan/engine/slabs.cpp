// Slabs that are placed in a region, by their corners or as an arc, and changed where these are picked again
#include "common/records/slab_words.h"
#include "plan/engine/cad_sub.h"
#include "plan/engine/member_area.h"
#include "plan/engine/search.h"
#include "plan/engine/slab_bars.h"
#include "plan/engine/slab_panels.h"

namespace plan {
namespace {

bool Straight(std::span<const Point> corners) {  // do three neighbouring corners lie on one line?
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Point a = corners[i], b = corners[(i + 1) % corners.size()], c = corners[(i + 2) % corners.size()];
    if (SideOfLine({a, b}, c) == 0) return true;
  }
  return false;
}

std::vector<Box> Beyond(const Box& region, const Box& old) {  // what the region leaves of a slab
  const Mm left = std::max(old.low.x, region.low.x), right = std::min(old.high.x, region.high.x);
  std::vector<Box> rest{{old.low, {left, old.high.y}},
                        {{right, old.low.y}, old.high},
                        {{left, old.low.y}, {right, region.low.y}},
                        {{left, region.high.y}, {right, old.high.y}}};
  std::erase_if(rest, [](const Box& part) { return part.Width() <= 0 || part.Depth() <= 0; });
  return rest;
}

bool LiesIn(std::span<const Point> corners, const StoreyTables& storey, const Slab& slab) {  // wholly
  const std::vector<Point> area = MemberArea(storey, MemberKind::Slab, storey.slabs.SlotOf(slab));
  return !area.empty() && std::ranges::all_of(area, [&](Point point) { return AreaHolds(corners, point); });
}

// The panel had shown one of the slabs. What the estimator has left as it was there stays as each of them had it.
void KeepUnchanged(const Slab& shown, const Slab& own, Slab& slab) {
  for (I32 SlabPlacementRecord::*const word :
       {&SlabPlacementRecord::bottomFormwork, &SlabPlacementRecord::sideFormwork, &SlabPlacementRecord::topFormwork,
        &SlabPlacementRecord::concreteKind, &SlabPlacementRecord::longSideDirection}) {
    if (slab.*word == shown.*word) slab.*word = own.*word;
  }
}

}  // namespace

void Cad_Sub::FillSlab(Slab& slab, const SlabPlacementRequest& request) {
  slab.section = request.section;
  slab.shape = request.shape;
  slab.level = ToUnits(request.level);
  SetFormwork(slab, request.formwork);
  slab.concreteKind = request.concreteKind;
}

Placed Cad_Sub::PlaceSlabsInRegion(const SlabPlacementRequest& request) {
  Slab whole{};
  FillSlab(whole, request);
  whole.longSideDirection = state_.placement.slabDirection;
  Store(whole.reference, BoxBetween(request.corners[0], request.corners[1]));
  return Refitted(RectangleOf(whole.reference), kSlabs, [&] { return Replace(state_.now.slabs, [&] { return FillRegion(whole); }); });
}

// What it covers of other slabs, also of lower or higher ones that would run through it, is taken off. Their rest becomes slabs like them.
Placed Cad_Sub::FillRegion(const Slab& whole) {
  const StoreyTables& storey = state_.now;
  SlabTable& slabs = state_.now.slabs;
  std::vector<Slab> panels = PanelsOf(storey, whole), &taken = state_.taken.slabs;
  if (panels.empty()) return Placed::Nothing;
  const auto added = std::ssize(panels);
  const int target = state_.placement.targetMember - 1;
  const bool setAgain = target >= 0 && target < slabs.used;
  const Slab shown = setAgain ? slabs[target] : Slab{};

  taken.clear();
  const auto covered = [&, band = SlabBand(storey.sections, whole)](const Slab& old) {
    if (BandOverlap(SlabBand(storey.sections, old), band) == 0) return false;
    if (ShapeOf(old) != MemberShape::Rectangle) return LiesIn(CornersOf(RectangleOf(whole.reference)), storey, old);
    return std::any_of(panels.begin(), panels.begin() + added, [&](const Slab& panel) { return SharedArea(panel, old) > 0; });
  };
  for (int slot = 0; slot < slabs.used;) {
    if (!covered(slabs[slot])) {
      ++slot;
      continue;
    }
    Slab old = slabs.TakeOut(slot), rest = old;
    const bool rectangle = ShapeOf(old) == MemberShape::Rectangle;
    for (const Box& part : rectangle ? Beyond(RectangleOf(whole.reference), RectangleOf(old.reference)) : std::vector<Box>()) {
      Store(rest.reference, part);
      const std::vector<Slab> more = PanelsOf(storey, rest);
      panels.insert(panels.end(), more.begin(), more.end());
    }
    if (setAgain) {
      for (auto panel = panels.begin(); panel != panels.begin() + added; ++panel) {
        if (Holds(RectangleOf(old.reference), RectangleOf(panel->outline).Centre())) KeepUnchanged(shown, old, *panel);
      }
    }
    taken.push_back(old);
  }

  if (slabs.used + std::ssize(panels) > slabs.Capacity()) {
    host_.Message("スラブ登録件数オーバーフロー！", "ERROR !");
    return Placed::Full;
  }
  const auto first = static_cast<std::size_t>(slabs.used);
  for (Slab& panel : panels) {
    panel.buildout = slabs[slabs.used].buildout;
    slabs[slabs.used++] = panel;
    state_.grid.Add(LineOf(panel.reference));
  }
  HandDown(taken, slabs.Used().subspan(first));
  state_.modified = true;
  return Placed::Done;
}

void Cad_Sub::HandDown(std::vector<Slab>& before, std::span<Slab> now) {
  if (plan::HandDown(state_.now, before, now)) return;
  host_.Message("一枚になったスラブに、大きさの違う開口や、３０行を超える雑明細は残せません。\n\n失われたものを、入力し直して下さい。",
                "警告！");
}

void Cad_Sub::TakeSlabsWithin(int slot) {
  SlabTable& slabs = state_.now.slabs;
  const std::vector<Point> corners = MemberArea(state_.now, MemberKind::Slab, slot);
  const Band band = SlabBand(state_.now.sections, slabs[slot]);
  std::vector<Slab>& taken = state_.taken.slabs;
  taken.clear();
  for (int other = slabs.used - 1; other >= 0; --other) {
    const bool meets = other != slot && BandOverlap(SlabBand(state_.now.sections, slabs[other]), band) != 0;
    if (!meets || !LiesIn(corners, state_.now, slabs[other])) continue;
    taken.push_back(slabs.TakeOut(other));
    if (other < slot) --slot;
  }
  if (taken.empty()) return;
  HandDown(taken, slabs.Used().subspan(static_cast<std::size_t>(slot), 1));
  ReleaseTakenMembers();
  ForgetMemberNumbers();
}

// The slot of the target member when it exists, else the next free one
Slab* Cad_Sub::SlabToRegister() {
  SlabTable& slabs = state_.now.slabs;
  const int target = state_.placement.targetMember;
  const int slot = target >= 1 && target <= slabs.used ? target - 1 : slabs.used;
  if (slot >= slabs.Capacity()) return nullptr;
  Empty(slabs[slot]);
  slabs.Count(slot);
  state_.modified = true;
  return &slabs[slot];
}

Placed Cad_Sub::RegisterSlab(const SlabPlacementRequest& request) {
  const std::span<const Point> corners(request.corners.data(), request.shape == MemberShape::Triangle ? 3 : 4);
  if (Straight(corners)) return Placed::Nothing;
  Slab* slab = SlabToRegister();
  if (!slab) return Placed::Full;
  FillSlab(*slab, request);
  Store(slab->reference, corners[0], corners[1]);
  Store(slab->outline, corners[2], request.shape == MemberShape::Triangle ? Point{} : corners[3]);
  for (const Point corner : corners) state_.grid.Add(corner);
  return Placed::Done;
}

Placed Cad_Sub::RegisterSlabPanel(const SlabPlacementRequest& request, const ArcData& arc) {
  Slab* slab = SlabToRegister();
  if (!slab) return Placed::Full;
  const Segment chord{request.corners[0], request.corners[1]};
  FillSlab(*slab, request);
  Store(slab->reference, chord);
  SetArc(*slab, {ToUnits(arc.centre.x), ToUnits(arc.centre.y), arc.startAngle, arc.endAngle, ToUnits(arc.radius),
                 ToUnits(state_.placement.arc[1])});
  state_.grid.Add(chord);
  return Placed::Done;
}

void Cad_Sub::DeleteSlabs(std::span<const Point, 4> points, MemberShape shape, Mm level) {
  for (const int slot : SlabsByPoints(state_, points, shape, level)) DeleteMember(MemberKind::Slab, slot);
}

void Cad_Sub::SetSlabFormwork(MemberShape shape) {
  const std::vector<int> slots = SlabsByPoints(state_, state_.picked.at, shape, state_.currentLevel);
  const auto last =
      shape == MemberShape::Rectangle || slots.empty() ? slots.begin() : slots.end() - 1;  // of other shapes only the first slab
  for (auto slot = last; slot != slots.end(); ++slot) {
    state_.modified = true;
    SetFormwork(state_.now.slabs[*slot], state_.placement.formwork.slab.value());
  }
}

}  // namespace plan
