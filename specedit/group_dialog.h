// A dialog with a tab for each group of bars. Accepted entries go into a copy of the record, of which a tab shows one group.
#pragma once
#include "specedit/session/dialog.h"

namespace specedit {

inline constexpr int kGroupTabs = 1000;

class GroupDialog : public SettingsDialog {
 protected:
  GroupDialog(ui::Dialog& owner, Session& session, const ui::Layout& layout, ui::Rules rules);

  virtual void ShowGroupTab() = 0;  // work_ -> entries; TakeEntry goes the other way
  std::string MainSymbol() const { return std::string(work_.mainBarSymbol[group_].view()); }

  void EvCommand(int key) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;

  EstimationSpec work_;
  int group_ = 0;

 private:
  void ShowSpec() override;
  void EvSelChange(int id) override;
  void ChangeGroup(int group);
  void NoteTyped(int id);

  int field_ = 0;                     // that had the focus last; a click on a tab has taken it
  std::optional<std::string> typed_;  // into that field, without Enter
};

}  // namespace specedit
