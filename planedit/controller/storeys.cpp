#include "planedit/controller/storeys.h"

#include "common/core/number.h"
#include "common/files/old_sizes.h"
#include "plan/bodies/search.h"
#include "planedit/controller/texts.h"
#include "planedit/placement/change_members.h"
#include "planedit/placement/noted_proposals.h"
#include "planedit/placement/storey_copy.h"

namespace plan {
namespace {

bool RefusedForEarthwork(Controller& editor, const char* what) {
  if (editor.state.keyPlan.earthwork == 0) return false;
  editor.host.Message(std::string("現在土工事の計算のため、他の階層の基礎を基礎階で使用しています。\n\n") + what +
                          "は“基礎のコピー処理”で復旧処理後に使用可能となります。",
                      "警告！");
  return true;
}

bool RefusesStorey(Controller& editor, int storey) { return storey > 0 && RefusedForEarthwork(editor, "上階の入力"); }

void Return(Controller& editor, int home) {  // after a job that has read other storeys
  editor.state.modified = false;             // what could not be stored has been told
  editor.project.RenewLines();
  if (!editor.project.files.ReadStorey(editor.state, home)) editor.Do({Effect::Leave});
}

void AskSectionChange(Controller& editor) {
  if (!RefusedForEarthwork(editor, "断面変更処理") && editor.project.ReadRules()) editor.Ask(Item::SectionChange, Waiting::SectionBox);
}

void AskCopy(Controller& editor) {
  if (editor.project.ReadRules()) editor.Ask(Item::CopyStorey, Waiting::CopyBox);
}

// "2F： 柱 12　梁 23", empty without any
template <class Count>
std::string MembersText(const Project& project, int storey, int kinds, Count count) {
  std::string text;
  for (const MemberKind kind : kMemberKinds) {
    if (const int members = kinds & MaskOf(kind) ? count(kind) : 0) text += Format("　%s %d", NameOf(kind), members);
  }
  return text.empty() ? "" : NameOf(project, storey) + "：" + text;
}

std::string Question(const char* what, const std::string& members) {
  return members.empty() ? "" : std::string(what) + "\n\n" + members + "\n\n続けますか？";
}

void TakeClearChoice(Controller& editor, int mask) {
  PlanState& state = editor.state;
  const int kinds = mask & ~kWholeStorey;
  if (mask & kWholeStorey) editor.project.engine.Clear(kinds);
  if (kinds == 0 || (mask & kWholeStorey)) return editor.Rest();
  editor.Enter(Item::ClearStorey);
  state.operationKinds = kinds;
  for (const MemberKind kind : {MemberKind::Column, MemberKind::Wall, MemberKind::ContinuousFooting, MemberKind::IsolatedFooting,
                                MemberKind::Slab, MemberKind::Beam}) {
    if (kinds & MaskOf(kind)) state.currentKind = kind;  // the last one that has a level
  }
}

void AskToClearRegion(Controller& editor, bool) {
  const PlanState& state = editor.state;
  const std::string question = QuestionBeforeClear(editor.project, state.operationKinds, state.picked.Region());
  if (!question.empty()) return editor.Open(Waiting::ClearQuestion, 0, question);
  editor.Beep();
  editor.DropFlags();
}

void ClearRegion(Controller& editor, int wanted) {
  if (wanted != 0) editor.project.engine.Clear(editor.state.operationKinds, editor.state.picked.Region());
  editor.Finish();
}

}  // namespace

extern const ItemRow kChooseStorey{.item = Item::ChooseStorey,
                                   .choose = [](Controller& editor) { editor.Ask(Item::ChooseStorey, Waiting::StoreyList); }};
extern const ItemRow kCopyStorey{.item = Item::CopyStorey, .choose = AskCopy};
extern const ItemRow kSectionChange{.item = Item::SectionChange, .choose = AskSectionChange};
extern const ItemRow kClearStorey{.item = Item::ClearStorey,
                                  .picks = Picks::Region,
                                  .prompt = Prompt::Region,
                                  .levels = true,
                                  .choose = [](Controller& editor) { editor.Ask(Item::ClearStorey, Waiting::ClearBox); },
                                  .points = AskToClearRegion,
                                  .answers = {{Waiting::ClearBox, AnswerCode::ClearStorey, TakeClearChoice},
                                              {Waiting::ClearQuestion, AnswerCode::ClearStorey, ClearRegion}}};

std::string QuestionBeforeCopy(Project& project, const CopyChoice& choice) {
  constexpr int kMostLines = 10;  // of the box
  std::string members;
  int lines = 0;
  for (const int storey : choice.storeys) {
    StoreyTables there;
    if (!project.files.ReadMembers(project.state, storey, there)) return "";  // told; the copy will not come further
    const std::string text = MembersText(project, storey, choice.kinds, [&](MemberKind kind) { return CountOf(there, kind); });
    if (!text.empty() && ++lines <= kMostLines) members += (lines > 1 ? "\n" : "") + text;
  }
  if (lines > kMostLines) members += Format("\nほか %d 階", lines - kMostLines);
  return Question("コピー先の部材が入れ替わります。", members);
}

std::string QuestionBeforeClear(const Project& project, int kinds, std::optional<Box> area) {
  const PlanState& state = project.state;
  const auto count = [&](MemberKind kind) {
    return area ? static_cast<int>(MembersInRect(state, kind, *area).size()) : CountOf(state.now, kind);
  };
  return Question("次の部材を削除します。", MembersText(project, state.currentStorey, kinds, count));
}

void ChooseStorey(Controller& editor, std::optional<int> storey) {
  const bool other = storey && *storey != editor.state.currentStorey;
  if (other && !RefusesStorey(editor, *storey) && editor.project.ChangeStorey(*storey)) {
    editor.state.currentLevel = 0;  // that of another storey's members
    editor.DropFlags();
  }
  editor.Rest();
}

void CopyStorey(Controller& editor, CopyChoice choice) {
  Project& project = editor.project;
  std::ranges::sort(choice.storeys);
  const bool chosen = choice.kinds != 0 && !choice.storeys.empty();
  if (!chosen || RefusesStorey(editor, choice.storeys.back()) || !project.Save()) return editor.Rest();
  project.KeepSlitChoice(choice.slits);
  const auto copy = std::make_shared<StoreyCopy>(project, choice.kinds);
  editor.Begin({choice.storeys, [&editor, copy](int storey) { return copy->Into(editor.project, editor.host, storey); },
                [&editor, home = editor.state.currentStorey](bool) { Return(editor, home); }});
}

void ChangeSections(Controller& editor, Refit refit, bool slits) {
  if (refit == Refit::Nothing) return editor.Rest();
  Project& project = editor.project;
  const int home = editor.state.currentStorey;
  project.KeepSlitChoice(slits);
  editor.DropFlags();
  if (refit == Refit::ThisStorey) return editor.Begin({{home}, [&project](int) { return project.RefitMembers(); }, {}});
  if (!project.Save()) return editor.Rest();
  MarkOldSizes(editor.state.folder);  // until the last storey is done
  std::vector<int> storeys;
  for (int storey = 0; storey <= Storeys(editor.state.keyPlan); ++storey) storeys.push_back(storey);
  const auto refitStorey = [&project](int storey) {
    return project.files.ReadStorey(project.state, storey) && project.RefitMembers() &&
           project.files.WriteStorey(project.state, project.lines);
  };
  const auto end = [&editor, home](bool done) {
    Return(editor, home);
    if (!done) return;
    EndOldSizes(editor.state.folder);
    RenewProposals(editor.project.owner, editor.state);
    editor.RunProgram(Waiting::Sectfix);
  };
  editor.Begin({storeys, refitStorey, end, true});
}

}  // namespace plan
