#include "plan/slabs/slab_panels.h"

#include "common/buildout/line_store.h"
#include "common/buildout/slab_openings.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/bodies/member_area.h"
#include "plan/bodies/slab_openings.h"
#include "plan/slabs/slab_bars.h"
#include "plan/bodies/slab_shape.h"
#include "plan/model/buildout_words.h"

namespace plan {

using namespace takeoff;

namespace {

bool TooSmall(const Box& body) { return body.Width() < kLeastPanel || body.Depth() < kLeastPanel; }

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

// What runs through the panel comes first: a small beam then meets only its own bay. Of two in line that which lies beside more
// of it: the other one may only reach round a corner. nullptr: nothing cuts it
const SlabBar* NextCut(const Box& panel, const Box& region, const std::vector<SlabBar>& bars) {
  const SlabBar* next = nullptr;
  std::pair<Mm, Mm> least;
  for (const SlabBar& bar : bars) {
    if (!bar.Cuts(panel, region)) continue;
    const std::pair open(OpenLength(panel, bar, bars), panel.high.*bar.along - panel.low.*bar.along - bar.SharedWith(panel));
    if (!next || open < least) next = &bar, least = open;
  }
  return next;
}

// A member at an edge cuts the panel back to its face. One within it divides the region at its axis, and both parts begin anew: what has
// cut the whole may lie beside one of them only.
void AddPanels(const Slab& whole, const Box& region, std::vector<SlabBar> bars, std::vector<Slab>& panels) {
  std::erase_if(bars, [&](const SlabBar& bar) { return !Overlap(bar.box, region); });
  Box body = region;
  while (!TooSmall(body)) {
    const SlabBar* const bar = NextCut(body, region, bars);
    if (!bar) {
      Slab& panel = panels.emplace_back(whole);
      Store(panel.outline, body);
      Store(panel.reference, region);
      return;
    }
    Mm Point::*const across = bar->across;
    const Mm low = bar->box.low.*across, high = bar->box.high.*across;
    if (low <= body.low.*across) {
      body.low.*across = high;
    } else if (high >= body.high.*across) {
      body.high.*across = low;
    } else {
      Box before = region, beyond = region;
      before.high.*across = beyond.low.*across = std::clamp(bar->axis.a.*across, low, high);
      AddPanels(whole, before, bars, panels);
      return AddPanels(whole, beyond, bars, panels);
    }
  }
}

template <class Slabs>
auto* InPlaceOf(const StoreyTables& storey, const Slab& slab, Slabs&& others) {  // nullptr: it shares nothing with any of them
  const auto most = std::ranges::max_element(others, {}, [&](const Slab& other) { return SharedArea(storey, slab, other); });
  return most == std::end(others) || SharedArea(storey, slab, *most) == 0 ? nullptr : &*most;
}

bool HasOpenings(const Slab& slab) { return IsBuiltOut(slab) && !HasVoids(slab); }

bool AddOpenings(const Slab& old, Slab& heir) {  // false: they are others than its own
  if (!IsBuiltOut(old)) return true;
  if (HasVoids(old) || HasVoids(heir)) return HasVoids(old) && HasVoids(heir);
  const int group = heir.buildoutTallyGroup;
  SlabOpenings added = SlabOpenings::Of(old), own = SlabOpenings::Of(heir);
  const int count = HasOpenings(heir) ? own.count + added.count : added.count;
  if (HasOpenings(heir) && (own.count = added.count, own != added)) return false;
  CopyBuildoutWords(old, heir);
  if (group != 0) heir.buildoutTallyGroup = group;
  added.count = count;
  added.StoreIn(heir);
  LeaveFixedLines(heir);
  return true;
}

}  // namespace

bool IsAlike(const Slab& a, const Slab& b) {
  if (a.section != b.section || a.level != b.level) return false;
  SlabPlacementRecord one = a, other = b;
  for (SlabPlacementRecord* const slab : {&one, &other}) {
    ClearBuildoutWords(*slab);
    std::ranges::fill(slab->outline, 0);
    std::ranges::fill(slab->reference, 0);
  }
  return std::ranges::equal(BytesOf(one), BytesOf(other));
}

std::span<Slab> Add(SlabTable& slabs, const std::vector<Slab>& panels) {
  if (slabs.used + std::ssize(panels) > slabs.Capacity()) return {};
  for (Slab panel : panels) {
    panel.buildout = slabs[slabs.used].buildout;
    slabs[slabs.used++] = panel;
  }
  return slabs.Used().last(panels.size());
}

bool HasVoids(const Slab& slab) { return slab.buildoutKind >= SlabOpeningKind::RectangularVoid; }
bool HasOwn(const Slab& slab) { return IsBuiltOut(slab) || HasHandLines(slab.buildout); }

std::vector<Slab> PanelsOf(const StoreyTables& storey, const Slab& whole) {
  Slab bare = whole;
  ClearBuildoutWords(bare);
  bare.buildout = {};
  bare.detail = {};
  if (ShapeOf(whole) != MemberShape::Rectangle) return {bare};
  const Box region = RectangleOf(whole.reference);
  std::vector<Slab> panels;
  AddPanels(bare, region, SlabBarsOf(storey, SlabBand(storey.sections, whole), region), panels);
  return panels;
}

double SharedArea(const StoreyTables& storey, const Slab& a, const Slab& b) {
  const auto box = [&](const Slab& slab) {
    return ShapeOf(slab) == MemberShape::Rectangle ? RectangleOf(slab.outline) : BoxOf(AreaOf(storey, slab));
  };
  const Box one = box(a), other = box(b);
  const double x = std::min(one.high.x, other.high.x) - std::max(one.low.x, other.low.x);
  const double y = std::min(one.high.y, other.high.y) - std::max(one.low.y, other.low.y);
  if (x <= 0 || y <= 0) return 0;
  if (ShapeOf(a) == MemberShape::Rectangle && ShapeOf(b) == MemberShape::Rectangle) return x * y;
  const Area first = AreaOf(storey, a), second = AreaOf(storey, b);
  return IsConvex(first) && IsConvex(second) ? SizeOf(Shared(first, second)) : x * y;
}

bool HandDown(const StoreyTables& storey, std::vector<Slab>& before, std::span<Slab> now) {
  const auto copyWords = [&](const Slab& old, Slab& slab) {
    CopyBuildoutWords(old, slab);
    FitVoids(storey, old, slab);
  };
  for (Slab& slab : now) {
    const Slab* const old = InPlaceOf(storey, slab, before);
    if (!old) continue;
    slab.dummy = old->dummy;
    if (!HasVoids(*old)) continue;
    copyWords(*old, slab);
    LeaveFixedLines(slab);
  }
  bool all = true;
  for (Slab& old : before) {
    Slab* const heir = InPlaceOf(storey, old, now);
    if (!heir) continue;
    if ((IsBuiltOut(*heir) && !HasVoids(old)) || HasComputedLines(heir->buildout) || HasHandLines(heir->buildout)) {  // from another one
      all &= AddOpenings(old, *heir);
      all &= AddHandLines(old.buildout, heir->buildout);
      continue;
    }
    copyWords(old, *heir);
    std::swap(heir->buildout, old.buildout);
  }
  return all;
}

void HandDown(Site& site, std::vector<Slab>& before, std::span<Slab> now) {
  if (HandDown(site.storey, before, now)) return;
  site.host.Message("一枚になったスラブに、大きさの違う開口や、３０行を超える雑明細は残せません。\n\n失われたものを、入力し直して下さい。",
                    "警告！");
}

}  // namespace plan
