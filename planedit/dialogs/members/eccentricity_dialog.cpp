#include "planedit/dialogs/members/eccentricity_dialog.h"

#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kName = 150, kOffsetY = 201, kOffsetX = 202, kSwitch = 101, kUpwards = 501, kDownwards = 502, kLeftwards = 503,
              kRightwards = 504;
enum : int { kUpKey = 113, kDownKey, kLeftKey, kRightKey };

const Control kControls[] = {
    {Label, 100, {4, 5, 24, 8}, "基礎："},
    {Label, kName, {28, 5, 30, 8}},
    {Button, kSwitch, {62, 2, 44, 12}, "[F･1]切換"},
    {Label, 120, {6, 19, 56, 8}, "【 軸合わせ 】\t【 柱合わせ 】", {100, 0}},
    {DrawnButton, kUpwards, {78, 29, 11, 11}},
    {Edit, kOffsetY, {65, 41, 30, 11}},
    {DrawnButton, kDownwards, {78, 53, 11, 11}},
    {Edit, kOffsetX, {65, 69, 30, 11}},
    {DrawnButton, {kLeftwards, kRightwards}, {68, 81, 11, 11}, "", {14, 0}},
    {Label, 100, {96, 43, 8, 8}, "mm"},
    {Label, 100, {96, 71, 8, 8}, "mm"},
    {Button, kF10, {22, 96, 36, 13}, "OK"},
    {Button, kHelpButton, {65, 96, 36, 13}, "ﾍﾙﾌﾟ"},
    {Button, kCancelButton, {108, 96, 36, 13}, "ｷｬﾝｾﾙ"},
};
const Tint kTints[] = {{kName, kBlue}, {120, kNavy}};
const Layout IDD_DIALOG_12 = {"基礎偏心", 167, 114, kControls, kTints, kLightGrey, 12};
const Rules kRules = {.fields = {{{kOffsetY, kOffsetX}, 6, "%6d"}},
                      .moves = {{kEnter, kOffsetY, kOffsetX}},
                      .report = ChildResult(plan::AnswerCode::Eccentricity, -1)};

}  // namespace

Cad_12::Cad_12(PlanWindow& plan) : PlanDialog(plan.Window(), plan, IDD_DIALOG_12, IDA_ACCEL_7, kRules) {
  const plan::PlacementState& placement = state_.placement;
  x_ = {placement.across.code, {placement.across.offset, placement.footingOffsetX}};
  y_ = {placement.horizontal.code, {placement.horizontal.offset, placement.footingOffsetY}};
  onColumn_ = placement.columnUnderFooting != 0;
}

void Cad_12::EvInitDialog() {
  PutAtEdge(*this, plan_, Side::Right);
  PlanDialog::EvInitDialog();
  const plan::IsolatedFooting& footing = state_.now.isolatedFootings[state_.placement.targetMember - 1];
  if (const auto* section = state_.now.sections.Of(footing)) SetText(kName, CutText(section->name.view(), 7));
  plan_.Prompt(plan::Prompt::Eccentricity);
  Focus(kOffsetY);
}

void Cad_12::ShowSpec() {
  for (const int field : {kOffsetY, kOffsetX}) SetEntry(field, Format("%6d", Of(field).offset[onColumn_]));
}

void Cad_12::EvCommand(int key) {
  const int focus = Focused();
  if (key == kSwitch) FlashButton(kSwitch);
  if (key == kSwitch) return SwitchMode();
  if (key == kEnter && focus == kSwitch) return FlashButton(kSwitch);
  if (key == kEnter && focus != kOffsetY && focus != kOffsetX) return;
  if (key == kUpKey || key == kDownKey) return focus == kOffsetY ? Step(key == kUpKey ? kUpwards : kDownwards) : void();
  if (key == kLeftKey || key == kRightKey) return focus == kOffsetX ? Step(key == kLeftKey ? kLeftwards : kRightwards) : void();
  PlanDialog::EvCommand(key);
}

