#include "planedit/dialogs/formwork/formwork_dialog.h"

#include "common/core/number.h"
#include "planedit/dialogs/formwork/beam_formwork_dialog.h"
#include "planedit/dialogs/formwork/column_formwork_dialog.h"
#include "planedit/dialogs/formwork/slab_formwork_dialog.h"

using namespace platform;
using plan::AnswerCode, plan::FormworkEnd;

namespace {

// clang-format off
const ui::KeyCommand IDA_ACCEL_9[] = {
    {F1, 101}, {F2, 102}, {F3, 103}, {F4, 104}, {Shift + F1, FormworkDialog::kShiftF1}, {Enter, kEnter}, {Escape, kEscape},
    {Up, kUp}, {Down, kDown}, {'+', FormworkDialog::kPlus}, {PadPlus, FormworkDialog::kPadPlus},
    {Shift + Enter, 889}, {Ctrl + Enter, 889}, {Ctrl + Shift + Enter, 889}, {Alt + F4, 999}};
// clang-format on

ui::Rules Answering(ui::Rules rules, bool toPanel) {
  rules.report = ChildResult(AnswerCode::Formwork, FormworkEnd::Cancelled);
  if (toPanel) rules.report.number = UM_SUBDIALOG_DONE;
  rules.sent = toPanel;
  return rules;
}

}  // namespace

std::vector<std::string> FormworkLines(const KeyPlan& building) {
  std::vector<std::string> lines = {" 0: 型枠なし"};
  for (int kind = 1; kind <= kLastFormworkKind; ++kind) lines.push_back(Format("%2d: ", kind) + std::string(FormworkName(building, kind)));
  return lines;
}

std::unique_ptr<ui::Dialog> MakeFormworkDialog(PlanWindow& plan, ui::Dialog* panel) {
  switch (plan.State().currentKind) {
    case plan::MemberKind::Column: return std::make_unique<Cad_91>(plan, panel);
    case plan::MemberKind::Beam: return std::make_unique<Cad_92>(plan, panel);
    default: return std::make_unique<Cad_93>(plan, panel);
  }
}

std::string KindText(int kind) { return kind == 0 ? "" : Format("%2d", kind); }
std::string LengthText(plan::Mm length) { return length == 0 ? "" : Format("%5d", length); }

FormworkDialog::FormworkDialog(PlanWindow& plan, ui::Dialog* panel, const ui::Layout& layout, ui::Rules rules)
    : PlanDialog(panel ? *panel : plan.Window(), plan, layout, IDA_ACCEL_9, Answering(std::move(rules), panel != nullptr)),
      placement_(plan.State().placement),
      fromPanel_(panel != nullptr) {}

void FormworkDialog::EvInitDialog() {
  PutAtEdge(*this, plan_, Side::Right);
  Fill(kKinds, FormworkLines(state_.keyPlan));
  PlanDialog::EvInitDialog();
  plan_.Prompt(plan::Prompt::FormworkNumber);
}

void FormworkDialog::EvCommand(int key) {
  if (key == kEnter || key == kEscape) PlanDialog::EvCommand(key);
}

void FormworkDialog::EvSetFocus(int id) {
  if (id != kKinds) last_ = id;
  FieldDialog::EvSetFocus(id);
}

void FormworkDialog::EvSelChange(int id) {
  if (id != kKinds) return;
  const int kind = Selected(kKinds);
  Select(kKinds, -1);  // so that the same line can be picked for the next field
  Focus(last_);
  if (kind >= 0) PickKind(last_, kind);
}

bool FormworkDialog::StoreSpec() {
  StoreFormwork();
  state_.lastFormworkMembers[static_cast<std::size_t>(state_.currentKind) - 1] = placement_.targetMember;
  answer_.value = static_cast<int>(FormworkEnd::Confirmed);
  return true;
}

int FormworkDialog::Value(int field) const { return Number(Entry(field)); }

bool FormworkDialog::IsKind(int field, int kind) {
  return (kind >= 0 && kind <= kLastFormworkKind) || Refuse(field, "入力エラー！", "ERROR !", Loud);
}

bool FormworkDialog::IsNamed(int kind, const char* warning) {
  if (kind == 0 || !FormworkName(state_.keyPlan, kind).empty()) return true;
  Beep();
  platform::Box(Handle(), warning, "注　意 !", Icon::Information);
  Focus(last_);
  return false;
}

void FormworkDialog::ChangeSide() {
  if (!fromPanel_) MoveToOtherSide(*this, plan_);
}

void FormworkDialog::Shift(int id, Point by) {
  const int x = static_cast<int>(by.x * ui::zoom), y = static_cast<int>(by.y * ui::zoom);
  const Rect place = Place(id);
  SetPlace(id, {place.left + x, place.top + y, place.right + x, place.bottom + y});
}

void FormworkDialog::FocusFirst(ui::Ids ids, int otherwise) {
  for (int id = ids.first; id <= ids.last; ++id) {
    if (Focus(id)) return;
  }
  Focus(otherwise);
}

void FormworkDialog::StepRound(std::span<const int> ids, int by) {
  const auto count = std::ssize(ids);
  auto at = std::ranges::find(ids, Focused()) - ids.begin();
  if (at == count) return;
  do { at = (at + by + count) % count; } while (!Focus(ids[static_cast<std::size_t>(at)]));
}
