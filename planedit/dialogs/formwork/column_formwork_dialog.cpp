#include "planedit/dialogs/formwork/column_formwork_dialog.h"

#include <cmath>

#include "common/core/number.h"
#include "common/geometry/plan_shape.h"
#include "plan/bodies/bodies.h"
#include "ui/figure.h"

using namespace ui;

namespace {

// Runs of one control for each face or corner
constexpr int kSplitBoxes = 101, kSecondNames = 121, kCuts = 155, kChamfers = 171, kFirstNames = 181;
// Runs of one for each part: 1, 1', 2, 2' ...
constexpr int kLengthNames = 161, kNumbers = 201, kLengths = 301;
constexpr int kSizeX = 152, kSizeY = 153, kCutsHeading = 154, kPerimeter = 159;
constexpr int kFaces = 4, kParts = 8;
constexpr Ids kAllNumbers = {kNumbers, kNumbers + kParts - 1}, kAllLengths = {kLengths, kLengths + kParts - 1};
constexpr plan::Mm kSmallLength = 50, kLargestLength = 32767;

constexpr Point kToTheMiddle[] = {{-20, 0}, {0, -20}, {20, 0}, {0, 20}};  // of a face, from its first part
constexpr Rect kFigure = {219, 88, 309, 178};
constexpr int kCut = 30;  // in the figure

const Control kControls[] = {
    // clang-format off
    {Edit, 201,   {135, 102, 16, 11}},
    {Edit, 202,   {113, 102, 16, 11}},
    {Edit, 203,   {79, 71, 16, 11}},
    {Edit, 204,   {79, 51, 16, 11}},
    {Edit, 205,   {113, 18, 16, 11}},
    {Edit, 206,   {135, 18, 16, 11}},
    {Edit, 207,   {167, 51, 16, 11}},
    {Edit, 208,   {167, 71, 16, 11}},
    {Label, 181,  {141, 115, 9, 8}, "1"},
    {Label, 121,  {118, 115, 9, 8}, "1'"},
    {Label, 182,  {70, 73, 9, 8}, "2"},
    {Label, 122,  {70, 53, 9, 8}, "2'"},
    {Label, 183,  {119, 9, 9, 8}, "3"},
    {Label, 123,  {140, 9, 9, 8}, "3'"},
    {Label, 184,  {186, 53, 9, 8}, "4"},
    {Label, 124,  {186, 73, 9, 8}, "4'"},
    {Label, 171,  {91, 91, 18, 8}},
    {Label, 172,  {91, 35, 18, 8}},
    {Label, 173,  {156, 35, 18, 8}},
    {Label, 174,  {156, 91, 18, 8}},
    {Label, {kLengthNames, kLengthNames + 7}, {203, 14, 13, 8}, "1 =\t1'=\t2 =\t2'=\t3 =\t3'=\t4 =\t4'=", {0, 13}},
    {Edit, kAllLengths, {217, 12, 26, 11}, "", {0, 13}},
    {Label, 100,  {217, 3, 36, 8}, "実長(mm)"},
    {CheckBox, 101, {156, 103, 20, 9}, "F1"},
    {CheckBox, 102, {70, 85, 20, 9}, "F2"},
    {CheckBox, 103, {89, 19, 20, 9}, "F3"},
    {CheckBox, 104, {175, 39, 20, 9}, "F4"},
    {Label, FormworkDialog::kName, {4, 4, 60, 8}},
    {Label, {kSizeX, kSizeY}, {4, 16, 60, 8}, "", {0, 10}},
    {Label, kPerimeter, {4, 36, 60, 8}},
    {Label, kCutsHeading, {4, 52, 60, 8}, "欠け寸法 x:y"},
    {Label, {kCuts, kCuts + 3}, {4, 62, 60, 8}, "", {0, 10}},
    {Label, 100,  {256, 3, 60, 8}, "No. 型枠名称"},
    {List, FormworkDialog::kKinds, {254, 12, 81, 113}},
    {Button, kF10,          {219, 129, 36, 13}, "OK"},
    {Button, kCancelButton, {259, 129, 36, 13}, "ｷｬﾝｾﾙ"},
    {Button, kHelpButton,   {299, 129, 36, 13}, "ﾍﾙﾌﾟ"},
    {Label, FormworkDialog::kGuide, {4, 147, 331, 9}},
    // clang-format on
};
const Tint kTints[] = {{{kSplitBoxes, kSplitBoxes + 3}, kYellow, kGrey}, {FormworkDialog::kName, kBlue}, {FormworkDialog::kGuide, kRed}};
const Layout IDD_DIALOG_91 = {"柱の型枠", 339, 159, kControls, kTints, kLightGrey, 12, platform::Face::Gothic};

const Rules kRules = {
    .fields = {{kAllNumbers, 2, "%2d", "※　型枠No.を入力して下さい\xF5\x4E（F1～F4:型枠分割 \xF5\x4A:前へ \xF5\x4B:次へ）"},
               {kAllLengths, 5, "%s", "※　実長を入力して下さい\xF5\x4E（未入力の場合は自動で判断します ）"}},
    .moves = {},
    .hints = {{kF10, "※　データを保存して終了します"}, {kCancelButton, "※　入力データをキャンセルします"}},
    .report = {}};
constexpr int kRound[] = {201, 202, 203, 204, 205, 206, 207, 208, 301, 302, 303, 304, 305, 306, 307, 308, kF10, kCancelButton};

constexpr const char* kUnnamed = "先に型枠の名称を登録して下さい。";

bool HasCuts(const ColumnSectionRecord& section) {
  return section.shape == ColumnShape::CutCorners || section.shape == ColumnShape::NotchedCorners;
}

}  // namespace

