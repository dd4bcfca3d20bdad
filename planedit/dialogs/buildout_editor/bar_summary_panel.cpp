#include "planedit/dialogs/buildout_editor/bar_summary_panel.h"

#include "planedit/buildout/bar_summary.h"

using namespace ui;

namespace {

constexpr int kLength = 201, kZones = 202, kMarks = 205, kName = 207, kMainBars = 301, kWebBars = 304, kTies = 305;
constexpr int kStirrups = 311, kNextZone = 10;
constexpr Rect kBeam = {12, 64, 292, 124};

const Control kControls[] = {
    // clang-format off
    {Frame,   99,                   {0, 0, 152, 179}},
    {Label,   kName,                {4, 4, 34, 8}},
    {Label,   kLength,              {44, 4, 100, 8}},
    {Centred, {kMarks, kMarks + 1}, {6, 17, 35, 8}, "", {105, 0}},
    {Centred, {kZones, kZones + 2}, {7, 37, 34, 8}, "", {52, 0}},
    {Label,   kMainBars,            {4, 76, 146, 8}},
    {Label,   302,                  {4, 89, 146, 8}, "------------[スタラップ]------------"},
    {Label,   {311, 314},           {4, 100, 46, 8}, "", {0, 10}},
    {Label,   {321, 324},           {54, 100, 46, 8}, "", {0, 10}},
    {Label,   {331, 334},           {104, 100, 46, 8}, "", {0, 10}},
    {Label,   303,                  {4, 141, 146, 8}, "------------------------------------"},
    {Label,   {kWebBars, kTies},    {4, 152, 146, 8}, "", {0, 11}},
    // clang-format on
};
const Tint kTints[] = {{{kLength, kMarks + 1}, kBlue}, {{kZones, kZones + 2}, kYellow}, {kName, kWhite, kGrey}};
const Layout IDD_DIALOG_FST = {"", 152, 179, kControls, kTints, kLightGrey, 12};

std::vector<Point> ElevationOf(const takeoff::BeamSizes& sizes) {
  const auto [left, top, right, bottom] = kBeam;
  const int quarter = (right - left) / 4, height = bottom - top;
  const auto& depth = sizes.depth;
  const bool threeSizes = sizes.arrangement == BeamArrangement::OuterCentreInner || sizes.arrangement == BeamArrangement::LeftCentreRight;
  if (sizes.arrangement == BeamArrangement::Uniform || depth[0] == depth[1] || (threeSizes && depth[1] == depth[2]))
    return {{left, top}, {left, bottom}, {right, bottom}, {right, top}};
  if (sizes.arrangement == BeamArrangement::TipAndRoot)
    return {{left, top}, {left, bottom - height / 4}, {right, bottom + height / 10}, {right, top}};
  const int raised = bottom - height / 5;
  return {{left, top}, {left, bottom}, {left + quarter, raised}, {right - quarter, raised}, {right, bottom}, {right, top}};
}

}  // namespace

Cad_st::Cad_st(Dialog& host) : ChoicePanel(host, IDD_DIALOG_FST) {}

void Cad_st::ShowBeam(std::string_view name, const takeoff::BeamBuildout& beam, const EstimationSpec& spec) {
  const plan::BarSummary summary = plan::SummaryOf(beam, spec);
  const auto show = [this](int id, const auto& texts) {
    for (const std::string& text : texts) SetText(id++, text);
  };
  SetText(kName, name);
  SetText(kLength, summary.length);
  show(kZones, summary.zones);
  show(kMarks, summary.marks);
  SetText(kMainBars, summary.mainBars);
  for (int zone = 0; zone < 3; ++zone) show(kStirrups + kNextZone * zone, summary.stirrups[static_cast<std::size_t>(zone)]);
  SetText(kWebBars, summary.webBars);
  SetText(kTies, summary.ties);
  sizes_ = beam.sizes;
  constexpr int kMargin = 5;
  PutAt({kMargin, kMargin}, platform::Corner::TopLeft);
  Repaint();
}

void Cad_st::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Polygon(ElevationOf(sizes_));
  const int quarter = (kBeam.right - kBeam.left) / 4, y = kBeam.top - 8;
  for (int end = 0; end < 2; ++end) {
    const int from = end == 0 ? kBeam.left : kBeam.right - quarter, to = from + quarter;
    if (!Text(kMarks + end).empty()) DrawLines(canvas, {{{from, y}, {to, y}}, {{from, y - 4}, {from, y + 5}}, {{to, y - 4}, {to, y + 5}}});
  }
}
