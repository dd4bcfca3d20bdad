#include "planedit/dialogs/formwork/beam_formwork_dialog.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "ui/figure.h"

using namespace ui;

namespace {

constexpr int kSide1 = 201, kSide2 = 202, kSoffit1 = 203, kWidth1 = 204, kSoffit2 = 205, kWidth2 = 206, kAdjustment = 207,
              kAdjustmentWidth = 208, kEndKind = 221, kEnds = 222;
constexpr int kSplitBox = 101, kSoffitName = 150, kWidth = 152, kDepth = 153, kSide1Name = 154, kSide2Name = 155, kUnit1 = 156,
              kUnit2 = 157;
constexpr Rect kFigure = {131, 78, 199, 186};

const Control kControls[] = {
    // clang-format off
    {Edit, kSide1,      {44, 60, 16, 11}},
    {Edit, kSide2,      {105, 60, 16, 11}},
    {Edit, kSoffit1,    {22, 100, 16, 11}},
    {Edit, kWidth1,     {40, 100, 26, 11}},
    {Edit, kSoffit2,    {88, 100, 16, 11}},
    {Edit, kWidth2,     {106, 100, 26, 11}},
    {Edit, kAdjustment, {60, 22, 16, 11}},
    {Edit, kAdjustmentWidth, {78, 22, 26, 11}},
    {CheckBox, kSplitBox, {4, 126, 68, 10}, "F1（型枠分割）"},
    {Edit, kEndKind,    {88, 126, 16, 11}},
    {DropDown, kEnds,   {116, 126, 36, 11}},
    {Label, 100,        {4, 6, 28, 8}, "断面 ："},
    {Label, FormworkDialog::kName, {34, 6, 32, 8}},
    {Label, kWidth,     {68, 6, 21, 8}},
    {Label, 100,        {90, 6, 9, 8}, "×"},
    {Label, kDepth,     {100, 6, 21, 8}},
    {Label, 100,        {38, 24, 21, 8}, "増減="},
    {Label, 100,        {106, 24, 9, 8}, "mm"},
    {Label, kSide1Name, {22, 62, 21, 8}},
    {Label, kSide2Name, {123, 62, 21, 8}},
    {Label, kSoffitName, {8, 102, 13, 8}, "底="},
    {Label, kUnit1,     {68, 102, 9, 8}, "mm"},
    {Label, kUnit2,     {134, 102, 9, 8}, "mm"},
    {Label, 100,        {88, 116, 44, 8}, "先端仕口部"},
    {Label, 100,        {106, 128, 9, 8}, "×"},
    {Label, 100,        {164, 3, 60, 8}, "No. 型枠名称"},
    {List, FormworkDialog::kKinds, {162, 12, 81, 113}},
    {Button, kF10,          {162, 128, 24, 13}, "OK"},
    {Button, kCancelButton, {188, 128, 29, 13}, "ｷｬﾝｾﾙ"},
    {Button, kHelpButton,   {219, 128, 24, 13}, "ﾍﾙﾌﾟ"},
    {Label, FormworkDialog::kGuide, {4, 145, 239, 9}},
    // clang-format on
};
const Tint kTints[] = {{kSplitBox, kYellow, kGrey}, {{FormworkDialog::kName, kDepth}, kBlue}, {FormworkDialog::kGuide, kRed}};
const Layout IDD_DIALOG_92 = {"梁の型枠", 247, 156, kControls, kTints, kLightGrey, 12};

constexpr const char* kKindHint = "※ 型枠No.を入力して下さい\xF5\x4E（\xF5\x4A:前へ \xF5\x4B:次へ）";
constexpr const char* kWidthHint = "※ 実長を入力して下さい\xF5\x4E(0：自動判断、\xF5\x97：底面寸法の残値)";
const Rules kRules = {.fields = {{{kSide1, kSoffit1}, 5, "%s", kKindHint},
                                 {kWidth1, 5, "%s", kWidthHint},
                                 {kSoffit2, 5, "%s", kKindHint},
                                 {kWidth2, 5, "%s", kWidthHint},
                                 {kAdjustment, 5, "%s", kKindHint},
                                 {kAdjustmentWidth, 5, "%s", "※ 実長を入力して下さい\xF5\x4E （0：自動判断）"},
                                 {kEndKind, 2, "%s", "※ 先端仕口部型枠のNo.を入力して下さい"}},
                      .moves = {{kEnter, kWidth2, kF10},
                                {kEnter, kAdjustmentWidth, kSide1},
                                {kEnter, kEnds, kF10},
                                {kEnter, {kSide1, kEndKind}, By(1), kF10},
                                {kEnter, kCancelButton, kStay}},
                      .hints = {{kEnds, "※ 先端仕口部型枠のか所数を選択して下さい"},
                                {kF10, "※ データを保存して終了します"},
                                {kCancelButton, "※ 入力データをキャンセルします"}},
                      .report = {}};
constexpr int kRound[] = {kSide1, kSide2, kSoffit1, kWidth1, kSoffit2, kWidth2, kF10, kCancelButton, kAdjustmentWidth, kAdjustment};

bool HasWidth(int field) { return field == kSoffit1 || field == kSoffit2 || field == kAdjustment; }  // in the next field
bool TakesKind(int field) { return field == kSide1 || field == kSide2 || field == kEndKind || HasWidth(field); }

}  // namespace

