#include "planedit/dialogs/buildout/beam_panel.h"

#include "common/core/number.h"
#include "plan/engine/bodies.h"
#include "ui/moves.h"

using namespace ui;

namespace {

constexpr int kThick = 70;  // from here on a build-out has bars of its own, mm

constexpr int kArrangement = 102, kSizes = 103, kName = 104, kLength = 205, kSides = 401, kFormwork = 501, kSoffits = 505;
constexpr int kBars = 701, kToFaces = 801;

const Control kControls[] = {
    {Label, 100, {2, 2, 40, 8}, "【ふかし】"},
    {Label, kName, {46, 2, 30, 8}},
    {Label, 105, {84, 2, 10, 8}, "L="},
    {Edit, kLength, {94, 1, 28, 11}},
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
    {Label, 700, {4, 152, 34, 8}, "補助主筋"},
    {CheckBox, {kBars, kBars + 1}, {42, 151, 50, 9}, "", {54, 0}},
    {Button, kToFaces, {2, 166, 48, 12}, "ふかし厚(&A)"},
    {Button, 802, {52, 166, 48, 12}, "拾い出し(&S)"},
    {Button, 803, {102, 166, 48, 12}, "取り消し(&E)"},
};
const Tint kTints[] = {{kName, kBlue}, {{kSides, kSides + 1}, kNavy}, {{kFormwork, kSoffits + 1}, kNavy}};
const Layout IDD_DIALOG_7G = {"", 152, 179, kControls, kTints, kLightGrey, 12};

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

}  // namespace

Cad_7g::Cad_7g(Dialog& host, PlanWindow& plan, const plan::Beam* one)
    : BuildoutPanel(host, plan, IDD_DIALOG_7G), one_(one ? std::optional(*one) : std::nullopt) {}

void Cad_7g::ShowSpec() {
  for (int face = 0; face < 4; ++face) ShowFace(face, state_.placement.beam.buildoutThickness[face]);
  Enable(kLength, false);
  if (one_) SetText(kLength, Format("%5d", plan::BeamLength(*one_)));
  Show(105, one_.has_value());
  Show(kLength, one_.has_value());
  ShowSides();
  ShowSection(0, 0);
}

void Cad_7g::ShowSides() {
  const bool arc = state_.pickMode == plan::PickMode::BeamArc || (one_ && plan::ShapeOf(*one_) == plan::kArc);
  const plan::Segment line = state_.picked.FirstTwo();
  const bool upright = !arc && line.a.x == line.b.x;
  SetText(kSides, arc ? "Ｒ梁内側" : upright ? "図面左側" : "図面上側");
  SetText(kSides + 1, arc ? "Ｒ梁外側" : upright ? "図面右側" : "図面下側");
  for (int end = 0; end < 2; ++end) {
    const bool through = one_ && !arc && state_.placement.beam.buildoutRunFlags >> (1 - end) & 1;
    const std::string place = upright ? (end ? "下部" : "上部") : (end ? "右部" : "左部");
    SetText(kBars + end, place + (through ? "引通" : "定着"));
    Tick(kBars + end, through);
    Enable(kBars + end, one_ && !arc);
  }
}

void Cad_7g::ShowSection(int family, int section) {
  const BeamSectionRecord* beam = plan::Registered(state_.now.sections.BeamsOf(family), section);
  const int kind = beam ? int{beam->arrangement} : 0;
  const Arrangement& arrangement = kArrangements[kind >= 1 && kind <= 5 ? kind : 0];
  std::string sizes;
  for (int at = 0; at < arrangement.sizes; ++at) sizes += (at ? "／" : "") + Format("%d×%d", int{beam->width[at]}, int{beam->depth[at]});
  SetText(kArrangement, arrangement.header);
  SetText(kSizes, sizes + arrangement.unit);
  SetText(kName, beam ? CutText(beam->name.view(), 7) : "");
  ShowFormwork();
  Repaint();
}

void Cad_7g::ShowFormwork() {
  const auto& [a, b, concreteKind, priority, joint, atBoth] = state_.placement.formwork;
  const bool arc = one_ && plan::ShapeOf(*one_) == plan::kArc;  // its first side is the outer one
  for (int side = 0; side < 2; ++side) {
    const std::size_t at = arc ? 2 - 2 * static_cast<std::size_t>(side) : 2 * static_cast<std::size_t>(side);
    const int label = kFormwork + 2 * side;
    SetText(label, a[at] == 0 ? kNoFormwork : FormworkName(state_.keyPlan, a[at]));
    SetText(label + 1, a[at] > 0 && a[at + 1] != 0 ? Format("+%d", a[at + 1]) : "");
    SetText(kSoffits + side, FormworkName(state_.keyPlan, b[at]));
  }
}

void Cad_7g::EvEntered(int id) {
  const int face = id - kFaces;
  I32(&faces)[4] = state_.placement.beam.buildoutThickness;
  faces[face] = Number(Entry(id));
  if (face < 3) {
    Focus(id + 1);
    return;
  }
  Focus(kToFaces);
  if (faces[0] >= kThick || faces[2] >= kThick || faces[3] >= kThick) return ReturnToHost();
  Open(std::make_unique<Cad_7gs>(*this, plan_));
}

void Cad_7g::Command(int id) {
  if (id != kBars && id != kBars + 1) return BuildoutPanel::Command(id);
  I32& flags = state_.placement.beam.buildoutRunFlags;
  flags = (flags & ~3) + 2 * Ticked(kBars) + Ticked(kBars + 1);
  ShowSides();
}

