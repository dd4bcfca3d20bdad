#include "planedit/dialogs/members/end_correction_dialog.h"

#include "common/core/number.h"
#include "common/members/limits.h"
#include "plan/bodies/bodies.h"

using namespace ui;

namespace {

constexpr int kStart = 201, kEnd = 202, kBaseStart = 203, kBaseEnd = 204, kUnits = 101;
constexpr int kName = 151, kStartSide = 152, kEndSide = 153, kLength = 161, kRowLabels = 181;
constexpr Colour kGround = {160, 160, 160};

std::vector<Control> ControlsFor(int apart) {  // from the start to the end of the member
  return {
      {Label, 100, {4, 4, 24, 8}, "断面："},
      {Label, kName, {28, 4, 30, 8}},
      {Label, kLength, {apart - 1, 4, 66, 8}},
      {Label, kStartSide, {25, 16, 20, 8}},
      {Label, kEndSide, {25 + apart, 16, 20, 8}},
      {Label, {kRowLabels, kRowLabels + 1}, {2, 60, 18, 8}, "", {0, 13}},
      {Edit, {kStart, kBaseEnd}, {20, 58, 32, 11}, "", {apart, 0}, 2, {0, 13}},
      {Label, {kUnits, kUnits + 3}, {54, 60, 10, 8}, "mm", {apart, 0}, 2, {0, 13}},
      {Label, 100, {apart / 2 + 18, 86, 34, 8}, "延長は＋\t短縮は－", {0, 9}},
      {Button, kF10, {apart / 2 - 22, 107, 34, 13}, "OK"},
      {Button, kHelpButton, {apart / 2 + 17, 107, 34, 13}, "ﾍﾙﾌﾟ"},
      {Button, kCancelButton, {apart / 2 + 56, 107, 34, 13}, "ｷｬﾝｾﾙ"},
  };
}
const std::vector<Control> kStraightControls = ControlsFor(93), kArcControls = ControlsFor(115);
const Layout IDD_DIALOG_72 = {"", 160, 124, kStraightControls, {}, kGround, 12}, kArcLayout = {"", 179, 124, kArcControls, {}, kGround, 12};

const std::vector<Field> kFields = {{{kStart, kBaseEnd}, 6, "%6d"}};
const Rules kStraightRules = {.fields = kFields,
                              .moves = {{kEnter, {kStart, kBaseStart}, By(+1)}},
                              .report = {UM_SUBDIALOG_DONE, 0},
                              .sent = true,
                              .takesTyped = true};
const Rules kArcRules = {.fields = kFields,
                         .moves = {{kEnter, kStart, kEnd}, {kEnter, kEnd, kF10}},
                         .report = {UM_SUBDIALOG_DONE, 0},
                         .sent = true,
                         .takesTyped = true};

std::string TextOf(int mm) { return Format("%6d", mm); }
int SignOf(const std::string& text) { return Number(text) > 0 ? 1 : Number(text) < 0 ? -1 : 0; }

void DrawFlag(Canvas& canvas, int x) {
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kRed});
  canvas.Polygon(std::initializer_list<Point>{{x, 58}, {x + 14, 63}, {x, 68}});
  canvas.Line({x, 58}, {x, 79});
}

}  // namespace

EndCorrectionDialog::EndCorrectionDialog(Dialog& panel, PlanWindow& plan, const Layout& layout, const Rules& rules, Alarm alarm)
    : PlanDialog(panel, plan, layout, IDA_ACCEL_5, rules), alarm_(alarm) {}

void EndCorrectionDialog::ShowBeam(const plan::Beam& beam) {
  if (const auto* section = state_.now.sections.Of(beam)) SetText(kName, CutText(section->name.view(), 7));
  SetText(kLength, Format("梁長さ=%d mm  ", plan::BeamLength(beam)));
}

bool EndCorrectionDialog::TakeEntry(int id, std::string& text) {
  if (Number(text) <= takeoff::kLargestCorrection) return true;
  SetText(id, Entry(id));
  return Refuse(id, "MAX=5000mm", "Error !", alarm_);
}

void EndCorrectionDialog::EvKillFocus(int id) {
  if (id >= kStart && id <= kBaseEnd) SetEntry(id, TextOf(Number(Text(id, 6))));
}

void EndCorrectionDialog::EvSetFocus(int) { Repaint(); }

// ---- straight -----------------------------------------------------------------------------------------------------

Cad_72::Cad_72(Dialog& panel, PlanWindow& plan) : EndCorrectionDialog(panel, plan, IDD_DIALOG_72, kStraightRules, Loud) {}

bool Cad_72::Has(int row) const { return Shown(row == 0 ? kStart : kBaseStart); }

