// The frame of the program and its main menu, which alone writes the project's files
#pragma once
#include "gridedit/session.h"
#include "ui/menu_dialog.h"
#include "ui/shell_window.h"

class TxWindow : public ui::ShellWindow {
 public:
  TxWindow();
  void EndSession();  // stores what was confirmed and tells nothing: there is nobody to read it

 protected:
  void EvPaint(ui::Canvas& canvas) override;
  void EvSysCommand() override;  // as the close box of the menu
  void Report() override;        // tells the launcher that the program ends

 private:
  Session session_;
};

class TxMain : public ui::MenuDialog {
 public:
  TxMain(ui::Dialog& frame, Session& session);

 protected:
  std::unique_ptr<ui::Dialog> ChildOf(int button) override;
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override;
  void EvKillFocus(int id) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;

 private:
  bool OpenProject();  // false: told, and the program has to end
  void CloseProgram();
  void ShowProject();
  void EnterKey();
  void SyncFontBoxes();
  void StartPrinting();
  void MissPrinter();  // it may have ended without a word
  void SaveAndClose();
  bool SavePlan();

  Session& session_;
  std::string date_[3];  // of the proof list: year of the era, month, day
  bool usable_ = true;   // older data can only be closed
  int ring_ = 0, printer_ = 0, storedDivisor_ = 0;
};

std::unique_ptr<TxWindow> StartGridedit();  // none: another one runs and has been brought to the front
