#include "planedit/dialogs/members/extension_dialog.h"

#include <cmath>

#include "common/core/number.h"
#include "common/members/limits.h"
#include "plan/bodies/bodies.h"

using namespace ui;
using takeoff::kNoExtension;

namespace {

constexpr int kLength = 201, kHeight = 202, kTrue = 203, kRate = 204, kAlongSlope = 205, kLevel = 206, kName = 151, kBeamLength = 402;
constexpr int kBand = 120, kRateLabels = 124, kOk = 1, kMost = 32000;
constexpr Colour kDarkGrey = {64, 64, 64};

std::vector<Control> ControlsWith(int ok) {
  return {
      {Label, 100, {4, 4, 120, 8}, "※２点間の伸縮率（旗～旗 間）"},
      {Label, kName, {4, 15, 30, 8}},
      {Label, kBeamLength, {38, 15, 60, 8}},
      {Label, {121, 123}, {4, 53, 34, 8}, "横長さ＝\t  高さ＝\t  実長＝", {0, 13}},
      {Edit, {kLength, kTrue}, {38, 51, 36, 11}, "", {0, 13}},
      {Label, 100, {76, 53, 8, 8}, "mm\tmm\tmm", {0, 13}},
      {Label, kBand, {90, 47, 80, 42}},
      {Label, kRateLabels, {93, 53, 32, 8}, "伸縮率＝"},
      {Edit, kRate, {125, 51, 34, 11}},
      {Label, kRateLabels, {160, 53, 8, 8}, "倍"},
      {Radio, {kAlongSlope, kLevel}, {100, 65, 50, 9}, "勾配方向\t水平方向", {0, 11}},
      {Button, ok, {24, 95, 36, 13}, "OK"},
      {Button, kHelpButton, {67, 95, 36, 13}, "ﾍﾙﾌﾟ"},
      {Button, kCancelButton, {110, 95, 36, 13}, "ｷｬﾝｾﾙ"},
  };
}
const std::vector<Control> kControls = ControlsWith(kF10), kRangeControls = ControlsWith(kOk);
const Tint kTints[] = {{kName, kBlue},
                       {kBeamLength, kBlue},
                       {kBand, kBlack, kDarkGrey},
                       {kRateLabels, kYellow, kDarkGrey},
                       {{kAlongSlope, kLevel}, kYellow, kDarkGrey}};
const Layout IDD_DIALOG_74 = {"", 174, 112, kControls, kTints, kLightGrey, 12},
             IDD_DIALOG_75 = {"", 174, 112, kRangeControls, kTints, kLightGrey, 12};

const std::vector<Field> kFields = {{{kLength, kTrue}, 7, "%7.1f"}, {kRate, 7, "%s"}};
const Rules kRules = {
    .fields = kFields,
    .moves = {{kDown, {kLength, kTrue}, By(+1)}, {kDown, kRate, kLength}, {kUp, {kHeight, kRate}, By(-1)}, {kUp, kLength, kRate}},
    .report = {UM_SUBDIALOG_DONE, 0},
    .sent = true};

std::string Millimetres(double mm) { return Format("%7.1f", mm); }
int Tenths(double mm) { return static_cast<int>(mm * 10 + 1e-6); }
double Rounded(double mm) { return std::floor(mm * 10 + 0.5) * 0.1; }
int RateWord(double rate) { return ParseDigitsWithoutPoint(Format("%.4f", rate)); }

}  // namespace

bool ExtensionDialog::RefuseRate(double rate) {
  return (rate > 2 || rate < 0.1) && !Refuse(kRate, "伸び率は、0.1 ～ 2.0 の範囲内です。", "ERROR !", Loud);
}

void ExtensionDialog::EvPaint(Canvas& canvas) {  // the slope between two flags
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 2, kNavy});
  canvas.Line({24, 82}, {160, 52});
  canvas.SetPen({platform::Pen::DashDotDot, 1, kBlack});
  DrawLines(canvas, {{{24, 82}, {160, 82}}, {{160, 82}, {160, 52}}});
  canvas.SetTextColour(kNavy);
  canvas.Text({68, 84}, "横長さ");
  canvas.Text({166, 60}, "高さ");
  canvas.Text({58, 48}, "実長");
}

// ---- one beam -----------------------------------------------------------------------------------------------------

Cad_74::Cad_74(Dialog& panel, PlanWindow& plan) : ExtensionDialog(panel, plan, IDD_DIALOG_74, IDA_ACCEL_5, kRules) {}

