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

  void Note(const char* what, int number = -1) const {
    if (!log) return;
    if (!log->empty()) *log += ' ';
    log->append(name).append(what);
    if (number >= 0) *log += std::to_string(number);
  }
  void EvSetFocus(int id) override {
    Note("+", id);
    if (arrive) arrive(id);
  }
  void EvKillFocus(int id) override {
    Note("-", id);
    if (leave) leave(id);
  }
  void EvCommand(int key) override { Note("key ", key), Command(key); }
  void Command(int id) override {
    Note("", id);
    if (command) command(id);
  }
  void EvSelChange(int id) override { Note("choice ", id), Note("line ", Selected(id)); }
  void EvDoubleClick(int id) override { Note("twice ", id); }
  void EvTimer(int timer) override { Note("timer ", timer); }
  int EvMessage(ui::Message sent) override {
    Note("message ", sent.number);
    return message ? message(sent) : 0;
  }
  void Report() override {
    Note("end");
    if (report) report();
  }
};
