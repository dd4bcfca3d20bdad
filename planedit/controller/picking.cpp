// Flags, and what happens to the members that they pick
#include "planedit/controller/controller.h"

#include <climits>

#include "plan/engine/member_area.h"
#include "planedit/controller/view.h"
#include "planedit/placement/change_members.h"
#include "planedit/placement/eccentricity.h"
#include "planedit/placement/place_member.h"

namespace plan {

// ---- flags --------------------------------------------------------------------------------------------------------

void Controller::DropFlags() {
  state_.picked = {};
  state_.currentMember = 0;
}

void Controller::SetFlag(bool shift) {
  if (state_.mode == kAuxiliaryLines && !shift) return RemoveLine();
  const Way& way = WayOf(state_.pickMode);
  if (way.points == 0 || (shift && way.points == 1)) return Do(Effect::Beep);
  if (PicksMember(state_.mode) || PicksExisting(state_.pickMode))
    return TakeMember(MemberAtPoint(state_, state_.currentKind, state_.marker));
  PickedPoints& picked = state_.picked;
  const auto flags = std::span(picked.at).first(static_cast<std::size_t>(picked.count));
  if (std::ranges::count(flags, state_.marker) > 0) return Do(Effect::Beep);
  picked.at[static_cast<std::size_t>(picked.count++)] = state_.marker;
  if (picked.count == 1) TakeOwnPoint();
  if (picked.count == way.points) TakePoints(shift);
  Do(Effect::Redraw);
}

void Controller::TakeMember(int member) {
  if (state_.mode == kHaunch && member != 0 && ShapeOf(state_.now.beams[member - 1]) == kArc) member = 0;  // it has none
  if (member == 0) {
    Do(Effect::Beep);
    if (state_.mode == kEccentricity) host_.Message("マーカーの位置に独立基礎は有りません", "ERROR !");
    if (state_.mode == kColumnHeight) host_.Message("マーカーの位置に柱は有りません！", "ERROR !");
    return;
  }
  if (state_.mode == kDummies) return FlipDummy(state_, state_.currentKind, member), Do(Effect::Redraw);
  state_.currentMember = state_.placement.targetMember = member;
  switch (state_.mode) {
    case kHaunch: return Open(Waiting::Haunch);
    case kEccentricity: return ReadEccentricity(state_, member), Open(Waiting::Eccentricity);
    case kColumnHeight: return Open(Waiting::ColumnHeight);
    default: return Open(Waiting::MemberSet);
  }
}

void Controller::TakeOwnPoint() {  // a column or footing that stands there is set again at its own point
  const auto take = [&](const auto& members) {
    const int member = project_.engine.HitTestMember();
    if (member == 0) return;
    const Point own{ToMm(members[member - 1].referenceX), ToMm(members[member - 1].referenceY)};
    if (Holds(BoxOf(members[member - 1]), own)) state_.picked.at[0] = own;
  };
  if (state_.currentKind == MemberKind::Column) take(state_.now.columns);
  if (state_.currentKind == MemberKind::IsolatedFooting) take(state_.now.isolatedFootings);
}

void Controller::TakePoints(bool shift) {
  const Box region = BoxBetween(state_.picked.at[0], state_.picked.at[1]);
  switch (state_.mode) {
    case kClearStorey:
      ClearMembers(state_, project_.engine, state_.operationKinds, region);
      host_.ForgetMovedWalls();
      return DropFlags();
    case kLevelDifference:
    case kFootingDepth:
      popupMode = state_.mode;
      prompt = state_.mode == kLevelDifference ? kAskLevel : kAskDepth;
      return Open(Waiting::ValuePopup);
    default: {
      const bool line = state_.pickMode == 22 || state_.pickMode == 52;
      return Open(shift && line ? Waiting::MoveBox : Waiting::MemberSet);
    }
  }
}

// ---- answers ------------------------------------------------------------------------------------------------------

void Controller::Open(Waiting answer) {
  waiting_ = answer;
  Do(Effect::Open);
}

void Controller::Rest() {
  item = kMenu;
  waiting_ = Waiting::Nothing;
  prompt = state_.mode == kMemberSet ? +kMemberPrompt : state_.mode;
  Do(Effect::Redraw);
}

int Controller::Answer(int code, int value) {
  const auto awaited = [&](Waiting answer) { return waiting_ == answer; };
  switch (code) {
    case 105:
      if (awaited(Waiting::ClearBox)) ClearStorey(value);
      break;
    case 107:
    case 108:
      if (awaited(Waiting::ValuePopup) && code - 100 == state_.mode) ApplyLevel(value);
      break;
    case 111:  // the dialog has changed the beam itself
    case 112:
    case 116:
      if (!awaited(code == 111 ? Waiting::Haunch : code == 112 ? Waiting::Eccentricity : Waiting::ColumnHeight)) break;
      if (code == 112 && value == 0) SetEccentricity(state_);
      if (code == 116 && value >= 0) SetColumnHeight(value);
      DropFlags();
      Rest();
      break;
    case 201:
      if (awaited(Waiting::MemberSet)) SetPickedMember(value);
      break;
    case 202:
      if (awaited(Waiting::LevelPopup)) Rest();
      break;
    case 304: return awaited(Waiting::MoveBox) ? MovePickedLine(value) : 0;
    case 305:
      if (!awaited(Waiting::MoveBox)) break;
      if (value == 1) return Open(Waiting::MemberSet), 0;
      DropFlags();
      Rest();
      break;
    default: break;
  }
  return 0;
}

void Controller::SetPickedMember(int setting) {
  SetMember(state_, host_, project_.engine, static_cast<Setting>(setting));
  if (static_cast<Setting>(setting) == Setting::Delete) host_.ForgetMovedWalls();
  DropFlags();
  Rest();
  if (!PicksExisting(state_.pickMode)) return;
  waiting_ = Waiting::Pause;  // so that an Enter held down does not open it again
  Do(Effect::Pause);
}

void Controller::EndPause() {
  if (waiting_ == Waiting::Pause) waiting_ = Waiting::Nothing;
}

void Controller::ApplyLevel(int value) {
  const Box region = BoxBetween(state_.picked.at[0], state_.picked.at[1]);
  if (value != INT_MIN) SetLevels(state_, project_.engine, state_.operationKinds, region, value);
  DropFlags();
  Rest();
}

void Controller::SetColumnHeight(int height) {  // in plan units; 0: the computed one
  state_.now.columns[state_.placement.targetMember - 1].height = height;
  state_.MarkModified(MemberKind::Column);
}

void Controller::ClearStorey(int mask) {
  constexpr int kAll = 0x20;
  const int kinds = mask & ~kAll;
  if (mask & kAll) {
    ClearMembers(state_, project_.engine, kinds, {});
    host_.ForgetMovedWalls();
  }
  if (kinds == 0 || (mask & kAll)) return Rest();
  Enter(kClearStorey);
  state_.operationKinds = kinds;
  state_.pickMode = kRegion;
  for (const MemberKind kind : {MemberKind::Column, MemberKind::Wall, MemberKind::ContinuousFooting, MemberKind::IsolatedFooting,
                                MemberKind::Slab, MemberKind::Beam}) {
    if (kinds & MaskOf(kind)) state_.currentKind = kind;  // the last one that has a level
  }
}

int Controller::MovePickedLine(int shift) {  // two signed halves
  const Point by{static_cast<std::int16_t>(shift & 0xFFFF), static_cast<std::int16_t>(shift >> 16)};
  auto& points = state_.picked.at;
  const Box limits = PlanLimits(state_.keyPlan);
  if (!Holds(limits, points[0] + by) || !Holds(limits, points[1] + by)) return 0;
  points[0] = points[0] + by;
  points[1] = points[1] + by;
  Do(Effect::Redraw);
  return 1;
}

void Controller::SetDisplay(const std::optional<DisplayOptions>& display) {
  if (display) state_.display = *display;
  Rest();
}

}  // namespace plan
