#include "planedit/dialogs/buildout/column_panel.h"

#include "common/core/number.h"
#include "plan/engine/column_height.h"

using namespace ui;

namespace {

constexpr int kFaceNames = 251, kFormwork = 301, kName = 131, kHeight = 134, kStraightLabel = 133, kStraight = 135;
constexpr int kWidth = 111, kDepth = 112, kCuts = 121, kBars = 701;  // its lower bars are the next box
enum Shape { kRectangle, kCornerCuts, kNotches, kHexagon, kTrapezoid, kCircle };
constexpr Rect kFigure = {80, 92, 220, 232};

// At the corners of the figure from the lower left clockwise: where the two legs of a cut are shown
constexpr int kAcross[] = {128, 123, 124, 127}, kAlong[] = {121, 122, 125, 126};

const Control kControls[] = {
    // clang-format off
    {Label, 100,           {2, 2, 34, 8}, "[ふかし]"},
    {Label, kName,         {38, 2, 30, 8}},
    {Label, 132,           {70, 2, 14, 8}, "H ="},
    {Label, kHeight,       {84, 2, 22, 8}},
    {Label, kStraightLabel, {108, 2, 14, 8}, "H1="},
    {Label, kStraight,     {122, 2, 22, 8}},
    {Label, kFaceNames,     {8, 74, 8, 8}, "１"},
    {Label, kFaceNames + 1, {57, 14, 8, 8}, "２"},
    {Label, kFaceNames + 2, {134, 74, 8, 8}, "３"},
    {Label, kFaceNames + 3, {57, 142, 8, 8}, "４"},
    {Edit, 201,            {17, 72, 20, 11}},
    {Edit, 202,            {66, 12, 20, 11}},
    {Edit, 203,            {112, 72, 20, 11}},
    {Edit, 204,            {66, 140, 20, 11}},
    {Label, kFormwork,     {77, 130, 34, 8}},
    {Label, kFormwork + 1, {40, 130, 34, 8}},
    {Label, kFormwork + 2, {4, 92, 34, 8}},
    {Label, kFormwork + 3, {4, 60, 34, 8}},
    {Label, kFormwork + 4, {40, 25, 34, 8}},
    {Label, kFormwork + 5, {77, 25, 34, 8}},
    {Label, kFormwork + 6, {112, 58, 34, 8}},
    {Label, kFormwork + 7, {112, 95, 34, 8}},
    {Label, kWidth,        {66, 36, 20, 8}},
    {Label, kDepth,        {112, 85, 20, 8}},
    {Label, 121,           {24, 106, 14, 8}},
    {Label, 122,           {24, 48, 14, 8}},
    {Label, 123,           {40, 36, 14, 8}},
    {Label, 124,           {97, 36, 14, 8}},
    {Label, 125,           {112, 48, 14, 8}},
    {Label, 126,           {112, 106, 14, 8}},
    {Label, 127,           {97, 119, 14, 8}},
    {Label, 128,           {40, 119, 14, 8}},
    {Label, 700,           {4, 155, 26, 8}, "補主筋"},
    {CheckBox, {kBars, kBars + 1}, {34, 154, 52, 9}, "", {58, 0}},
    {Button, 801,          {2, 166, 48, 12}, "ふかし厚(&A)"},
    {Button, 802,          {52, 166, 48, 12}, "拾い出し(&S)"},
    {Button, 803,          {102, 166, 48, 12}, "取り消し(&E)"},
    // clang-format on
};
const Tint kTints[] = {{kName, kBlue}, {{kFormwork, kFormwork + 7}, kNavy}};
const Layout IDD_DIALOG_7C = {"", 152, 179, kControls, kTints, kLightGrey, 12};

std::string FormworkLabel(const KeyPlan& building, int kind) {  // "普通Ａ:K"
  if (kind <= 0) return "";
  constexpr std::string_view kWord = "型枠";
  std::string name(FormworkName(building, kind));
  if (const std::size_t at = name.find(kWord); at < 7) name.erase(at, kWord.size());
  return std::string(CutText(name, 6)) + ':' + "KLMNPQRSTUVWXYZ"[std::min(kind, 15) - 1];
}

}  // namespace

Cad_7c::Cad_7c(Dialog& host, PlanWindow& plan) : BuildoutPanel(host, plan, IDD_DIALOG_7C) {}

void Cad_7c::ShowSpec() {
  const ColumnPlacementRecord& column = state_.placement.column;
  for (int face = 0; face < 4; ++face) ShowFace(face, column.buildoutThickness[face]);
  ShowBars();
  ShowSection(0, 0);
}

void Cad_7c::ShowBars() {
  constexpr const char* kCaptions[2][2] = {{"上部引通", "上部定着"}, {"下部引通", "下部定着"}};
  for (int end = 0; end < 2; ++end) {
    const int anchored = state_.placement.column.buildoutAnchorFlags >> (1 - end) & 1;
    Tick(kBars + end, anchored);
    SetText(kBars + end, kCaptions[end][anchored]);
  }
}

