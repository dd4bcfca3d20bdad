#include "plan/slabs/slab_panels.h"

#include "common/buildout/line_store.h"
#include "common/buildout/slab_openings.h"
#include "common/buildout/storey_buildouts.h"
#include "plan/bodies/member_area.h"
#include "plan/bodies/slab_openings.h"
#include "plan/bodies/slab_shape.h"
#include "plan/model/buildout_words.h"
#include "plan/slabs/slab_bars.h"

namespace plan {

using namespace takeoff;

namespace {

bool TooSmall(const Box& body) { return body.Width() < kLeastPanel || body.Depth() < kLeastPanel; }

struct Cut {                     // along a member, right through a panel
  const SlabBar* bar = nullptr;  // none: nothing cuts it
  Mm at = 0;                     // the face of a member at an edge, the axis of one within
  Mm from = 0, to = 0;           // the longest part of it where no member lies

  auto Order() const { return std::tuple(to - from, bar->along == &Point::x, at); }
};

Cut CutAlong(const SlabBar& bar, const Box& panel, const std::vector<SlabBar>& bars) {
  const auto [across, along] = std::pair(bar.across, bar.along);
  const Mm low = bar.box.low.*across, high = bar.box.high.*across, end = panel.high.*along;
  const Mm at = low <= panel.low.*across ? high : high >= panel.high.*across ? low : std::clamp(bar.axis.a.*across, low, high);
  std::vector<std::pair<Mm, Mm>> members{{end, end}};
  for (const SlabBar& other : bars) {
    if (other.across == across && other.box.low.*across <= at && other.box.high.*across >= at)
      members.emplace_back(std::minmax(other.axis.a.*along, other.axis.b.*along));
  }
  std::ranges::sort(members);
  Cut cut{&bar, at};
  Mm reached = panel.low.*along;
  for (const auto& [from, to] : members) {
    if (std::min(from, end) - reached > cut.to - cut.from) cut.from = reached, cut.to = std::min(from, end);
    reached = std::max(reached, to);
  }
  return cut;
}

// What runs through comes first: a small beam then meets only its own bay
Cut NextCut(const Box& panel, const std::vector<SlabBar>& bars) {
  Cut next;
  for (const SlabBar& bar : bars) {
    if (bar.box.low.*bar.across >= panel.high.*bar.across || bar.box.high.*bar.across <= panel.low.*bar.across) continue;
    const Cut cut = CutAlong(bar, panel, bars);
    if (cut.to - cut.from == panel.high.*bar.along - panel.low.*bar.along) continue;  // it ends before this panel
    if (!next.bar || cut.Order() < next.Order()) next = cut;
  }
  return next;
}

enum Side { kLeft = 1, kBelow = 2, kRight = 4, kAbove = 8 };
constexpr I32 SlabPlacementRecord::*kGoesOn = &SlabPlacementRecord::arcRadius;  // sides; a rectangle has no radius

int SharedSides(const Box& a, const Box& b) {
  return (a.low.x == b.low.x ? kLeft : 0) | (a.low.y == b.low.y ? kBelow : 0) | (a.high.x == b.high.x ? kRight : 0) |
         (a.high.y == b.high.y ? kAbove : 0);
}

bool GoesOnToward(const Slab& slab, const Slab& other) {
  const Box from = RectangleOf(slab.reference), to = RectangleOf(other.reference);
  const int sides = (to.high.x <= from.low.x ? kLeft : 0) | (to.high.y <= from.low.y ? kBelow : 0) |
                    (to.low.x >= from.high.x ? kRight : 0) | (to.low.y >= from.high.y ? kAbove : 0);
  return (slab.*kGoesOn & sides) != 0;
}

// A member at an edge cuts the panel back to its face. One within it divides the region at its axis. One that lies beside a part only, or
// runs through a part, divides it first where it ends. Then both parts begin anew: what has cut the whole may lie beside one of them only.
void AddPanels(const Slab& whole, const std::vector<SlabBar>& bars, std::vector<Slab>& panels) {
  const Box region = RectangleOf(whole.reference);
  std::vector<SlabBar> here;
  std::ranges::copy_if(bars, std::back_inserter(here), [&](const SlabBar& bar) { return bar.LiesIn(region); });
  const auto divide = [&](Mm Point::*across, Mm at, bool goesOn) {
    const auto [low, high] = across == &Point::x ? std::pair(kLeft, kRight) : std::pair(kBelow, kAbove);
    for (const bool beyond : {false, true}) {
      Slab part = whole;
      Box own = region;
      Point& corner = beyond ? own.low : own.high;
      corner.*across = at;
      Store(part.reference, own);
      KeepSides(whole, part);
      if (goesOn) part.*kGoesOn = part.*kGoesOn | (beyond ? low : high);
      AddPanels(part, bars, panels);
    }
  };
  Box body = region;
  while (!TooSmall(body)) {
    const Cut cut = NextCut(body, here);
    if (!cut.bar) {
      Store(panels.emplace_back(whole).outline, body);
      return;
    }
    const auto [across, along] = std::pair(cut.bar->across, cut.bar->along);
    if (cut.to - cut.from > kMostOverhang) return divide(along, cut.from > body.low.*along ? cut.from : cut.to, true);
    if (cut.bar->box.low.*across <= body.low.*across) {
      body.low.*across = cut.at;
    } else if (cut.bar->box.high.*across >= body.high.*across) {
      body.high.*across = cut.at;
    } else {
      return divide(across, cut.at, cut.bar->wall);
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

void KeepSides(const Slab& whole, Slab& part) {
  part.*kGoesOn = whole.*kGoesOn & SharedSides(RectangleOf(whole.reference), RectangleOf(part.reference));
}

void TakeIn(const Slab& part, Slab& whole) {
  const Box one = RectangleOf(whole.reference), other = RectangleOf(part.reference);
  const Box both = BoxOf(std::array{one.low, one.high, other.low, other.high});
  whole.*kGoesOn = (whole.*kGoesOn & SharedSides(one, both)) | (part.*kGoesOn & SharedSides(other, both));
  Store(whole.reference, both);
}

bool AreOne(const Slab& a, const Slab& b) { return GoesOnToward(a, b) && GoesOnToward(b, a); }

bool IsAlike(const Slab& a, const Slab& b) {
  if (a.section != b.section || a.level != b.level) return false;
  SlabPlacementRecord one = a, other = b;
  for (SlabPlacementRecord* const slab : {&one, &other}) {
    ClearBuildoutWords(*slab);
    slab->*kGoesOn = 0;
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

bool HasVoids(const Slab& slab) { return slab.openingKind >= SlabOpeningKind::RectangularVoid; }
bool HasOwn(const Slab& slab) { return IsBuiltOut(slab) || HasHandLines(slab.buildout); }

std::vector<Slab> PanelsOf(const StoreyTables& storey, const Slab& whole) {
  Slab bare = whole;
  ClearBuildoutWords(bare);
  bare.buildout = {};
  bare.detail = {};
  if (ShapeOf(whole) != MemberShape::Rectangle) return {bare};
  const Box region = RectangleOf(whole.reference);
  std::vector<Slab> panels;
  AddPanels(bare, SlabBarsOf(storey, SlabBand(storey.sections, whole), region), panels);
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
