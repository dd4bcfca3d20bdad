#include "planedit/dialogs/walls/wall_rules.h"

#include "common/members/wall_openings.h"
#include "common/records/packed_words.h"
#include "common/records/proposals.h"
#include "plan/engine/cad_sub.h"
#include "plan/walls/wall_edit.h"
#include "plan/walls/wall_record.h"

namespace plan {

using namespace takeoff;

namespace {

using Record = WallEditRecord;
using Bars = Record::Bars;

OpeningShape ShapeOfFitting(const PlanState& state, int number) { return state.fittings.shape[number - 1]; }

void TakeTop(const PlanState& state, const LineSection::Panel& division, Record& wall, const Record& before) {  // after its height or level
  const bool stands = before.edges.form == WallForm::Standing, ends = wall.frameTop < division.top;
  if (wall.edges.form != WallForm::Hanging && ends != stands) {
    wall.edges.form = ends ? WallForm::Standing : FormByEnds(wall.edges);
    wall.edges.top = !ends;
  }
  const Mm lowWall = state.spec.wall.lowWall;
  if (before.choices.verticalLap == UsualLap(lowWall, before)) wall.choices.verticalLap = UsualLap(lowWall, wall);
}

int Finished(int bars) { return Bars::Of(bars).diameter != 0 ? bars : 0; }

}  // namespace

void BeginNewWall(const PlanState& state, Record& wall) {
  wall.height = std::max(wall.height, 0);
  Record::Choices& choices = wall.choices;
  choices.slits.widthClass = state.slitClass >= 0 ? state.slitClass : SlitClassOf(wall.height);
  choices.concreteKind = 0;
  choices.revealFormwork = WallRuleProposals::Of(state.spec).revealFormwork;
  choices.sideBarOption = std::max<int>(choices.sideBarOption, kCaps);
  choices.junctions = JunctionsOf(state.crossingBars);
  choices.slits.start &= wall.edges.start;  // taken over from a wall whose ends met others
  choices.slits.end &= wall.edges.end;
  PartAtSlits(wall);
}

void ChangeSection(const PlanState& state, const LineSection::Panel& division, Record& wall, int number) {
  const WallSectionRecord& section = *Registered(state.now.sections.walls, number);
  const int former = wall.section;
  TakeSection(wall, number, section);
  if (IsFrameless(section)) {
    if (former == 0) AnchorWithoutFrame(BuildingHeight::Of(state.keyPlan), state.currentStorey, wall.edges), PartAtSlits(wall);
    wall.fixed.level = true;
    if (!wall.fixed.height) RunFromFloorToFloor(state.section, wall);
  }
  if (number == former) return;
  const WallSectionProposals proposals = WallSectionProposals::Of(section);
  for (WallOpening& opening : wall.Openings())
    if (opening.width != 0) SetOpeningBars(proposals, wall, opening);
  wall.extraLength.vertical = AddedToUprightBars(proposals, division);
}

void RunFromFloorToFloor(const LineSection& line, Record& wall) {
  wall.topLevel = 0;
  wall.frameBottom = line.floorLevel;
  wall.frameTop = line.upperFloorLevel;
  wall.height = wall.frameTop - wall.frameBottom;
}

void SetLevel(const PlanState& state, const LineSection::Panel& division, Record& wall, Mm topLevel) {  // its bottom stays
  const Record before = wall;
  wall.frameTop += topLevel - wall.topLevel;
  wall.height = wall.frameTop - wall.frameBottom;
  wall.topLevel = topLevel;
  wall.fixed.height = wall.fixed.level = true;
  TakeTop(state, division, wall, before);
}

void SetHeight(const PlanState& state, const LineSection::Panel& division, Record& wall, Mm height) {
  const Record before = wall;
  const bool stands = wall.edges.form == WallForm::Standing;  // on its panel's bottom; others keep their top
  if (stands) {
    wall.frameTop += height - wall.height;
    wall.topLevel += height - wall.height;
  }
  wall.fixed.height |= height != wall.height;
  wall.height = height;
  if (stands) TakeTop(state, division, wall, before);
}

void SetSlit(const PlanState& state, const LineSection::Panel& division, Record& wall, SlitSide side, bool on) {
  const LineSection& line = state.section;
  WallSlits& slits = wall.choices.slits;
  const auto set = [on](bool& slit, bool& anchored, bool free) {
    slit = on;
    if (on || !free) anchored = !on;
  };
  const bool hangs = wall.edges.form == WallForm::Hanging;
  switch (side) {
    case SlitSide::Start: return set(slits.start, wall.edges.start, line.IsFreeBefore(division));
    case SlitSide::End: return set(slits.end, wall.edges.end, line.IsFreeAfter(division));
    case SlitSide::Bottom:
      set(slits.bottom, wall.edges.bottom, hangs);
      if (on || !hangs) wall.choices.verticalLap = UsualLap(state.spec.wall.lowWall, wall);
  }
}

// ---- openings

bool IsComposite(const PlanState& state, int fitting) {
  const int number = std::abs(fitting);
  return IsUsableFitting(state, number) && ShapeOfFitting(state, number) >= OpeningShape::TallStart;
}

WallOpening OpeningFor(const PlanState& state, int fitting) {
  const FittingTable& table = state.fittings;
  const int row = fitting - 1;
  const bool round = ShapeOfFitting(state, fitting) == OpeningShape::Circle;
  return {.fitting = fitting, .width = table.width[row], .height = round ? table.width[row] : table.height[row], .y = table.sill[row]};
}

bool IsUsableFitting(const PlanState& state, int number) {
  const int registered = std::min<int>(RegisteredFittings(state.keyPlan), std::ssize(state.fittings.name));
  if (number < 1 || number > registered || state.fittings.name[number - 1].view().empty()) return false;
  const OpeningShape shape = ShapeOfFitting(state, number);
  const WallOpening whole = OpeningFor(state, number);
  if (shape < OpeningShape::Rectangle || shape > OpeningShape::TallMiddle || whole.width <= 0 || whole.height <= 0) return false;
  const OpeningParts parts = PartsOf({number, whole.width, whole.height}, state.fittings, registered);
  const int further = shape == OpeningShape::TallMiddle ? 2 : shape >= OpeningShape::TallStart ? 1 : 0;
  const auto fits = [&](OpeningParts::Part part) { return part.width >= 0 && part.height >= 0 && part.height <= whole.height; };
  return parts.shape == shape && number + further <= registered && fits(parts.main) && fits(parts.start) && fits(parts.end);
}

void CloseOpeningGaps(Record& wall) {
  std::ranges::fill(std::ranges::remove_if(wall.opening, [](const WallOpening& opening) { return opening.width == 0; }), Record::Opening{});
}

void KeepOpeningsIn(Record& wall, const Box& part) {
  for (WallOpening& opening : wall.Openings()) {
    const Point middle{opening.NearEdge() + opening.width / 2, opening.y + opening.height / 2};
    if (!HoldsInside(part, middle)) opening = {};
    opening.MoveNearEdgeTo(std::max(opening.NearEdge() - part.low.x, 0));
    opening.y = std::max(opening.y - part.low.y, 0);
  }
  CloseOpeningGaps(wall);
}

void DropUnfinishedEntries(Record& wall) {
  const auto finish = [](Bars& bars) { bars = Bars::Of(Finished(bars.Word())); };
  for (Bars* bars : {&wall.endVertical[0], &wall.endVertical[1], &wall.endHorizontal, &wall.throughVertical, &wall.throughHorizontal})
    finish(*bars);
  for (auto& shape : wall.choices.junctions) std::ranges::for_each(shape, finish);
  for (Record::Opening& opening : wall.opening) {
    for (int* bars : {&opening.verticalBars, &opening.horizontalBars, &opening.diagonalBars}) *bars = Finished(*bars);
    if (opening.height == 0) opening = {};
  }
  CloseOpeningGaps(wall);
  if (!wall.choices.slits.Any()) wall.choices.sealing = 0;
}

}  // namespace plan