int Cad_7g::EvMessage(Message message) {
  if (message.number == UM_STIRRUP_CLOSED) ReturnToHost();
  return 0;
}

void Cad_7g::EvPaint(Canvas& canvas) {
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 1, kBlack});
  canvas.SetBrush({platform::Brush::Solid, kGrey});
  canvas.Rectangle({118, 104, 188, 244});
  canvas.SetPen({platform::Pen::Solid, 2, kNavy});  // formwork
  DrawLines(canvas, {{{112, 104}, {112, 250}}, {{194, 104}, {194, 250}}});
  const auto& [a, b, concreteKind, priority, joint, atBoth] = state_.placement.formwork;
  if (b[0] > 0 || b[2] > 0) canvas.Line({112, 250}, {194, 250});
}

// ---- stirrups -----------------------------------------------------------------------------------------------------

namespace {

constexpr int kSlabs = 101, kTypes = 3, kNone = 104, kLeftSlab = 301, kRightSlab = 302, kPictures = 201;

const Control kStirrupControls[] = {
    {Radio, {kSlabs, kNone}, {8, 6, 42, 10}, "タイプ１\tタイプ２\tタイプ３\t な し  ", {0, 17}},
    {Label, 100, {84, 4, 50, 8}, "※梁に接する"},
    {Label, 100, {84, 14, 48, 8}, "スラブの厚さ"},
    {Edit, {kLeftSlab, kRightSlab}, {84, 25, 20, 11}, "", {28, 0}},
    {Label, 100, {84, 38, 20, 8}, "左側\t右側", {28, 0}},
    {Button, kF10, {90, 56, 36, 14}, "確認"},
};
const Layout IDD_DIALOG_FG1 = {"≪スタラップタイプ選択≫", 140, 76, kStirrupControls, {}, kLightGrey, 12};

const Move kStirrupMoves[] = {
    {kUp, 102, 101},          {kUp, kLeftSlab, 101},          {kUp, {103, 104}, By(-1)},   {kUp, kRightSlab, kLeftSlab},
    {kDown, 101, 102},        {kDown, kRightSlab, 102},       {kDown, {102, 103}, By(+1)}, {kDown, kLeftSlab, kRightSlab},
    {kEnter, 101, kLeftSlab}, {kEnter, kLeftSlab, kRightSlab}};

}  // namespace

Cad_7gs::Cad_7gs(Dialog& panel, PlanWindow& plan) : Dialog(&panel, IDD_DIALOG_FG1, IDA_ACCEL_5), beam_(plan.State().placement.beam) {
  SetLimit({kLeftSlab, kRightSlab}, 4);
}

void Cad_7gs::EvInitDialog() {
  const int type = beam_.buildoutMode;
  const bool top = beam_.buildoutThickness[1] >= kThick;  // only then the stirrups may end in the slabs
  Enable(kSlabs, top);
  Enable({kLeftSlab, kRightSlab}, top);
  Show(kNone, !top);
  Tick(type == 0 && !top ? kNone : kSlabs + type);
  for (int side = 0; side < 2; ++side) SetText(kLeftSlab + side, Format("%4d", int{beam_.slabThickness[side]}));
  Focus(type == 0 && !top ? kNone : kSlabs + type);
}

void Cad_7gs::EvCommand(int key) {
  const int from = Focused();
  if (key == kEscape) return Close();
  if (key == kF10 || (key == kEnter && from != kSlabs && from != kLeftSlab)) return Confirm();
  Follow(*this, kStirrupMoves, key);
  if (key != kEnter && Focused() != from && Focused() <= kNone) {  // an arrow chooses
    Tick(Focused());
    Command(Focused());
  }
}

void Cad_7gs::Command(int id) {
  if (id == kF10) return Confirm();
  if (id == kCancelButton) return Close();
  if (id >= kSlabs && id <= kNone) beam_.buildoutMode = (id - kSlabs) % kTypes;
}

void Cad_7gs::Confirm() {
  if (!Ticked(kNone)) {
    const auto slab = [&](int id) { return static_cast<std::uint16_t>(Ticked(kSlabs) ? std::max(Number(Text(id, 4)), 0) : 0); };
    for (int side = 0; side < 2; ++side) beam_.slabThickness[side] = slab(kLeftSlab + side);
  }
  platform::Post(Owner().Handle(), {UM_STIRRUP_CLOSED});
  Close();
}

void Cad_7gs::EvPaint(Canvas& canvas) {  // how the stirrups close: over the slabs, with hooks, with a cap
  canvas.SetScale(zoom, zoom);
  canvas.SetPen({platform::Pen::Solid, 2, kRed});
  for (int type = 0; type < kTypes; ++type) {
    const int x = 112, y = 10 + type * 34;
    DrawLines(canvas, {{{x, y + 4}, {x, y + 22}}, {{x, y + 22}, {x + 18, y + 22}}, {{x + 18, y + 22}, {x + 18, y + 4}}});
    if (type == 0) DrawLines(canvas, {{{x, y + 4}, {x - 6, y + 4}}, {{x + 18, y + 4}, {x + 24, y + 4}}});
    if (type == 1) DrawLines(canvas, {{{x, y + 4}, {x + 6, y + 9}}, {{x + 18, y + 4}, {x + 12, y + 9}}});
    if (type == 2) canvas.Line({x - 2, y}, {x + 20, y});
  }
}