Cad_92::Cad_92(PlanWindow& plan, Dialog* panel)
    : FormworkDialog(plan, panel, IDD_DIALOG_92, kRules),
      width_(plan::LoadSectionSizes(state_.now.sections, placement_.family, placement_.section).width),
      depth_(plan::LoadSectionSizes(state_.now.sections, placement_.family, placement_.section).depth) {}

bool Cad_92::IsSplit() const { return Shown(kSoffit2); }

void Cad_92::NameSides() {
  const plan::Beam* beam = plan::PicksExisting(state_.pickMode) ? &state_.now.beams[placement_.targetMember - 1] : nullptr;
  const plan::Segment line = beam ? plan::LineOf(beam->axis) : state_.picked.FirstTwo();
  const bool arc = (beam ? ShapeOf(*beam) : ShapeOf(state_.pickMode)) == MemberShape::Arc, alongY = line.a.x == line.b.x;
  SetText(kSide1Name, arc ? "外側=" : alongY ? "左側=" : "上側=");
  SetText(kSide2Name, arc ? "=内側" : alongY ? "=右側" : "=下側");
}

void Cad_92::ShowSpec() {
  NameSides();
  if (const auto* section = plan::Registered(state_.now.sections.BeamsOf(placement_.family), placement_.section)) {
    SetText(kName, CutText(section->name.view(), 7));
    SetText(kWidth, Format("%5d", width_));
    SetText(kDepth, Format("%d", depth_));
  }
  const plan::BeamFormwork beam = placement_.formwork.beam.value_or(plan::UsualFormwork(placement_.family, width_));
  const bool split = beam.soffit1Formwork != beam.soffit2Formwork;
  SetEntry(kSide1, KindText(beam.side1Formwork));
  SetEntry(kSide2, KindText(beam.side2Formwork));
  SetEntry(kSoffit1, KindText(beam.soffit1Formwork));
  SetEntry(kWidth1, LengthText(beam.soffit1Width + (split ? 0 : beam.soffit2Width)));
  SetEntry(kSoffit2, KindText(beam.soffit2Formwork));
  SetEntry(kWidth2, LengthText(split ? beam.soffit2Width : 0));
  SetEntry(kAdjustment, KindText(beam.adjustFormwork));
  SetEntry(kAdjustmentWidth, LengthText(beam.adjustWidth));
  SetEntry(kEndKind, KindText(beam.endFormwork));
  if (beam.side1Formwork != 0) Select(kKinds, beam.side1Formwork);
  split ? Tick(kSplitBox) : Split(false);
  Fill(kEnds, {"1か所", "2か所"});
  Select(kEnds, beam.endFormworkAtBoth == 1);
  Enable(kEnds, placement_.family == kFoundationBeam);
}

void Cad_92::Split(bool split) {
  for (const int id : {kSoffit2, kWidth2, kUnit2}) Show(id, split);
  const int toTheMiddle = split ? -1 : 1;
  for (const int id : {kSoffitName, kSoffit1}) Shift(id, {35 * toTheMiddle, 0});
  for (const int id : {kWidth1, kUnit1}) Shift(id, {45 * toTheMiddle, 0});
  Tick(kSplitBox, split);
  Repaint();
}

void Cad_92::ToggleSplit() {
  platform::Beep(platform::Sound::Information);
  Focus(kSoffit1);
  if (IsSplit()) {
    SetEntry(kWidth1, LengthText(Value(kWidth1) + Value(kWidth2)));
    SetEntry(kSoffit2, Entry(kSoffit1));
    SetEntry(kWidth2, "");
  }
  Split(!IsSplit());
}

