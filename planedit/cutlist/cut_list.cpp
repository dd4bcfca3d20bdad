#include "planedit/cutlist/cut_list.h"

#include "common/bars/beam_at_footings.h"
#include "common/buildout/storey_buildouts.h"
#include "common/core/number.h"
#include "plan/bodies/column_height.h"

namespace plan {

using namespace takeoff;

namespace {

int StrengthOf(const PlanState& state, const PlacedBeam& beam) {
  const int kind = ConcreteKindOf(state.keyPlan, state.currentStorey, beam);
  return NumberInName(ConcreteName(state.keyPlan, kind >= 1 && kind <= std::ssize(state.keyPlan.concreteName) ? kind : 1));
}

void AddBarsAtFootings(const BeamBars& beam, const StoreyMembers& storey, Mm thickening, CutListPart& part) {
  auto crossings = CrossingsOf(std::array{&beam.span}, storey, beam.spec, thickening);
  std::erase_if(crossings, [&](const EqualCrossings& equal) { return !NeedsBars(equal.at, beam.spec); });
  if (crossings.empty()) return;
  if (part.rows.empty()) part.label = "[補強]";
  part.rows.emplace_back();
  const SpanSizes sizes = SizesOf(beam.span);
  for (const auto& [at, count] : crossings)
    AddBarsAt(at, {beam.spec, count, beam.strength, sizes.MeanWidth(), sizes.MeanDepth(), beam.stockFromSize}, part.rows);
}

}  // namespace

CutList CutListOf(const PlanState& state, int slot) {
  StoreyMembers storey = MembersOf(state.now);
  std::erase_if(storey.beams, [](const PlacedBeam& beam) { return !IsBeam(beam); });
  std::vector<BeamSpan> spans = FindBeamSpans(storey, MembersOf(state.above).columns, state.spec);
  const auto span = std::ranges::find(spans, slot, [](const BeamSpan& each) { return each.beam->place; });
  const Mm thickening = ColumnThickening(state.keyPlan, state.currentStorey);
  if (span == spans.end() || IsDummy(*span->beam) || span->BetweenColumns(thickening) < kLeastBeamLength) return {};

  const BeamSectionRecord& section = *span->beam->section;  // of this storey; the take-off asks the first one what is precast
  if (span->beam->family != kFoundationBeam) {
    span->precast = section.precast != 0;
  } else if (storey.pads.empty() && storey.strips.empty()) {
    span->onFooting = true;  // it lies on the ground
  }
  const BeamBars beam{.spec = state.spec,
                      .span = *span,
                      .members = 1,
                      .strength = StrengthOf(state, *span->beam),
                      .withPostcast = section.tallyGroup == section.postcastTallyGroup,
                      .length = span->BetweenColumns(thickening),
                      .jointFrom = 0,  // neither mechanical joints nor stock lengths are shown
                      .stockFromSize = 0,
                      .list = BarList::Cut};
  CutListPart own, postcast{"後打PC", {}};
  AddMainBars(beam, own.rows);
  AddStirrups(beam, own.rows);
  AddTies(beam, own.rows);
  AddBarsAtFootings(beam, storey, thickening, own);
  if (!beam.withPostcast) AddPostcastBars(beam, postcast.rows);
  return {own, postcast};
}

}  // namespace plan
