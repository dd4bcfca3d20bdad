#include "plan/bodies/column_height.h"

#include "common/members/bar_sizes.h"
#include "common/members/column_heights.h"
#include "plan/bodies/bodies.h"

namespace plan {

using namespace takeoff;

namespace {

template <class Row>
auto PlaceMembers(const Sections& sections, const MemberTable<Row>& members) {
  std::vector<decltype(Place(members[0], *sections.Of(members[0]), 0))> placed;
  for (const Row& member : members.Used()) {
    if (const auto* section = sections.Of(member)) placed.push_back(Place(member, *section, members.SlotOf(member)));
  }
  return placed;
}

}  // namespace

StoreyMembers MembersOf(const StoreyTables& storey) {
  const Sections& sections = storey.sections;
  StoreyMembers members{PlaceMembers(sections, storey.columns),
                        PlaceMembers(sections, storey.isolatedFootings),
                        PlaceMembers(sections, storey.continuousFootings),
                        PlaceMembers(sections, storey.beams),
                        PlaceMembers(sections, storey.slabs),
                        PlaceMembers(sections, storey.walls)};
  FitFoundationSlabs(members);
  return members;
}

namespace {

struct Tops {
  Mm highest = 0, step = 0;
};

// Of the members that meet a column. A beam wholly below the highest one makes no step.
Tops TopsAt(const StoreyMembers& storey, Box column, bool footings, Mm floor = -kFarthest) {  // below it nothing counts
  std::optional<Mm> highest, lowest;
  Mm depth = 0;
  for (const PlacedBeam& beam : storey.beams) {
    const Mm top = beam.Top();
    if (top < floor || !MeetsColumn(beam.outline, column)) continue;
    if (!highest || top > *highest) {
      highest = top;
      depth = beam.sizes.DepthInForce();
      lowest = lowest.value_or(top);
    } else if (top > *highest - depth) {
      lowest = std::min(*lowest, top);
    }
  }
  for (const PlacedStrip& strip : storey.strips) {
    if (!footings || !strip.hasStem || strip.top < floor || !MeetsColumn(strip.stem, column)) continue;
    highest = std::max(highest.value_or(strip.top), strip.top);
    lowest = std::min(lowest.value_or(strip.top), strip.top);
  }
  return highest ? Tops{*highest, *highest - *lowest} : Tops{};
}

Mm OffsetBetween(const Outline& a, const Outline& b) {  // of their faces, across `a`
  const AxisFrame frame(a.axis);
  const auto apart = [&](std::size_t corner) { return std::abs(frame.To(a.quad[corner]).y - frame.To(b.quad[corner]).y); };
  return std::max(apart(0), apart(1));
}

ColumnHeightRecord Measure(const ThreeStoreys& storeys, const PlacedColumn& column) {
  const StoreyMembers &now = storeys.now, &below = storeys.below;
  const ColumnHeights heights = storeys.Measure(column);
  const ColumnSupport base = BuiltOutSupportOf(heights.foot);
  ColumnHeightRecord record;
  record.columnAbove = heights.above ? heights.above->place + 1 : 0;
  record.columnBelow = heights.below ? heights.below->place + 1 : 0;
  record.baseHeight = base.part;
  record.baseDepth = base.underside;
  if (column.inclined) return record;

  record.height = std::max(column.stud && !heights.supported ? heights.clear : heights.barZone, 0);
  record.clearHeight = heights.clear;
  record.jointDepth = heights.headBand;
  record.upperBeamTop = heights.headTop;
  if (!column.stud) record.upperStep = TopsAt(now, column.box, heights.supported).step;
  if (heights.supported) return record;
  const Box foot = heights.below ? heights.below->box : column.box;
  const Tops lower = TopsAt(below, foot, true, storeys.FootingTopBelow(foot));
  record.lowerBeamTop = lower.highest;
  if (!column.stud) record.lowerStep = lower.step;
  return record;
}

}  // namespace

ThreeStoreys::ThreeStoreys(const PlanState& state)
    : now(MembersOf(state.now)), below(MembersOf(state.below)), above(MembersOf(state.above)), state_(state) {}

ColumnHeights ThreeStoreys::Measure(const PlacedColumn& column) const {
  const bool foundation = state_.currentStorey == 0;
  const Mm storeyHeight = foundation ? 0 : ToMm(state_.keyPlan.height[state_.currentStorey - 1]);
  return MeasureColumn(column, {&nearNow_, &nearBelow_, &nearAbove_, storeyHeight, ToMm(state_.keyPlan.foundationDepth[0]), foundation});
}

Mm ThreeStoreys::FootingTopBelow(Box column) const {
  const ColumnFoot footing = FindFooting(nearBelow_, column);
  return std::max(footing.pad ? footing.pad->top : -kFarthest, footing.strip ? footing.strip->top : -kFarthest);
}

ColumnHeightRecord ColumnHeightData(const PlanState& state, int slot) {
  const ThreeStoreys storeys(state);
  const auto column = std::ranges::find(storeys.now.columns, slot, &PlacedColumn::place);
  return column == storeys.now.columns.end() ? ColumnHeightRecord() : Measure(storeys, *column);
}

void ComputeColumnHeights(PlanState& state) {
  const ThreeStoreys storeys(state);
  for (const PlacedColumn& column : storeys.now.columns) state.now.columns[column.place].computedHeight = Measure(storeys, column).height;
}

Mm HangingColumnFoot(const PlanState& state, int slot) {
  const Column& column = state.now.columns[slot];
  if (column.studColumn == 0) return 0;
  const StoreyMembers members = MembersOf(state.now);
  const Box box = BoxOf(column);
  if (FindColumnFoot(NearbyMembers(members), box)) return 0;
  std::optional<Mm> underside;
  for (const PlacedBeam& beam : members.beams) {
    const Mm bottom = beam.Bottom(beam.sizes.DepthInForce());
    if (MeetsColumn(beam.outline, box)) underside = std::max(underside.value_or(bottom), bottom);
  }
  return underside.value_or(0);
}

int FootingUnderColumn(const StoreyTables& storey, const Column& column) {
  const StoreyMembers members = MembersOf(storey);
  const ColumnFoot foot = FindFooting(NearbyMembers(members), BoxOf(column));
  return foot.pad ? foot.pad->place + 1 : foot.strip ? foot.strip->place + 1 : 0;
}

int FindJoiningBeam(const PlanState& state, int slot, int column, Mm overlap, bool atStart) {
  const StoreyTables& storey = state.now;
  const Beam& beam = storey.beams[slot];
  const Outline body = OutlineOf(beam);
  const LevelBand band = BeamLevels(ToMm(beam.level), SizesOf(storey.sections, beam).depth);
  const auto runsOn = [&](BendRules::Case bend, Mm step) { return BarRunsOn(BendLimitOf(state.spec, bend), overlap, step); };
  for (const Beam& other : storey.beams.Used()) {
    const Outline next = OutlineOf(other);
    if (&other == &beam || !next.Exists() || next.cls != body.cls) continue;
    if (!Holds(BoxOf(storey.columns[column]), atStart ? next.axis.b : next.axis.a)) continue;
    const LevelBand levels = BeamLevels(ToMm(other.level), SizesOf(storey.sections, other).depth);
    Segment chord;
    if (SpanOverlapCode(band.top, band.joint, levels) == 0 || !runsOn(BendRules::kLevelStep, std::abs(band.top - levels.top)) ||
        !runsOn(BendRules::kSideStep, OffsetBetween(body, next)) ||
        LineThroughQuad(next.quad, body.axis, 0, chord) != Crossing::AlongMember) {
      continue;
    }
    return storey.beams.SlotOf(other);
  }
  return -1;
}

}  // namespace plan
