// Walls in the member set: a line or a wall for the wall dialog, a range to copy or delete, and the two input modes that set walls
// without the dialog
#include "common/core/number.h"
#include "plan/bodies/arcs.h"
#include "plan/bodies/bodies.h"
#include "planedit/buildout/unedited_lines.h"
#include "planedit/controller/controller.h"
#include "planedit/placement/place_walls.h"

namespace plan {
namespace {

void OpenWallDialog(Controller& editor, MemberShape shape) {
  LineSection& line = editor.state.section;
  const auto arc = shape == MemberShape::Arc ? ArcFromChord(editor.state.picked.FirstTwo(), line.arcRise) : std::nullopt;
  line.shape = shape;
  line.arcLength = arc ? arc->length : 0;
  editor.Open(Waiting::Wall);
}

void PickWall(Controller& editor, int number) {
  if (number == 0) return editor.Beep();
  PlanState& state = editor.state;
  const Wall& wall = state.now.walls[number - 1];
  const Segment axis = LineOf(wall.axis);
  state.picked = {2, {axis.a, axis.b}};
  if (ShapeOf(wall) == MemberShape::Arc) state.section.arcRise = ToMm(ArcOf(wall).rise);
  OpenWallDialog(editor, ShapeOf(wall));
}

void TakeWalls(Controller& editor) {  // the marker goes to their ends from now on
  editor.project.engine.JoinWalls();
  editor.state.grid = CollectGrid(editor.state);
  editor.EndSetting();
}

void CloseMoveBox(Controller& editor, int end) {
  if (BoxEnd{end} != BoxEnd::LineTaken) return TakeWalls(editor);
  editor.state.pickMode == PickMode::WallArc ? editor.Open(Waiting::ArcHeight) : OpenWallDialog(editor, MemberShape::Straight);
}

void CloseArcHeight(Controller& editor, int taken) { taken != 0 ? OpenWallDialog(editor, MemberShape::Arc) : TakeWalls(editor); }

void TellOverflow(Controller& editor) {
  editor.Refuse(Format("登録件数オーバーフロー\n\n登録可能件数は %d 件です。", editor.state.now.walls.Capacity()));
}

void Paste(Controller& editor, int) {
  PlanState& state = editor.state;
  const auto& [copied, origin, storey] = state.copiedWalls;
  std::vector<int> sources;
  std::vector<Segment> copies;
  for (const Wall& copy : copied) {
    const auto same = [&](const Wall& wall) { return std::ranges::equal(wall.axis, copy.axis) && wall.section == copy.section; };
    const auto source = std::ranges::find_if(state.now.walls.Used(), same);
    if (source != state.now.walls.Used().end()) sources.push_back(state.now.walls.SlotOf(*source) + 1);
    copies.push_back(LineOf(copy.axis) + (state.marker - origin));
  }
  if (editor.project.LoadNeighbours()) {
    const LinesOfCopiedWalls lines(state, sources);
    PasteWalls(editor.project, state.marker) ? lines.Renew(state, editor.project.lines, copies) : TellOverflow(editor);
  }
  TakeWalls(editor);
  editor.PauseAfterPick();
}

void SetRun(Controller& editor, bool) {
  const Placed placed = editor.project.LoadNeighbours() ? SetWallRun(editor.project) : Placed::Nothing;
  if (placed == Placed::Full) TellOverflow(editor);
  if (placed == Placed::Nothing) editor.Beep();
  TakeWalls(editor);
}

}  // namespace

extern const ItemRow kWallSet{
    .item = Item::MemberSet,
    .kinds = kWalls,
    .rangeKinds = kWalls,
    .picks = Picks::Ways,
    .prompt = Prompt::Place,
    .member = PickWall,
    .points = [](Controller& editor, bool) { editor.Open(Waiting::MoveBox); },
    .range = [](Controller& editor) { editor.Open(Waiting::RangeBox); },
    .answers = {{Waiting::MoveBox, AnswerCode::BoxClosed, CloseMoveBox},
                {Waiting::MoveBox, AnswerCode::WallsCopied, [](Controller& editor, int) { editor.Redraw(); }},
                {Waiting::ArcHeight, AnswerCode::ArcHeight, CloseArcHeight},
                {Waiting::Wall, AnswerCode::Wall, [](Controller& editor, int) { TakeWalls(editor); }},
                {Waiting::RangeBox, AnswerCode::TakeRange, [](Controller& editor, int) { TakeWallsOfRange(editor.project); }}}};

extern const ItemRow kWallPaste{.item = Item::MemberSet, .input = InputMode::WallPaste, .kinds = kWalls, .member = Paste};

extern const ItemRow kWallRun{.item = Item::MemberSet,
                              .input = InputMode::WallRun,
                              .kinds = kWalls,
                              .enter =
                                  [](Controller& editor) {
                                    if (PicksExisting(editor.state.pickMode)) editor.state.pickMode = PickMode::WallLine;
                                  },
                              .points = SetRun};

}  // namespace plan
