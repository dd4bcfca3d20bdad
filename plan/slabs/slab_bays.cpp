// A bay is a rectangle that alike slabs fill as one would be divided that is set there. What divides them may come, go or end elsewhere:
// then they are divided anew as a whole, or the order in which it came would show.
#include <ranges>

#include "common/buildout/slab_openings.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/slab_openings.h"
#include "plan/slabs/slab_fit.h"
#include "plan/slabs/slab_panels.h"

namespace plan {

using namespace takeoff;

namespace {

double SizeOf(const Box& box) { return static_cast<double>(box.Width()) * box.Depth(); }
Box Around(const Box& a, const Box& b) { return BoxOf(std::array{a.low, a.high, b.low, b.high}); }

class Surroundings {  // of a change
 public:
  Surroundings(const PlanState& state, const Box& changed)
      : slabs_(state.now.slabs), changed_(changed), reach_(IsEverywhere(changed) ? changed : Widened(changed, kLargestBay, kLargestBay)) {
    for (const Beam& beam : state.now.beams.Used()) Add(FamilyOf(beam) == kSmallBeam ? smallBeams_ : girders_, RectangleOf(beam.outline));
  }
  // With all that were set as one with it, or that only small beams part from it, or a girder that is changed
  Slab BayOf(const Slab& slab) const {
    Slab bay = slab;
    Box before;
    do {
      before = RectangleOf(bay.reference);
      for (const Slab& other : slabs_.Used()) {
        const Box part = RectangleOf(other.reference), region = RectangleOf(bay.reference);
        if (ShapeOf(other) != MemberShape::Rectangle || !OverlapOrTouch(part, region) || !IsAlike(slab, other)) continue;
        if (Overlap(part, region) || IsOpen(other, bay)) TakeIn(other, bay);
      }
    } while (RectangleOf(bay.reference) != before);
    return bay;
  }

  bool IsOpen(const Slab& a, const Slab& b) const {  // between two that touch
    const Box from = RectangleOf(a.reference), to = RectangleOf(b.reference);
    const Box edge{{std::max(from.low.x, to.low.x), std::max(from.low.y, to.low.y)},
                   {std::min(from.high.x, to.high.x), std::min(from.high.y, to.high.y)}};
    const auto runAlong = [&](const std::vector<Box>& bodies) {
      return std::ranges::any_of(bodies, [&](const Box& body) {
        return Holds(body, edge.Centre()) && (body.Width() < body.Depth()) == (edge.Width() < edge.Depth());
      });
    };
    const bool one = AreOne(a, b) || runAlong(smallBeams_), girder = runAlong(girders_);
    if (!IsEverywhere(changed_) && OverlapOrTouch(edge, changed_)) return one || girder;
    return Holds(reach_, edge.Centre()) && one && !girder;
  }

 private:
  void Add(std::vector<Box>& bodies, const Box& body) const {
    if (!Apart(body, reach_)) bodies.push_back(body);
  }

