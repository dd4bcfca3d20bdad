#include "planedit/dialogs/walls/arc_height_dialog.h"

#include "plan/walls/wall_record.h"

using plan::AnswerCode;

namespace {

bool Measures(const plan::PlanState& state) { return state.mode == plan::Item::Dimensions; }
plan::Mm& RiseOf(plan::PlanState& state) { return Measures(state) ? state.keptArcHeight : state.section.arcRise; }

}  // namespace

Cad_173::Cad_173(PlanWindow& plan)
    : Cad_73(plan.Window(), plan, RiseOf(plan.State()), ChildResult(AnswerCode::ArcHeight, 0), ChildResult(AnswerCode::ArcHeight, 1)) {}

bool Cad_173::Suits(plan::Mm rise) {
  const auto arc = plan::ArcFromChord(state_.picked.FirstTwo(), rise);
  if (Measures(state_) || (arc && plan::IsStorable(*arc))) return true;
  platform::Box(Handle(), "弧の高さが小さすぎます！\n\n計算できません！", "Error !");
  return false;
}
