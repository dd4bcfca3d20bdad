#include "planedit/dialogs/buildout_editor/column_takeoff_panel.h"

#include "common/buildout/storey_buildouts.h"
#include "common/core/number.h"
#include "planedit/dialogs/buildout/column_figure.h"

using namespace column_figure;

Cad_Fc::Cad_Fc(Cad_Fks& host) : TakeoffPanel(host, kLayout, {kFaces, kFaces + 3}), column_(job_.First<plan::Column>()), entered_(column_) {}

plan::MemberFigures Cad_Fc::Figures() const {
  takeoff::ColumnBuildout figures = job_.Figures().Of(column_);
  for (int side = 0; side < 4; ++side)
    figures.side[side].thickness = takeoff::WithinReach(entered_.buildoutThickness[figures.round ? 0 : side]);
  return figures;
}

void Cad_Fc::ShowSpec() {
  const takeoff::ColumnBuildout figures = job_.Figures().Of(column_);
  if (figures.onSupport && column_.height == 0 && !takeoff::IsBuiltOut(column_))
    column_.buildoutAnchorFlags = column_.buildoutAnchorFlags | takeoff::kAnchoredBelow;
  SetText(kHeading, "【柱】");
  ShowSection(*this, state_.now.sections.Of(column_), column_.rotation);
  ShowHeight(*this, figures.height, column_.inclined != 0 ? std::optional(plan::ToMm(column_.straightHeight)) : std::nullopt);
  for (int face = 0; face < 4; ++face) {
    ShowFormwork(*this, state_.keyPlan, face, column_.face[face].firstFormwork, column_.face[face].secondFormwork);
    ShowFace(face, entered_.buildoutThickness[face]);
  }
  ShowAnchorage(*this, column_);
  ShowHoopLength();
}

void Cad_Fc::ShowStored() {
  std::ranges::copy(column_.buildoutThickness, entered_.buildoutThickness);
  ShowSpec();
}

void Cad_Fc::ShowHoopLength() {
  const auto [first, second] = takeoff::ColumnHoopLength(std::get<takeoff::ColumnBuildout>(Figures()), state_.spec);
  SetText(kHoop, first + second != 0 ? "フープ長" : "");
  SetText(kHoop + 1, first + second != 0 ? Format("  =%5d", first + second) : "");
}

void Cad_Fc::EvEntered(int id) {
  if (!TakeFace(*this, id, Number(Entry(id)), entered_)) Focus(kTakeOff);
  ShowHoopLength();
}

void Cad_Fc::Command(int id) {
  if (!TakeAnchorage(*this, id, column_)) TakeoffPanel::Command(id);  // the boxes count without new lines, as those of the host
}

void Cad_Fc::CmTakeoff() {
  entered_.buildoutAnchorFlags = column_.buildoutAnchorFlags;
  if (takeoff::IsBuiltOut(entered_)) {
    job_.TakeOff(entered_, host_.Choices());
    return ShowLines();
  }
  constexpr const char* kQuestion =
      "コンクリート寸法が入力されていません！\n\nこのまま処理を続行すると既存の明細データは、クリアされます。\n\n処理を続行しますか？";
  if (AskToClear(kQuestion, kFaces)) ShowAnchorage(*this, column_);
}

void Cad_Fc::EvPaint(ui::Canvas& canvas) { Draw(canvas, *this, state_.now.sections.Of(column_)); }
