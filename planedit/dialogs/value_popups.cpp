#include "planedit/dialogs/value_popups.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kValue = 201, kOpenList = 113;

const Control kEditControls[] = {{Edit, kValue, {0, 0, 26, 11}}, {Button, kEscape, {26, 0, 10, 11}, "×"}};
const Control kListControls[] = {{DropDown, kValue, {0, 0, 38, 12}}, {Button, kEscape, {38, 0, 10, 12}, "×"}};
const Tint kTints[] = {{kValue, kBlack, kYellow}};
const Layout IDD_DIALOG_8 = {"", 36, 11, kEditControls, kTints, kLightGrey, 12},
             IDD_DIALOG_81 = {"", 48, 12, kListControls, kTints, kLightGrey, 12};

}  // namespace

ValuePopup::ValuePopup(PlanWindow& plan, const Layout& layout)
    : Dialog(&plan.Window(), layout, IDA_ACCEL_8, platform::Shape::Popup), plan_(plan) {
  SetLimit(kValue, 5);
  Enable(kValue, false);
}

void ValuePopup::Ask(std::string_view proposed) {
  Enable(kValue);
  SetText(kValue, proposed);
  Focus(kValue);
}

void ValuePopup::Answer(Message answer) {
  OpenList(kValue, false);
  SetText(kValue, "");
  Enable(kValue, false);
  platform::Post(Owner().Handle(), answer);
  Owner().Focus(Owner().Focused());
}

void ValuePopup::EvCommand(int key) {
  if (key == kEscape) return Cancel();
  if (!Enabled(kValue)) return;
  if (key == kOpenList) OpenList(kValue);
  if (key != kEnter) return;
  if (Text(kValue).empty()) return platform::Beep();                     // one Enter too many puts no member on level 0
  const int value = plan::ToMm(plan::ToUnits(Number(Text(kValue, 5))));  // as members store it: else they would not be found on it
  if (AsksDepth() && value >= 0) {
    platform::Beep();
    platform::Box(Handle(), "基礎深さは、マイナスの値で入力して下さい", "ERROR !");
  } else if (IsMeantLevel(*this, plan_.State(), AsksDepth() ? "基礎深さ" : "レベル差", value)) {
    return Take(value);
  }
  Focus(kValue);
}

void ValuePopup::Command(int id) {
  if (id == kEscape) Cancel();
}

int ValuePopup::EvMessage(Message message) {
  if (message.number != UM_SET_POPUP_MODE) return 0;
  Arm(message.word);
  return 1;
}

Cad_8::Cad_8(PlanWindow& plan) : ValuePopup(plan, IDD_DIALOG_8) {}

void Cad_8::Arm(int mode) {
  item_ = plan::Item{mode};
  Ask("");
}

void Cad_8::Take(int value) {
  if (!AsksDepth() && item_ != plan::Item::LevelDifference) return;
  Answer(ChildResult(AsksDepth() ? plan::AnswerCode::FootingDepth : plan::AnswerCode::LevelDifference, value));
}

Cad_81::Cad_81(PlanWindow& plan) : ValuePopup(plan, IDD_DIALOG_81) {}

void Cad_81::Arm(int mode) {
  list_ = plan::LevelList{mode};
  const plan::PlanState& state = plan_.State();
  const bool depth = AsksDepth() && (list_ != Footings || state.mode != plan::Item::ClearStorey);
  values_.clear();
  if (depth) values_ = {state.currentFootingDepth};
  if (AsksLevel()) values_ = {0};
  const auto add = [this](const auto& members) {
    for (const auto& member : members.Used()) {
      const int value = plan::ToMm(member.level);
      if (plan::SectionWord(member) != 0 && value != 0 && std::ranges::find(values_, value) == values_.end()) values_.push_back(value);
    }
  };
  if (list_ == Beams || list_ == BeamsAndSlabs) add(state.now.beams);
  if (list_ == Slabs || list_ == BeamsAndSlabs) add(state.now.slabs);
  if (depth && list_ != ContinuousFootings) add(state.now.isolatedFootings);
  if (depth && list_ != IsolatedFootings) add(state.now.continuousFootings);
  std::ranges::sort(values_);
  std::vector<std::string> lines;
  for (const int value : values_) lines.push_back(Format("%5d", value));
  Fill(kValue, lines);
  const int current = depth ? state.currentFootingDepth : state.currentLevel;
  if (const auto line = std::ranges::find(values_, current); line != values_.end())
    Select(kValue, static_cast<int>(line - values_.begin()));
  Ask(Format("%5d", current));
}

bool Cad_81::EvKey(int key) {
  if (!Enabled(kValue) || (key != platform::Up && key != platform::Down)) return false;
  StepInList(kValue, key == platform::Up ? -1 : 1);
  return true;
}

void Cad_81::Take(int value) {
  if (AsksDepth()) plan_.State().currentFootingDepth = value;
  if (AsksLevel()) plan_.State().currentLevel = value;
  Cancel();
}

void Cad_81::Cancel() { Answer(ChildResult(plan::AnswerCode::LevelPopup, 0)); }

void Cad_81::EvSelChange(int) {  // where footings of both kinds are offered, Enter has to confirm it
  const int line = Selected(kValue);
  if (line >= 0 && Enabled(kValue) && list_ != Footings) Take(values_[static_cast<std::size_t>(line)]);
}
