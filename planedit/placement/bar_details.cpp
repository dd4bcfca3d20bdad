#include "planedit/placement/bar_details.h"

#include "common/members/beam_ends.h"
#include "plan/bodies/column_height.h"
#include "plan/bodies/supports.h"

namespace plan {

using namespace takeoff;

namespace {

std::uint16_t Low(int word) { return static_cast<std::uint16_t>(word); }
std::uint16_t High(int word) { return static_cast<std::uint16_t>(word >> 16); }

template <class Row, class Change>
void ChangePicked(PlanState& state, MemberTable<Row>& members, Change change) {
  for (const Hit& hit : state.hits) change(members[hit.member - 1]);
  state.modified = true;
}

bool HasMoreTopBars(const BeamSectionRecord& section, int position, int centre) {  // both count from 1
  constexpr int kKindsOfTopBars = 2;
  if (position == 0 || centre == 0) return false;
  for (const auto& layer : section.mainBars) {
    for (const auto& kind : std::span(layer).first(kKindsOfTopBars)) {
      if (kind[position - 1].bars.Count() > kind[centre - 1].bars.Count()) return true;
    }
  }
  return false;
}

}  // namespace

int EndsWithTopBars(const PlanState& state, int slot) {
  const StoreyMembers storey = MembersOf(state.now);
  for (const BeamSpan& span : FindBeamSpans(storey, {}, state.spec)) {  // which bars an end has depends on what it meets
    if (span.beam->record != &state.now.beams[slot]) continue;
    const auto has = [&](const BeamEnd& end) { return HasMoreTopBars(*span.beam->section, end.position, span.centre); };
    return (has(span.ends[0]) ? kAtStart : 0) | (has(span.ends[1]) ? kAtEnd : 0);
  }
  return 0;
}

void SetMechanicalJoints(PlanState& state, int answer) {
  ChangePicked(state, state.now.beams, [=](Beam& beam) {
    beam.jointCode = Low(answer);
    beam.jointPosition = static_cast<std::int16_t>(High(answer));
  });
}

void SetWeldedSplices(PlanState& state, int answer) {
  ChangePicked(state, state.now.beams, [=](Beam& beam) { beam.spliceCounts = answer; });
}

void SetTopBars(PlanState& state, int answer) {
  ChangePicked(state, state.now.beams, [=](Beam& beam) {
    beam.topBarLengthAtStart = High(answer);
    beam.topBarLengthAtEnd = Low(answer);
  });
}

void SetWebBarAnchorage(PlanState& state, int answer) {
  ChangePicked(state, state.now.beams, [=](Beam& beam) {
    beam.webBarAnchorageEntered = High(answer);
    beam.webBarAnchorage = Low(answer);
  });
}

void SetCage(PlanState& state, int type) {
  const auto counts = type != 0 ? state.placement.cageCounts : std::array<int, 4>{};
  ChangePicked(state, state.now.columns, [&](Column& column) {
    for (std::size_t set = 0; set < 2; ++set) {
      column.cageBarsAcross[set] = column.cageBarsAlong[set] = {};
      column.cageBarsAcross[set].value = Low(counts[set]);
      column.cageBarsAlong[set].value = Low(counts[2 + set]);
    }
    column.gap152 = {};
    column.cageType = type;
  });
}

}  // namespace plan
