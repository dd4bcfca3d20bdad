#include "plan/slabs/place_slabs.h"

#include "common/records/slab_words.h"
#include "plan/bodies/arcs.h"
#include "plan/bodies/formwork.h"
#include "plan/bodies/member_area.h"
#include "plan/bodies/search.h"
#include "plan/bodies/slab_shape.h"
#include "plan/slabs/slab_bars.h"
#include "plan/slabs/slab_fit.h"
#include "plan/slabs/slab_panels.h"

namespace plan {
namespace {

bool Straight(std::span<const Point> corners) {  // do three neighbouring corners lie on one line?
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Point a = corners[i], b = corners[(i + 1) % corners.size()], c = corners[(i + 2) % corners.size()];
    if (SideOfLine({a, b}, c) == 0) return true;
  }
  return false;
}

void StoreCorners(Slab& slab, std::span<const Point> corners) {
  slab.shape = corners.size() == 3 ? MemberShape::Triangle : MemberShape::Quadrilateral;
  slab.longSideDirection = 0;
  Store(slab.reference, corners[0], corners[1]);
  Store(slab.outline, corners[2], corners.size() == 3 ? Point{} : corners[3]);
}

Area RegionOf(const Slab& slab) {  // between the axes around it
  if (ShapeOf(slab) != MemberShape::Rectangle) return PickedCorners(slab);
  const MemberQuad corners = CornersOf(RectangleOf(slab.reference));
  return {corners.begin(), corners.end()};
}

Slab PartOf(const Slab& slab, const Area& corners) {
  const Box box = BoxOf(corners);
  Slab part = slab;
  if (SizeOf(corners) != static_cast<double>(box.Width()) * box.Depth()) return StoreCorners(part, corners), part;
  part.shape = MemberShape::Rectangle;
  Store(part.reference, box);
  KeepSides(slab, part);
  return part;
}

bool InSamePlace(const Slab& a, const Slab& b) {  // an arc rises at the left of its chord
  const Area one = RegionOf(a), other = RegionOf(b);
  return ShapeOf(a) == ShapeOf(b) && (ShapeOf(a) == MemberShape::Arc ? one == other : std::ranges::is_permutation(one, other));
}

void JoinLowered(std::vector<Slab>& parts) {  // those of one level that make a rectangle
  for (auto part = parts.begin(); part != parts.end();) {
    const auto next = std::find_if(part + 1, parts.end(), [&](const Slab& other) {
      Slab both = *part;
      TakeIn(other, both);
      const bool lowered = part->level != 0 && other.level == part->level;
      return lowered && SizeOf(RegionOf(both)) == SizeOf(RegionOf(*part)) + SizeOf(RegionOf(other));
    });
    if (next == parts.end()) {
      ++part;
      continue;
    }
    TakeIn(*next, *part);
    parts.erase(next);
    part = parts.begin();
  }
}

// Slabs that were lowered keep their level when their floor is set again; the others are divided as if none were
std::vector<Slab> AtTheirLevels(const StoreyTables& storey, const Slab& whole) {
  const auto wasLowered = [&](const Slab& old) { return whole.level == 0 && old.level != 0 && OnSameFloor(old, 0); };
  if (std::ranges::none_of(storey.slabs.Used(), wasLowered)) return {whole};
  std::vector<Slab> parts = PanelsOf(storey, whole);
  for (const Slab& old : storey.slabs.Used()) {
    if (!wasLowered(old)) continue;
    if (ShapeOf(whole) != MemberShape::Rectangle && InSamePlace(old, whole)) parts[0].level = old.level;
    if (ShapeOf(old) != MemberShape::Rectangle || ShapeOf(whole) != MemberShape::Rectangle) continue;
    for (const Slab& part : std::exchange(parts, {})) {
      const Area region = RegionOf(part), lowered = Shared(region, RegionOf(old));
      if (part.level != 0 || TooNarrow(lowered)) {
        parts.push_back(part);
        continue;
      }
      for (const Area& rest : Beyond(lowered, region)) parts.push_back(PartOf(part, rest));
      parts.push_back(PartOf(part, lowered));
      parts.back().level = old.level;
    }
  }
  JoinLowered(parts);
  return parts;
}

// What a new slab leaves of an old one. None: that stays as it is. At an arc none is cut: where most of the old one is covered, nothing is
// left of it.
std::optional<std::vector<Area>> RestOf(const StoreyTables& storey, const Slab& old, const Slab& whole, std::span<const Slab> panels) {
  if (old.section == 0 || !OnSameFloor(old, ToMm(whole.level))) return {};
  const MemberShape shape = ShapeOf(whole), oldShape = ShapeOf(old);
  if (shape == MemberShape::Rectangle && oldShape == shape) {
    const auto covered = [&](const Slab& panel) { return SharedArea(storey, panel, old) > 0; };
    return std::ranges::any_of(panels, covered) ? std::optional(Beyond(RegionOf(whole), RegionOf(old))) : std::nullopt;
  }
  const Area region = RegionOf(whole), oldRegion = RegionOf(old);
  const Mm bulge = ToMm(whole.arcRise) + ToMm(old.arcRise);
  if (Apart(Widened(BoxOf(region), bulge, bulge), BoxOf(oldRegion))) return {};
  const Area ground = shape == MemberShape::Rectangle ? region : AreaOf(storey, whole), oldGround = AreaOf(storey, old);
  const bool within = !oldGround.empty() && std::ranges::all_of(oldGround, [&](Point point) { return AreaHolds(ground, point); });
  if (within || InSamePlace(whole, old)) return std::vector<Area>();
  if (!IsConvex(region) || !IsConvex(oldRegion)) return {};
  const Area shared = Shared(ground, oldGround);
  const bool arc = shape == MemberShape::Arc || oldShape == MemberShape::Arc;
  if (arc ? 2 * SizeOf(shared) <= SizeOf(oldGround) : TooNarrow(shared)) return {};
  return arc ? std::vector<Area>() : Beyond(region, oldRegion);
}

// The panel had shown one of the slabs. What the estimator has left as it was there stays as each of them had it.
void KeepUnchanged(const Slab& shown, const Slab& own, Slab& slab) {
  for (I32 SlabPlacementRecord::*const word :
       {&SlabPlacementRecord::bottomFormwork, &SlabPlacementRecord::sideFormwork, &SlabPlacementRecord::topFormwork,
        &SlabPlacementRecord::concreteKind, &SlabPlacementRecord::longSideDirection}) {
    if (slab.*word == shown.*word) slab.*word = own.*word;
  }
}

// What it covers of other slabs is taken off. Their rest becomes slabs like them.
Placed FillRegion(Site& site, const Slab& whole) {
  PlanState& state = site.state;
  const StoreyTables& storey = site.storey;
  SlabTable& slabs = site.storey.slabs;
  std::vector<Slab> panels, &taken = state.taken.slabs;
  const auto addPanels = [&](const Slab& part) {
    const std::vector<Slab> more = PanelsOf(storey, part);
    panels.insert(panels.end(), more.begin(), more.end());
  };
  std::ranges::for_each(AtTheirLevels(storey, whole), addPanels);
  if (panels.empty()) return Placed::Nothing;
  const std::size_t added = panels.size();
  const int target = state.placement.targetMember - 1;
  const bool setAgain = target >= 0 && target < slabs.used && ShapeOf(whole) == MemberShape::Rectangle;
  const Slab shown = setAgain ? slabs[target] : Slab{};

  taken.clear();
  if (ShapeOf(whole) == MemberShape::Rectangle) MakeWhole(site, RectangleOf(whole.reference), taken);
  for (int slot = 0; slot < slabs.used;) {
    const std::optional<std::vector<Area>> parts = RestOf(storey, slabs[slot], whole, std::span(panels).first(added));
    if (!parts) {
      ++slot;
      continue;
    }
    const Slab old = slabs.TakeOut(slot);
    for (const Area& rest : *parts) addPanels(PartOf(old, rest));
    for (Slab& panel : std::span(panels).first(setAgain ? added : 0)) {
      if (Holds(BoxOf(RegionOf(old)), RectangleOf(panel.outline).Centre())) KeepUnchanged(shown, old, panel);
    }
    taken.push_back(old);
  }

  const std::span<Slab> now = Add(slabs, panels);
  if (now.empty()) {
    site.host.Beep();
    site.TellFull(slabs.Capacity(), "スラブ登録件数オーバーフロー！", "ERROR !");
    return Placed::Full;
  }
  for (const Slab& slab : now) {
    for (const Point corner : PickedCorners(slab)) state.grid.Add(corner);
  }
  HandDown(site, taken, now);
  state.modified = true;
  return Placed::Done;
}

}  // namespace

