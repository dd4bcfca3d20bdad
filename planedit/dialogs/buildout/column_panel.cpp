#include "planedit/dialogs/buildout/column_panel.h"

#include "common/buildout/column_buildout.h"
#include "common/buildout/storey_buildouts.h"
#include "common/core/number.h"
#include "plan/bodies/column_height.h"
#include "planedit/dialogs/buildout/column_figure.h"

using namespace column_figure;

Cad_7c::Cad_7c(Dialog& host, PlanWindow& plan) : BuildoutPanel(host, plan, kLayout) {}

const ColumnSectionRecord* Cad_7c::Section() const { return plan::Registered(state_.now.sections.columns, section_); }

void Cad_7c::ShowSpec() {
  for (int face = 0; face < 4; ++face) ShowFace(face, state_.placement.column.buildoutThickness[face]);
  ShowSection(0, 0);
}

void Cad_7c::ShowSection(int section, int rotation) {
  section_ = section;
  column_figure::ShowSection(*this, Section(), rotation);
  const std::optional<plan::Mm> height = MeasureHeight();
  const plan::Mm straight = height ? plan::ToMm(state_.now.columns[state_.placement.targetMember - 1].straightHeight) : 0;
  ShowHeight(*this, height, Section() && state_.pickMode == plan::PickMode::InclinedColumn ? std::optional(straight) : std::nullopt);
  ShowAnchorage(*this, state_.placement.column);
  if (!Section()) return;
  int number = 0;
  for (const auto& face : state_.placement.formwork.column.value_or(plan::ColumnFaces{}))
    ShowFormwork(*this, state_.keyPlan, number++, face.firstFormwork, face.secondFormwork);
}

// Of a column that stands there already. On a foundation its bars are anchored.
std::optional<plan::Mm> Cad_7c::MeasureHeight() {
  const int slot = state_.placement.targetMember - 1;
  if (!Section() || slot >= state_.now.columns.used) return {};
  if (const plan::Mm entered = plan::ToMm(state_.now.columns[slot].height)) return entered;
  const plan::ColumnHeightRecord heights = plan::ColumnHeightData(state_, slot);
  I32& anchored = state_.placement.column.buildoutAnchorFlags;
  if (heights.baseHeight != 0 && !takeoff::IsBuiltOut(state_.now.columns[slot])) anchored = anchored | takeoff::kAnchoredBelow;
  return heights.height;
}

void Cad_7c::EvEntered(int id) {
  if (!TakeFace(*this, id, Number(Entry(id)), state_.placement.column)) ReturnToHost();
}

void Cad_7c::Command(int id) {
  if (!TakeAnchorage(*this, id, state_.placement.column)) BuildoutPanel::Command(id);
}

void Cad_7c::EvPaint(ui::Canvas& canvas) { Draw(canvas, *this, Section()); }
