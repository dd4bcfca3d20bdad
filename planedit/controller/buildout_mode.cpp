// The build-out mode of the member set: a pick opens the lines of the members there, and C copies the last ones onto another
#include "plan/bodies/member_area.h"
#include "planedit/buildout/unedited_lines.h"
#include "planedit/controller/controller.h"
#include "planedit/placement/change_members.h"

namespace plan {
namespace {

const char* NothingToOpen(MemberKind kind) {
  switch (kind) {
    case MemberKind::Column: return "旗の位置に、柱はありません！";
    case MemberKind::Beam: return "旗の位置に、梁はありません！";
    case MemberKind::Slab: return "旗の位置に、スラブはありません！";
    case MemberKind::IsolatedFooting: return "独立基礎の雑入力はありません！";
    case MemberKind::ContinuousFooting: return "連続基礎の雑入力はありません！";
    default: return "旗の位置に、壁はありません！";
  }
}

bool IsReady(Project& project) {  // rules and neighbours as the take-off would find them now. False: told
  return project.ReadRules() && project.LoadNeighbours() && project.OpenLines();
}

void OpenBuildoutAtFlag(Controller& editor) {
  const MemberKind kind = editor.state.currentKind;
  if (editor.state.hits.empty() || (MaskOf(kind) & kFootings)) {
    editor.Refuse(NothingToOpen(kind), "Error !");
    return editor.Finish();
  }
  IsReady(editor.project) ? editor.Open(Waiting::Buildout) : editor.Finish();
}

void OpenBuildoutOf(Controller& editor, int member) {
  if (editor.state.currentKind == MemberKind::Beam && member != 0) {  // picked as a whole, it keeps the piece that is built out
    const Beam& beam = editor.state.now.beams[member - 1];
    editor.state.hits = {{member, beam.pieceLength, beam.pieceFromStart != 0}};
  }
  if (editor.state.currentKind == MemberKind::Wall && member != 0) {
    if (!IsReady(editor.project)) return editor.Finish();  // before it is divided: only the closing dialog joins it again
    editor.state.hits = {{WallPartAtMarker(editor.state, editor.project.engine, member)}};
  }
  OpenBuildoutAtFlag(editor);
}

void JoinWalls(Controller& editor) {  // the one to copy from keeps its place, not its number
  PlanState& state = editor.state;
  const int source = state.currentKind == MemberKind::Wall ? state.miscCopySource : 0;
  const Segment axis = source != 0 ? LineOf(state.now.walls[source - 1].axis) : Segment{};
  editor.project.engine.JoinWalls();
  if (source == 0 || state.miscCopySource != 0) return;
  const Point within{axis.a.x + (axis.b.x - axis.a.x) / 3, axis.a.y + (axis.b.y - axis.a.y) / 3};
  state.miscCopySource = MemberAtPoint(state, MemberKind::Wall, within);
}

bool CopyMemberBuildout(Controller& editor, int command) {
  if (command != kCopyKey) return false;
  PlanState& state = editor.state;
  Project& project = editor.project;
  const int source = state.miscCopySource, target = state.picked.count == 0 ? MemberAtPoint(state, state.currentKind, state.marker) : 0;
  if (source == 0 || target == 0 || source == target) return editor.Beep(), true;
  if (IsReady(project)) {
    const int part = state.currentKind == MemberKind::Wall ? WallPartAtMarker(state, project.engine, target) : target;
    CopyBuildout(state, project.engine, project.lines, source - 1, part - 1);
    JoinWalls(editor);
  }
  editor.Redraw();
  return true;
}

void ResumeAfterBuildout(Controller& editor, int) {
  JoinWalls(editor);
  editor.Finish();
  editor.PauseAfterPick();
}

}  // namespace

extern const ItemRow kBuildoutMode{.item = Item::MemberSet,
                                   .input = InputMode::Buildout,
                                   .kinds = kColumns | kBeams | kSlabs | kFootings | kWalls,
                                   .rangeKinds = kColumns | kBeams | kSlabs | kWalls,
                                   .enter = [](Controller& editor) { editor.state.pickMode = ByOnePoint(editor.state.currentKind); },
                                   .key = CopyMemberBuildout,
                                   .member = OpenBuildoutOf,
                                   .points = [](Controller& editor, bool) { OpenBuildoutAtFlag(editor); },
                                   .range = OpenBuildoutAtFlag,
                                   .answers = {{Waiting::Buildout, AnswerCode::Buildout, ResumeAfterBuildout}}};

}  // namespace plan
