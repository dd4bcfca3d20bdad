#include "planedit/controller/controller.h"

#include "plan/engine/column_height.h"
#include "plan/storey/aux_lines.h"
#include "planedit/controller/view.h"

namespace plan {

bool Controller::Start() {
  const KeyPlan& building = state_.keyPlan;
  if (!project_.OpenFiles()) return false;
  if (!project_.files.ReadStorey(state_, Storeys(building) > 0 && building.earthwork == 0 ? 1 : 0)) return false;
  state_.marker = {ToMm(building.x.line[0]), ToMm(building.y.line[0])};
  ShowWholePlan(state_);
  Do(Effect::Redraw);
  return true;
}

std::vector<Effect> Controller::TakeEffects() {
  const bool drawn = std::ranges::count(effects_, Effect::Redraw, &Effect::kind) > 0;
  if (drawn && state_.mode == kColumnHeight && project_.LoadNeighbours()) ComputeColumnHeights(state_);
  return std::exchange(effects_, {});
}

// ---- keys ---------------------------------------------------------------------------------------------------------

void Controller::Press(int command, Mm typed) {
  if (waiting_ == Waiting::Sectfix && command == kEscape) return EndSectfix();  // it may have ended without a word
  if (waiting_ != Waiting::Nothing) return;
  const bool menu = state_.mode == kMenu;
  switch (command) {
    case kLeave: return Leave();
    case kLeft: return MoveMarker({-1, 0}, typed);
    case kRight: return MoveMarker({1, 0}, typed);
    case kUp: return MoveMarker({0, 1}, typed);
    case kDown: return MoveMarker({0, -1}, typed);
    case kZoomIn:
    case kZoomOut: return Zoom(state_, command == kZoomIn ? 1.25 : 0.8), Do(Effect::Redraw);
    case kEnter:
    case kShiftEnter: return SetFlag(command == kShiftEnter);
    case kEscape: return Cancel();
    default: break;
  }
  if (command >= kShiftF1 && command <= kShiftF9) return Choose(command - kShiftF1 + 11);
  if (menu && command >= kF1 && command <= kF9) return Choose(command - kF1 + 1);
  if (!menu && command == kF1) return state_.mode == kAuxiliaryLines ? AddLine(AuxLineTable::kAtX) : ChangeWay();
  if (!menu && command == kF2) return state_.mode == kAuxiliaryLines ? AddLine(AuxLineTable::kAtY) : OpenLevelPopup();
  if (!menu && command >= kF4 && command <= kF9) return ChooseKind(static_cast<MemberKind>(command - kF4 + 1));
  Do(Effect::Beep);
}

void Controller::Choose(int chosen) {
  const auto ask = [&](Waiting answer) {
    item = chosen;
    Open(answer);
  };
  switch (chosen) {
    case kChooseStorey: return ask(Waiting::StoreyList);
    case kCopyStorey: return ask(Waiting::CopyBox);
    case kClearStorey: return ask(Waiting::ClearBox);
    case kDisplay: return ask(Waiting::DisplayBox);
    case kMiscItems: return Do(Effect::StartMiscItems);
    case kSectionChange:
      if (state_.keyPlan.earthwork == 0) return ask(Waiting::SectionBox);
      return host_.Message(
          "現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n"
          "断面変更処理は“基礎のコピー処理”で復旧処理後に使用可能となります。",
          "警告！");
    case kMemberSet:
    case kAuxiliaryLines:
    case kDummies:
    case kLevelDifference:
    case kHaunch: return Enter(chosen);
    case kColumnHeight:
      if (project_.LoadNeighbours()) Enter(chosen);
      return;
    case kFootingDepth:
    case kEccentricity:
      if (state_.now.isolatedFootings.Capacity() > 0) return Enter(chosen);
      return Do(Effect::Beep);  // this storey has none
    default: return Do(Effect::Beep);
  }
}

int Controller::KindsHere() const {  // footings have their place in the foundation layers only
  constexpr int kFootings = kIsolatedFootings | kContinuousFootings;
  return KindsOf(state_.mode) & ~(state_.now.isolatedFootings.Capacity() > 0 ? 0 : kFootings);
}

void Controller::Enter(int chosen) {
  state_.mode = chosen;
  state_.pickMode = 0;
  DropFlags();
  if (chosen == kAuxiliaryLines) state_.display.auxiliaryLines = 1;  // else they would not be seen
  const int kinds = KindsHere();
  MemberKind kind = state_.currentKind;
  while (kinds != 0 && !(kinds & MaskOf(kind))) kind = static_cast<MemberKind>(static_cast<int>(kind) % 6 + 1);  // the next one it takes
  state_.operationKinds = MaskOf(kind);  // ChooseKind makes all of it where it matters
  if (kinds != 0) ChooseKind(kind);
  Rest();
}

void Controller::ChooseKind(MemberKind kind) {
  const int kinds = KindsHere();
  if (!(kinds & MaskOf(kind))) return Do(Effect::Beep);
  state_.currentKind = kind;
  DropFlags();
  Do(Effect::Redraw);
  if (state_.mode == kMemberSet) state_.pickMode = FirstWay(kind).pickMode;
  if (PicksMember(state_.mode)) state_.pickMode = static_cast<int>(kind) * 10 + 1;
  if (state_.mode != kLevelDifference && state_.mode != kFootingDepth) return;
  state_.pickMode = kRegion;
  state_.operationKinds = state_.operationKinds == MaskOf(kind) ? kinds : MaskOf(kind);  // this kind alone, and all again
}

void Controller::ChangeWay() {
  if (state_.mode != kMemberSet) return Do(Effect::Beep);
  state_.pickMode = NextWay(state_.pickMode).pickMode;
  DropFlags();
  Do(Effect::Redraw);
}

void Controller::OpenLevelPopup() {
  const int kinds = state_.operationKinds & (kBeams | kSlabs);
  if (state_.currentKind == MemberKind::Column || state_.currentKind == MemberKind::Wall) return Do(Effect::Beep);
  constexpr int kFootings = 0, kBeamLevels = 2, kSlabLevels = 3, kAllLevels = 23;
  popupMode = static_cast<int>(state_.currentKind);
  if (state_.mode == kDummies) popupMode = kAllLevels;
  if (state_.mode == kClearStorey || state_.mode == kLevelDifference)
    popupMode = kinds == (kBeams | kSlabs) ? kAllLevels : kinds == kBeams ? kBeamLevels : kinds == kSlabs ? kSlabLevels : kFootings;
  Open(Waiting::LevelPopup);
}

void Controller::MoveMarker(Point direction, Mm typed) {
  const bool across = direction.x != 0;
  const Mm next = GridLists::DistanceToNext(across ? state_.grid.x : state_.grid.y, across ? state_.marker.x : state_.marker.y,
                                            direction.x + direction.y > 0);
  const Mm far = typed != 0 ? typed : std::abs(next);
  const Point to = state_.marker + Point{direction.x * far, direction.y * far};
  if (far == 0 || !Holds(PlanLimits(state_.keyPlan), to)) return Do(Effect::Beep);
  state_.marker = to;
  if (ShowMarker(state_)) Do(Effect::Redraw);
}

void Controller::Cancel() {
  if (state_.mode == kMenu) return Do(Effect::Beep);
  if (state_.picked.count > 0) {
    DropFlags();
  } else {
    state_.mode = kMenu;
    state_.pickMode = 0;
  }
  Rest();
}

void Controller::Leave() {
  if (project_.SaveOrDrop()) Do(Effect::Leave);
}

// ---- auxiliary lines ----------------------------------------------------------------------------------------------

void Controller::AddLine(int kind) {
  AuxLineTable& lines = state_.generalLines;
  const Mm at = kind == AuxLineTable::kAtX ? state_.marker.x : state_.marker.y;
  const auto free = std::ranges::find(lines.kind, AuxLineTable::kNone);
  for (std::size_t line = 0; line < std::size(lines.kind); ++line) {
    if (lines.kind[line] == kind && lines.coordinate[line] == at) return Do(Effect::Beep);
  }
  if (free == std::end(lines.kind)) return Do(Effect::Beep);
  *free = kind;
  lines.coordinate[free - lines.kind] = at;
  KeepLines();
}

void Controller::RemoveLine() {
  AuxLineTable& lines = state_.generalLines;
  for (std::size_t line = 0; line < std::size(lines.kind); ++line) {
    const Mm at = lines.kind[line] == AuxLineTable::kAtX ? state_.marker.x : state_.marker.y;
    if (lines.kind[line] == AuxLineTable::kNone || lines.coordinate[line] != at) continue;
    lines.kind[line] = AuxLineTable::kNone;
    lines.coordinate[line] = 0;
    return KeepLines();
  }
  Do(Effect::Beep);
}

void Controller::KeepLines() {
  WriteAuxLines(project_.owner, state_);
  state_.grid = CollectGrid(state_);
  Do(Effect::Redraw);
}

}  // namespace plan