  static constexpr Mm kLargestBay = 15000;
  const SlabTable& slabs_;
  const Box changed_, reach_;
  std::vector<Box> girders_, smallBeams_;
};

void TakeInAlike(const SlabTable& slabs, Slab& bay) {  // that reach into it
  Box before;
  do {
    before = RectangleOf(bay.reference);
    for (const Slab& slab : slabs.Used()) {
      const bool within = ShapeOf(slab) == MemberShape::Rectangle && Overlap(RectangleOf(slab.reference), RectangleOf(bay.reference));
      if (within && IsAlike(slab, bay)) TakeIn(slab, bay);
    }
  } while (RectangleOf(bay.reference) != before);
}

std::vector<int> PartsOf(const SlabTable& slabs, const Slab& bay) {  // slots; none: alike slabs don't fill it
  const Box region = RectangleOf(bay.reference);
  std::vector<int> parts;
  double rest = SizeOf(region);
  for (const Slab& slab : slabs.Used()) {
    const Box part = RectangleOf(slab.reference);
    if (ShapeOf(slab) != MemberShape::Rectangle || !Overlap(part, region) || !IsAlike(slab, bay)) continue;
    rest -= SizeOf(part);
    parts.push_back(slabs.SlotOf(slab));
  }
  return rest == 0 ? parts : std::vector<int>();
}

bool SamePlaces(const std::vector<Slab>& some, const std::vector<Slab>& others) {
  return some.size() == others.size() && std::ranges::all_of(some, [&](const Slab& one) {
           return std::ranges::any_of(others, [&](const Slab& other) { return std::ranges::equal(one.reference, other.reference); });
         });
}

bool GoTogether(const StoreyTables& storey, const Slab& a, const Slab& b) {  // can one slab have the openings and lines of both?
  const auto fixed = [](const Slab& slab) { return (slab.buildoutFlags.flags & kLinesFixed) != 0; };
  const bool alike = a.buildoutFlags.flags == b.buildoutFlags.flags && a.buildoutTallyGroup == b.buildoutTallyGroup && !fixed(a);
  if (!HasVoids(a) && !HasVoids(b)) return alike || !HasOwn(a) || !HasOwn(b);
  SlabOpenings one = SlabOpenings::Of(a), other = SlabOpenings::Of(b);
  one.count = other.count;
  one.length = other.length;
  return alike && one == other && VoidsFill(storey, a) && VoidsFill(storey, b);
}

}  // namespace

void NoteBays(const PlanState& state, const Box& changed, Bays& bays) {
  const StoreyTables& storey = state.now;
  const SlabTable& slabs = storey.slabs;
  const auto note = [&](Slab bay) {
    TakeInAlike(slabs, bay);
    const auto same = [&](const Slab& other) { return std::ranges::equal(other.reference, bay.reference) && IsAlike(other, bay); };
    if (std::ranges::any_of(bays, same)) return;
    std::vector<Slab> parts;
    for (const int slot : PartsOf(slabs, bay)) parts.push_back(slabs[slot]);
    if (parts.size() > 1 && SamePlaces(parts, PanelsOf(storey, bay))) bays.push_back(bay);
  };
  const Surroundings around(state, changed);
  std::vector<const Slab*> near;
  for (const Slab& slab : slabs.Used()) {
    const Box region = RectangleOf(slab.reference);
    if (ShapeOf(slab) != MemberShape::Rectangle || Apart(region, changed)) continue;
    note(around.BayOf(slab));
    for (const Slab* const other : near) {  // where not all can be one
      if (!OverlapOrTouch(RectangleOf(other->reference), region) || !IsAlike(*other, slab) || !around.IsOpen(*other, slab)) continue;
      Slab both = slab;
      TakeIn(*other, both);
      note(both);
    }
    near.push_back(&slab);
  }
}

void MakeWhole(Site& site, const Box& region, std::vector<Slab>& taken) {
  SlabTable& slabs = site.storey.slabs;
  const Surroundings around(site.state, kEverywhere);
  Bays bays;
  for (const Slab& slab : slabs.Used()) {
    if (ShapeOf(slab) == MemberShape::Rectangle && Overlap(RectangleOf(slab.reference), region)) bays.push_back(around.BayOf(slab));
  }
  for (Slab& bay : bays) {
    TakeInAlike(slabs, bay);
    const std::vector<int> parts = PartsOf(slabs, bay);
    const bool covered = Around(RectangleOf(bay.reference), region) == region;
    if (parts.size() < 2 || covered || std::ranges::any_of(parts, [&](int slot) { return HasOwn(slabs[slot]); })) continue;
    for (const int slot : std::views::reverse(parts)) taken.push_back(slabs.TakeOut(slot));
    std::ranges::copy(bay.reference, bay.outline);
    Add(slabs, {bay});
  }
}

void DivideBays(Site& site, Bays bays) {
  StoreyTables& storey = site.storey;
  SlabTable& slabs = storey.slabs;
  std::vector<Slab> done;
  std::ranges::stable_sort(bays, std::greater(), [](const Slab& bay) { return SizeOf(RectangleOf(bay.reference)); });
  for (Slab& bay : bays) {
    TakeInAlike(slabs, bay);  // a part may belong to another one now
    const auto holds = [&](const Slab& larger) {
      const Box region = RectangleOf(larger.reference);
      return Around(region, RectangleOf(bay.reference)) == region && IsAlike(larger, bay);
    };
    const std::vector<int> parts = PartsOf(slabs, bay);
    if (parts.size() < 2 || std::ranges::any_of(done, holds)) continue;
    const std::vector<Slab> panels = PanelsOf(storey, bay);
    std::vector<Slab> each;
    for (const int slot : parts) {
      const std::vector<Slab> own = PanelsOf(storey, slabs[slot]);
      each.insert(each.end(), own.begin(), own.end());
    }
    const auto together = [&](int a) {
      return std::ranges::all_of(parts, [&](int b) { return a >= b || GoTogether(storey, slabs[a], slabs[b]); });
    };
    const auto replace = [&] {
      std::vector<Slab>& taken = site.state.taken.slabs;
      for (const int slot : std::views::reverse(parts)) taken.insert(taken.begin(), slabs.TakeOut(slot));
      const std::span<Slab> added = Add(slabs, panels);
      return !added.empty() && HandDown(storey, taken, added) ? Placed::Done : Placed::Nothing;
    };
    if (SamePlaces(each, panels) || (std::ranges::all_of(parts, together) && site.Replace(slabs, replace) == Placed::Done))
      done.push_back(bay);
  }
}

}  // namespace plan
