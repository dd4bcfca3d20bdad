#include "planedit/dialogs/buildout/stirrup_choice.h"

#include "common/buildout/buildout_bars.h"
#include "common/core/number.h"

using namespace ui;

namespace {

constexpr int kSlabs = 101, kTypes = 3, kNone = 104, kLeftSlab = 301, kRightSlab = 302;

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

Cad_7gs::Cad_7gs(Dialog& panel, BeamPlacementRecord& beam) : Dialog(&panel, IDD_DIALOG_FG1, IDA_ACCEL_5), beam_(beam) {
  SetLimit({kLeftSlab, kRightSlab}, 4);
}

void Cad_7gs::EvInitDialog() {
  const int type = beam_.buildoutMode;
  const bool top = beam_.buildoutThickness[1] >= takeoff::kLeastForBars;  // only then the stirrups may end in the slabs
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