void Cad_74::ShowSpec() {
  const plan::PlacementState& placement = state_.placement;
  plan::Beam beam = state_.now.beams[placement.targetMember - 1];
  if (const auto* section = state_.now.sections.Of(beam)) SetText(kName, CutText(section->name.view(), 7));
  beam.extensionRate = 0;
  SetText(kBeamLength, Format("梁長＝%5d mm", plan::BeamLength(beam)));

  const int rate = placement.beam.extensionRate;
  const double length = plan::SegmentLength(state_.picked.FirstTwo()), longer = Rounded(length * rate * 0.0001);
  SetEntry(kLength, Millimetres(length));
  SetEntry(kTrue, Millimetres(longer));
  SetEntry(kRate, Format("%6.4f", rate * 0.0001));
  if (rate == kNoExtension)
    SetEntry(kHeight, Millimetres(placement.extensionHeight * 0.1));
  else
    SetEntry(kHeight, rate < kNoExtension ? "" : Millimetres(longer > length ? Rounded(std::sqrt(longer * longer - length * length)) : 0));
  Tick(placement.beam.extensionDirection == 0 ? kAlongSlope : kLevel);
}

void Cad_74::EvCommand(int key) {
  const int id = Focused();
  if (key == kF10 && id >= kLength && id <= kTrue && Text(id) != Entry(id)) {  // a length that was typed changes the rate
    EnterField();
    if (Focused() == id) return;  // it was refused
  }
  ExtensionDialog::EvCommand(key);
}

bool Cad_74::TakeEntry(int id, std::string& text) {
  if (id == kRate) return CmOk(), false;
  if (id == kHeight && text.empty() && Entry(kHeight).empty()) return Focus(kTrue), false;
  const double value = Real(text);
  const bool wrong = value > kMost || (id == kHeight ? value < 0 : value <= 0);
  return !wrong || Refuse(id, "入力エラー！", "ERROR !", Loud);
}

void Cad_74::EvEntered(int id) {
  if (id == kHeight && Real(Entry(kHeight)) == 0) SetEntry(kTrue, Entry(kLength));
  Recalculate();
  Focus(id + 1);
}

void Cad_74::Recalculate() {  // two of the three lengths give the third
  constexpr double kHalfTenth = 0.05;
  const double length = Real(Entry(kLength)), height = Real(Entry(kHeight));
  double longer = Real(Entry(kTrue));
  if (length == 0) return;
  if (height != 0) {
    longer = std::sqrt(length * length + height * height) + kHalfTenth;
    SetEntry(kTrue, Millimetres(longer));
  } else if (longer > length) {
    SetEntry(kHeight, Millimetres(std::sqrt(longer * longer - length * length) + kHalfTenth));
  }
  const double rate = std::floor(longer / length * 10000 + 0.5) * 0.0001;
  SetEntry(kRate, Format("%.4f", rate));
  if (rate < 1) SetEntry(kHeight, "");
}

bool Cad_74::StoreSpec() {
  const double rate = Real(Text(kRate, 9));
  if (RefuseRate(rate)) return false;
  state_.placement.beam.extensionRate = RateWord(rate);
  state_.placement.beam.extensionDirection = Ticked(kAlongSlope) ? 0 : 1;
  state_.placement.extensionHeight = Tenths(Real(Text(kHeight)));
  answer_.word = 2;
  return true;
}

// ---- a range ------------------------------------------------------------------------------------------------------

Cad_18::Cad_18(PlanWindow& plan) : ExtensionDialog(plan.Window(), plan, IDD_DIALOG_75, {}, kRules) {}

void Cad_18::ShowSpec() {
  for (const int id : {kLength, kTrue, kAlongSlope, kLevel}) Enable(id, false);
}

void Cad_18::Command(int id) { id == kOk ? CmOk() : ExtensionDialog::Command(id); }

bool Cad_18::StoreSpec() {
  const double rate = Real(Text(kRate, 9)), height = Real(Text(kHeight));
  if (rate != 0 && RefuseRate(rate)) return false;
  state_.placement.beam.extensionRate = RateWord(rate);
  if (height < 0 || height > kMost) {
    platform::Beep();
    platform::Box(Handle(), "入力エラー！", "ERROR !");
    return false;
  }
  state_.placement.extensionHeight = Tenths(Real(Millimetres(height)));
  platform::Send(Owner().Handle(), ChildResult(plan::AnswerCode::RangeExtension, 0));
  return true;
}