void Cad_12::Command(int id) {
  if (id == kSwitch) return SwitchMode();
  if (id < kUpwards || id > kRightwards) return PlanDialog::Command(id);
  Focus(id <= kDownwards ? kOffsetY : kOffsetX);
  Step(id);
}

void Cad_12::SwitchMode() {
  onColumn_ = !onColumn_;
  ShowSpec();
  Repaint();
  Focus(kOffsetY);
}

void Cad_12::Step(int button) {
  const int field = button <= kDownwards ? kOffsetY : kOffsetX, step = button == kUpwards || button == kRightwards ? -1 : 1;
  Direction& side = Of(field);
  const std::string text = Text(field);
  if (text != Entry(field) && FitsWord(text)) {  // a distance that was typed for this edge
    side.code = step;
    side.offset[onColumn_] = Number(text);
    ShowSpec();
    return Repaint();
  }
  if (side.code == step) return;
  side.code += step;
  side.offset[onColumn_] = 0;
  ShowSpec();
  Repaint();
}

bool Cad_12::TakeEntry(int, std::string& text) { return FitsWord(text) || RefuseOverflow(kOffsetY); }

void Cad_12::EvKillFocus(int id) {  // OK counts what is shown
  if ((id != kOffsetY && id != kOffsetX) || !FitsWord(Text(id))) return PlanDialog::EvKillFocus(id);
  Of(id).offset[onColumn_] = Number(Text(id));
  SetEntry(id, Format("%6d", Number(Text(id))));
}

void Cad_12::EvEntered(int id) {
  Of(id).offset[onColumn_] = Number(Entry(id));
  PlanDialog::EvEntered(id);
}

bool Cad_12::StoreSpec() {
  plan::PlacementState& placement = state_.placement;
  if (onColumn_ && placement.columnUnderFooting == 0) return Refuse(Focused(), "合わせる柱が有りません！");
  placement.across = {x_.code, x_.offset[0]};
  placement.horizontal = {y_.code, y_.offset[0]};
  placement.footingOffsetX = x_.offset[1];
  placement.footingOffsetY = y_.offset[1];
  placement.footingOnColumn = onColumn_;
  answer_.value = 0;
  return true;
}

void Cad_12::EvPaint(Canvas& canvas) {  // the footing, the column on it, and which edges are measured
  canvas.SetScale(zoom, zoom);
  const int left = onColumn_ ? 233 : 33, top = 80, right = left + 66, bottom = 146, middleX = left + 33, middleY = 113;
  canvas.SetPen({platform::Pen::Solid, 1, kNavy});
  canvas.SetBrush({platform::Brush::None, {}});
  canvas.Rectangle({left, top, right, bottom});
  if (onColumn_) canvas.Rectangle({left + 13, top + 13, right - 13, bottom - 13});
  canvas.SetPen({platform::Pen::Dot, 1, kBlack});
  constexpr int kIn = 13, kOut = 20;  // from the edge to the reference, and beyond the figure
  const auto across = [&](int y) { canvas.Line({left - kOut, y}, {right + kOut, y}); };
  const auto upright = [&](int x) { canvas.Line({x, top - kOut}, {x, bottom + kOut}); };
  if (y_.code == 0) across(middleY);
  if (y_.code != 0) {
    const int edge = y_.code < 0 ? top : bottom, reference = edge - y_.code * kIn;
    across(reference);
    DrawLines(canvas, {{{left - 13, edge}, {left - 5, edge}}, {{left - 9, edge}, {left - 9, reference}}});
  }
  if (x_.code == 0) upright(middleX);
  if (x_.code != 0) {
    const int edge = x_.code < 0 ? right : left, reference = edge + x_.code * kIn;
    upright(reference);
    DrawLines(canvas, {{{edge, top - 13}, {edge, top - 5}}, {{edge, top - 9}, {reference, top - 9}}});
  }
}

void Cad_12::EvPaintButton(int id, Canvas& canvas, bool pressed) { DrawArrow(canvas, static_cast<Arrow>(id - kUpwards), pressed); }
