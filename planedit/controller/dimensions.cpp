// The dimensions item: the distance between two points, or the length of an arc over them
#include "common/core/number.h"
#include "plan/bodies/arcs.h"
#include "planedit/controller/controller.h"

namespace plan {
namespace {

std::string DistanceText(const PlanState& state) {
  return Format("二点間の距離 = %7d mm", RoundHalfUp(SegmentLength(state.picked.FirstTwo())));
}

void Measure(Controller& editor, bool) {
  editor.state.measuresArc ? editor.Open(Waiting::ArcHeight) : editor.Open(Waiting::Measurement, 0, DistanceText(editor.state));
}

void MeasureArc(Controller& editor, int taken) {
  const PlanState& state = editor.state;
  const auto arc = taken != 0 ? ArcFromChord(state.picked.FirstTwo(), state.keptArcHeight) : std::nullopt;
  if (!arc) return editor.Finish();
  editor.Open(Waiting::Measurement, 0,
              DistanceText(state) + Format(" \n\n       弧の高さ = %7d mm\n\n       弧の長さ = %7d mm", state.keptArcHeight, arc->length));
}

bool ChangeShape(Controller& editor, int command) {
  if (command == kF1) editor.state.measuresArc = !editor.state.measuresArc;
  return command == kF1;
}

}  // namespace

extern const ItemRow kDimensions{.item = Item::Dimensions,
                                 .picks = Picks::Region,
                                 .prompt = Prompt::Dimensions,
                                 .f1 = "直線／円弧",
                                 .key = ChangeShape,
                                 .points = Measure,
                                 .answers = {{Waiting::ArcHeight, AnswerCode::ArcHeight, MeasureArc}}};

}  // namespace plan
