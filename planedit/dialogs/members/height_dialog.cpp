#include "planedit/dialogs/members/height_dialog.h"

#include "common/core/number.h"
#include "common/core/text.h"

using namespace ui;

namespace {

constexpr int kOk = 1, kReset = 101, kName = 150, kStud = 160, kAbove = 170, kHeight = 201, kUpperLevel = 311, kLowerLevel = 312,
              kUpperStep = 321, kLowerStep = 322, kJoint = 331;
constexpr Colour kDarkGreen = {0, 96, 0};

const Control kControls[] = {
    {Label, 100, {4, 4, 24, 8}, "断面："},
    {Label, kName, {28, 4, 30, 8}},
    {Label, kStud, {62, 4, 42, 8}, "[ 間 柱 ]"},
    {Label, kAbove, {110, 4, 50, 8}},
    {Label, kUpperLevel, {98, 22, 108, 8}},
    {Label, kUpperStep, {98, 33, 90, 8}},
    {Label, kJoint, {98, 44, 70, 8}},
    {Label, 100, {98, 65, 10, 8}, "H="},
    {Edit, kHeight, {108, 63, 26, 11}},
    {Label, 100, {136, 65, 8, 8}, "mm"},
    {Button, kReset, {150, 62, 36, 13}, "ﾘｾｯﾄ"},
    {Label, kLowerLevel, {98, 88, 108, 8}},
    {Label, kLowerStep, {98, 99, 90, 8}},
    {Button, kOk, {110, 118, 40, 13}, "OK"},
    {Button, kCancelButton, {156, 118, 40, 13}, "ｷｬﾝｾﾙ"},
};
const Tint kTints[] = {{kName, kBlue}, {kStud, kRed}};
const Layout IDD_DIALOG_16 = {"柱高さ", 208, 136, kControls, kTints, kLightGrey, 12};
const Rules kRules = {.fields = {{kHeight, 5, "%5d"}}, .moves = {}, .report = ChildResult(plan::AnswerCode::ColumnHeight, -1)};

// The elevation, in pixels
constexpr int kTop = 24, kUpper = 60, kLower = 190, kBottom = 214, kFooting = 226, kOffLevel = 12;  // a beam that is not level
constexpr int kFirstEdge = 60, kSecondEdge = 92, kFigure = 12, kEnd = 140, kHeightLine = 116, kStoreyLine = 160;

int At(int level, plan::Mm offset) { return offset == 0 ? level : offset > 0 ? level - kOffLevel : level + kOffLevel; }

void DrawMeasure(Canvas& canvas, int x, int from, int to) {
  DrawLines(canvas, {{{x, from}, {x, to}}, {{x - 4, from}, {x + 4, from}}, {{x - 4, to}, {x + 4, to}}});
}

}  // namespace

Cad_16::Cad_16(PlanWindow& plan)
    : PlanDialog(plan.Window(), plan, IDD_DIALOG_16, IDA_ACCEL_7, kRules),
      column_(state_.now.columns[state_.placement.targetMember - 1]),
      heights_(plan::ColumnHeightData(state_, state_.placement.targetMember - 1)) {}

void Cad_16::EvInitDialog() {
  PutAtEdge(*this, plan_, Side::Left);
  PlanDialog::EvInitDialog();
  plan_.Prompt(plan::Prompt::ColumnHeight);
}

void Cad_16::ShowSpec() {
  SetEntry(kHeight, Format("%5d", column_.height > 0 ? plan::ToMm(column_.height) : heights_.height));
  if (const auto* section = state_.now.sections.Of(column_)) SetText(kName, CutText(section->name.view(), 7));
  SetText(kAbove, heights_.columnAbove ? "※上階柱あり" : "※上階柱なし");
  SetText(kJoint, Format("仕口部= %5d mm", heights_.jointDepth));
  ShowBeams(kUpperLevel, heights_.upperBeamTop, heights_.upperStep, "(上)");
  ShowBeams(kLowerLevel, heights_.lowerBeamTop, heights_.lowerStep, "(下)");
  const bool stud = column_.studColumn != 0;
  Show(kStud, stud);
  Enable(kReset, !Inclined());
  if (stud) Show(kJoint, false);
  if (!OnFoundation() && !OfFoundationStorey()) return;
  for (const int label : {kLowerLevel, kLowerStep, kJoint}) Show(label, false);
}

