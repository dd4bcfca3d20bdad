#include "planedit/controller/controller.h"

#include "planedit/buildout/unedited_lines.h"
#include "planedit/controller/view.h"

namespace plan {

bool Controller::Start() {
  const KeyPlan& building = state.keyPlan;
  if (!project.OpenFiles()) return false;
  if (!project.files.ReadStorey(state, Storeys(building) > 0 && building.earthwork == 0 ? 1 : 0)) return false;
  state.marker = {ToMm(building.x.line[0]), ToMm(building.y.line[0])};
  ShowWholePlan(state);
  if (!project.losses.all.empty()) Refuse(project.losses.Text(building), "警告！");
  Redraw();
  return true;
}

std::vector<Effect> Controller::TakeEffects() {
  if (std::ranges::count(effects_, Effect::Redraw, &Effect::kind) > 0) Call(row_->beforeDrawing);
  return std::exchange(effects_, {});
}

void Controller::Refuse(std::string_view text, std::string_view caption) {
  Beep();
  host.Message(text, caption);
}

// ---- keys ---------------------------------------------------------------------------------------------------------

void Controller::Press(int command, Mm typed) {
  if (command == kEscape && programEnded_) return EndProgram();  // it may have ended without a word
  if (waiting_ != Waiting::Nothing) return;
  for (const ItemRow* row : {RowOf(state.inputMode), row_}) {
    if (row && row->key && row->key(*this, command)) return;
  }
  const bool menu = state.mode == Item::Menu;
  switch (command) {
    case kLeave: return Leave();
    case kLeft: return MoveMarker({-1, 0}, typed);
    case kRight: return MoveMarker({1, 0}, typed);
    case kUp: return MoveMarker({0, 1}, typed);
    case kDown: return MoveMarker({0, -1}, typed);
    case kZoomIn:
    case kZoomOut: return Zoom(state, command == kZoomIn ? 1.25 : 0.8), Redraw();
    case kEnter:
    case kShiftEnter: return SetFlag(command == kShiftEnter);
    case kEscape: return Cancel();
    case kMenuKey:
    case kRightButton: return state.mode == Item::MemberSet ? Open(Waiting::PopupMenu, command) : Beep();
    default: break;
  }
  if (command >= kShiftF1 && command <= kShiftF9) return Choose(ItemOfKey(command - kShiftF1, true));
  if (menu && command >= kF1 && command <= kF9) return Choose(ItemOfKey(command - kF1, false));
  if (!Takes(command)) return Beep();
  if (command == kF1) return ChangeWay();
  if (command == kF2) return OpenLevelPopup();
  ChooseKind(kMemberKinds[command - kF4]);
}

bool Controller::Takes(int functionKey) const {
  if (functionKey == kF1) return row_->picks == Picks::Ways && TakesPoints();
  if (functionKey == kF2) return row_->levels && state.currentKind != MemberKind::Column && state.currentKind != MemberKind::Wall;
  return functionKey >= kF4 && functionKey <= kF9 && (KindsHere(state.mode) & MaskOf(kMemberKinds[functionKey - kF4])) != 0;
}

void Controller::MoveMarker(Point direction, Mm typed) {
  const bool across = direction.x != 0;
  const Mm next = GridLists::DistanceToNext(across ? state.grid.x : state.grid.y, across ? state.marker.x : state.marker.y,
                                            direction.x + direction.y > 0);
  const Mm far = typed != 0 ? typed : std::abs(next);
  const Point to = state.marker + Point{direction.x * far, direction.y * far};
  if (far == 0 || !Holds(PlanLimits(state.keyPlan), to)) return Beep();
  state.marker = to;
  if (ShowMarker(state)) Redraw();
}

void Controller::OpenLevelPopup() {
  using enum LevelList;
  const int kinds = state.operationKinds & (kBeams | kSlabs);
  auto list = static_cast<LevelList>(state.currentKind);
  if (state.mode == Item::Dummies) list = BeamsAndSlabs;
  if (state.mode == Item::ClearStorey || state.mode == Item::LevelDifference)
    list = kinds == (kBeams | kSlabs) ? BeamsAndSlabs : kinds == kBeams ? Beams : kinds == kSlabs ? Slabs : Footings;
  prompt = list == Beams || list == Slabs || list == BeamsAndSlabs ? Prompt::LevelDifference : Prompt::FootingDepth;
  Open(Waiting::LevelPopup, static_cast<int>(list));
}

void Controller::Cancel() {
  if (state.mode == Item::Menu) return Beep();
  state.picked.count > 0 ? Finish() : Enter(Item::Menu);
}

void Controller::Leave() {
  if (!project.SaveOrDrop()) return;
  LeaveItem();
  Do({Effect::Leave});
}

// ---- items, kinds and input modes ---------------------------------------------------------------------------------

void Controller::Choose(Item item) {
  const ItemRow* row = RowOf(item, state.currentKind);
  if (!row) return Beep();
  if (KindsOf(item) != 0 && KindsHere(item) == 0)
    return Refuse(std::string("この階には、基礎がありません。\n\n「") + NameOf(item) + "」は、基礎階で使用して下さい。", "注　意！");
  row->choose ? row->choose(*this) : Enter(item);
}

void Controller::LeaveItem() {
  SwitchInput(InputMode::None);
  DropFlags();
  Call(row_->leave);
}

int Controller::KindsHere(Item item) const {  // footings have their place in the foundation layers only
  return KindsOf(item) & ~(state.now.isolatedFootings.Capacity() > 0 ? 0 : kFootings);
}

void Controller::Enter(Item item) {
  LeaveItem();
  state.mode = item;
  const int kinds = KindsHere(item);
  MemberKind kind = state.currentKind;
  while (kinds != 0 && !(kinds & MaskOf(kind))) kind = kMemberKinds[static_cast<std::size_t>(kind) % std::size(kMemberKinds)];  // the next
  row_ = RowOf(item, kind);
  state.operationKinds = MaskOf(kind);
  TakeKind(kind);
  Rest();
  Call(row_->enter);
}

void Controller::ChooseKind(MemberKind kind) {
  if (kind != state.currentKind) SwitchInput(InputMode::None);
  DropFlags();
  const ItemRow* before = std::exchange(row_, RowOf(state.mode, kind));
  if (row_ != before) Call(before->leave);
  TakeKind(kind);
  Rest();
  if (row_ != before) Call(row_->enter);
}

void Controller::TakeKind(MemberKind kind) {
  state.currentKind = kind;
  state.miscCopySource = 0;
  switch (row_->picks) {
    case Picks::Nothing: state.pickMode = PickMode::None; break;
    case Picks::Member: state.pickMode = ByOnePoint(kind); break;
    case Picks::Ways: state.pickMode = TakesPoints() ? FirstWay(kind) : ByOnePoint(kind); break;
    case Picks::Region: state.pickMode = PickMode::Region; break;
  }
  state.grid = CollectGrid(state);  // walls have auxiliary lines of their own
  Call(row_->kindChosen);
}

void Controller::ChangeWay() {
  Finish();
  state.pickMode = NextWay(state.pickMode);
}

void Controller::SwitchInput(InputMode mode) {
  if (mode == state.inputMode) return;
  DropFlags();
  if (const ItemRow* before = RowOf(state.inputMode)) Call(before->leave);
  if (wayBeforeInput_) state.pickMode = *std::exchange(wayBeforeInput_, {});
  state.inputMode = mode;
  state.display.buildoutMode = mode == InputMode::Buildout;
  Redraw();
  const ItemRow* input = RowOf(mode);
  if (!input) return;
  if (!input->points) wayBeforeInput_ = std::exchange(state.pickMode, ByOnePoint(state.currentKind));
  Call(input->enter);
}

// ---- waiting for an answer ----------------------------------------------------------------------------------------

void Controller::Open(Waiting what, int value, std::string text) {
  waiting_ = what;
  Do({Effect::Open, what, value, std::move(text)});
}

void Controller::Ask(Item item, Waiting box) {
  asking_ = item;
  Open(box);
}

int Controller::Answer(AnswerCode code, int value) {
  if (waiting_ == Waiting::LevelPopup && code == AnswerCode::LevelPopup) return Rest(), 0;
  std::vector<const ItemRow*> rows{RowOf(state.inputMode), row_};  // these know best what their dialogs mean
  rows.insert(rows.end(), ItemRows().begin(), ItemRows().end());
  std::erase(rows, nullptr);
  for (const ItemRow* row : rows) {
    for (const AnswerRow& answer : row->answers) {
      if (answer.awaited != waiting_ || answer.code != code) continue;
      answer.take(*this, value);
      return std::exchange(reply, 0);
    }
  }
  return 0;
}

void Controller::Rest() {
  asking_ = Item::Menu;
  waiting_ = Waiting::Nothing;
  prompt = row_->prompt;
  Redraw();
}

void Controller::Finish() {
  DropFlags();
  Rest();
}

void Controller::EndSetting() {
  if (HasLinesOfAnotherSection(state) && project.LoadNeighbours() && project.OpenLines()) RenewLinesOfAnotherSection(state, project.lines);
  Finish();
}

void Controller::PauseAfterPick() {
  if (!PicksExisting(state.pickMode)) return;
  waiting_ = Waiting::Pause;
  Do({Effect::Pause});
}

void Controller::EndPause() {
  if (waiting_ == Waiting::Pause) waiting_ = Waiting::Nothing;
}

}  // namespace plan
