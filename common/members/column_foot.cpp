#include "common/members/column_foot.h"

#include <limits>

#include "common/members/slab_edges.h"
#include "common/records/beam_words.h"
#include "common/records/slab_words.h"

namespace takeoff {
namespace {

struct Arc {
  Point centre;
  Mm radius;
  Segment chord;
  Mm rise;
};

bool BesideArc(const Arc& arc, Point p) {  // on the side of the chord to which the arc rises, or on the chord
  const int centreSide = SideOfLine(arc.chord, arc.centre);
  const int arcSide = arc.rise == arc.radius || centreSide == 0 ? 1 : arc.rise < arc.radius ? -centreSide : centreSide;
  return SideOfLine(arc.chord, p) * arcSide >= 0;
}

bool CarriesOnArc(const PlacedBeam& beam, Point p) {
  const BeamPlacementRecord& record = *beam.record;
  const BeamArc stored = ArcOf(record);
  const Arc arc{{ToMm(stored.centreX), ToMm(stored.centreY)}, ToMm(stored.radius), beam.outline.axis, ToMm(stored.rise)};
  const Mm width = beam.sizes.WidthInForce(), outer = arc.radius + OuterFaceOf(record, width);
  return DiscHolds(arc.centre, outer, p) && !DiscHolds(arc.centre, outer - width, p) && BesideArc(arc, p);
}

bool Carries(const PlacedBeam& beam, Box column, Point p) {
  const Segment axis = beam.outline.axis;
  if (!beam.outline.straight) return !Holds(column, axis.a) && !Holds(column, axis.b) && CarriesOnArc(beam, p);
  if (!beam.outline.Exists()) return false;
  if (IsOblique(beam.outline.cls)) return PolygonHolds(beam.outline.quad, p);
  return RegionHolds(Widened(beam.outline.box, -kPlanUnit, kPlanUnit), p);
}

const PlacedBeam* FoundationBeamUnder(const NearbyMembers& storey, Box column, Point centre) {
  const PlacedBeam *through = nullptr, *ending = nullptr;
  for (const PlacedBeam& beam : storey.beams.At(column)) {
    const Segment axis = beam.outline.axis;
    if (beam.family != kFoundationBeam) continue;
    if (Carries(beam, column, centre)) {
      if (!through || beam.level > through->level) through = &beam;
    } else if (beam.priority && (HoldsInside(column, axis.a) || HoldsInside(column, axis.b))) {  // it may end in the column
      if (!ending || beam.level < ending->level) ending = &beam;  // between two that goes down to the lower one
    }
  }
  return through ? through : ending;
}

bool Holds(const PlacedSlab& slab, Point p) {
  switch (slab.shape) {
    case MemberShape::Rectangle: return takeoff::Holds(slab.box, p);
    case MemberShape::Triangle:
    case MemberShape::Quadrilateral: return PolygonHolds(slab.inner.empty() ? slab.corners : slab.inner, p);
    case MemberShape::Arc: {
      const StoredArc stored = ArcOf(*slab.record);
      const Arc arc{
          {ToMm(stored.centreX), ToMm(stored.centreY)}, ToMm(stored.radius), {slab.corners[0], slab.corners[1]}, ToMm(stored.rise)};
      return DiscHolds(arc.centre, arc.radius, p) && BesideArc(arc, p);
    }
    default: return false;
  }
}

void FindSlab(const Nearby<PlacedSlab>& slabs, Point centre, ColumnFoot& foot) {
  Mm highest = std::numeric_limits<Mm>::min();
  for (const PlacedSlab& slab : slabs.At(centre)) {
    if (!slab.carriesColumns || slab.top > 0 || !Holds(slab, centre)) continue;
    if (!foot.slab || slab.top <= highest) foot.slab = &slab;  // a higher one on it only makes it thicker
    highest = std::max(highest, slab.top);
  }
  if (foot.slab) foot.slabDepth = foot.slab->thickness + highest - foot.slab->top;
}

bool BeamCarries(const ColumnFoot& foot) { return foot.beam && (!foot.slab || foot.beam->level > foot.slab->top); }

ColumnSupport FootingSupport(const ColumnFoot& foot) {
  const Mm stripTop = foot.strip ? (foot.onStem ? foot.strip->top : foot.strip->baseTop) : 0;
  const bool onPad = foot.pad && (!foot.strip || foot.pad->top > stripTop);
  const Mm top = onPad ? foot.pad->top : stripTop, bottom = onPad ? foot.pad->bottom : foot.strip->bottom;
  ColumnSupport support{-bottom, -top, top - bottom, top};
  if (foot.beam && foot.beam->level > top) {  // the beam rises out of the footing
    support.part = foot.beam->level - bottom;
    support.top = std::min(support.top, -foot.beam->Top());
  }
  return support;
}

}  // namespace

void FitFoundationSlabs(StoreyMembers& storey) {
  constexpr Mm kReach = 500;
  for (PlacedSlab& slab : storey.slabs) {
    if (!slab.carriesColumns || slab.corners.size() < 3 || slab.shape == MemberShape::Rectangle) continue;
    const Band band{slab.top, slab.top - slab.thickness};
    std::vector<const Outline*> members;  // beams before footings before walls, the last placed first
    for (auto beam = storey.beams.rbegin(); beam != storey.beams.rend(); ++beam) {
      if (MeetsSlab(*beam->record, beam->sizes.DepthInForce(), band)) members.push_back(&beam->outline);
    }
    for (auto strip = storey.strips.rbegin(); strip != storey.strips.rend(); ++strip) {
      const StripPart part = PartAtSlab(*strip->record, *strip->section, band);
      if (part != StripPart::None) members.push_back(part == StripPart::Base ? &strip->base : &strip->stem);
    }
    for (auto wall = storey.walls.rbegin(); wall != storey.walls.rend(); ++wall) {
      if (band.top <= wall->top && band.top >= wall->top - wall->height) members.push_back(&wall->outline);
    }
    slab.inner = CornersAtFaces(slab.corners, members, kReach);
  }
}

Point ColumnCentre(Box column) {
  const auto half = [](Mm size) { return size / 2 / kPlanUnit * kPlanUnit; };
  return {column.low.x + half(column.Width()), column.low.y + half(column.Depth())};
}

ColumnFoot FindFooting(const NearbyMembers& storey, Box column) {
  ColumnFoot foot;
  const Point centre = ColumnCentre(column);
  for (const PlacedPad& pad : storey.pads.At(column)) {
    if (!foot.pad && Overlap(pad.box, column)) foot.pad = &pad;
  }
  for (const PlacedStrip& strip : storey.strips.At(centre)) {
    const bool onStem = takeoff::Holds(strip.stem, centre);
    if (!onStem && !takeoff::Holds(strip.base, centre)) continue;
    if (foot.strip && strip.bottom >= foot.strip->bottom) continue;  // between two it goes down to the lower one
    foot.strip = &strip;
    foot.onStem = onStem;
  }
  return foot;
}

ColumnFoot FindColumnFoot(const NearbyMembers& storey, Box column) {
  ColumnFoot foot = FindFooting(storey, column);
  foot.beam = FoundationBeamUnder(storey, column, ColumnCentre(column));
  FindSlab(storey.slabs, ColumnCentre(column), foot);
  return foot;
}

ColumnSupport SupportOf(const ColumnFoot& foot) {
  if (foot.OnFooting()) return FootingSupport(foot);
  if (BeamCarries(foot)) {
    const Mm part = foot.beam->above + foot.beam->sizes.DepthInForce() + foot.beam->below;
    return {part - foot.beam->level, -foot.beam->level, part, 0};
  }
  if (!foot.slab) return {};
  const Mm underside = foot.slab->thickness - foot.slab->top;
  return {underside, underside - foot.slabDepth, foot.slabDepth, 0};
}

ColumnSupport BuiltOutSupportOf(const ColumnFoot& foot) {
  ColumnSupport support = SupportOf(foot);
  if (foot.OnFooting()) return support;
  if (BeamCarries(foot)) {
    support.underside -= foot.beam->above;
    support.top = std::max(-foot.beam->Top(), 0);
  } else if (foot.slab) {
    support.top = std::max(-foot.slab->top, 0);
  }
  return support;
}

}  // namespace takeoff
