#include "planedit/dialogs/members/slope_dialog.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kLow = 201, kHigh = 202;

const Control kControls[] = {
    {Label, 100, {64, 2, 17, 8}, "高側"},
    {Label, 100, {3, 36, 17, 8}, "低側"},
    {Label, 100, {5, 52, 10, 8}, "H1"},
    {Label, 100, {66, 34, 10, 8}, "H2"},
    {Label, 100, {8, 75, 18, 8}, "H1 =\tH2 =", {0, 13}},
    {Edit, {kLow, kHigh}, {28, 73, 26, 11}, "", {0, 13}},
    {Label, 100, {56, 75, 10, 8}, "mm\tmm", {0, 13}},
    {Button, kF10, {3, 103, 20, 13}, "OK"},
    {Button, kHelpButton, {26, 103, 24, 13}, "ﾍﾙﾌﾟ"},
    {Button, kCancelButton, {53, 103, 26, 13}, "ｷｬﾝｾﾙ"},
};
const Layout IDD_DIALOG_71 = {"", 82, 120, kControls, {}, kLightGrey, 12};

const Rules kRules = {.fields = {{{kLow, kHigh}, 5, "%5d"}},
                      .moves = {{kEnter, kLow, kHigh}},
                      .report = {UM_SUBDIALOG_DONE, 0},
                      .sent = true,
                      .takesTyped = true};

std::string TextOf(int mm) { return mm ? Format("%5d", mm) : ""; }

}  // namespace

Cad_71::Cad_71(Dialog& panel, PlanWindow& plan) : PlanDialog(panel, plan, IDD_DIALOG_71, IDA_ACCEL_5, kRules) {}

void Cad_71::ShowSpec() {
  const int storey = state_.currentStorey;
  const int height = storey > 0 ? state_.keyPlan.height[storey - 1] : state_.keyPlan.foundationDepth[0];
  SetEntry(kLow, TextOf(state_.placement.inclinedH1));
  SetEntry(kHigh, TextOf(state_.placement.inclinedH2 ? state_.placement.inclinedH2 : plan::ToMm(height)));
  plan_.Prompt(plan::Prompt::ColumnHeight);
}

bool Cad_71::TakeEntry(int id, std::string& text) {
  const int height = Number(text);
  const bool wrong = id == kLow ? height < 0 : height <= Number(Entry(kLow));
  return !wrong || Refuse(id, "入力エラー！", "ERROR !", Loud);
}

bool Cad_71::StoreSpec() {
  const int low = Number(Entry(kLow)), high = Number(Entry(kHigh));
  if (low < 0 || low >= high) return Refuse(kLow, "入力エラー！", "ERROR !", Loud);
  if (!IsMeantLevel(*this, state_, "柱の高さ", high)) return Focus(kHigh), false;
  state_.placement.inclinedH1 = low;
  state_.placement.inclinedH2 = high;
  answer_.word = 1;
  return true;
}

void Cad_71::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::DashDotDot, 1, kBlack});
  canvas.Line({13, 133}, {146, 133});
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  DrawLines(canvas, {{{29, 93}, {37, 93}}, {{33, 93}, {33, 133}}, {{122, 13}, {130, 13}}, {{126, 13}, {126, 133}}});
  canvas.SetPen({platform::Pen::Solid, 1, kMagenta});
  DrawLines(canvas, {{{40, 133}, {40, 93}}, {{40, 93}, {120, 13}}, {{120, 13}, {120, 32}}, {{120, 32}, {53, 98}}, {{53, 98}, {53, 133}}});
}
