// The controls and pictures of the wall dialog show the wall as it stands in its record
#include "common/core/number.h"
#include "plan/drawing/elevation.h"
#include "planedit/dialogs/walls/wall_dialog.h"
#include "planedit/dialogs/walls/wall_rules.h"
#include "planedit/dialogs/walls/wall_sketch.h"

using namespace wall_dialog;

namespace {

std::string UnlessZero(int value, int digits) { return value == 0 ? "" : Format("%*d", digits, value); }

std::string KindOf(const WallSectionRecord& section) {
  if (IsBlockWall(section)) return "ブロック";
  constexpr const char* kLayers[] = {"ﾄﾞｱﾂ ", "ｼﾝｸﾞﾙ", "ﾀﾞﾌﾞﾙ", "ﾁﾄﾞﾘ "};
  const int layers = section.typeCode.Layers();
  const std::string structure = section.bearing != 0 ? "壁式" : "RC ";
  return structure + (IsShearWall(section) ? "耐震壁" : kLayers[layers >= kSingleLayer && layers <= kStaggeredLayers ? layers : 0]);
}

}  // namespace

void Cad_17::Put(int id, bool enabled, std::string text) {
  Enable(id, enabled);
  if (text != Entry(id) || (Text(id) != text && id != Focused())) SetEntry(id, std::move(text));
}

void Cad_17::PutText(int id, std::string_view text) {
  if (Text(id) != text) SetText(id, text);
}

void Cad_17::PutTick(int id, bool enabled, bool on) {
  Enable(id, enabled);
  if ((Ticked(id) != 0) != on) Tick(id, on);
}

void Cad_17::PutChoice(int id, bool enabled, int line) {
  Enable(id, enabled);
  if (Selected(id) != line) Select(id, line);
}

void Cad_17::ShowWall() {
  const bool loaded = stage_ >= Stage::Section;
  Put(kDivision, busy_ == Busy::Free && stage_ != Stage::NoLine, loaded ? Format("%3d", division_ + 1) : "");
  Put(kSection, busy_ == Busy::Free && loaded, "");
  ShowSizes();
  ShowOpenings();
  ShowBars();
  ShowEdges();
  ShowButtons();
  Repaint();
}

void Cad_17::ShowSizes() {
  const bool on = Editable(), loaded = stage_ >= Stage::Section, ownLevel = on && Section().bearing == 0;
  PutText(kSectionName, Section().name.view());
  PutText(kSectionKind, wall_.section != 0 ? KindOf(Section()) : "");
  Put(kLevel, ownLevel, loaded ? Format("%6d", wall_.topLevel) : "");
  Put(kWidth, on, loaded ? Format("%5d", wall_.length) : "");
  Put(kHeight, on, loaded ? Format("%5d", wall_.height) : "");
  PutTick(kLevelFixed, ownLevel, wall_.fixed.level);
  PutTick(kWidthFixed, on, wall_.fixed.length);
  PutTick(kHeightFixed, on, wall_.fixed.height);
  PutChoice(kConcrete, on, wall_.choices.concreteKind);
}

void Cad_17::ShowOpenings() {
  int filled = 0;  // rows up to the last opening
  for (int row = 0; row < kRows; ++row)
    if (OpeningIn(row).width != 0) filled = row + 1;
  for (int row = 0; row < kRows; ++row) {
    const WallOpening& opening = OpeningIn(row);
    const bool there = opening.width != 0, moving = row == movingRow_, through = there && Section().bearing != 0;
    const int fitting = std::abs(opening.fitting), width = kOpeningWidth.first + row, height = kOpeningHeight.first + row;
    Put(kFitting.first + row, Editable() && row <= filled && row < wall_.OpeningRows(), "");
    PutText(kFittingName.first + row,
            fitting >= 1 && fitting <= std::ssize(state_.fittings.name) ? state_.fittings.name[fitting - 1].view() : "");
    Put(width, Editable() && (there || row == freeRow_), moving ? Format("%5d", moving_.x) : UnlessZero(opening.width, 5));
    Put(height, Editable() && there, moving ? Format("%5d", moving_.y) : UnlessZero(opening.height, 5));
    if (Shown(kKeyIn.first + row) != moving) {
      for (const int id : {width, height}) SetTint({id, moving ? kWhite : kBlack, moving ? kBlue : kFieldYellow});
      Show(kKeyIn.first + row, moving);
    }
    Enable(kKeyIn.first + row, Editable());
    PutText(kKeyIn.first + row, moving ? keyIn_.Digits() : "");
    Show(kRunsThrough.first + row, through);
    PutTick(kRunsThrough.first + row, Editable(), opening.runsThrough);
    PutText(kRunsThrough.first + row, opening.runsThrough ? "引通" : "定着");
  }
}