Cad_91::Cad_91(PlanWindow& plan, Dialog* panel) : FormworkDialog(plan, panel, IDD_DIALOG_91, kRules) {
  if (const auto* section = plan::Registered(state_.now.sections.columns, placement_.section)) section_ = *section;
}

bool Cad_91::IsRound() const { return section_.shape == ColumnShape::Circle; }
bool Cad_91::IsSplit(int face) const { return Shown(kSecondNames + face); }

plan::Point Cad_91::CutAt(int corner) const {
  const int own = (corner - placement_.digit) & 3;
  const plan::Point cut{section_.cutX[own], section_.cutY[own]};
  return HasCuts(section_) ? cut : plan::Point{};
}

plan::Mm Cad_91::Perimeter() const {
  const plan::Point size = plan::BodySize(section_, 0);
  const plan::Mm more = 2 * plan::ColumnThickeningAt(state_, state_.picked.at[0]);
  const auto metres = [](plan::Mm length) { return length * 0.001; };
  return plan::RoundHalfUp(1000 * takeoff::SectionPerimeter(section_.shape, metres(size.x + more), metres(size.y + more),
                                                            metres(TopSideOf(section_).length + more), metres(TopSideOf(section_).beside),
                                                            takeoff::CornerCuts(section_.cutX, section_.cutY)));
}

plan::Mm Cad_91::LongestFace(int face) const {  // with what is cut out at its corners
  if (IsRound()) return Perimeter();
  if (HasCuts(section_)) return Perimeter() / 2;
  const plan::Point size = plan::BodySize(section_, placement_.digit);
  return (face % 2 == 0 ? size.x : size.y) + 2 * plan::ColumnThickeningAt(state_, state_.picked.at[0]);
}