void Cad_92::FillWithRest(int width) {
  const plan::Mm other = IsSplit() || width == kWidth2 ? Value(width == kWidth1 ? kWidth2 : kWidth1) : 0;
  SetEntry(width, LengthText(std::max(width_ - other, 0)));
}

void Cad_92::EvCommand(int key) {
  const int field = Focused();
  switch (key) {
    case kF1: return ToggleSplit();
    case kShiftF1: return ChangeSide();
    case kUp:
    case kDown: return field == kEnds ? StepInList(kEnds, key == kUp ? -1 : 1) : StepRound(kRound, key == kUp ? -1 : 1);
    case kPlus:
    case kPadPlus:
      if (field != kWidth1 && field != kWidth2) return platform::Beep();
      platform::Beep(platform::Sound::Information);
      return FillWithRest(field);
    case kEnter:
      if (field == kEnds) OpenList(kEnds, false);
      [[fallthrough]];
    default: return FormworkDialog::EvCommand(key);
  }
}

void Cad_92::Command(int id) { id == kSplitBox ? ToggleSplit() : FormworkDialog::Command(id); }

bool Cad_92::TakeEntry(int id, std::string& text) {
  const int value = Number(text);
  text = TakesKind(id) ? KindText(value) : LengthText(value);
  if (TakesKind(id)) return IsKind(id, value) && IsNamed(value, "型枠の名称が未登録です！\n\n先に型枠の名称を登録して下さい。");
  const plan::Mm most = id == kAdjustmentWidth ? 2 * (width_ + depth_) : width_;  // once round the beam, or its soffit
  if (id != kAdjustmentWidth && value < 0) return Refuse(id, "入力エラー！", "ERROR !", Loud);
  return std::abs(value) <= most || Refuse(id, Format("梁の寸法を越えています！（最大 %d mm）", most), "ERROR !", Loud);
}

void Cad_92::EvEntered(int id) {
  if (HasWidth(id) && Value(id) == 0) {  // no formwork has no width: on as from there
    SetEntry(id + 1, "");
    if (id == kSoffit1 && !IsSplit()) SetEntry(kSoffit2, ""), SetEntry(kWidth2, "");
    Focus(id + 1);
  }
  if (id == kWidth1 && Value(kWidth1) != 0 && Value(kWidth2) == 0) FillWithRest(kWidth2);
  Follow(kEnter);
}

void Cad_92::PickKind(int field, int kind) {
  if (!TakesKind(field) || !IsNamed(kind, kUnnamedKind)) return;
  SetEntry(field, KindText(kind));
  EvEntered(field);
}

void Cad_92::StoreFormwork() {
  struct Part {
    int kind;
    plan::Mm width;
  };
  Part first{Value(kSoffit1), Value(kWidth1)}, second = IsSplit() ? Part{Value(kSoffit2), Value(kWidth2)} : Part{first.kind, 0};
  if (first.kind == second.kind) first.width += std::exchange(second.width, 0);
  if (first.kind == 0) first = std::exchange(second, {second.kind, 0});
  if (second.kind == 0) second = {first.kind, 0};
  placement_.formwork.beam = {.side1Formwork = Value(kSide1),
                              .soffit1Formwork = first.kind,
                              .soffit1Width = first.width,
                              .adjustFormwork = Value(kAdjustment),
                              .side2Formwork = Value(kSide2),
                              .soffit2Formwork = second.kind,
                              .soffit2Width = second.width,
                              .adjustWidth = Value(kAdjustmentWidth),
                              .endFormwork = Value(kEndKind),
                              .endFormworkAtBoth = Selected(kEnds)};
}

void Cad_92::EvPaint(Canvas& canvas) {
  using namespace figure;
  canvas.SetScale(zoom, zoom);
  const auto [left, top, right, bottom] = kFigure;
  const int middle = (left + right) / 2, gap = IsSplit() ? 3 : 0;
  const Pen form{Pen::Solid, 3, kBlack};
  Figure beam = {Filled(Around(kFigure), kConcreteGreen), Stroke({{left, top}, {left, bottom}, {middle - gap, bottom}}, form),
                 Stroke({{right, top}, {right, bottom}, {middle + gap, bottom}}, form)};
  if (IsSplit()) beam.push_back(Stroke({{middle, bottom}, {middle, bottom + 36}}, {Pen::Solid, 1, kBlack}));
  Draw(canvas, beam);
}
