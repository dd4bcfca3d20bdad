#include "planedit/dialogs/members/range_box.h"

using namespace ui;
using plan::AnswerCode, plan::BoxEnd, plan::MemberKind;

namespace {

constexpr int kTakeIn = 113, kDelete = 114, kNoAction = 999;

const KeyCommand IDA_ACCEL_ARSEL[] = {{platform::Enter, kEnter},
                                      {platform::Escape, kCancelButton},
                                      {'S', kTakeIn},
                                      {'s', kTakeIn},
                                      {'D', kDelete},
                                      {'d', kDelete},
                                      {platform::Shift + platform::Enter, kNoAction},
                                      {platform::Ctrl + platform::Enter, kNoAction},
                                      {platform::Ctrl + platform::Shift + platform::Enter, kNoAction},
                                      {platform::Alt + platform::F4, kNoAction}};

const Control kControls[] = {{Button, kTakeIn, {16, 6, 72, 14}, "取り込み(&S)"},
                             {Button, kDelete, {16, 24, 72, 14}, "削　除　(&D)"},
                             {Button, kCancelButton, {16, 42, 72, 14}, "ｷｬﾝｾﾙ  (ESC)"}};
const Layout IDD_DIALOG_ARSEL = {"範囲指定処理", 104, 62, kControls, {}, kLightGrey, 12};

}  // namespace

Cad_Arsel::Cad_Arsel(PlanWindow& plan)
    : Dialog(&plan.Window(), IDD_DIALOG_ARSEL, IDA_ACCEL_ARSEL),
      kind_(plan.State().currentKind),
      answer_(ChildResult(AnswerCode::BoxClosed, kind_ == MemberKind::Wall ? BoxEnd::Cancelled : BoxEnd::RangeDropped)) {}

void Cad_Arsel::EvInitDialog() {
  if (kind_ == MemberKind::Beam) SetText(kTakeIn, "伸 縮 率(&S)");
  if (kind_ != MemberKind::Slab) return;
  SetText(kTakeIn, "");
  Enable(kTakeIn, false);
  Focus(kCancelButton);  // one Enter too many deletes nothing
}

void Cad_Arsel::EvCommand(int key) { Command(key == kEnter ? Focused() : key); }

void Cad_Arsel::Command(int id) {
  if (id == kTakeIn) TakeIn();
  if (id == kDelete) Delete();
  if (id == kCancelButton) Close();
}

void Cad_Arsel::TakeIn() {
  if (kind_ == MemberKind::Slab) return;
  if (kind_ == MemberKind::Beam) answer_ = ChildResult(AnswerCode::AskRangeExtension, 0);
  if (kind_ == MemberKind::Wall) platform::Send(Owner().Handle(), ChildResult(AnswerCode::TakeRange, 0));
  Close();
}

void Cad_Arsel::Delete() {
  platform::Send(Owner().Handle(), ChildResult(AnswerCode::DeleteRange, 0));
  Close();
}