void Cad_91::ShowSection() {
  const plan::Point size = plan::BodySize(section_, 0);
  SetText(kName, CutText(section_.name.view(), 7));
  SetText(kSizeX, Format("X=%5d", size.x));
  SetText(kSizeY, Format("Y=%5d", size.y));
  SetText(kPerimeter, Format("周長=%5d", Perimeter()));
  Show({kCutsHeading, kCuts + kFaces - 1}, HasCuts(section_));
  for (int corner = 0; corner < kFaces; ++corner) {
    const auto [x, y] = CutAt(corner);
    SetText(kCuts + corner, x != 0 ? Format("(%c)%4d:%d", 'a' + corner, x, y) : Format("(%c) ---:--- ", 'a' + corner));
    const bool chamfer = section_.shape == ColumnShape::CutCorners && x != 0 && y != 0;
    SetText(kChamfers + corner, chamfer ? Format(corner < 2 ? "%4d" : "%d", plan::RoundHalfUp(std::hypot(x, y))) : "");
  }
}

void Cad_91::ShowSpec() {
  ShowSection();
  const auto& chosen = placement_.formwork.column;
  int part = 0;
  for (const auto& face : chosen ? *chosen : plan::UsualFormwork(section_)) {
    for (const auto& [kind, length] : {std::pair(face.firstFormwork, face.firstLength), {face.secondFormwork, face.secondLength}}) {
      SetEntry(kNumbers + part, Format("%2d", int{kind}));
      SetEntry(kLengths + part++, LengthText(length));
    }
  }
  if (!chosen && IsRound()) SetEntry(kLengths, LengthText(Perimeter()));
  Select(kKinds, fromPanel_ ? 0 : Value(kNumbers));
  for (int face = 0; face < kFaces; ++face) {
    const bool split = !IsRound() && Value(kNumbers + 2 * face) != Value(kNumbers + 2 * face + 1);
    split ? Tick(kSplitBoxes + face) : Split(face, false);
  }
  if (!IsRound()) return;
  for (const Ids others :
       {Ids(kSplitBoxes, kSplitBoxes + 3), Ids(kFirstNames + 1, kFirstNames + 3), Ids(kLengthNames + 1, kLengthNames + 7),
        Ids(kNumbers + 1, kAllNumbers.last), Ids(kLengths + 1, kAllLengths.last)})
    Show(others, false);
}

void Cad_91::Split(int face, bool split) {
  const int second = 2 * face + 1;
  for (const int id : {kSecondNames + face, kNumbers + second, kLengthNames + second}) Show(id, split);
  Show(kLengths + second, split || Value(kLengths + second) != 0);
  const auto [x, y] = kToTheMiddle[face];
  for (const int id : {kFirstNames + face, kNumbers + 2 * face}) Shift(id, split ? Point{-x, -y} : Point{x, y});
  Tick(kSplitBoxes + face, split);
  Repaint();
}

void Cad_91::ToggleSplit(int face) {
  if (IsRound()) return;
  platform::Beep(platform::Sound::Information);
  Focus(kNumbers + 2 * face);
  Split(face, !IsSplit(face));
}

void Cad_91::EvCommand(int key) {
  if (key >= kF1 && key <= kF4) return ToggleSplit(key - kF1);
  if (key == kShiftF1) return ChangeSide();
  if (key == kUp || key == kDown) return StepRound(kRound, key == kUp ? -1 : 1);
  FormworkDialog::EvCommand(key);
}

void Cad_91::Command(int id) {
  Ids(kSplitBoxes, kSplitBoxes + kFaces - 1).Has(id) ? ToggleSplit(id - kSplitBoxes) : FormworkDialog::Command(id);
}

bool Cad_91::TakeEntry(int id, std::string& text) {
  const int value = Number(text);
  if (kAllNumbers.Has(id)) return IsKind(id, value) && IsNamed(value, kUnnamed);
  if (value < 0 || value > kLargestLength) return Refuse(id, "入力範囲(0 ～ 32767)を越えています！", "Error !", Loud);
  const plan::Mm longest = LongestFace((id - kLengths) / 2);
  if (value > longest) return Refuse(id, Format("柱の面の長さ(%d)を越えています！", longest), "Error !", Loud);
  const bool small = value > 0 && value < kSmallLength;
  constexpr const char* kSmall = "値が小さいです。\n\nそのまま続けますか？";
  if (small && !platform::Ask(Handle(), kSmall, "確認", platform::Icon::Information, platform::OnEnter::No)) return false;
  text = LengthText(value);
  return true;
}

