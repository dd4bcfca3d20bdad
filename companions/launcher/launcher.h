// The menu of the suite: the project, and a button for every program
#pragma once
#include <map>
#include <memory>

#include "ui/menu_dialog.h"

class Launcher : public ui::MenuDialog {  // the other programs ask it whether they may run
 public:
  Launcher();

 protected:
  std::unique_ptr<ui::Dialog> ChildOf(int button) override;
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;
  void Report() override;

 private:
  void ReadProject();
  void ShowProject();
  void Step(int distance);
  void Start(int button);
  const char* Running() const;  // a program that works on the project, nullptr: none
  const char* RunningOf(std::initializer_list<ui::Ids> buttons) const;
  const char* InTheWayOf(int button) const;
  void TellRunning(const char* title) const;

  std::string folder_, building_;  // of the open project; empty: none
  std::string named_;              // the folder that was open last, also when a file of it is missing now
  std::map<int, int> processes_;   // by their buttons
};

std::unique_ptr<Launcher> StartLauncher();  // none: another one runs and has been brought to the front, or a box has told why
