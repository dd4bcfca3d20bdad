// Slabs that are placed by their corners or as an arc, and changed where these are picked again
#include "common/records/slab_words.h"
#include "plan/engine/cad_sub.h"
#include "plan/engine/search.h"
#include "plan/engine/slab_shape.h"

namespace plan {
namespace {

bool Straight(std::span<const Point> corners) {  // do three neighbouring corners lie on one line?
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Point a = corners[i], b = corners[(i + 1) % corners.size()], c = corners[(i + 2) % corners.size()];
    if (SideOfLine({a, b}, c) == 0) return true;
  }
  return false;
}

}  // namespace

void Cad_Sub::FillSlab(Slab& slab, const SlabPlacementRequest& request) {
  slab.section = request.section;
  slab.shape = request.shape;
  slab.level = ToUnits(request.level);
  SetFormwork(slab, request.formwork);
  slab.concreteKind = request.concreteKind;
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

void Cad_Sub::TakeSlabs(std::span<const Point, 4> points, MemberShape shape, Mm level) {
  state_.taken = {};
  for (const int slot : SlabsByPoints(state_, points, shape, level)) state_.taken.slabs.push_back(state_.now.slabs.TakeOut(slot));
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
