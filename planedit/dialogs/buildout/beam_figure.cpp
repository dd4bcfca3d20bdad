#include "planedit/dialogs/buildout/beam_figure.h"

#include "common/buildout/beam_buildout.h"
#include "common/core/number.h"

using namespace ui;

namespace beam_figure {
namespace {

constexpr int kArrangement = 102, kSizes = 103, kLength = 205, kSides = 401, kFormwork = 501, kSoffits = 505;
constexpr int kBars = 701, kToFaces = 801, kRunsOnAt[] = {takeoff::kFirstRunsOn, takeoff::kSecondRunsOn};

const Control kControls[] = {
    {Label, kHeading, {2, 2, 48, 8}, "【ふかし】"},
    {Label, kName, {53, 2, 30, 8}},
    {Label, 105, {106, 2, 10, 8}, "L="},
    {Edit, kLength, {116, 1, 28, 11}},
    {Label, kArrangement, {4, 14, 120, 8}},
    {Label, kSizes, {4, 24, 146, 8}},
    {Label, 200, {13, 84, 8, 8}, "１"},
    {Label, 200, {58, 38, 8, 8}, "２"},
    {Label, 200, {130, 84, 8, 8}, "３"},
    {Label, 200, {58, 132, 8, 8}, "４"},
    {Edit, 201, {24, 82, 20, 11}},
    {Edit, 202, {67, 36, 20, 11}},
    {Edit, 203, {108, 82, 20, 11}},
    {Edit, 204, {67, 130, 20, 11}},
    {Label, {kSides, kSides + 1}, {3, 50, 46, 8}, "", {101, 0}},
    {Label, {kFormwork, kFormwork + 3}, {3, 61, 48, 8}, "", {0, 10}, 2, {101, 0}},
    {Label, {kSoffits, kSoffits + 1}, {3, 104, 48, 8}, "", {101, 0}},
    {Label, {kHaunches, kHaunches + 1}, {3, 120, 48, 8}, "", {101, 0}},
    {Label, 700, {4, 152, 34, 8}, "補助主筋"},
    {CheckBox, {kBars, kBars + 1}, {42, 151, 50, 9}, "", {54, 0}},
    {Button, kToFaces, {2, 166, 48, 12}, "ふかし厚(&A)"},
    {Button, 802, {52, 166, 48, 12}, "拾い出し(&S)"},
    {Button, 803, {102, 166, 48, 12}, "取り消し(&E)"},
};
const Tint kTints[] = {{kName, kBlue}, {{kSides, kSides + 1}, kNavy}, {{kFormwork, kHaunches + 1}, kNavy}};

constexpr const char* kNoFormwork = "型枠なし";

struct Arrangement {
  const char* header;
  int sizes;  // how many of them are shown
  const char* unit = "";
};
constexpr Arrangement kArrangements[] = {{"", 0},
                                         {"全面共通 [mm]", 1},
                                         {"端部／中央 [mm]", 2},
                                         {"外端／中央／内端 [mm]", 3},
                                         {"先端／元端 [mm]（片持ち）", 2, "[mm]"},
                                         {"左端／中央／右端 [mm]", 3}};

const Arrangement& ArrangementOf(const BeamSectionRecord* section) {
  return kArrangements[section && IsKnown(section->arrangement) ? static_cast<int>(BeamArrangement{section->arrangement}) : 0];
}

}  // namespace

const Layout kLayout = {"", 152, 179, kControls, kTints, kLightGrey, 12};

void ShowSection(Dialog& panel, const BeamSectionRecord* section) {
  const Arrangement& arrangement = ArrangementOf(section);
  std::string sizes;
  for (int at = 0; at < arrangement.sizes; ++at)
    sizes += (at ? "／" : "") + Format("%d×%d", int{section->width[at]}, int{section->depth[at]});
  panel.SetText(kArrangement, arrangement.header);
  panel.SetText(kSizes, sizes + arrangement.unit);
  panel.SetText(kName, section ? CutText(section->name.view(), 7) : "");
  panel.Repaint();
}

bool HasHaunches(const BeamSectionRecord& section) {
  for (int at = 1; section.arrangement != BeamArrangement::TipAndRoot && at < ArrangementOf(&section).sizes; ++at) {
    if (section.width[at] != section.width[at - 1] || section.depth[at] != section.depth[at - 1]) return true;
  }
  return false;
}

void ShowLength(Dialog& panel, std::optional<plan::Mm> length) {
  panel.Enable(kLength, false);
  panel.SetText(kLength, length ? Format("%5d", *length) : "");
  panel.Show(105, length.has_value());
  panel.Show(kLength, length.has_value());
}

void ShowSides(Dialog& panel, Lie lie, const BeamPlacementRecord& beam, bool oneBeam) {
  const bool arc = lie == Lie::Arc, upright = lie == Lie::AlongY;
  panel.SetText(kSides, arc ? "Ｒ梁内側" : upright ? "図面左側" : "図面上側");
  panel.SetText(kSides + 1, arc ? "Ｒ梁外側" : upright ? "図面右側" : "図面下側");
  for (int end = 0; end < 2; ++end) {
    const bool through = oneBeam && !arc && (beam.buildoutRunFlags & kRunsOnAt[end]) != 0;
    const std::string place = upright ? (end ? "下部" : "上部") : (end ? "右部" : "左部");
    panel.SetText(kBars + end, place + (through ? "引通" : "定着"));
    panel.Tick(kBars + end, through);
    panel.Enable(kBars + end, oneBeam && !arc);
  }
}

void ShowFormwork(Dialog& panel, const KeyPlan& building, Lie lie, std::array<SideFormwork, 2> sides) {
  if (lie == Lie::Arc) std::swap(sides[0], sides[1]);  // its first side is the outer one
  int side = 0;
  for (const auto& [kind, soffitWidth, soffit] : sides) {
    panel.SetText(kFormwork + 2 * side, kind == 0 ? kNoFormwork : FormworkName(building, kind));
    panel.SetText(kFormwork + 2 * side + 1, kind > 0 && soffitWidth != 0 ? Format("+%d", soffitWidth) : "");
    panel.SetText(kSoffits + side++, FormworkName(building, soffit));
  }
}

bool TakeRunThrough(const Dialog& panel, int clicked, BeamPlacementRecord& beam) {
  if (clicked != kBars && clicked != kBars + 1) return false;
  const int ends = panel.Ticked(kBars) * kRunsOnAt[0] + panel.Ticked(kBars + 1) * kRunsOnAt[1];
  beam.buildoutRunFlags = (beam.buildoutRunFlags & ~takeoff::kBothRunOn) | ends;
  return true;
}

void Draw(Canvas& canvas, bool soffit) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Rectangle({118, 104, 188, 244});
  canvas.SetPen({platform::Pen::Solid, 2, kNavy});  // formwork
  DrawLines(canvas, {{{112, 104}, {112, 250}}, {{194, 104}, {194, 250}}});
  if (soffit) canvas.Line({112, 250}, {194, 250});
}

}  // namespace beam_figure
