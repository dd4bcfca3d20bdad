// A picked region becomes one slab for each bay between the members that cross it
#include "plan/engine/cad_sub.h"
#include "plan/engine/slab_bars.h"
#include "plan/engine/slab_shape.h"
#include "plan/model/buildout_words.h"

namespace plan {
namespace {

struct Panel {
  Box slab, reference;  // to the faces of the members, to their axes
  bool TooSmall() const { return slab.Width() < kLeastPanel || slab.Depth() < kLeastPanel; }
};

// Cuts the panel back to the member, or divides it: what lies beyond waits in `pending`.
void Split(Panel& panel, const SlabBar& bar, std::vector<Panel>& pending) {
  Mm Point::*const across = bar.across;
  const Mm low = bar.box.low.*across, high = bar.box.high.*across;
  if (low <= panel.slab.low.*across) {
    panel.slab.low.*across = high;
  } else if (high >= panel.slab.high.*across) {
    panel.slab.high.*across = low;
  } else {
    Panel beyond = panel;
    beyond.slab.low.*across = high;
    panel.slab.high.*across = low;
    beyond.reference.low.*across = panel.reference.high.*across = bar.axis.a.*across;
    pending.push_back(beyond);
  }
}

// How much of a cut along the member, right through the panel, would meet no member
Mm OpenLength(const Box& panel, const SlabBar& cut, const std::vector<SlabBar>& bars) {
  std::vector<std::pair<Mm, Mm>> members;
  for (const SlabBar& bar : bars) {
    if (bar.across != cut.across || bar.axis.a.*bar.across != cut.axis.a.*cut.across) continue;
    members.emplace_back(std::minmax(bar.axis.a.*bar.along, bar.axis.b.*bar.along));
  }
  std::ranges::sort(members);
  const Mm end = panel.high.*cut.along;
  Mm open = 0, reached = panel.low.*cut.along;
  for (const auto& [from, to] : members) {
    open += std::max(std::min(from, end) - reached, 0);
    reached = std::max(reached, to);
  }
  return open + std::max(end - reached, 0);
}

// What runs through the panel divides it first: a small beam then meets only its own bay. nullptr: nothing divides it
const SlabBar* NextCut(const Box& panel, const std::vector<SlabBar>& bars) {
  const SlabBar* next = nullptr;
  Mm least = 0;
  for (const SlabBar& bar : bars) {
    if (!bar.Divides(panel)) continue;
    const Mm open = OpenLength(panel, bar, bars);
    if (open == 0) return &bar;
    if (!next || open < least) next = &bar, least = open;
  }
  return next;
}

// Each edge goes out to the next face, at most to the edge of the region.
void Grow(const StoreyTables& storey, Band band, Slab& slab, const Box& region) {
  const SlabFaces faces(storey, band, slab);
  Box outline = RectangleOf(slab.outline), reference = RectangleOf(slab.reference);
  const auto low = [&](Mm Point::*across) {
    const Mm to = faces.Low(outline, region, across).value_or(region.low.*across);
    if (to < outline.low.*across) outline.low.*across = reference.low.*across = to;
  };
  const auto high = [&](Mm Point::*across) {
    const Mm to = faces.High(outline, region, across).value_or(region.high.*across);
    if (to > outline.high.*across) outline.high.*across = reference.high.*across = to;
  };
  low(&Point::x);
  high(&Point::y);
  high(&Point::x);
  low(&Point::y);
  Store(slab.outline, outline);
  Store(slab.reference, reference);
}

}  // namespace

bool Cad_Sub::RegisterRegionPanel(const SlabPlacementRequest& request, Box outline, Box reference) {
  SlabTable& slabs = state_.now.slabs;
  if (slabs.used >= slabs.Capacity()) return false;
  Slab placed{};
  FillSlab(placed, request);
  Store(placed.outline, outline);
  Store(placed.reference, reference);
  placed.longSideDirection = state_.placement.slabDirection;
  const auto sameOutline = [&](const Slab& slab) { return std::memcmp(slab.outline, placed.outline, sizeof slab.outline) == 0; };

  const auto used = slabs.Used();
  const auto same = std::ranges::find_if(
      used, [&](const Slab& slab) { return ShapeOf(slab) == MemberShape::Rectangle && slab.level == placed.level && sameOutline(slab); });
  const int slot = static_cast<int>(same - used.begin());
  Slab& slab = slabs[slot];
  placed.buildout = slab.buildout;
  CopyBuildoutWords(slab, placed);
  slab = placed;

  std::vector<Slab>& taken = state_.taken.slabs;
  for (const Slab& old : taken) {  // it takes the dummy mark of the slab that lay in its place
    if (Holds(RectangleOf(old.reference), outline.Centre())) slab.dummy = slab.dummy || old.dummy;
  }
  const auto back = std::ranges::find_if(taken, [&](const Slab& old) { return old.section == slab.section && sameOutline(old); });
  if (back != taken.end()) {
    slab.buildout = back->buildout;
    CopyBuildoutWords(*back, slab);
    taken.erase(back);
  }
  state_.grid.Add(Segment{reference.low, reference.high});
  slabs.Count(slot);
  state_.modified = true;
  return true;
}

Placed Cad_Sub::PlaceSlabsInRegion(const SlabPlacementRequest& request) {
  StoreyTables& storey = state_.now;
  const Box region = BoxBetween(request.corners[0], request.corners[1]);
  const Band band = SlabBand(storey.sections, request.section, request.level);
  std::vector<SlabBar> bars;
  for (const auto& kind : {BeamBars(storey, band), FootingBars(storey, band), WallBars(storey, band)})
    bars.insert(bars.end(), kind.rbegin(), kind.rend());
  Placed result = Placed::Nothing;
  for (std::vector<Panel> pending{{region, region}}; !pending.empty();) {
    Panel panel = pending.back();
    pending.pop_back();
    while (const SlabBar* cut = panel.TooSmall() ? nullptr : NextCut(panel.slab, bars)) Split(panel, *cut, pending);
    if (panel.TooSmall()) continue;
    if (!RegisterRegionPanel(request, panel.slab, panel.reference)) {
      host_.Message("スラブ登録件数オーバーフロー！", "ERROR !");
      result = Placed::Full;
      break;
    }
    result = Placed::Done;
  }
  for (Slab& slab : storey.slabs.Used()) {
    if (ShapeOf(slab) != MemberShape::Rectangle || ToMm(slab.level) != request.level || !Overlap(BoxOf(PickedCorners(slab)), region))
      continue;
    Grow(storey, band, slab, region);
    state_.modified = true;
    state_.grid.Add(LineOf(slab.reference));
  }
  return result;
}

Placed Cad_Sub::ReplaceSlabsInRegion(const SlabPlacementRequest& request) {
  return Replace(state_.now.slabs, [&] {
    TakeSlabs(request.corners, request.shape, request.level);
    return PlaceSlabsInRegion(request);
  });
}

}  // namespace plan
