#include "planedit/dialogs/formwork/batch_dialog.h"

#include "common/core/number.h"
#include "planedit/dialogs/formwork/formwork_dialog.h"

using namespace ui;
using plan::FormworkBatch;

namespace {

constexpr int kColumnBox = 210, kBeamBox = 220, kWallBox = 230;  // the controls of a group follow its box
constexpr int kGroupSize = 10, kWidth = 223, kAdjustment = 224, kWallFront = 231, kWidthPlaces = 6;
constexpr int kShiftF1 = 101;

constexpr struct {
  int id;
  int FormworkBatch::*kind;
} kLists[] = {{211, &FormworkBatch::columnLeft},      {212, &FormworkBatch::columnFront}, {213, &FormworkBatch::columnRight},
              {221, &FormworkBatch::beamFront},       {222, &FormworkBatch::beamSoffit},  {kAdjustment, &FormworkBatch::beamAdjustment},
              {kWallFront, &FormworkBatch::wallFront}};

int BoxOf(int id) { return id - id % kGroupSize; }

const Control kControls[] = {
    // clang-format off
    {Frame, 100,           {3, 3, 122, 70}, "《 柱型枠 》"},
    {CheckBox, kColumnBox, {8, 14, 60, 9}},
    {DropDown, {211, 213}, {36, 26, 84, 11}, "", {0, 14}},
    {Label, 200,           {8, 28, 26, 8}, "左側面\t正　面\t右側面", {0, 14}},
    {Frame, 100,           {3, 77, 122, 84}, "《 梁型枠 》"},
    {CheckBox, kBeamBox,   {8, 88, 60, 9}},
    {DropDown, {221, 222}, {36, 100, 84, 11}, "", {0, 14}},
    {Edit, kWidth,         {36, 128, 30, 11}},
    {DropDown, kAdjustment, {36, 142, 84, 11}},
    {Label, 200,           {8, 102, 26, 8}, "正　面\t下側面\t増減値", {0, 14}},
    {Label, 200,           {68, 130, 9, 8}, "mm"},
    {Frame, 100,           {3, 165, 122, 42}, "《 壁型枠 》"},
    {CheckBox, kWallBox,   {8, 176, 60, 9}},
    {DropDown, kWallFront, {36, 188, 84, 11}},
    {Label, 200,           {8, 190, 26, 8}, "正　面"},
    {Button, kF10,          {6, 211, 56, 13}, "[F10] 確 定"},
    {Button, kCancelButton, {66, 211, 56, 13}, "[ESC] ｷｬﾝｾﾙ"},
    // clang-format on
};
const Tint kTints[] = {{100, {0, 0, 191}}};
const Layout IDD_DIALOG_90 = {"型枠一括指定", 128, 227, kControls, kTints, {223, 223, 223}, 12, platform::Face::Gothic};

using platform::Alt, platform::Ctrl, platform::Enter, platform::Shift;
const KeyCommand IDA_ACCEL_90[] = {
    {Shift + platform::F1, kShiftF1}, {platform::F10, kF10},    {Enter, kEnter}, {Shift + Enter, 889}, {Ctrl + Enter, 889},
    {Ctrl + Shift + Enter, 889},      {Alt + platform::F4, 999}};
const Rules kRules = {
    .fields = {{kWidth, kWidthPlaces, "%s"}}, .moves = {}, .report = ChildResult(plan::AnswerCode::Formwork, plan::FormworkEnd::Cancelled)};

std::string WidthText(plan::Mm width) { return width == 0 ? "" : Format("%6d", width); }

}  // namespace

Cad_90::Cad_90(PlanWindow& plan) : PlanDialog(plan.Window(), plan, IDD_DIALOG_90, IDA_ACCEL_90, kRules) {}

void Cad_90::EvInitDialog() {
  const Rect area = plan_.PlanArea(), own = Place();
  SetPlace(0, {area.right - (own.right - own.left), area.top, area.right, area.top + own.bottom - own.top});
  PlanDialog::EvInitDialog();
  plan_.Prompt(plan::Prompt::FormworkNumber);
}

void Cad_90::ShowSpec() {
  const FormworkBatch& batch = state_.formworkBatch;
  for (const auto& [id, kind] : kLists) {
    const bool changed = batch.*kind != FormworkBatch::kUnchanged;
    Fill(id, FormworkLines(state_.keyPlan));
    Select(id, changed ? batch.*kind : kPlainFormwork);
    SwitchGroup(BoxOf(id), changed);
  }
  SetEntry(kWidth, WidthText(Ticked(kBeamBox) ? batch.adjustmentWidth : 0));
}

void Cad_90::SwitchGroup(int box, bool on) {
  Tick(box, on);
  SetText(box, on ? "変更する" : "変更しない");
  Enable({box + 1, box + kGroupSize - 1}, on);
}

void Cad_90::Command(int id) {
  id == kColumnBox || id == kBeamBox || id == kWallBox ? SwitchGroup(id, Ticked(id) != 0) : PlanDialog::Command(id);
}

void Cad_90::EvCommand(int key) {
  const int id = Focused();
  if (key == kShiftF1) return MoveToOtherSide(*this, plan_);
  if (key != kEnter || id == kWidth || id < kColumnBox) return PlanDialog::EvCommand(key);
  if (id != BoxOf(id)) OpenList(id, false);
  GoOn(id == kWallBox ? kWallFront : id);
}

void Cad_90::GoOn(int from) {
  for (int id = from + 1; id <= kWallFront; ++id) {
    if (id != BoxOf(id) && Focus(id)) return;
  }
  Focus(kF10);
}

bool Cad_90::TakeEntry(int id, std::string& text) {
  if (!FitsWord(text)) return Refuse(id, "入力範囲を越えています！", "Error !", Loud);
  text = WidthText(Number(text));
  return true;
}

void Cad_90::EvEntered(int id) { GoOn(Entry(id).empty() ? kAdjustment : id); }

bool Cad_90::StoreSpec() {
  std::string width = Text(kWidth, kWidthPlaces);
  if (Ticked(kBeamBox) && !TakeEntry(kWidth, width)) return false;
  FormworkBatch& batch = state_.formworkBatch;
  for (const auto& [id, kind] : kLists) batch.*kind = Ticked(BoxOf(id)) ? Selected(id) : FormworkBatch::kUnchanged;
  batch.adjustmentWidth = Ticked(kBeamBox) ? Number(width) : FormworkBatch::kUnchanged;
  answer_.value = static_cast<int>(plan::FormworkEnd::Confirmed);
  return true;
}
