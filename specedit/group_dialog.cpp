#include "specedit/group_dialog.h"

#include <utility>

#include "common/core/number.h"

namespace specedit {

GroupDialog::GroupDialog(ui::Dialog& owner, Session& session, const ui::Layout& layout, ui::Rules rules)
    : SettingsDialog(owner, session, layout, std::move(rules)), work_(session.spec) {}

void GroupDialog::ShowSpec() {
  std::vector<std::string> tabs;
  for (int group = 0; group < EstimationSpec::kGroups; ++group)
    tabs.push_back(Format("%2s ｸﾞﾙｰﾌﾟ(&%c)", std::string(work_.mainBarSymbol[group].view()).c_str(), "ASDFG"[group]));
  Fill(kGroupTabs, tabs);
  Select(kGroupTabs, group_);
  ShowGroupTab();
}

void GroupDialog::EvCommand(int key) {
  const int group = key - kAltA;
  if (group < 0 || group >= EstimationSpec::kGroups) return SettingsDialog::EvCommand(key);
  if (Focused() == field_) NoteTyped(field_);
  ChangeGroup(group);
}

void GroupDialog::EvSelChange(int id) {
  if (id == kGroupTabs) ChangeGroup(Selected(id));
}

void GroupDialog::EvSetFocus(int id) {
  if (id != kGroupTabs) field_ = id, typed_.reset();
  SettingsDialog::EvSetFocus(id);
}

void GroupDialog::EvKillFocus(int id) {
  if (id == field_ && Focused() == kGroupTabs) NoteTyped(id);
  SettingsDialog::EvKillFocus(id);
}

void GroupDialog::NoteTyped(int id) {
  const bool button = id >= kF1 && id <= kEscape;
  typed_ = button || Text(id) == Entry(id) ? std::nullopt : std::optional(Text(id));
}

// A text that is being typed is taken along as by Enter; if it is refused, the tab stays
void GroupDialog::ChangeGroup(int group) {
  if (group == group_) return;
  const int field = field_;
  if (auto typed = std::exchange(typed_, std::nullopt); typed && !TakeEntry(field, *typed)) return Select(kGroupTabs, group_);
  platform::Beep(platform::Sound::Information);
  Select(kGroupTabs, group_ = group);
  ShowGroupTab();
  if (!Focus(field)) FocusNext();  // this group may lack it
}

}  // namespace specedit
