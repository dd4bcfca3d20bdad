#include "plan/walls/proposals.h"

namespace plan {

namespace {

bool Same(int one, int other) { return one == other; }
bool Same(BarCount one, BarCount other) { return one.count == other.count && (one.count == 0 || one.diameter == other.diameter); }

template <class Visit, class... Walls>
void ForEachProposal(Visit visit, Walls&... wall) {  // the same value of each of them
  visit(wall.choices.revealFormwork...);
  visit(wall.choices.verticalLap...);
  visit(wall.extraLength.vertical...);
  visit(wall.edges.top...);
  visit(wall.edges.bottom...);
  visit(wall.edges.start...);
  visit(wall.edges.end...);
  for (std::size_t shape = 0; shape < 3; ++shape)
    for (std::size_t row = 0; row < 3; ++row) visit(wall.choices.junctions[shape][row]...);
  for (std::size_t n = 0; n < kWallOpenings; ++n) {
    visit(wall.opening[n].y...);
    visit(wall.opening[n].verticalBars...);
    visit(wall.opening[n].horizontalBars...);
    visit(wall.opening[n].diagonalBars...);
    visit(wall.opening[n].runsThrough...);
  }
}

bool IsRegistered(const FittingTable& fittings, int fitting) {
  const int row = std::abs(fitting) - 1;
  return row >= 0 && row < std::ssize(fittings.width) && fittings.width[row] != 0;
}

WallEditRecord AsProposed(const PlanState& state, const ProposalsRecord& proposals, WallEditRecord wall) {
  const LineSection& line = state.section;
  const WallSectionProposals& section = proposals.wall[wall.section - 1];
  wall.choices.revealFormwork = proposals.rules.revealFormwork;
  wall.choices.verticalLap = UsualLap(proposals.rules.lowWall, wall);
  wall.choices.junctions = JunctionsOf(proposals.rules.crossing);
  wall.extraLength.vertical = AddedToUprightBars(section, line.panels.front());
  const bool startFree = line.IsFreeBefore(line.panels.front()), endFree = line.IsFreeAfter(line.panels.back());
  wall.edges = {true, true, !startFree, !endFree, wall.edges.form};
  if (section.frameless != 0) AnchorWithoutFrame(proposals.building, state.currentStorey, wall.edges);
  if (wall.edges.form == WallForm::Standing) wall.edges.top = false;
  if (wall.edges.form == WallForm::Hanging) wall.edges.bottom = false;
  PartAtSlits(wall);
  for (WallOpening& opening : wall.Openings()) {
    if (opening.width == 0) continue;
    if (IsRegistered(state.fittings, opening.fitting)) opening.y = proposals.sill[std::abs(opening.fitting) - 1];
    KeepInside(wall, opening);
    SetOpeningBars(section, wall, opening);
  }
  return wall;
}

}  // namespace

ProposalsRecord ProposalsOf(const PlanState& state) {
  ProposalsRecord proposals{};
  proposals.building = BuildingHeight::Of(state.keyPlan);
  proposals.rules = WallRuleProposals::Of(state.spec);
  std::ranges::copy(state.fittings.sill, proposals.sill);
  const auto& [slabs, walls] = std::tie(state.now.sections.slabs, state.now.sections.walls);
  std::ranges::transform(slabs, proposals.slabUse, [](const SlabSectionRecord& section) {
    Le<SlabUse> use;
    use = section.kindCode.Use();
    return use;
  });
  std::ranges::transform(walls, proposals.wall, WallSectionProposals::Of);
  return proposals;
}

void KeepInside(const WallEditRecord& wall, WallOpening& opening) {
  opening.MoveNearEdgeTo(std::max(std::min(opening.NearEdge(), wall.length - opening.width), 0));
  opening.y = std::max(std::min({opening.y, wall.height - opening.height, kHighestOpening}), 0);
}

void AnchorWithoutFrame(const BuildingHeight& building, int storey, WallEdges& edges) {
  edges.top = storey == building.storeys || storey == building.belowPenthouse;
  edges.bottom = storey == 1;
}

void AnchorInStorey(const PlanState& state, int from, Wall& wall) {
  const WallSectionRecord* const section = state.now.sections.Of(wall);
  if (!section || !IsFrameless(*section)) return;
  const BuildingHeight building = BuildingHeight::Of(state.keyPlan);
  WallEdges edges = WallEdges::Of(wall.edgeJointsAndForm), there = edges, here = edges;
  AnchorWithoutFrame(building, from, there);
  AnchorWithoutFrame(building, state.currentStorey, here);
  if (edges.top == there.top && edges.form != WallForm::Standing) edges.top = here.top;
  if (edges.bottom == there.bottom && edges.form != WallForm::Hanging && !WallSlits::Of(wall.slit).bottom) edges.bottom = here.bottom;
  wall.edgeJointsAndForm = edges.Word();
}

void PartAtSlits(WallEditRecord& wall) {
  const WallSlits& slits = wall.choices.slits;
  wall.edges.start &= !slits.start;
  wall.edges.end &= !slits.end;
  wall.edges.bottom &= !slits.bottom;
  if (slits.bottom) wall.choices.verticalLap = kWithoutLap;
}

bool ReachesAcross(const WallEditRecord& wall, const WallOpening& opening) {
  const bool atTop = opening.y + opening.height >= wall.height;
  return opening.fitting == 0 && opening.width >= wall.length && (opening.y == 0) != atTop;
}

void SetOpeningBars(const WallSectionProposals& section, const WallEditRecord& wall, WallOpening& opening) {
  constexpr int kMostBars = 99;
  const auto sides = [](Mm at, Mm room) { return at != 0 && at < room ? 2 : 1; };
  const auto times = [](int word, int factor) {
    const BarCount bars = BarCount::Of(word);
    return bars.count <= 0 ? 0 : BarCount{std::min(bars.count * factor, +kMostBars), bars.diameter}.Word();
  };
  const int upright = sides(opening.NearEdge(), wall.length - opening.width), level = sides(opening.y, wall.height - opening.height);
  opening.verticalBars = opening.horizontalBars = opening.diagonalBars = 0;
  opening.runsThrough = section.frameless != 0 && !ReachesAcross(wall, opening);
  if (ReachesAcross(wall, opening)) return;
  opening.verticalBars = times(section.verticalBars, upright);
  opening.horizontalBars = times(section.horizontalBars, level);
  opening.diagonalBars = times(section.diagonalBars, upright * level);
}

Mm AddedToUprightBars(const WallSectionProposals& section, const LineSection::Panel& panel) {
  return section.shear != 0 ? panel.bottomExtra + panel.topExtra : 0;
}

void Follow(const PlanState& state, WallEditRecord before, WallEditRecord& wall) {
  if (state.proposed.empty()) return;
  if (before.choices.verticalLap == kLapByForm) before.choices.verticalLap = before.edges.ReachesNextStorey() ? kWithLap : kWithoutLap;
  WallEditRecord then;  // as it was proposed when the wall was set: it has most of that
  int most = -1;
  for (const ProposalsRecord& proposals : state.proposed) {
    const WallEditRecord asProposed = AsProposed(state, proposals, before);
    int has = 0;
    ForEachProposal([&](const auto& value, const auto& proposal) { has += Same(value, proposal); }, before, asProposed);
    if (has > most) most = has, then = asProposed;
  }
  const WallEditRecord now = AsProposed(state, state.proposed.back(), wall);
  const auto follow = [](const auto& was, const auto& thenProposed, const auto& proposed, auto& value) {
    if (Same(was, thenProposed) && !Same(thenProposed, proposed)) value = proposed;
  };
  ForEachProposal(follow, std::as_const(before), std::as_const(then), now, wall);
}

void FollowFrames(PlanState& state) {
  for (Wall& wall : state.now.walls.Used()) {
    const auto frameless = [&](const ProposalsRecord& then) { return then.wall[wall.section - 1].frameless != 0; };
    if (!state.now.sections.Of(wall) || std::ranges::none_of(state.proposed, frameless) || frameless(state.proposed.back())) continue;
    WallFixed fixed = WallFixed::Of(wall.fixedFlags);
    fixed.level = false;
    wall.fixedFlags = fixed.Word();
  }
}

}  // namespace plan
