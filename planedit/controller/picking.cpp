// Flags, and the members that they pick
#include "plan/bodies/member_area.h"
#include "plan/bodies/search.h"
#include "planedit/controller/controller.h"

namespace plan {

void Controller::DropFlags() {
  if (state.range.before != PickMode::None) state.pickMode = state.range.before;
  state.range = {};
  state.picked = {};
  state.hits.clear();
  state.currentMember = 0;
}

bool Controller::TakesPoints() const {
  const ItemRow* input = RowOf(state.inputMode);
  return (input ? input : row_)->points != nullptr;
}

int Controller::MemberAtMarker() const {
  if (state.pickMode == PickMode::None || state.pickMode == PickMode::Region) return 0;
  const bool setAgain = TakesPoints() && (MaskOf(state.currentKind) & (kColumns | kIsolatedFootings)) != 0;
  if (!setAgain) return MemberAtPoint(state, state.currentKind, state.marker);
  const PickedPoints picked = std::exchange(state.picked, {1, {state.marker}});
  const int member = HitTestMember(state);
  state.picked = picked;
  return member;
}

void Controller::SetFlag(bool shift) {
  if (shift && WayOf(state.pickMode).points == 1) {
    if (!(InForce(&ItemRow::rangeKinds) & MaskOf(state.currentKind))) return Beep();
    DropFlags();
    state.range.before = std::exchange(state.pickMode, PickMode::Region);
    state.operationKinds = MaskOf(state.currentKind);
  }
  const int points = WayOf(state.pickMode).points;
  if (points == 0) return Beep();
  if (PicksExisting(state.pickMode) || (points == 1 && !TakesPoints()))
    return TakeMember(MemberAtPoint(state, state.currentKind, state.marker));

  PickedPoints& picked = state.picked;
  const auto flags = std::span(picked.at).first(static_cast<std::size_t>(picked.count));
  if (std::ranges::count(flags, state.marker) > 0) return Beep();
  picked.at[static_cast<std::size_t>(picked.count++)] = state.marker;
  Redraw();
  if (picked.count == 1 && state.pickMode != PickMode::Region) TakeOwnPoint();
  if (picked.count == points) state.range.before != PickMode::None ? TakeRange() : TakePoints(shift);
}

void Controller::TakeMember(int member) {
  DropFlags();
  if (member != 0) {
    state.currentMember = state.placement.targetMember = member;
    state.hits = {{member}};
  }
  InForce (&ItemRow::member)(*this, member);
}

void Controller::TakeOwnPoint() {  // a column or footing that stands there is set again at its own point
  const auto take = [&](const auto& members) {
    const int member = HitTestMember(state);
    if (member == 0) return;
    const Point own{ToMm(members[member - 1].referenceX), ToMm(members[member - 1].referenceY)};
    if (Holds(BoxOf(members[member - 1]), own)) state.picked.at[0] = own;
  };
  if (state.currentKind == MemberKind::Column) take(state.now.columns);
  if (state.currentKind == MemberKind::IsolatedFooting) take(state.now.isolatedFootings);
}

void Controller::TakePoints(bool shift) {
  state.hits = FindHits(state);
  InForce (&ItemRow::points)(*this, shift);
}

void Controller::TakeRange() {
  state.range.members = MembersInRect(state, state.currentKind, state.picked.Region());
  if (state.range.members.empty()) return Beep(), DropFlags();
  for (const int member : state.range.members) state.hits.push_back({member});
  InForce (&ItemRow::range)(*this);
}

}  // namespace plan
