// After a change of sections: every member gets the size that its section has now
#include "common/geometry/plan_shape.h"
#include "plan/engine/cad_sub.h"
#include "plan/engine/outlines.h"
#include "plan/engine/slab_bars.h"
#include "plan/engine/sorts.h"

namespace plan {
namespace {

void RefitSide(Mm& low, Mm& high, int alignment, Mm reference, Mm size) {
  const bool centred = std::abs((low + high) / 2 - reference) <= kPlanUnit;
  if (alignment == kHighEdge) low = high - size;
  if (alignment == kCentred) low = centred ? reference - size / 2 : low + ToMm(ToUnits((high - low - size) / 2));  // an offset stays
  if (alignment == kCentred || alignment == kLowEdge) high = low + size;
}

// What was chosen stays where it fits
void RefitFormwork(const PlanState& state, const ColumnPlacementRecord& before, Column& column, const ColumnSectionRecord& section) {
  const bool round = section.shape == ColumnShape::Circle;
  const ColumnSectionRecord* source = state.mode == Item::CopyStorey ? state.below.sections.Of(column) : nullptr;
  const bool wasRound = source  ? source->shape == ColumnShape::Circle
                        : round ? column.face[0].firstFormwork == kRoundFormwork || HasOneFace(column)
                                : HasRoundFormwork(before);
  if (round != wasRound && (source || state.mode == Item::SectionChange)) SetFormwork(column, UsualFormwork(section));
  round ? FitPerimeter(state, column, BoxOf(before).Width(), section.sizeX) : FitFaces(column, BoxOf(before), BoxOf(column));
}

bool RecalcColumnOutline(const PlanState& state, Column& column) {
  const ColumnSectionRecord* section = state.now.sections.Of(column);
  if (!section || section->name.view().empty()) return false;
  const Point size = BodySize(*section, column.rotation);
  Box body = RectangleOf(column.outline);
  RefitSide(body.low.x, body.high.x, column.alignmentX, ToMm(column.referenceX), size.x);
  RefitSide(body.low.y, body.high.y, column.alignmentY, ToMm(column.referenceY), size.y);
  if (body.low.x == body.high.x || body.low.y == body.high.y) return false;
  const ColumnPlacementRecord before = column;
  Store(column.outline, body);
  RefitFormwork(state, before, column, *section);
  return true;
}

bool RecalcIsolatedFooting(const Sections& sections, IsolatedFooting& footing) {
  const IsolatedFootingSectionRecord* section = sections.Of(footing);
  if (!section || section->name.view().empty()) return false;
  const Point size = BodySize(*section, footing.rotation);
  const Point low = RectangleOf(footing.outline).Centre() - Point{size.x / 2, size.y / 2};
  Store(footing.outline, low, low + size);
  footing.alignmentX = footing.alignmentY = kCentred;
  return true;
}

bool RecalcSlab(const StoreyTables& storey, Slab& slab) {
  const SlabSectionRecord* section = storey.sections.Of(slab);
  if (!section || section->name.view().empty()) return false;
  if (ShapeOf(slab) != kRectangle) return true;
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

template <class Row, class Recalc>
void RecalcAll(MemberTable<Row>& members, Recalc recalc) {
  for (Row& member : members.Used()) {
    if (SectionWord(member) != 0 && !recalc(member)) Empty(member);
  }
}

template <class Row>
void Compact(MemberTable<Row>& members) {  // the last member takes the first gap, with all that belongs to it
  for (int slot = 0; slot < members.used; ++slot) {
    if (SectionWord(members[slot]) != 0) continue;
    while (members.used > slot && SectionWord(members[members.used - 1]) == 0) --members.used;
    if (members.used > slot) std::swap(members[slot], members[members.used - 1]);
  }
}

void RecalcSlabs(StoreyTables& storey) {
  for (int slot = storey.slabs.used - 1; slot >= 0; --slot) {
    Slab& slab = storey.slabs[slot];
    if (!RecalcSlab(storey, slab)) Empty(slab);
  }
  Compact(storey.slabs);
}

}  // namespace

void Cad_Sub::RecalculateStorey() {
  StoreyTables& storey = state_.now;
  const bool onlyWalls = state_.operationKinds == kWalls;
  if (!onlyWalls) {
    RecalcAll(storey.columns, [&](Column& column) { return RecalcColumnOutline(state_, column); });
    Compact(storey.columns);
    RecalcAll(storey.isolatedFootings, [&](IsolatedFooting& footing) { return RecalcIsolatedFooting(storey.sections, footing); });
    Compact(storey.isolatedFootings);
    SortContinuousFootings(state_.now);
    SortBeams(state_.now);

    const bool beamsCopied = state_.mode == Item::CopyStorey && (state_.operationKinds & kBeams);
    RecalcAll(storey.continuousFootings, [&](ContinuousFooting& footing) { return RecalcFootingTiers(storey, footing); });
    RecalcAll(storey.beams,
              [&](Beam& beam) { return !(beamsCopied && FamilyOf(beam) == kFoundationBeam) && RecalcBeamOutline(storey, beam); });
    RecalcAll(storey.beams, [&](Beam& beam) { return TrimBeamEnds(storey, state_.keyPlan, beam); });
    RecalcAll(storey.continuousFootings, [&](ContinuousFooting& footing) { return TrimFootingEnds(storey, footing); });
    RecalcSlabs(storey);
  }
  RecalculateWalls();
  Compact(storey.walls);
  if (!onlyWalls) RecalcSlabs(storey);  // walls end under slabs, but slabs end at walls too, and only now these have their thickness
  BlankLinesOfFreeSlots();
  state_.modified = true;
  ForgetMemberNumbers();
}

}  // namespace plan