void Cad_17::ShowBars() {
  const bool on = Editable();
  for (const auto& [count, diameter] : BarGroups()) {
    const Record::Bars bars = BarsAt(count);
    const bool enabled = on && (!kOpeningBars.Has(count) || OpeningIn(RowOf(count)).width != 0);
    Put(count, enabled, UnlessZero(bars.count, 2));
    Put(diameter, enabled && bars.count != 0, UnlessZero(bars.diameter, 2));
  }
  const WallType type = Section().typeCode;
  const bool simple = type.Kind() == kOrdinaryWall && type.Layers() == kSingleLayer;
  const bool endBars = wall_.endVertical[0].count != 0 || wall_.endVertical[1].count != 0;
  PutChoice(kEndPlaces, on && endBars && state_.spec.wall.endBarsInPlace != 0, wall_.choices.endBarPlaces);
  PutChoice(kSideBars, on && !simple, wall_.choices.sideBarOption - 1);
  for (int row = 0; row < std::ssize(dowels_); ++row) {
    const Record::Dowels& shown = dowels_[static_cast<std::size_t>(row)].shown;
    PutText(kDowelUnits.first + row, IsByCount(row) ? kCountUnits : kPitchUnits);
    Put(DowelId(row, kDowelDiameter), on, UnlessZero(shown.diameter, 2));
    Put(DowelId(row, kDowelSpacing), on && shown.diameter != 0, UnlessZero(shown.spacing, 4));
    Put(DowelId(row, kDowelLength), on && shown.diameter != 0, UnlessZero(shown.length, 4));
  }
}

void Cad_17::ShowEdges() {
  const bool on = Editable();
  const auto digitBox = [&](int id, bool enabled, bool ticked) {
    PutTick(id, enabled, ticked);
    PutText(id, ticked ? "1" : "0");
  };
  for (int id = kAnchors.first; id <= kAnchors.last; ++id) digitBox(id, on, *FlagAt(id));
  digitBox(kLap, on && Section().bearing == 0, wall_.choices.verticalLap == kWithLap);
  for (const int id : {kExtraVertical, kExtraHorizontal, kAdjustVertical, kAdjustHorizontal}) Put(id, on, Format("%+d", *NumberAt(id)));
  for (int id = kFormwork.first; id <= kFormwork.last; ++id) Put(id, on && !wall_.block, Format("%2d", wall_.block ? 0 : *NumberAt(id)));
  for (int id = kSlits.first; id <= kSlits.last; ++id) PutTick(id, on, *FlagAt(id));
  PutChoice(kSlitWidth, on, wall_.choices.slits.widthClass);
  PutChoice(kSealing, on, wall_.choices.sealing);
}

void Cad_17::ShowButtons() {
  const bool free = busy_ == Busy::Free && stage_ != Stage::NoLine, inSection = field_ == kSection, inDivision = field_ == kDivision;
  Enable(kReverse, free);
  Enable(kCopyToAll, free && inDivision);
  Enable(kPrint, free && inDivision);
  Enable({kProvisional, kActual}, (free && !inSection) || busy_ == Busy::Sections);  // which brings it to the front
  Enable(kFittings, free || busy_ == Busy::Fittings);
  Enable(kF10, free && !inSection && (inDivision || stage_ == Stage::Details));
  PutText(kF10, inDivision ? "[F10] 終 了" : "[F10] 登 録");
}

void Cad_17::EvPaint(ui::Canvas& canvas) {
  canvas.SetScale(ui::zoom, ui::zoom);
  DrawFormGround(canvas);
  DrawSketch(canvas, wall_);
  if (stage_ == Stage::NoLine) return;
  plan::ElevationDrawing elevation(canvas, state_);
  elevation.Draw();
  if (stage_ == Stage::Division) return;
  elevation.DrawPanels(static_cast<std::size_t>(division_) + 1);
  const Record wall = WallAsShown();
  const auto draw = [&](int row) {
    if (const auto item = plan::OpeningOf(state_, wall, row)) elevation.DrawOpening(wall, *item, row == movingRow_);
  };
  for (int row = 0; row < wall.OpeningRows(); ++row)
    if (row != movingRow_) draw(row);
  if (movingRow_ >= 0) draw(movingRow_);  // over the others
}
