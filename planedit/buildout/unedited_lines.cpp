#include "planedit/buildout/unedited_lines.h"

#include "common/buildout/line_store.h"
#include "common/members/slab_edges.h"
#include "planedit/buildout/member_figures.h"

namespace plan {

using namespace takeoff;

namespace {

template <class State, class Act>
auto WithMembers(State& state, Act act) {
  switch (state.currentKind) {
    case MemberKind::Column: return act(state.now.columns);
    case MemberKind::Beam: return act(state.now.beams);
    case MemberKind::Slab: return act(state.now.slabs);
    case MemberKind::Wall: return act(state.now.walls);
    default: return decltype(act(state.now.columns))();
  }
}

template <class Row>
bool AreOfAnotherSection(const Row& member) {
  const auto [section, flags] = member.buildoutFlags;
  return SectionWord(member) != 0 && (flags & kLinesFixed) != 0 && section != static_cast<std::uint16_t>(SectionWord(member));
}

template <class Row>
BuildoutSheet WorkedOut(const PlanState& state, const Row& member) {
  BuildoutSheet sheet = IsBuiltOut(member) ? StoreyFigures(state).LinesOf(member) : BuildoutSheet();
  KeepMaterials(sheet, true, true, true);
  return sheet;
}

// Each line that is still as it was worked out then becomes what is worked out now
template <class Row>
void Renew(const PlanState& state, BuildoutFiles& files, Row& member, const BuildoutSheet& then) {
  std::optional<MemberLines> lines = ReadLines(member.buildout, files);
  if (!lines) return;
  constexpr int kTaken = -1;
  const BuildoutSheet now = WorkedOut(state, member);
  const std::span computed = std::span(*lines).first(kBlockLines);
  std::vector<BuildoutLineRecord> before(computed.begin(), computed.end());
  for (std::size_t k = 0; k < kBlockLines; ++k) {  // a further one takes a blank line
    const auto same = [&](const BuildoutLineRecord& line) { return std::ranges::equal(BytesOf(line), BytesOf(then.lines[k])); };
    const auto found = std::ranges::find_if(before, same);
    if (found == before.end()) continue;
    computed[static_cast<std::size_t>(found - before.begin())] = now.lines[k];
    found->kind = kTaken;
  }
  StoreLines(computed, member.buildout, files);
}

}  // namespace

bool HasLinesOfAnotherSection(const PlanState& state) {
  return WithMembers(state, [](const auto& members) {
    return std::ranges::any_of(members.Used(), [](const auto& member) { return AreOfAnotherSection(member); });
  });
}

void RenewLinesOfAnotherSection(PlanState& state, BuildoutFiles& files) {
  WithMembers(state, [&](auto& members) {
    for (auto& member : members.Used()) {
      if (!AreOfAnotherSection(member)) continue;
      const int section = SectionWord(member);
      Words(member)[0] = int{member.buildoutFlags.section};
      const BuildoutSheet then = WorkedOut(state, member);
      Words(member)[0] = section;
      Renew(state, files, member, then);
      member.buildoutFlags.section = static_cast<std::uint16_t>(section);
      state.modified = true;
    }
  });
}

void CopyBuildout(PlanState& state, Cad_Sub& engine, BuildoutFiles& files, int from, int to) {
  WithMembers(state, [&](auto& members) {
    const BuildoutSheet then = WorkedOut(state, members[from]);
    if (engine.CopyMemberBuildout(state.currentKind, from, to)) Renew(state, files, members[to], then);
  });
}

LinesOfCopiedWalls::LinesOfCopiedWalls(const PlanState& state, const std::vector<int>& walls) {
  for (const int number : walls) {
    if (number != 0 && HasComputedLines(state.now.walls[number - 1].buildout))
      then_.push_back(WorkedOut(state, state.now.walls[number - 1]));
  }
}

void LinesOfCopiedWalls::Renew(PlanState& state, BuildoutFiles& files, const std::vector<Segment>& copies) const {
  for (Wall& wall : state.now.walls.Used()) {
    const Segment axis = LineOf(wall.axis);
    const Point middle = BoxBetween(axis.a, axis.b).Centre();
    const auto holds = [&](const Segment& line) { return Holds(BoxBetween(line.a, line.b), middle) && InLine(line, axis); };
    if (then_.empty() || !HasComputedLines(wall.buildout) || std::ranges::none_of(copies, holds)) continue;
    const std::optional<MemberLines> lines = ReadLines(wall.buildout, files);
    if (!lines) return;
    const auto shared = [&](const BuildoutSheet& then) {  // which of them was it copied from?
      return std::ranges::count_if(std::span(*lines).first(kBlockLines), [&](const BuildoutLineRecord& line) {
        return std::ranges::any_of(then.lines, [&](const auto& other) { return std::ranges::equal(BytesOf(line), BytesOf(other)); });
      });
    };
    plan::Renew(state, files, wall, *std::ranges::max_element(then_, {}, shared));
  }
}

}  // namespace plan
