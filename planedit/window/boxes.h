// The boxes in which an item of the menu asks what it shall do. They work alike: Up and Down move and choose the way that they
// reach, Tab goes on to the marks, Space marks, Enter or F10 is OK, Esc cancels. The answer comes once, when the box closes.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "ui/dialog.h"

class StoreyList : public ui::Dialog {
 public:
  using Answer = std::function<void(std::optional<int> line)>;
  StoreyList(ui::Dialog& plan, std::vector<std::string> storeys, int current, Answer answer);

 protected:
  void EvCommand(int key) override;
  void EvDoubleClick(int id) override;
  void Report() override { answer_(line_); }

 private:
  const Answer answer_;
  std::optional<int> line_;
};

struct BoxOptions {
  std::string caption, heading;
  std::vector<std::string> ways;  // one of them holds, at first the first
  struct Mark {
    std::string text;
    bool on = false;
    const char* heading = nullptr;  // of the marks from this one on
  };
  std::vector<Mark> marks = {};
  std::string question = {};
  std::function<bool(const std::vector<bool>& marks)> suffices = {};                 // else it beeps and stays open
  std::function<std::string(int way, const std::vector<bool>& marks)> atStake = {};  // what OK asks first; empty: nothing
};

struct OptionLayout {  // made of them
  explicit OptionLayout(BoxOptions options);
  const BoxOptions options;
  std::string ways;
  std::vector<ui::Control> controls;
  ui::Layout layout;
};

class OptionBox : private OptionLayout, public ui::Dialog {
 public:
  struct Choice {
    int way = 0;
    std::vector<bool> marks;
  };
  using Answer = std::function<void(const std::optional<Choice>& choice)>;
  OptionBox(ui::Dialog& plan, BoxOptions options, Answer answer);

 protected:
  void EvCommand(int key) override;
  void Command(int id) override;
  void Report() override { answer_(choice_); }

 private:
  Choice Chosen() const;

  const Answer answer_;
  std::optional<Choice> choice_;
};

class Cad_31 : public ui::Dialog {  // tells which storey is being worked on
 public:
  explicit Cad_31(ui::Dialog& plan);
  void ShowProgress(const std::string& text);

 protected:
  void EvSysCommand() override {}  // it closes itself
};
