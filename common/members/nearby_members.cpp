#include "common/members/nearby_members.h"

namespace takeoff {
namespace {

Box Around(const Box& a, const Box& b) { return BoxOf(std::array{a.low, a.high, b.low, b.high}); }

Box ReachOfStrip(const PlacedStrip& strip) { return Around(ReachOf(strip.base), ReachOf(strip.stem)); }

Box ReachOfSlab(const PlacedSlab& slab) {
  if (slab.corners.size() < 3) return kEverywhere;  // an arc, of which they tell only the chord
  return slab.inner.empty() ? slab.box : Around(slab.box, BoxOf(slab.inner));
}

}  // namespace

Box ReachOf(const Outline& member) {
  if (!member.straight) return kEverywhere;
  const Box axis = BoxOf(std::array{member.axis.a, member.axis.b});
  return member.Exists() ? Around(axis, member.box) : axis;
}

NearbyMembers::NearbyMembers(const StoreyMembers& storey)
    : columns(storey.columns, &PlacedColumn::box),
      pads(storey.pads, &PlacedPad::box),
      strips(storey.strips, ReachOfStrip),
      beams(storey.beams, [](const PlacedBeam& beam) { return ReachOf(beam.outline); }),
      slabs(storey.slabs, ReachOfSlab),
      walls(storey.walls, [](const PlacedWall& wall) { return ReachOf(wall.outline); }) {}

}  // namespace takeoff
