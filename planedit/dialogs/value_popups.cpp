#include "planedit/dialogs/value_popups.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kValue = 201, kOpenList = 113, kStoreyClear = 5;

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

void ValuePopup::Answer(std::initializer_list<Message> answers) {
  OpenList(kValue, false);
  SetText(kValue, "");
  Enable(kValue, false);
  for (const Message& answer : answers) platform::Post(Owner().Handle(), answer);
  Owner().Focus(Owner().Focused());
}

void ValuePopup::EvCommand(int key) {
  if (key == kEscape) return Cancel();
  if (!Enabled(kValue)) return;
  if (key == kOpenList) OpenList(kValue);
  if (key != kEnter) return;
  const int value = Number(Text(kValue, 5));
  if (!AsksDepth() || value < 0) return Take(value);
  platform::Beep();
  platform::Box(Handle(), "基礎深さは、マイナスの値で入力して下さい", "ERROR !");
  Focus(kValue);
}

void ValuePopup::Command(int id) {
  if (id == kEscape) Cancel();
}

int ValuePopup::EvMessage(Message message) {
  if (message.number != UM_SET_POPUP_MODE) return 0;
  mode_ = message.word;
  Arm(message.word);
  return 1;
}

Cad_8::Cad_8(PlanWindow& plan) : ValuePopup(plan, IDD_DIALOG_8) {}

void Cad_8::Arm(int) { Ask(""); }

void Cad_8::Take(int value) {
  if (mode_ == 7 || mode_ == 8)
    Answer({{UM_CHILD_RESULT, 100 + mode_, value}});
  else
    Answer({});
}

Cad_81::Cad_81(PlanWindow& plan) : ValuePopup(plan, IDD_DIALOG_81) {}

void Cad_81::Arm(int mode) {
  if ((mode < 0 || mode > 5) && mode != 23) return;
  const plan::PlanState& state = plan_.State();
  const bool depth = AsksDepth() && (mode != 0 || state.mode != kStoreyClear);
  values_.clear();
  if (depth) values_ = {state.currentFootingDepth};
  if (AsksLevel()) values_ = {0};
  const auto add = [this](const auto& members) {
    for (const auto& member : members.Used()) {
      const int value = plan::ToMm(member.level);
      if (plan::SectionWord(member) != 0 && value != 0 && std::ranges::find(values_, value) == values_.end()) values_.push_back(value);
    }
  };
  if (mode == 2 || mode == 23) add(state.now.beams);
  if (mode == 3 || mode == 23) add(state.now.slabs);
  if (depth && mode != 5) add(state.now.isolatedFootings);
  if (depth && mode != 4) add(state.now.continuousFootings);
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

void Cad_81::Cancel() { Answer({{UM_CHILD_RESULT, 202, 0}}); }

void Cad_81::EvSelChange(int) {  // where footings of both kinds are offered, Enter has to confirm it
  const int line = Selected(kValue);
  if (line >= 0 && Enabled(kValue) && mode_ > 1) Take(values_[static_cast<std::size_t>(line)]);
}