void Cad_7c::ShowSection(int section, int rotation) {
  section_ = plan::Registered(state_.now.sections.columns, section);
  const bool round = section_ && section_->shape == kCircle;
  Show({kFaceNames + 1, kFaceNames + 3}, !round);
  Show({kFaces + 1, kFaces + 3}, !round);
  for (const int label : {kFormwork, kFormwork + 4, kFormwork + 6}) Show(label, !round);
  Show({kCuts, kCuts + 7}, false);
  SetText(kName, section_ ? CutText(section_->name.view(), 7) : "");
  ShowHeight();
  Repaint();
  if (!section_) return;

  const int across = section_->sizeX, along = round ? across : section_->sizeY != 0 ? int{section_->sizeY} : across;
  SetText(kWidth, Format("%d", rotation % 2 ? along : across));
  SetText(kDepth, Format("%d", rotation % 2 ? across : along));
  if (section_->shape == kCornerCuts || section_->shape == kNotches) {
    for (int corner = 0; corner < 4; ++corner) {
      const int at = (corner + rotation) % 4;
      if (section_->cutX[corner] == 0) continue;
      SetText(kAcross[at], Format("%d", int{section_->cutX[corner]}));
      SetText(kAlong[at], Format("%d", int{section_->cutY[corner]}));
      Show(kAcross[at]);
      Show(kAlong[at]);
    }
  }
  ShowFormwork();
}

void Cad_7c::ShowHeight() {
  const bool inclined = state_.pickMode == plan::PickMode::InclinedColumn;
  const int slot = state_.placement.targetMember - 1;
  Show(kStraightLabel, inclined && section_);
  Show(kStraight, inclined && section_);
  SetText(kHeight, "");
  if (!section_ || slot >= state_.now.columns.used) return;
  plan::Column& column = state_.now.columns[slot];
  plan::Mm height = plan::ToMm(column.height);
  if (height == 0) {
    const plan::ColumnHeightRecord heights = plan::ColumnHeightData(state_, slot);
    height = heights.height;
    if (heights.baseHeight != 0) {  // on a foundation its bars are anchored
      state_.placement.column.buildoutAnchorFlags = state_.placement.column.buildoutAnchorFlags | 1;
      ShowBars();
    }
  }
  SetText(kHeight, Format("%d", height));
  SetText(kStraight, Format("%d", plan::ToMm(column.straightHeight)));
}

void Cad_7c::ShowFormwork() {  // two kinds on each face, the second only when it differs
  const auto& [first, second, kind, priority, joint, atBoth] = state_.placement.formwork;
  for (std::size_t face = 0; face < 4; ++face) {
    const int label = kFormwork + 2 * static_cast<int>(face), one = first[2 * face], other = second[2 * face];
    SetText(label, FormworkLabel(state_.keyPlan, one));
    SetText(label + 1, other == one ? "" : FormworkLabel(state_.keyPlan, other));
  }
}

void Cad_7c::EvEntered(int id) {
  const int thickness = Number(Entry(id)), face = id - kFaces;
  const bool round = section_ && section_->shape == kCircle;
  I32(&faces)[4] = state_.placement.column.buildoutThickness;
  faces[face] = thickness;
  if (round) std::fill(faces, faces + 4, faces[face]);
  if (round || face == 3) return ReturnToHost();
  Focus(id + 1);
}

void Cad_7c::Command(int id) {
  if (id != kBars && id != kBars + 1) return BuildoutPanel::Command(id);
  state_.placement.column.buildoutAnchorFlags = Ticked(kBars) * 2 + Ticked(kBars + 1);
  ShowBars();
}

void Cad_7c::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  const auto [left, top, right, bottom] = kFigure;
  const int cut = (right - left) / 4, middle = (top + bottom) / 2;
  const int shape = section_ ? int{section_->shape} : kRectangle;
  if (shape == kCircle) return canvas.Ellipse({left + 1, top + 1, right - 1, bottom - 1});
  std::vector<Point> outline;
  const Point corners[] = {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
  for (int corner = 0; corner < 4; ++corner) {
    const auto [x, y] = corners[corner];
    const int inX = x == left ? cut : -cut, inY = y == top ? cut : -cut;
    if ((shape == kCornerCuts || shape == kNotches) && Shown(kAcross[corner])) {
      const bool upright = corner % 2 == 0;  // which leg comes first on the way round
      outline.push_back(upright ? Point{x + inX, y} : Point{x, y + inY});
      if (shape == kNotches) outline.push_back({x + inX, y + inY});
      outline.push_back(upright ? Point{x, y + inY} : Point{x + inX, y});
    } else if (shape == kHexagon) {
      outline.push_back({x + inX, y});
      if (corner == 0 || corner == 2) outline.push_back({x, middle});
    } else {
      outline.push_back({shape == kTrapezoid && y == top ? x + inX : x, y});
    }
  }
  canvas.Polygon(outline);
}
