// The member set: columns, beams, slabs and footings are placed, replaced and deleted, one pick or a whole range at a time
#include "plan/bodies/search.h"
#include "planedit/controller/controller.h"
#include "planedit/controller/view.h"
#include "planedit/placement/change_members.h"
#include "planedit/placement/place_member.h"

namespace plan {
namespace {

void PickMember(Controller& editor, int member) { member == 0 ? editor.Beep() : editor.Open(Waiting::MemberSet); }

void PickPoints(Controller& editor, bool shift) {
  const PickMode way = editor.state.pickMode;
  const bool line = way == PickMode::BeamLine || way == PickMode::FootingLine;
  editor.Open(shift && line ? Waiting::MoveBox : Waiting::MemberSet);
}

void SetPickedMember(Controller& editor, int setting) {
  SetMember(editor.state, editor.host, editor.project.engine, static_cast<Setting>(setting));
  editor.EndSetting();
  editor.PauseAfterPick();
}

void MoveLine(Controller& editor, int shift) {  // two signed halves
  const Point by{static_cast<std::int16_t>(shift & 0xFFFF), static_cast<std::int16_t>(shift >> 16)};
  auto& points = editor.state.picked.at;
  const Box limits = PlanLimits(editor.state.keyPlan);
  if (!Holds(limits, points[0] + by) || !Holds(limits, points[1] + by)) return;
  points[0] = points[0] + by;
  points[1] = points[1] + by;
  editor.state.hits = FindHits(editor.state);
  editor.Redraw();
  editor.reply = 1;
}

void CloseMoveBox(Controller& editor, int end) { BoxEnd{end} == BoxEnd::LineTaken ? editor.Open(Waiting::MemberSet) : editor.Finish(); }

void DeleteRange(Controller& editor, int) {
  editor.project.engine.DeleteMembers(editor.state.currentKind, editor.state.range.members);
  editor.Redraw();
}

}  // namespace

extern const ItemRow kMemberSet{
    .item = Item::MemberSet,
    .kinds = kColumns | kBeams | kSlabs | kFootings,
    .rangeKinds = kBeams | kSlabs,
    .picks = Picks::Ways,
    .prompt = Prompt::Place,
    .levels = true,
    .member = PickMember,
    .points = PickPoints,
    .range = [](Controller& editor) { editor.Open(Waiting::RangeBox); },
    .answers = {{Waiting::MemberSet, AnswerCode::MemberSet, SetPickedMember},
                {Waiting::MoveBox, AnswerCode::MoveLine, MoveLine},
                {Waiting::MoveBox, AnswerCode::BoxClosed, CloseMoveBox},
                {Waiting::RangeBox, AnswerCode::BoxClosed, [](Controller& editor, int) { editor.Finish(); }},
                {Waiting::RangeBox, AnswerCode::DeleteRange, DeleteRange},
                {Waiting::RangeBox, AnswerCode::AskRangeExtension, [](Controller& editor, int) { editor.Open(Waiting::RangeExtension); }},
                {Waiting::RangeExtension, AnswerCode::RangeExtension, [](Controller& editor, int) { ExtendBeams(editor.state); }}}};

}  // namespace plan