std::optional<Slab> SlabOf(const SlabPlacementRequest& request, const PlacementState& placement) {
  constexpr Mm kLargestRadius = 100000;
  const std::span<const Point> corners(request.corners);
  Slab slab{};
  slab.section = request.section;
  slab.shape = request.shape;
  slab.level = ToUnits(request.level);
  SetFormwork(slab, request.formwork);
  slab.concreteKind = request.concreteKind;
  if (request.shape == MemberShape::Rectangle) {
    slab.longSideDirection = placement.slabDirection;
    Store(slab.reference, BoxBetween(corners[0], corners[1]));
  } else if (request.shape == MemberShape::Arc) {
    const Segment chord{corners[0], corners[1]};
    const std::optional<ArcData> arc = ArcFromChord(chord, placement.arc[1]);
    if (!arc || arc->radius > kLargestRadius) return {};
    Store(slab.reference, chord);
    SetArc(slab, {ToUnits(arc->centre.x), ToUnits(arc->centre.y), arc->startAngle, arc->endAngle, ToUnits(arc->radius),
                  ToUnits(placement.arc[1])});
  } else {
    const std::span<const Point> picked = corners.first(request.shape == MemberShape::Triangle ? 3 : 4);
    if (Straight(picked)) return {};
    StoreCorners(slab, picked);
  }
  return slab;
}

Box GroundOf(const Slab& whole) { return BoxOf(RegionOf(whole)); }

Placed PlaceSlabs(Site& site, const Slab& whole) {
  return site.Replace(site.storey.slabs, [&] { return FillRegion(site, whole); });
}

void SetSlabFormwork(PlanState& state, MemberShape shape) {
  const std::vector<int> slots = SlabsByPoints(state, state.picked.at, shape, state.currentLevel);
  const auto last =
      shape == MemberShape::Rectangle || slots.empty() ? slots.begin() : slots.end() - 1;  // of other shapes only the first slab
  for (auto slot = last; slot != slots.end(); ++slot) {
    state.modified = true;
    SetFormwork(state.now.slabs[*slot], state.placement.formwork.slab.value());
  }
}

}  // namespace plan