void Cad_16::ShowBeams(int label, plan::Mm level, plan::Mm step, const char* place) {
  std::string signedLevel = Format(level > 0 ? "+%d" : "%d", level);
  PadLeft(5, signedLevel);
  SetText(label, place + ("梁上端レベル= " + signedLevel) + " mm");
  SetText(label + 10, place + Format("梁段差= %5d mm", step));
  Show(label, level != 0);
  Show(label + 10, step != 0);
}

void Cad_16::EvCommand(int key) {
  if (key != kEnter || Focused() == kHeight) PlanDialog::EvCommand(key);
}

void Cad_16::Command(int id) {
  if (id == kOk) return CmOk();
  if (id == kReset) return Reset();
  PlanDialog::Command(id);
}

void Cad_16::Reset() {
  SetEntry(kHeight, Format("%5d", int{column_.computedHeight}));
  Focus(kHeight);
}

bool Cad_16::TakeEntry(int id, std::string& text) {
  const int height = Number(text), least = Inclined() ? plan::ToMm(column_.straightHeight) : 0;
  return height > least || (height == 0 && OnFoundation() && !Inclined()) || Refuse(id, "入力エラー！");
}

void Cad_16::EvKillFocus(int id) {  // OK counts what is shown
  if (id == kHeight) SetEntry(kHeight, Format("%5d", Number(Text(kHeight))));
}

bool Cad_16::StoreSpec() {
  std::string text = Entry(kHeight);
  const int height = Number(text);
  if (!TakeEntry(kHeight, text)) return false;
  if (!IsMeantLevel(*this, state_, "柱の高さ", height)) return Focus(kHeight), false;
  answer_.value = height == column_.computedHeight ? 0 : plan::ToUnits(height);
  return true;
}

void Cad_16::EvPaint(Canvas& canvas) {
  const bool stud = column_.studColumn != 0, foundation = OnFoundation() || OfFoundationStorey();
  const int upper = At(kUpper, heights_.upperBeamTop), lower = At(kLower, heights_.lowerBeamTop);
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 2, kNavy});
  const int head = stud ? kUpper : heights_.columnAbove ? kTop : std::min(upper, kUpper);
  const int foot = OnFoundation() ? kLower : foundation ? kFooting : stud ? kLower : kBottom;
  DrawLines(canvas, {{{kFirstEdge, head}, {kFirstEdge, foot}}, {{kSecondEdge, head}, {kSecondEdge, foot}}});
  if (OnFoundation()) {
    canvas.SetBrush({platform::Brush::None, {}});
    canvas.Rectangle({kFirstEdge - 24, kLower, kSecondEdge + 24, kFooting});
  }

  if (!stud || OfFoundationStorey()) canvas.SetPen({platform::Pen::Dot, 1, kBlack});
  canvas.Line({kFigure, upper}, {kEnd, upper});
  if (!foundation) canvas.Line({kFigure, lower}, {kEnd, lower});
  canvas.SetTextColour(kMagenta);
  if (heights_.upperBeamTop != 0) canvas.Text({kEnd, upper - 8}, "←");
  if (heights_.lowerBeamTop != 0 && !foundation) canvas.Text({kEnd, lower - 8}, "←");

  canvas.SetPen({platform::Pen::Solid, 1, kDarkGreen});
  DrawMeasure(canvas, kHeightLine, upper, OnFoundation() ? kLower : foundation ? kFooting : lower);
  canvas.SetTextColour(kDarkGreen);
  canvas.SetTextGround(kLightGrey);
  canvas.Text({kHeightLine - 4, (kUpper + kLower) / 2 - 8}, "H");
  if (foundation) {
    const int depth = heights_.baseDepth != 0 ? heights_.baseDepth : plan::ToMm(state_.keyPlan.foundationDepth[0]);
    return canvas.Text({kFigure, kFooting + 8}, Format("基礎深さ= %d mm", depth));
  }
  DrawMeasure(canvas, kStoreyLine, kUpper, kLower);
  canvas.Text({kFigure, kFooting + 8}, Format("階高さ= %d mm", plan::ToMm(state_.keyPlan.height[state_.currentStorey - 1])));
}