void Cad_72::ShowSpec() {
  const auto& [startA, endA, startB, endB] = state_.placement.corrections;
  const int member = state_.placement.targetMember - 1;
  const plan::Segment line = state_.picked.FirstTwo();
  const bool upright = line.a.x == line.b.x;
  SetText(kStartSide, upright ? "下側" : "左側");
  SetText(kEndSide, upright ? "上側" : "右側");
  plan::FootingSides rows = plan::kStemOnly;
  if (state_.currentKind == plan::MemberKind::Beam) {
    ShowBeam(state_.now.beams[member]);
  } else if (const auto* section = state_.now.sections.Of(state_.now.continuousFootings[member])) {
    SetText(kName, CutText(section->name.view(), 7));
    rows = plan::FootingSideCase(*section);
  }
  if (rows == plan::kBaseAndStem) {
    SetText(kRowLabels, "梁部");
    SetText(kRowLabels + 1, "基礎");
  }
  const int values[] = {startA, endA, startB, endB};
  for (int i = 0; i < 4; ++i) {
    const bool shown = rows & (i < 2 ? plan::kStemOnly : plan::kBaseOnly);
    if (shown) SetEntry(kStart + i, TextOf(values[i]));
    Enable(kStart + i, shown);
    Show(kStart + i, shown);
    Show(kUnits + i, shown);
  }
  plan_.Prompt(plan::Prompt::EndCorrection);
}

void Cad_72::EvEntered(int id) {
  if (id == kBaseEnd || (id == kEnd && !Has(1))) return CmOk();
  Follow(kEnter);
}

bool Cad_72::StoreSpec() {
  const auto correction = [&](int id) { return Number(Entry(id)); };
  state_.placement.corrections = {correction(kStart), correction(kEnd), correction(kBaseStart), correction(kBaseEnd)};
  state_.placement.correctionsSet = true;
  answer_.word = 2;
  return true;
}

void Cad_72::EvPaint(Canvas& canvas) {
  struct Ends {
    int start, end;
  };
  const auto ends = [&](int row, int step) {
    const int id = kStart + 2 * row;
    return Ends{66 - step * SignOf(Entry(id)), 253 + step * SignOf(Entry(id + 1))};
  };
  canvas.SetScale(zoom, zoom);
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Fill(Rect{0, 53, 320, 106});
  canvas.SetBrush({platform::Brush::None, {}});
  canvas.SetPen({platform::Pen::Solid, 1, kWhite});
  const Ends member = ends(0, 27), base = ends(1, 40);
  if (Has(1)) canvas.Rectangle({base.start, 66, base.end, 94});
  if (Has(0)) canvas.Rectangle({member.start, 73, member.end, 88});
  canvas.SetPen({platform::Pen::DashDotDot, 1, kCyan});
  canvas.Line({13, 80}, {306, 80});
  DrawFlag(canvas, 66);
  DrawFlag(canvas, 253);

  const int row = Focused() == kBaseStart || Focused() == kBaseEnd;
  const Ends moved = row ? base : member;
  canvas.SetPen({platform::Pen::Solid, 1, kYellow});
  for (const auto& [mark, end] : {std::pair{66, moved.start}, std::pair{253, moved.end}}) {
    if (mark != end) DrawLines(canvas, {{{mark, 97}, {mark, 104}}, {{end, 97}, {end, 104}}, {{mark, 100}, {end, 100}}});
  }
}

// ---- arc ----------------------------------------------------------------------------------------------------------

Cad_72r::Cad_72r(Dialog& panel, PlanWindow& plan) : EndCorrectionDialog(panel, plan, kArcLayout, kArcRules, Silent) {}

void Cad_72r::ShowSpec() {
  ShowBeam(state_.now.beams[state_.placement.targetMember - 1]);
  SetText(kStartSide, "旗１");
  SetText(kEndSide, "旗２");
  for (int i = 0; i < 2; ++i) SetEntry(kStart + i, TextOf(state_.placement.arcExtension[i]));
  Show({kBaseStart, kBaseEnd}, false);
  Show({kUnits + 2, kUnits + 3}, false);
  plan_.Prompt(plan::Prompt::EndCorrection);
}

bool Cad_72r::StoreSpec() {
  for (int i = 0; i < 2; ++i) state_.placement.arcExtension[i] = Number(Entry(kStart + i));
  answer_.word = 2;
  return true;
}

void Cad_72r::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Fill(Rect{0, 53, 350, 110});
  constexpr int kMoved = 50;
  const auto end = [&](int id, int x, int inward) {  // longer: further round the circle
    const int sign = SignOf(Entry(id));
    return sign > 0 ? Point{x, 80 + kMoved} : sign < 0 ? Point{x + inward * kMoved, 80} : Point{x, 80};
  };
  const Point start = end(kStart, 60, 1), stop = end(kEnd, 290, -1);
  canvas.SetPen({platform::Pen::Solid, 1, kWhite});
  canvas.Arc({7, 27, 343, 363}, stop, start);
  canvas.Arc({19, 39, 331, 351}, stop, start);
  canvas.SetPen({platform::Pen::DashDotDot, 1, kCyan});
  canvas.Arc({13, 33, 337, 357}, {337, 80}, {13, 80});
  DrawLines(canvas, {{{10, 80}, {340, 80}}, {{60, 40}, {60, 120}}, {{290, 40}, {290, 120}}});
}
