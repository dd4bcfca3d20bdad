// A dialog that notes what happens to it: "+201" arrive, "-201" leave, "110" command, "key 111", "choice 501"
#pragma once
#include <functional>
#include <string>

#include "platform/bench/bench.h"
#include "ui/dialog.h"

struct TestDialog : ui::Dialog {
  using Dialog::Choose, Dialog::Dialog, Dialog::Open, Dialog::SetLimit;

  std::string* log = nullptr;
  std::string name;  // before each of its notes
  std::function<void(int)> arrive, leave, command;
  std::function<int(ui::Message)> message;
  std::function<void()> report;

  void Note(const std::string& what) const {
    if (log) *log += (log->empty() ? "" : " ") + name + what;
  }
  void EvSetFocus(int id) override {
    Note("+" + std::to_string(id));
    if (arrive) arrive(id);
  }
  void EvKillFocus(int id) override {
    Note("-" + std::to_string(id));
    if (leave) leave(id);
  }
  void EvCommand(int key) override { Note("key " + std::to_string(key)), Command(key); }
  void Command(int id) override {
    Note(std::to_string(id));
    if (command) command(id);
  }
  void EvSelChange(int id) override { Note("choice " + std::to_string(id) + "/" + std::to_string(Selected(id))); }
  void EvDoubleClick(int id) override { Note("twice " + std::to_string(id)); }
  void EvTimer(int timer) override { Note("timer " + std::to_string(timer)); }
  int EvMessage(ui::Message sent) override {
    Note("message " + std::to_string(sent.number));
    return message ? message(sent) : 0;
  }
  void Report() override {
    Note("end");
    if (report) report();
  }
};
