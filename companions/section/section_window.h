// The frame of the program: it tells the plan editor what was registered
#pragma once
#include "ui/shell_window.h"

class SectionWindow : public ui::ShellWindow {
 public:
  explicit SectionWindow(int sectionFile);

 protected:
  int EvMessage(ui::Message message) override;
  void EvSysCommand() override;  // as the close box of the form, which asks
  void Report() override;

 private:
  bool Tell(int word, int number);  // false: nobody listens
  platform::Window form_ = 0;
  bool owed_ = true;  // who started the program waits for its word
};
std::unique_ptr<SectionWindow> StartSection(int sectionFile);  // none: another one runs and has been brought to the front
