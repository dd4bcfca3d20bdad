#include "plan/engine/point_members.h"

#include "common/buildout/column_buildout.h"
#include "common/buildout/storey_buildouts.h"
#include "common/geometry/plan_shape.h"
#include "plan/bodies/bodies.h"
#include "plan/bodies/column_height.h"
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

std::vector<BuiltOutColumn> BuiltOutColumns(const StoreyTables& storey) {
  std::vector<BuiltOutColumn> found;
  for (const Column& column : storey.columns.Used()) {
    if (takeoff::IsBuiltOut(column))
      found.push_back({storey.columns.SlotOf(column), {ToMm(column.referenceX), ToMm(column.referenceY)}, false});
  }
  if (found.empty()) return found;
  const takeoff::StoreyMembers members = MembersOf(storey);
  const takeoff::NearbyMembers nearby(members);
  for (BuiltOutColumn& column : found)
    column.founded = static_cast<bool>(takeoff::FindColumnFoot(nearby, BoxOf(storey.columns[column.slot])));
  return found;
}

void AnchorBuildouts(StoreyTables& storey, const std::vector<BuiltOutColumn>& before) {
  for (const auto& [slot, reference, founded] : BuiltOutColumns(storey)) {
    const auto then = std::ranges::find(before, reference, &BuiltOutColumn::reference);
    if (then == before.end() || then->founded == founded) continue;
    I32& anchored = storey.columns[slot].buildoutAnchorFlags;
    anchored = founded ? anchored | takeoff::kAnchoredBelow : anchored & ~takeoff::kAnchoredBelow;
  }
}

}  // namespace plan
