#include "planedit/dialogs/members/bend_point_dialog.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kRise = 201, kLeast = 50;

const Control kControls[] = {
    {Label, 100, {38, 13, 6, 8}, "h"},
    {Label, 100, {8, 31, 14, 8}, "h ="},
    {Edit, kRise, {22, 29, 26, 11}},
    {Label, 100, {50, 31, 10, 8}, "mm"},
    {Button, kF10, {2, 47, 18, 13}, "OK"},
    {Button, kHelpButton, {22, 47, 21, 13}, "ﾍﾙﾌﾟ"},
    {Button, kCancelButton, {45, 47, 24, 13}, "ｷｬﾝｾﾙ"},
};
const Tint kTints[] = {{100, kWhite}};
const Layout IDD_DIALOG_73 = {"", 71, 63, kControls, kTints, kBlue, 12};

}  // namespace

Cad_73::Cad_73(Dialog& panel, PlanWindow& plan)
    : Cad_73(panel, plan, plan.State().placement.arc[1], {UM_SUBDIALOG_DONE, 0}, {UM_SUBDIALOG_DONE, 2}) {}

Cad_73::Cad_73(Dialog& owner, PlanWindow& plan, plan::Mm& rise, Message cancelled, Message taken)
    : PlanDialog(owner, plan, IDD_DIALOG_73, IDA_ACCEL_5,
                 {.fields = {{kRise, 5, "%5d"}}, .moves = {}, .report = cancelled, .sent = cancelled.number == UM_SUBDIALOG_DONE}),
      rise_(rise),
      taken_(taken) {}

void Cad_73::ShowSpec() { SetText(kRise, Format("%5d", rise_)); }

void Cad_73::EvCommand(int key) {  // the text counts as it stands
  if (key == kEnter && Focused() == kRise) return CmOk();
  PlanDialog::EvCommand(key);
}

bool Cad_73::StoreSpec() {
  const int rise = Number(Text(kRise, 5));
  if (rise < kLeast) return Refuse(kRise, "入力エラー！", "ERROR !", Loud);
  if (rise > plan::SegmentLength(state_.picked.FirstTwo()) * 0.5)
    return Refuse(kRise, "弧の高さは、半径以内の値を入力して下さい！", "ERROR !", Loud);
  if (!Suits(rise)) return Focus(kRise), false;
  rise_ = rise;
  answer_ = taken_;
  return true;
}

void Cad_73::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kWhite});
  canvas.Arc({12, 12, 132, 132}, {132, 48}, {12, 48});
  DrawLines(canvas, {{{15, 49}, {128, 49}}, {{72, 49}, {72, 12}}});
}
