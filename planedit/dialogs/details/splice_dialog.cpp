#include "planedit/dialogs/details/splice_dialog.h"

#include "common/records/beam_words.h"

using namespace ui;

namespace {

constexpr int kLabels = 100, kTop = 101, kBottom = 102;
constexpr int kLastChoice = 3;

const Control kControls[] = {
    {Label, DetailDialog::kTitle, {6, 4, 104, 8}},
    {Label, kLabels, {16, 20, 20, 8}, "上端\t下端", {0, 16}},
    {DropDown, {kTop, kBottom}, {40, 18, 56, 12}, "", {0, 16}},
    {Button, DetailDialog::kOk, {12, 54, 40, 13}, "OK"},
    {Button, DetailDialog::kCancel, {62, 54, 40, 13}, "CANCEL"},
};
const Tint kTints[] = {{kLabels, kWhite}, {DetailDialog::kTitle, kWhite}, {{kTop, kBottom}, kBlack, kYellow}};
const Layout IDD_DIALOG_ATUGI = {"継手（圧接）", 114, 72, kControls, kTints, DetailDialog::kGreenGround, 12};

const std::vector<Move> kMoves = {{kEnter, kTop, kBottom},
                                  {kEnter, kBottom, DetailDialog::kOk},
                                  {kUp, kAnything, DetailDialog::kCancel},
                                  {kDown, kAnything, DetailDialog::kOk}};

}  // namespace

Cad_ATugi::Cad_ATugi(PlanWindow& plan) : BeamDetailDialog(plan, IDD_DIALOG_ATUGI, plan::AnswerCode::WeldedSplices, kMoves) {}

void Cad_ATugi::ShowSpec() {
  SetText(kTitle, Title());
  const WeldedSplices splices = WeldedSplices::Of(beam_.spliceCounts);
  for (const int list : {kTop, kBottom}) {
    const int choice = list == kTop ? splices.top : splices.bottom;
    Fill(list, {"自動設定", "０か所", "１か所", "２か所"});
    Select(list, choice >= 0 && choice <= kLastChoice ? choice : 0);
  }
}

void Cad_ATugi::EvCommand(int key) {
  const int id = Focused();
  if (id != kTop && id != kBottom) return DetailDialog::EvCommand(key);
  if (key == kUp || key == kDown) return Select(id, std::clamp(Selected(id) + (key == kUp ? -1 : 1), 0, kLastChoice));
  OpenList(id, false);
  DetailDialog::EvCommand(key);
}

bool Cad_ATugi::StoreSpec() {
  answer_.value = WeldedSplices{Selected(kTop), Selected(kBottom)}.Word();
  return true;
}
