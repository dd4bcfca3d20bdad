#include "planedit/dialogs/buildout/column_figure.h"

#include "common/buildout/column_buildout.h"
#include "common/core/number.h"
#include "planedit/dialogs/buildout/buildout_panel.h"

using namespace ui;

namespace column_figure {
namespace {

constexpr int kFaceNames = 251, kFormwork = 301, kName = 131, kHeight = 134, kStraightLabel = 133, kStraight = 135;
constexpr int kWidth = 111, kDepth = 112, kCuts = 121, kBars = 701;  // its lower bars are the next box
constexpr int kFaces = BuildoutPanel::kFaces, kAnchoredAt[] = {takeoff::kAnchoredAbove, takeoff::kAnchoredBelow};
constexpr Rect kFigure = {80, 92, 220, 232};
constexpr Point kLeaning[] = {{250, 296}, {250, 272}, {274, 240}, {290, 240}, {266, 272}, {266, 296}};

// At the corners of the figure from the lower left clockwise: where the two legs of a cut are shown
constexpr int kAcross[] = {128, 123, 124, 127}, kAlong[] = {121, 122, 125, 126};

const Control kControls[] = {
    // clang-format off
    {Label, kHeading,      {2, 2, 34, 8}, "[ふかし]"},
    {Label, {kHoop, kHoop + 1}, {2, 16, 36, 8}, "", {0, 9}},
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

std::string FormworkLabel(const KeyPlan& building, int kind) {  // "普通Ａ:K"
  if (kind <= 0) return "";
  constexpr std::string_view kWord = "型枠";
  std::string name(FormworkName(building, kind));
  if (const std::size_t at = name.find(kWord); at < 7) name.erase(at, kWord.size());
  return std::string(CutText(name, 6)) + ':' + kFormworkLetters[std::min(static_cast<std::size_t>(kind), kFormworkLetters.size()) - 1];
}

}  // namespace

const Layout kLayout = {"", 152, 179, kControls, kTints, kLightGrey, 12};

void ShowSection(Dialog& panel, const ColumnSectionRecord* section, int rotation) {
  const bool round = section && section->shape == ColumnShape::Circle;
  panel.Show({kFaceNames + 1, kFaceNames + 3}, !round);
  panel.Show({kFaces + 1, kFaces + 3}, !round);
  for (const int label : {kFormwork, kFormwork + 4, kFormwork + 6}) panel.Show(label, !round);
  panel.Show({kCuts, kCuts + 7}, false);
  panel.SetText(kName, section ? CutText(section->name.view(), 7) : "");
  panel.Repaint();
  if (!section) return;

  const int across = section->sizeX, along = round || section->sizeY == 0 ? across : int{section->sizeY};
  panel.SetText(kWidth, Format("%d", rotation % 2 ? along : across));
  panel.SetText(kDepth, Format("%d", rotation % 2 ? across : along));
  if (section->shape != ColumnShape::CutCorners && section->shape != ColumnShape::NotchedCorners) return;
  for (int corner = 0; corner < 4; ++corner) {
    const int at = (corner + rotation) & 3;
    if (section->cutX[corner] == 0) continue;
    panel.SetText(kAcross[at], Format("%d", int{section->cutX[corner]}));
    panel.SetText(kAlong[at], Format("%d", int{section->cutY[corner]}));
    panel.Show(kAcross[at]);
    panel.Show(kAlong[at]);
  }
}

void ShowHeight(Dialog& panel, std::optional<plan::Mm> height, std::optional<plan::Mm> straightPart) {
  panel.SetText(kHeight, height ? Format("%d", *height) : "");
  panel.SetText(kStraight, height && straightPart ? Format("%d", *straightPart) : "");
  panel.Show(kStraightLabel, straightPart.has_value());
  panel.Show(kStraight, straightPart.has_value());
}

void ShowFormwork(Dialog& panel, const KeyPlan& building, int face, int first, int second) {
  panel.SetText(kFormwork + 2 * face, FormworkLabel(building, first));
  panel.SetText(kFormwork + 2 * face + 1, second == first ? "" : FormworkLabel(building, second));
}

void ShowAnchorage(Dialog& panel, const ColumnPlacementRecord& column) {
  constexpr const char* kCaptions[2][2] = {{"上部引通", "上部定着"}, {"下部引通", "下部定着"}};
  for (int end = 0; end < 2; ++end) {
    const bool anchored = (column.buildoutAnchorFlags & kAnchoredAt[end]) != 0;
    panel.Tick(kBars + end, anchored);
    panel.SetText(kBars + end, kCaptions[end][anchored]);
  }
}

bool TakeFace(Dialog& panel, int edit, int thickness, ColumnPlacementRecord& column) {
  const bool round = !panel.Shown(kFaces + 1);
  I32(&faces)[4] = column.buildoutThickness;
  faces[edit - kFaces] = thickness;
  if (round) std::fill(faces + 1, faces + 4, faces[0]);
  return panel.Focus(edit + 1);
}

bool TakeAnchorage(Dialog& panel, int clicked, ColumnPlacementRecord& column) {
  if (clicked != kBars && clicked != kBars + 1) return false;
  column.buildoutAnchorFlags = panel.Ticked(kBars) * kAnchoredAt[0] + panel.Ticked(kBars + 1) * kAnchoredAt[1];
  ShowAnchorage(panel, column);
  return true;
}

void Draw(Canvas& canvas, const Dialog& panel, const ColumnSectionRecord* section) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  if (panel.Shown(kStraight)) canvas.Polygon(kLeaning);
  const auto [left, top, right, bottom] = kFigure;
  const int cut = (right - left) / 4, middle = (top + bottom) / 2;
  const ColumnShape shape = section ? ColumnShape{section->shape} : ColumnShape::Rectangle;
  if (shape == ColumnShape::Circle) return canvas.Ellipse({left + 1, top + 1, right - 1, bottom - 1});
  std::vector<Point> outline;
  const Point corners[] = {{left, bottom}, {left, top}, {right, top}, {right, bottom}};
  for (int corner = 0; corner < 4; ++corner) {
    const auto [x, y] = corners[corner];
    const int inX = x == left ? cut : -cut, inY = y == top ? cut : -cut;
    if ((shape == ColumnShape::CutCorners || shape == ColumnShape::NotchedCorners) && panel.Shown(kAcross[corner])) {
      const bool upright = corner % 2 == 0;  // which leg comes first on the way round
      outline.push_back(upright ? Point{x + inX, y} : Point{x, y + inY});
      if (shape == ColumnShape::NotchedCorners) outline.push_back({x + inX, y + inY});
      outline.push_back(upright ? Point{x, y + inY} : Point{x + inX, y});
    } else if (shape == ColumnShape::Hexagon) {
      outline.push_back({x + inX, y});
      if (corner == 0 || corner == 2) outline.push_back({x, middle});
    } else {
      outline.push_back({shape == ColumnShape::Trapezoid && y == top ? x + inX : x, y});
    }
  }
  canvas.Polygon(outline);
}

}  // namespace column_figure
