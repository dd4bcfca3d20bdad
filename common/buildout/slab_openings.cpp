#include "common/buildout/slab_openings.h"

#include "common/members/slab_sizes.h"

namespace takeoff {
namespace {

double StoredPer(const SlabOpenings& openings) { return openings.form != SlabOpenings::kByArea ? 1 : openings.voids ? 1000 : 100; }

// The other kinds follow as a Form
SlabOpeningKind FirstOf(bool voids) { return voids ? SlabOpeningKind::RectangularVoid : SlabOpeningKind::Rectangle; }

SlabExtent ExtentOfArc(const PlacedSlab& slab, const std::vector<PlacedBeam>& beams) {
  const ArcSlab arc = MeasureArc(slab, ArcCarriersOf(slab, beams));
  const Mm across = arc.chord > 0 ? RoundHalfUp(arc.Area() / arc.chord * 1e6) : 0;
  const bool chordAlongY = slab.corners[0].x == slab.corners[1].x;
  return {chordAlongY ? across : arc.chord, chordAlongY ? arc.chord : across, arc.Area()};
}

}  // namespace

SlabExtent ExtentOf(const PlacedSlab& slab, const std::vector<PlacedBeam>& beams) {
  if (slab.shape == MemberShape::Arc) return ExtentOfArc(slab, beams);
  const Box box = BoxOf(slab.corners);
  if (slab.shape == MemberShape::Rectangle) return {box.Width(), box.Depth(), box.Width() * 1e-6 * box.Depth()};
  const auto [base, sides] = TrapezoidOf(slab.corners);
  const auto [shorter, longer] = std::minmax({base, (sides[0] + sides[1]) / 2});
  const bool wide = box.Depth() < box.Width();
  return {wide ? longer : shorter, wide ? shorter : longer, RoundHalfUp((sides[0] + sides[1]) * 0.5e-4 * base) / 100.0};
}

SlabOpenings SlabOpenings::Of(const SlabPlacementRecord& slab) {
  const SlabOpeningKind kind = slab.openingKind;
  if (kind < SlabOpeningKind::Rectangle || kind > SlabOpeningKind::VoidByArea)
    return {.bottomFormwork = slab.bottomFormwork, .sideFormwork = slab.sideFormwork != 0 ? int{slab.sideFormwork} : 1};
  const bool voids = kind >= SlabOpeningKind::RectangularVoid;
  SlabOpenings openings{voids, static_cast<Form>(static_cast<int>(kind) - static_cast<int>(FirstOf(voids)))};
  const OpeningFormwork formwork = OpeningFormworkOf(slab);
  openings.size = slab.openingSize[0] / StoredPer(openings);
  openings.second = slab.openingSize[1];
  openings.count = slab.voidDirectionAndCount.Count();
  openings.bottomFormwork = formwork.bottom;
  openings.sideFormwork = formwork.side;
  openings.pitch = slab.voidPitch;
  openings.edge = slab.voidEdgeDistance;
  openings.length = slab.voidLength;
  openings.alongY = slab.voidDirectionAndCount.AlongY();
  return openings;
}

void SlabOpenings::StoreIn(SlabPlacementRecord& slab) const {
  slab.openingKind = static_cast<SlabOpeningKind>(static_cast<int>(FirstOf(voids)) + form);
  slab.openingSize[0] = RoundHalfUp(size * StoredPer(*this));
  slab.openingSize[1] = form == kRound ? int{slab.openingSize[0]} : second;
  slab.voidPitch = voids ? pitch : 0;
  slab.voidEdgeDistance = voids ? edge : 0;
  slab.voidLength = voids ? length : 0;
  slab.voidDirectionAndCount.Set(count, voids && alongY);
  slab.openingFormwork = voids ? bottomFormwork : OpeningFormwork{bottomFormwork, sideFormwork, slab.topFormwork}.Word();
}

bool SlabOpenings::LayVoids(const SlabExtent& slab) {
  length = alongY ? slab.y : slab.x;
  const int rows = pitch > 0 ? RoundHalfUp(static_cast<double>((alongY ? slab.x : slab.y) - edge) / pitch) : 0;
  count = std::clamp(rows, 0, kMostVoids);
  return rows <= kMostVoids;
}

bool FitsSlab(const SlabBuildout& buildout, const SlabExtent& slab) {
  if (buildout.kind < SlabOpeningKind::RectangularVoid) return buildout.area * buildout.count < slab.area - 1e-9;
  return buildout.kind == SlabOpeningKind::VoidByArea || buildout.sizeY < buildout.thickness;
}

}  // namespace takeoff
