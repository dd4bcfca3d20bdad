#include "planedit/dialogs/details/joint_defaults_dialog.h"

#include "common/core/number.h"
#include "common/files/record_files.h"
#include "common/records/beam_words.h"

using namespace ui;

namespace {

constexpr int kHeading = 100, kByDepth = 101, kByLength = 102, kBeyondDepth = 201, kFromEnd = 202;
constexpr int kProposal = 200;  // mm beyond the depth
constexpr Colour kSkyBlue = {0, 128, 255};

const Control kControls[] = {
    {Label, kHeading, {8, 6, 140, 8}, "<< 機械式継手２か所・位置設定 >>"},
    {Radio, {kByDepth, kByLength}, {10, 22, 80, 10}, "端部より　梁成＋\t端部より", {0, 15}},
    {Edit, {kBeyondDepth, kFromEnd}, {92, 21, 24, 11}, "", {0, 15}},
    {Label, DetailDialog::kText, {119, 23, 10, 8}, "mm\tmm", {0, 15}},
    {Button, DetailDialog::kOk, {29, 56, 40, 13}, "OK"},
    {Button, DetailDialog::kCancel, {79, 56, 40, 13}, "CANCEL"},
};
const Tint kTints[] = {{{kHeading, kByLength}, kWhite}, {DetailDialog::kText, kWhite}, {{kBeyondDepth, kFromEnd}, kBlack, kYellow}};
const Layout IDD_DIALOG_TINI = {"機械式継手初期設定", 148, 74, kControls, kTints, kSkyBlue, 12};

const Rules kRules = {.fields = {},
                      .moves = {{kEnter, kByDepth, kBeyondDepth},
                                {kEnter, kByLength, kFromEnd},
                                {kEnter, kBeyondDepth, kFromEnd},
                                {kUp, kByLength, kByDepth},
                                {kUp, kFromEnd, kBeyondDepth},
                                {kDown, kByDepth, kByLength},
                                {kDown, kBeyondDepth, kFromEnd}},
                      .report = {},
                      .sent = true};

}  // namespace

Cad_Tini::Cad_Tini(PlanWindow& plan) : DetailDialog(plan, IDD_DIALOG_TINI, plan::AnswerCode::JointDefaults, kRules) {
  SetLimit({kBeyondDepth, kFromEnd}, kLengthDigits);
}

void Cad_Tini::ShowSpec() {
  const auto [fromEnd, beyondDepth] = JointDistance::Of(state_.keyPlan.jointPosition);
  ShowLength(kBeyondDepth, fromEnd == 0 && beyondDepth == 0 ? kProposal : beyondDepth);
  ShowLength(kFromEnd, fromEnd);
  const int form = fromEnd == 0 ? kByDepth : kByLength;
  Tick(form);
  Focus(form);
}

void Cad_Tini::EvCommand(int key) {
  const int id = Focused();
  if (Ids(kByDepth, kByLength).Has(id) && FollowAndChoose(key)) return;
  if ((key == kEnter || key == kF10) && id == kFromEnd && Number(Text(id)) > 0) Tick(kByLength);  // who confirms it means it
  if (key == kEnter && id == kBeyondDepth && Ticked(kByDepth)) return CmOk();
  if (key != kEnter || id != kFromEnd) return DetailDialog::EvCommand(key);
  Ticked(kByDepth) || Number(Text(kFromEnd)) > 0 ? CmOk() : platform::Beep();
}

bool Cad_Tini::StoreSpec() {
  const int beyondDepth = Number(Text(kBeyondDepth)), fromEnd = Ticked(kByDepth) ? 0 : Number(Text(kFromEnd));
  if (!Ticked(kByDepth) && fromEnd <= 0) return Refuse(kFromEnd, "端部からの距離を入力して下さい！", "Error !");
  if (beyondDepth < 0) return BeepAt(kBeyondDepth);
  const auto store = [&](KeyPlan& building) { building.jointPosition = JointDistance{fromEnd, beyondDepth}.Word(); };
  if (!UpdateRecord<KeyPlan>(Handle(), PathOf(state_.folder, "kpl.dat"), store)) return false;  // at once: the key plan is often read anew
  store(state_.keyPlan);
  return true;
}
