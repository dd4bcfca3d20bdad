#include "planedit/dialogs/buildout_editor/wall_takeoff_panel.h"

#include "common/core/number.h"
#include "plan/bodies/bodies.h"

using namespace ui;

namespace {

constexpr int kType = 102, kSize = 103, kName = 104, kSides = 401, kFormwork = 501, kAnchorage = 601, kLap = 602;
constexpr int kFaceEdits[] = {201, 211};  // of the thickness; those of the part follow
enum Size { kThickness, kPartWidth, kPartHeight };
constexpr int kLongestPart = 50000;
constexpr Rect kFigure = {130, 84, 174, 256};

const Control kControls[] = {
    // clang-format off
    {Label,  101,                        {2, 2, 48, 8}, "【壁タイプ】"},
    {Label,  kType,                      {54, 2, 40, 8}},
    {Label,  kName,                      {108, 2, 40, 8}},
    {Label,  kSize,                      {4, 14, 120, 8}},
    {Label,  {kSides, kSides + 1},       {6, 32, 32, 8}, "", {92, 0}},
    {Label,  {kFormwork, kFormwork + 1}, {6, 44, 50, 8}, "", {92, 0}},
    {Label,  200,                        {6, 66, 14, 8}, "１\tW'=\tH'=\t２\tW'=\tH'=", {0, 16}, 3, {92, 0}},
    {Edit,   {201, 203},                 {22, 64, 26, 11}, "", {0, 16}},
    {Edit,   {211, 213},                 {114, 64, 26, 11}, "", {0, 16}},
    {Label,  {kAnchorage, kLap},         {40, 138, 72, 9}, "", {0, 9}},
    {Button, {801, 803},                 {2, 166, 48, 12}, "ふかし厚(&A)\t拾い出し(&S)\t取り消し(&E)", {50, 0}},
    // clang-format on
};
const Tint kTints[] = {{{kType, kSize}, kBlue}, {kName, kMagenta}, {{kSides, kFormwork + 1}, kNavy}, {{kAnchorage, kLap}, kWhite, kGrey}};
const Layout IDD_DIALOG_FW = {"", 152, 179, kControls, kTints, kLightGrey, 12};
const Rules kRules = {.fields = {{201, 4, "%s"}, {{202, 203}, 5, "%s"}, {211, 4, "%s"}, {{212, 213}, 5, "%s"}}, .moves = {}, .report = {}};

Size SizeAt(int id) { return static_cast<Size>((id - kFaceEdits[0]) % 10); }
std::string TextOf(int id, int mm) { return mm == 0 ? "" : Format("%*d", SizeAt(id) == kThickness ? 4 : 5, mm); }

const char* TypeName(const WallSectionRecord& section) {
  constexpr struct {
    WallKind kind;
    WallLayers layers;
    const char* name;
  } kTypes[] = {{kOrdinaryWall, kSingleLayer, "シングル"},
                {kOrdinaryWall, kDoubleLayer, "ダブル"},
                {kOrdinaryWall, kStaggeredLayers, "チドリ"},
                {kBlockWall, kSingleLayer, "ブロック"},
                {kShearWall, kDoubleLayer, "耐震壁"}};
  for (const auto& [kind, layers, name] : kTypes)
    if (section.typeCode.Kind() == kind && section.typeCode.Layers() == layers) return name;
  return "";
}

}  // namespace

Cad_Fw::Cad_Fw(Cad_Fks& host) : TakeoffPanel(host, IDD_DIALOG_FW, {201, 213}, kRules), wall_(job_.First<plan::Wall>()) {}

WallPlacementRecord Cad_Fw::Entered() const {
  WallPlacementRecord entered{};
  for (std::size_t face = 0; face < 2; ++face) {
    entered.buildoutThickness[face] = Number(Entry(kFaceEdits[face]));
    entered.buildoutArea[face].width = Number(Entry(kFaceEdits[face] + kPartWidth));
    entered.buildoutArea[face].height = Number(Entry(kFaceEdits[face] + kPartHeight));
  }
  return entered;
}

