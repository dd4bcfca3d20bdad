#include "planedit/dialogs/section_list.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"

namespace plan {
namespace {

template <class Act>
void ForEachFamily(const PlanState& state, Act act) {
  const Sections& sections = state.now.sections;
  const int storey = state.currentStorey;
  switch (state.currentKind) {
    case MemberKind::Column: return act(0, sections.columns);
    case MemberKind::Slab: return act(0, sections.slabs);
    case MemberKind::IsolatedFooting: return act(0, sections.isolatedFootings);
    case MemberKind::ContinuousFooting: return act(kStripFamily, sections.continuousFootings);
    case MemberKind::Beam: break;
    default: return;
  }
  if (storey == 0 || storey < state.keyPlan.foundationLayers) act(kFoundationBeam, sections.foundationBeams);
  if (storey > 0) act(kGirder, sections.girders);
  act(kSmallBeam, sections.smallBeams);
}

std::string LineOf(int number, int family, const BeamSectionRecord& beam) {
  const bool wallGirder = family != kFoundationBeam && beam.precast == 1;
  return Format("%3d: ", number) + std::string(CutText(beam.name.view(), 7)) + (wallGirder ? "[壁梁]" : "");
}
std::string LineOf(int number, int, const auto& section) { return Format("%3d: ", number) + std::string(CutText(section.name.view(), 7)); }

}  // namespace

ListedSection SectionAt(const PlanState& state, int number) {
  ListedSection found;
  ForEachFamily(state, [&](int family, const auto& sections) {
    const int count = static_cast<int>(sections.size());
    if (number >= 1 && number <= count) found = {family, number};
    number -= count;
  });
  return found;
}

int NumberOf(const PlanState& state, ListedSection section) {
  int number = 0, before = 0;
  ForEachFamily(state, [&](int family, const auto& sections) {
    if (family == section.family && Registered(sections, section.section)) number = before + section.section;
    before += static_cast<int>(sections.size());
  });
  return number;
}

std::vector<std::string> SectionLines(const PlanState& state) {
  std::vector<std::string> lines;
  ForEachFamily(state, [&](int family, const auto& sections) {
    for (const auto& section : sections) lines.push_back(LineOf(static_cast<int>(lines.size()) + 1, family, section));
  });
  return lines;
}

bool IsUsable(const PlanState& state, ListedSection section) {
  const Sections& sections = state.now.sections;
  const auto has = [&](const auto& list, auto... sizes) {
    const auto* found = Registered(list, section.section);
    return found && ((found->*sizes != 0) || ...);
  };
  switch (state.currentKind) {
    case MemberKind::Column: return has(sections.columns, &ColumnSectionRecord::sizeX);
    case MemberKind::Slab: return has(sections.slabs, &SlabSectionRecord::thickness);
    case MemberKind::IsolatedFooting: return has(sections.isolatedFootings, &IsolatedFootingSectionRecord::sizeX);
    case MemberKind::ContinuousFooting:
      return has(sections.continuousFootings, &ContinuousFootingSectionRecord::baseWidth, &ContinuousFootingSectionRecord::stemWidth);
    default: break;
  }
  const SectionSizes sizes = LoadSectionSizes(sections, section.family, section.section);
  return sizes.width != 0 && sizes.depth != 0;
}

}  // namespace plan
