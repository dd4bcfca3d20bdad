#include "planedit/dialogs/members/haunch_dialog.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"

using namespace ui;

namespace {

constexpr int kName = 150, kLength = 151, kLeftStep = 152, kRightStep = 153, kWidth = 161, kDepth = 162, kLeft = 201, kRight = 202;
constexpr Colour kDarkGreen = {0, 96, 0};

const Control kControls[] = {
    {Label, 100, {4, 4, 24, 8}, "断面："},
    {Label, kName, {28, 4, 30, 8}},
    {Label, kLength, {80, 14, 20, 8}},
    {Label, 100, {102, 14, 8, 8}, "mm"},
    {Label, kLeftStep, {12, 40, 20, 8}},
    {Label, kRightStep, {153, 40, 20, 8}},
    {Edit, kLeft, {43, 54, 26, 11}},
    {Edit, kRight, {117, 54, 26, 11}},
    {Label, 100, {71, 56, 8, 8}, "mm\tmm", {74, 0}},
    {Label, {kWidth, kDepth}, {32, 72, 54, 8}, "", {62, 0}},
    {Button, kF10, {30, 88, 36, 13}, "OK"},
    {Button, kHelpButton, {74, 88, 36, 13}, "ﾍﾙﾌﾟ"},
    {Button, kCancelButton, {118, 88, 36, 13}, "ｷｬﾝｾﾙ"},
};
const Tint kTints[] = {{kName, kBlue}};
const Layout IDD_DIALOG_11 = {"梁ハンチ", 186, 106, kControls, kTints, kLightGrey, 12};
const Rules kRules = {
    .fields = {{{kLeft, kRight}, 5, "%5d"}}, .moves = {{kEnter, kLeft, kRight}}, .report = ChildResult(plan::AnswerCode::Haunch, -1)};

}  // namespace

Cad_11::Cad_11(PlanWindow& plan)
    : PlanDialog(plan.Window(), plan, IDD_DIALOG_11, IDA_ACCEL_7, kRules),
      beam_(plan.State().now.beams[plan.State().placement.targetMember - 1]) {}

void Cad_11::EvInitDialog() {
  PutAtEdge(*this, plan_, Side::Right);
  PlanDialog::EvInitDialog();
  plan_.Prompt(plan::Prompt::Haunch);
}

void Cad_11::ShowSpec() {
  SetText(kLength, Format("%5d", plan::BeamLength(beam_)));
  SetEntry(kLeft, Format("%5d", plan::ToMm(beam_.haunchStart)));
  SetEntry(kRight, Format("%5d", plan::ToMm(beam_.haunchEnd)));
  const BeamSectionRecord* section = state_.now.sections.Of(beam_);
  if (!section) return;
  const BeamArrangement kind = section->arrangement;
  const auto& [width, depth] = std::tie(section->width, section->depth);
  const int left = kind == BeamArrangement::Uniform ? 0 : std::abs(depth[0] - depth[1]);
  const int right = kind == BeamArrangement::Uniform || kind == BeamArrangement::TipAndRoot ? 0
                    : kind == BeamArrangement::EndsAndCentre                                ? left
                                                                                            : std::abs(depth[2] - depth[1]);
  const bool tip = kind == BeamArrangement::Uniform || kind == BeamArrangement::TipAndRoot;
  SetText(kName, CutText(section->name.view(), 7));
  SetText(kLeftStep, Format("%5d", left));
  SetText(kRightStep, Format("%5d", right));
  SetText(kWidth, Format(tip ? "先端幅 %4dmm" : "中央幅 %4dmm", int{width[tip ? 0 : 1]}));
  SetText(kDepth, Format(tip ? "先端成 %4dmm" : "中央成 %4dmm", int{depth[tip ? 0 : 1]}));
}

void Cad_11::EvCommand(int key) {
  if (key != kEnter || Focused() == kLeft || Focused() == kRight) PlanDialog::EvCommand(key);
}

bool Cad_11::TakeEntry(int, std::string& text) { return FitsWord(text) || RefuseOverflow(kLeft); }

bool Cad_11::StoreSpec() {
  const int left = Number(Entry(kLeft)), right = Number(Entry(kRight));
  if (left < 0 || right < 0) return Refuse(left < 0 ? kLeft : kRight, "入力エラー！");
  if (left + right > plan::BeamLength(beam_)) return Refuse(kLeft, "ハンチの長さが、梁の長さを越えています！");
  const BeamSectionRecord* section = state_.now.sections.Of(beam_);
  if (section && section->arrangement == BeamArrangement::TipAndRoot) {
    platform::Beep(platform::Sound::Information);
    platform::Box(Handle(), "片持ち梁の場合は、ハンチは設定されません。", "注　意!", platform::Icon::Information);
  }
  state_.placement.haunchStart = left;
  state_.placement.haunchEnd = right;
  beam_.haunchStart = plan::ToUnits(state_.placement.haunchStart);
  beam_.haunchEnd = plan::ToUnits(state_.placement.haunchEnd);
  state_.modified = true;
  answer_.value = 0;
  return true;
}

void Cad_11::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Polygon(std::initializer_list<Point>{{80, 53}, {293, 53}, {293, 93}, {226, 80}, {146, 80}, {80, 93}});
  canvas.SetPen({platform::Pen::Solid, 1, kDarkGreen});
  DrawLines(canvas, {{{80, 46}, {293, 46}}, {{80, 44}, {80, 50}}, {{293, 44}, {293, 50}}});
  DrawLines(canvas, {{{73, 80}, {73, 93}}, {{70, 80}, {77, 80}}, {{70, 93}, {77, 93}}});
  DrawLines(canvas, {{{299, 80}, {299, 93}}, {{296, 80}, {303, 80}}, {{296, 93}, {303, 93}}});
  DrawLines(canvas, {{{80, 100}, {146, 100}}, {{80, 97}, {80, 104}}, {{146, 97}, {146, 104}}});
  DrawLines(canvas, {{{226, 100}, {293, 100}}, {{226, 97}, {226, 104}}, {{293, 97}, {293, 104}}});
}