plan::MemberFigures Cad_Fw::Figures() const {
  takeoff::WallBuildout figures = job_.Figures().Of(wall_);
  takeoff::TakeSides(Entered(), figures);
  return figures;
}

void Cad_Fw::ShowSpec() {
  for (std::size_t face = 0; face < 2; ++face) {
    int id = kFaceEdits[face];
    for (const int mm : {wall_.buildoutThickness[face], wall_.buildoutArea[face].width, wall_.buildoutArea[face].height}) {
      SetEntry(id, TextOf(id, mm));
      ++id;
    }
  }
  ShowWall();
}

void Cad_Fw::ShowWall() {
  if (const WallSectionRecord* section = state_.now.sections.Of(wall_)) {
    SetText(kType, TypeName(*section));
    SetText(kName, CutText(section->name.view(), 8));
  }
  SetText(kSize, Format("W=%d  H=%d", plan::ToMm(wall_.length), plan::ToMm(wall_.height)));
  const bool arc = plan::ShapeOf(wall_) == MemberShape::Arc, alongY = plan::OutlineOf(wall_).cls == plan::LineClass::Vertical;
  SetText(kSides, arc ? "Ｒ壁内側" : alongY ? "図面左側" : "図面上側");
  SetText(kSides + 1, arc ? "Ｒ壁外側" : alongY ? "図面右側" : "図面下側");
  const takeoff::WallBuildout figures = job_.Figures().Of(wall_);
  int label = kFormwork;
  for (const auto& side : figures.side) SetText(label++, FormworkName(state_.keyPlan, side.formwork));
  const takeoff::WallBarLengths lengths = takeoff::BarLengthsOf(figures, state_.spec);
  SetText(kAnchorage, Format("定着 = %d mm", lengths.anchorage));
  SetText(kLap, Format("継手 = %d mm", lengths.lap));
}

bool Cad_Fw::TakeEntry(int id, std::string& text) {
  const int mm = Number(text);
  if (mm < 0 || mm > kLongestPart || (mm == 0 && SizeAt(id) == kPartHeight)) {
    platform::Beep();
    SetText(id, Entry(id));
    return false;
  }
  if (SizeAt(id) == kThickness && !IsMeantBuildout(*this, mm)) return Focus(id), false;
  text = TextOf(id, mm);
  return true;
}

void Cad_Fw::EvEntered(int id) {
  const int face = id - SizeAt(id);
  if (!Entry(id).empty() && SizeAt(id) != kPartHeight) return void(Focus(id + 1));
  for (int rest = id + 1; rest <= face + kPartHeight; ++rest) SetEntry(rest, "");
  Focus(face == kFaceEdits[0] ? kFaceEdits[1] : kTakeOff);
}

void Cad_Fw::Command(int id) {
  if (id == kGiveUp && !Enabled(kGiveUp)) return host_.PostKey(kEscape);
  TakeoffPanel::Command(id);
}

void Cad_Fw::CmTakeoff() {
  const WallPlacementRecord entered = Entered();
  if (!takeoff::IsBuiltOut(entered)) return void(AskToClear(kNoSizes, kFaceEdits[0]));
  for (const int face : kFaceEdits) {  // a part needs both of its sizes
    const bool width = !Entry(face + kPartWidth).empty(), height = !Entry(face + kPartHeight).empty();
    if (width == height) continue;
    platform::Beep();
    Focus(face + (width ? kPartHeight : kPartWidth));
    return;
  }
  job_.TakeOff(entered, host_.Choices());
  ShowLines();
}

void Cad_Fw::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Rectangle(kFigure);
  canvas.SetPen({platform::Pen::Solid, 2, kNavy});
  const auto [left, right] = job_.Figures().Of(wall_).side;
  if (left.formwork != 0) canvas.Line({kFigure.left - 6, kFigure.top}, {kFigure.left - 6, kFigure.bottom});
  if (right.formwork != 0) canvas.Line({kFigure.right + 6, kFigure.top}, {kFigure.right + 6, kFigure.bottom});
}
