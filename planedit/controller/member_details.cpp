// The items that change one thing about the member under the marker: dummy mark, haunches, eccentricity, column height
#include "plan/bodies/bodies.h"
#include "plan/bodies/column_height.h"
#include "planedit/controller/controller.h"
#include "planedit/placement/change_members.h"
#include "planedit/placement/eccentricity.h"

namespace plan {
namespace {

void PickDummy(Controller& editor, int member) {
  if (member == 0) return editor.Beep();
  const MemberKind kind = editor.state.currentKind;
  Cad_Sub& engine = editor.project.engine;
  if (kind == MemberKind::Wall && !editor.project.LoadNeighbours()) return editor.Finish();
  FlipDummy(editor.state, kind, kind == MemberKind::Wall ? WallPartAtMarker(editor.state, engine, member) : member);
  engine.JoinWalls();
  editor.Finish();
}

void PickHaunch(Controller& editor, int beam) {
  if (beam != 0 && ShapeOf(editor.state.now.beams[beam - 1]) != MemberShape::Arc) return editor.Open(Waiting::Haunch);
  editor.DropFlags();
  editor.Beep();
}

void PickFooting(Controller& editor, int footing) {
  if (footing == 0) return editor.Refuse("マーカーの位置に独立基礎は有りません");
  ReadEccentricity(editor.state, footing);
  editor.Open(Waiting::Eccentricity);
}

void MoveFooting(Controller& editor, int answer) {
  const IsolatedFooting& footing = editor.state.now.isolatedFootings[editor.state.placement.targetMember - 1];
  if (answer == 0) editor.project.engine.Refitted(BoxOf(footing), [&] { SetEccentricity(editor.state); });
  editor.Finish();
}

void EnterColumnHeight(Controller& editor) {
  if (editor.project.LoadNeighbours()) editor.Enter(Item::ColumnHeight);
}

void ComputeHeights(Controller& editor) {
  if (editor.project.LoadNeighbours()) ComputeColumnHeights(editor.state);
}

void PickColumn(Controller& editor, int column) {
  column == 0 ? editor.Refuse("マーカーの位置に柱は有りません！") : editor.Open(Waiting::ColumnHeight);
}

void SetColumnHeight(Controller& editor, int height) {  // in plan units; 0: the computed one; -1: cancelled
  PlanState& state = editor.state;
  if (height >= 0) {
    state.now.columns[state.placement.targetMember - 1].height = height;
    state.modified = true;
  }
  editor.Finish();
}

}  // namespace

extern const ItemRow kDummies{.item = Item::Dummies,
                              .kinds = kColumns | kBeams | kSlabs | kFootings | kWalls,
                              .picks = Picks::Member,
                              .prompt = Prompt::Member,
                              .levels = true,
                              .member = PickDummy};

extern const ItemRow kHaunch{.item = Item::Haunch,  // its dialog changes the beam itself
                             .kinds = kBeams,
                             .picks = Picks::Member,
                             .prompt = Prompt::Member,
                             .levels = true,
                             .member = PickHaunch,
                             .answers = {{Waiting::Haunch, AnswerCode::Haunch, [](Controller& editor, int) { editor.Finish(); }}}};

extern const ItemRow kEccentricity{.item = Item::Eccentricity,
                                   .kinds = kIsolatedFootings,
                                   .picks = Picks::Member,
                                   .prompt = Prompt::Member,
                                   .levels = true,
                                   .member = PickFooting,
                                   .answers = {{Waiting::Eccentricity, AnswerCode::Eccentricity, MoveFooting}}};

extern const ItemRow kColumnHeight{.item = Item::ColumnHeight,
                                   .kinds = kColumns,
                                   .picks = Picks::Member,
                                   .prompt = Prompt::Member,
                                   .choose = EnterColumnHeight,
                                   .beforeDrawing = ComputeHeights,
                                   .member = PickColumn,
                                   .answers = {{Waiting::ColumnHeight, AnswerCode::ColumnHeight, SetColumnHeight}}};

}  // namespace plan
