#include "plan/engine/point_members.h"

#include "common/geometry/plan_shape.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/formwork.h"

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
  StoreSized(column.outline, body.low, size);
  RefitFormwork(state, before, column, *section);
  return true;
}

bool RecalcIsolatedFooting(const Sections& sections, IsolatedFooting& footing) {
  const IsolatedFootingSectionRecord* section = sections.Of(footing);
  if (!section || section->name.view().empty()) return false;
  const Point size = BodySize(*section, footing.rotation);
  Box body = RectangleOf(footing.outline);
  RefitSide(body.low.x, body.high.x, footing.alignmentX, ToMm(footing.referenceX), size.x);
  RefitSide(body.low.y, body.high.y, footing.alignmentY, ToMm(footing.referenceY), size.y);
  StoreSized(footing.outline, body.low, size);
  return true;
}

template <class Row>
void Compact(MemberTable<Row>& members) {  // the last member takes the first gap, with all that belongs to it
  for (int slot = 0; slot < members.used; ++slot) {
    if (SectionWord(members[slot]) != 0) continue;
    while (members.used > slot && SectionWord(members[members.used - 1]) == 0) --members.used;
    if (members.used > slot) std::swap(members[slot], members[members.used - 1]);
  }
}

}  // namespace

void FitColumns(PlanState& state) {
  FitEach(state.now.columns, [&](Column& column) { return RecalcColumnOutline(state, column); });
  Compact(state.now.columns);
}

void FitIsolatedFootings(StoreyTables& storey) {
  FitEach(storey.isolatedFootings, [&](IsolatedFooting& footing) { return RecalcIsolatedFooting(storey.sections, footing); });
  Compact(storey.isolatedFootings);
}

}  // namespace plan
