// The input modes of the member set that tell about the bars of a member: joints, splices, top bars, web bars, cages
#include "planedit/controller/controller.h"
#include "planedit/placement/bar_details.h"

namespace plan {
namespace {

template <Waiting kDialog>
void OpenForPicked(Controller& editor) {
  const PlanState& state = editor.state;
  if (state.hits.empty()) return editor.Refuse("部材が選択されていません！\n\n'Shift+Enter'で旗を立て範囲を指定します。");
  if (!editor.project.ReadRules()) return editor.Finish();  // the dialogs show them, and their editor may run beside this one
  editor.Open(kDialog, kDialog == Waiting::TopBars ? EndsWithTopBars(state, state.hits.front().member - 1) : 0);
}

template <Waiting kDialog>
void OpenForMember(Controller& editor, int) {
  OpenForPicked<kDialog>(editor);
}

template <void (*kStore)(PlanState&, int)>
void Take(Controller& editor, int answer) {
  constexpr int kCancelled = -1;
  if (answer != kCancelled) kStore(editor.state, answer);
  editor.Finish();
}

}  // namespace

extern const ItemRow kMechanicalJoints{
    .item = Item::MemberSet,
    .input = InputMode::MechanicalJoints,
    .kinds = kBeams,
    .member = OpenForMember<Waiting::MechanicalJoints>,
    .answers = {{Waiting::MechanicalJoints, AnswerCode::MechanicalJoints, Take<SetMechanicalJoints>},
                {Waiting::JointDefaults, AnswerCode::JointDefaults, [](Controller& editor, int) { editor.Finish(); }}}};

extern const ItemRow kWeldedSplices{.item = Item::MemberSet,
                                    .input = InputMode::WeldedSplices,
                                    .kinds = kBeams,
                                    .member = OpenForMember<Waiting::WeldedSplices>,
                                    .range = OpenForPicked<Waiting::WeldedSplices>,
                                    .answers = {{Waiting::WeldedSplices, AnswerCode::WeldedSplices, Take<SetWeldedSplices>}}};

extern const ItemRow kTopBarLengths{.item = Item::MemberSet,
                                    .input = InputMode::TopBars,
                                    .kinds = kBeams,
                                    .member = OpenForMember<Waiting::TopBars>,
                                    .answers = {{Waiting::TopBars, AnswerCode::TopBars, Take<SetTopBars>}}};

extern const ItemRow kWebBarAnchorages{.item = Item::MemberSet,
                                       .input = InputMode::WebBars,
                                       .kinds = kBeams,
                                       .member = OpenForMember<Waiting::WebBars>,
                                       .range = OpenForPicked<Waiting::WebBars>,
                                       .answers = {{Waiting::WebBars, AnswerCode::WebBars, Take<SetWebBarAnchorage>}}};

extern const ItemRow kCages{.item = Item::MemberSet,
                            .input = InputMode::CageBars,
                            .kinds = kColumns,
                            .member = OpenForMember<Waiting::CageBars>,
                            .answers = {{Waiting::CageBars, AnswerCode::CageBars, Take<SetCage>}}};

}  // namespace plan
