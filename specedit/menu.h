// The frame of the program and its main menu, which reads the estimation specification at the start and saves it at the end
#pragma once
#include "specedit/session/session.h"
#include "ui/menu_dialog.h"
#include "ui/shell_window.h"

namespace specedit {

class TxWindow : public ui::ShellWindow {
 public:
  TxWindow();
  void EndSession();  // stores what was confirmed and asks nothing: there is nobody to answer

 private:
  void EvSysCommand() override;  // as the close box of the menu
  void Report() override;        // tells the launcher that the program ends

  Session session_;
};

class Ksn_00 : public ui::MenuDialog {
 public:
  Ksn_00(ui::Dialog& frame, Session& session);

 private:
  std::unique_ptr<ui::Dialog> ChildOf(int button) override;
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int button) override;
  void EvSetFocus(int button) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;

  bool OpenProject();  // false: the program has to end
  void ShowIdle();
  bool Save();  // false: told, and the entries are only in the session
  void Leave();
  void CloseFrame();

  Session& session_;
};

std::unique_ptr<TxWindow> StartSpecedit();  // none: another one runs and has been brought to the front

}  // namespace specedit
