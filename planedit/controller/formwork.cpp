// The formwork item: a dialog for the picked members, C for the same again, and a line along which all faces get one set of kinds
#include "plan/bodies/member_area.h"
#include "planedit/controller/controller.h"
#include "planedit/placement/assign_formwork.h"

namespace plan {
namespace {

constexpr std::size_t kMostBatchPoints = 100;

void OpenFormworkDialog(Controller& editor) {
  PlanState& state = editor.state;
  if (state.hits.empty()) {
    editor.Refuse(state.currentKind == MemberKind::Column ? "旗の位置に柱は有りません！"
                  : state.currentKind == MemberKind::Beam ? "旗の位置に梁は有りません！"
                                                          : "旗の位置にスラブは有りません！");
    return editor.Finish();
  }
  ReadFormwork(state, state.hits.front().member);
  editor.Open(Waiting::Formwork);
}

void FinishFormworkDialog(Controller& editor, int end) {
  if (FormworkEnd{end} == FormworkEnd::Confirmed) StoreFormwork(editor.state);
  editor.Finish();
  editor.PauseAfterPick();
}

void Repeat(Controller& editor) {
  PlanState& state = editor.state;
  const int member = state.picked.count == 0 && state.batchLine.empty() ? MemberAtPoint(state, state.currentKind, state.marker) : 0;
  member != 0 && RepeatFormwork(state, member) ? editor.Redraw() : editor.Beep();
}

void AddBatchPoint(Controller& editor) {
  std::vector<Point>& line = editor.state.batchLine;
  if (line.size() == kMostBatchPoints || (!line.empty() && line.back() == editor.state.marker)) return editor.Beep();
  line.push_back(editor.state.marker);
  editor.Finish();
}

void EndBatch(Controller& editor) {
  editor.state.batchLine.clear();
  editor.Finish();
}

void FinishFormworkBatch(Controller& editor, int end) {
  if (FormworkEnd{end} == FormworkEnd::Confirmed && !ApplyFormworkBatch(editor.state)) editor.Beep();  // the line meets no such face
  EndBatch(editor);
}

bool TakeKey(Controller& editor, int command) {
  const std::size_t points = editor.state.batchLine.size();
  const bool walls = editor.state.currentKind == MemberKind::Wall;  // they have no dialog here
  if (command == kCopyKey) return Repeat(editor), true;
  if (command == kCtrlEnter || ((command == kEnter || command == kShiftEnter) && (points > 0 || walls))) return AddBatchPoint(editor), true;
  if (command == kF12 && points >= 2) return editor.Open(Waiting::FormworkBatch), true;
  if (command == kEscape && points > 0) return EndBatch(editor), true;
  if (command == kF2 && points > 0) return editor.Beep(), true;
  return false;
}

void ShowWallCodes(Controller& editor) {
  if (editor.state.currentKind == MemberKind::Wall) editor.state.display.wallFormwork = 1;
}

void GuideAlongLine(Controller& editor) {
  const bool line = !editor.state.batchLine.empty() || editor.state.currentKind == MemberKind::Wall;
  if (line && editor.WaitsFor() == Waiting::Nothing) editor.prompt = Prompt::FormworkLine;
}

}  // namespace

extern const ItemRow kFormwork{.item = Item::Formwork,
                               .kinds = kColumns | kBeams | kSlabs | kWalls,
                               .picks = Picks::Ways,
                               .prompt = Prompt::Formwork,
                               .levels = true,
                               .kindChosen = ShowWallCodes,
                               .beforeDrawing = GuideAlongLine,
                               .key = TakeKey,
                               .member = [](Controller& editor, int) { OpenFormworkDialog(editor); },
                               .points = [](Controller& editor, bool) { OpenFormworkDialog(editor); },
                               .leave = [](Controller& editor) { editor.state.batchLine.clear(); },
                               .answers = {{Waiting::Formwork, AnswerCode::Formwork, FinishFormworkDialog},
                                           {Waiting::FormworkBatch, AnswerCode::Formwork, FinishFormworkBatch}}};

}  // namespace plan
