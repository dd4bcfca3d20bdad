// The items that put the members of a region on another level: beams and slabs, or footings
#include "planedit/controller/controller.h"
#include "planedit/placement/change_members.h"

namespace plan {
namespace {

void ChooseKinds(Controller& editor) {  // this kind alone, and with the same key all again
  PlanState& state = editor.state;
  const int alone = MaskOf(state.currentKind);
  state.operationKinds = state.operationKinds == alone ? editor.Row().kinds : alone;
}

void AskLevel(Controller& editor, bool) {
  const Item item = editor.state.mode;
  editor.prompt = item == Item::LevelDifference ? Prompt::LevelDifference : Prompt::FootingDepth;
  editor.Open(Waiting::ValuePopup, static_cast<int>(item));
}

void ApplyLevel(Controller& editor, int level) {
  PlanState& state = editor.state;
  if (level != kNoValue) SetLevels(state, editor.project.engine, state.operationKinds, state.picked.Region(), level);
  editor.Finish();
}

}  // namespace

extern const ItemRow kLevelDifference{.item = Item::LevelDifference,
                                      .kinds = kBeams | kSlabs,
                                      .picks = Picks::Region,
                                      .prompt = Prompt::Region,
                                      .levels = true,
                                      .kindChosen = ChooseKinds,
                                      .points = AskLevel,
                                      .answers = {{Waiting::ValuePopup, AnswerCode::LevelDifference, ApplyLevel}}};

extern const ItemRow kFootingDepth{.item = Item::FootingDepth,
                                   .kinds = kFootings,
                                   .picks = Picks::Region,
                                   .prompt = Prompt::Region,
                                   .levels = true,
                                   .kindChosen = ChooseKinds,
                                   .points = AskLevel,
                                   .answers = {{Waiting::ValuePopup, AnswerCode::FootingDepth, ApplyLevel}}};

}  // namespace plan
