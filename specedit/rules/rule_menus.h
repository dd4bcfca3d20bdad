// The two submenus that lead to the rule dialogs
#pragma once
#include "specedit/rules/rule_dialogs.h"
#include "ui/menu_dialog.h"

namespace specedit {

class RuleMenu : public ui::MenuDialog {
 protected:
  struct Choices {
    ui::Layout layout;
    std::span<DialogMaker* const> dialogs;  // of F1, F2 ...
    int childDone, button;                  // the message of its dialogs; its own button in the main menu
  };
  RuleMenu(ui::Dialog& mainMenu, Session& session, const Choices& choices);

 private:
  std::unique_ptr<ui::Dialog> ChildOf(int button) override;
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int button) override;
  void EvSetFocus(int button) override;
  int EvMessage(ui::Message message) override;
  void Report() override;

  Session& session_;
  const Choices choices_;
};

class Ksn_30 : public RuleMenu {  // by kind of member
 public:
  Ksn_30(ui::Dialog& mainMenu, Session& session);
};

class Ksn_40 : public RuleMenu {  // details
 public:
  Ksn_40(ui::Dialog& mainMenu, Session& session);
};

}  // namespace specedit