void Cad_91::EvEntered(int id) {
  if (kAllNumbers.Has(id)) return FocusFirst({id + 1, kAllNumbers.last}, kF10);
  const int part = id - kLengths, face = part / 2, other = kLengths + (part ^ 1);
  if (IsSplit(face) && Value(id) != 0 && Value(other) == 0) {  // with one length only, the take-off gives the other part nothing
    const plan::Point size = plan::BodySize(section_, placement_.digit);
    SetEntry(other, LengthText(std::max((face % 2 == 0 ? size.x : size.y) - Value(id), 0)));
  }
  FocusFirst({id + 1, kAllLengths.last}, kF10);
}

void Cad_91::PickKind(int field, int kind) {
  if (!kAllNumbers.Has(field) || !IsNamed(kind, kUnnamed)) return;
  SetEntry(field, Format("%2d", kind));
  FocusFirst({field + 1, kAllNumbers.last}, kLengths);
}

void Cad_91::StoreFormwork() {
  const auto entered = [&](int field) { return static_cast<std::uint16_t>(Value(field)); };
  plan::ColumnFaces faces{};
  for (int part = 0; auto& face : faces) {
    face.firstFormwork = entered(IsRound() ? kNumbers : kNumbers + part);
    face.secondFormwork = IsSplit(part / 2) ? entered(kNumbers + part + 1) : face.firstFormwork;
    if (!IsRound()) face.firstLength = entered(kLengths + part), face.secondLength = entered(kLengths + part + 1);
    part += 2;
  }
  if (IsRound()) faces[0].firstLength = Value(kLengths) != 0 ? entered(kLengths) : static_cast<std::uint16_t>(Perimeter());
  placement_.formwork.column = faces;
}

void Cad_91::EvPaint(Canvas& canvas) {
  using namespace figure;
  canvas.SetScale(zoom, zoom);
  const auto [left, top, right, bottom] = kFigure;
  const Point middle{(left + right) / 2, (top + bottom) / 2};
  if (IsRound()) return Draw(canvas, {Disc(middle, (right - left) / 2, kConcreteGreen, kBlack)});

  const Point corners[] = {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
  Path outline;
  Figure marks;
  for (int corner = 0; corner < kFaces; ++corner) {
    const auto [x, y] = corners[corner];
    if (CutAt(corner).x == 0) {
      outline.push_back({x, y});
      continue;
    }
    const Point inner{x == left ? x + kCut : x - kCut, y == top ? y + kCut : y - kCut}, alongX{inner.x, y}, alongY{x, inner.y};
    outline.push_back(corner % 2 == 0 ? alongX : alongY);
    if (section_.shape == ColumnShape::NotchedCorners) outline.push_back(inner);
    outline.push_back(corner % 2 == 0 ? alongY : alongX);
    marks.push_back(Title({x == left ? x - 4 : x - 17, y == top ? y - 1 : y - 13}, Format("(%c)", 'a' + corner), kSmallGothic, kBlack));
  }
  const Path dividers[] = {{{middle.x, bottom}, {middle.x, bottom + 20}},
                           {{left, middle.y}, {left - 24, middle.y}},
                           {{middle.x, top}, {middle.x, top - 24}},
                           {{right, middle.y}, {right + 20, middle.y}}};
  for (int face = 0; face < kFaces; ++face) {
    if (IsSplit(face)) marks.push_back(Stroke(dividers[face], {Pen::Solid, 2, kBlack}));
  }
  Draw(canvas, Figure{Filled(outline, kConcreteGreen, {Pen::Solid, 1, kBlack})} + marks);
}
