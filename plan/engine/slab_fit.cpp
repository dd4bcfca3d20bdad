// A slab follows the members around it
#include "plan/engine/fit.h"
#include "plan/engine/slab_bars.h"

namespace plan {
namespace {

bool RecalcSlab(const StoreyTables& storey, Slab& slab) {
  const SlabSectionRecord* section = storey.sections.Of(slab);
  if (!section || section->name.view().empty()) return false;
  if (ShapeOf(slab) != MemberShape::Rectangle) return true;
  const Band band = SlabBand(storey.sections, slab.section, ToMm(slab.level));
  const Box reference = RectangleOf(slab.reference);
  Box body = reference;

  std::vector<SlabBar> bars = BeamBars(storey, band);
  std::ranges::reverse(bars);
  for (const auto& more : {FootingBars(storey, band), WallBars(storey, band)}) bars.insert(bars.end(), more.begin(), more.end());
  for (const SlabBar& bar : bars) {
    if (!bar.Divides(body) || bar.RunsThrough(slab)) continue;
    Box cut = body;
    if (bar.box.low.*bar.across > body.low.*bar.across) {
      cut.high.*bar.across = bar.box.low.*bar.across;
    } else {
      cut.low.*bar.across = bar.box.high.*bar.across;
    }
    if (cut.Width() >= kLeastPanel && cut.Depth() >= kLeastPanel) body = cut;
  }

  const SlabFaces faces(storey, band, slab);  // then each edge goes in to the face along it, or out to the axis
  const auto low = [&](Mm Point::*across) {
    const auto face = faces.Low(body, reference, across);
    body.low.*across = face ? std::max(body.low.*across, *face) : std::min(body.low.*across, reference.low.*across);
  };
  const auto high = [&](Mm Point::*across) {
    const auto face = faces.High(body, reference, across);
    body.high.*across = face ? std::min(body.high.*across, *face) : std::max(body.high.*across, reference.high.*across);
  };
  low(&Point::x);
  high(&Point::y);
  high(&Point::x);
  low(&Point::y);
  Store(slab.outline, body);
  return true;
}

}  // namespace

void Cad_Sub::FitSlabs(const Box& area) {
  if (!IsEverywhere(area)) return;
  SlabTable& slabs = state_.now.slabs;
  for (int slot = slabs.used - 1; slot >= 0; --slot) {
    if (!RecalcSlab(state_.now, slabs[slot])) Empty(slabs[slot]);
  }
  Compact(slabs);
}

}  // namespace plan
