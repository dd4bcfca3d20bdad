// The frame of a dialog program: one colour, and the first dialog after its first paint
#pragma once
#include <functional>
#include <memory>

#include "ui/dialog.h"

namespace ui {

class ShellWindow : public Dialog {
 public:
  using MakeMain = std::function<std::unique_ptr<Dialog>(Dialog& shell)>;
  static constexpr int kEnd = 999;  // `closeMessage` with this word ends the program
  ShellWindow(std::string_view caption, Colour ground, int closeMessage, MakeMain makeMain);

 protected:
  void EvPaint(Canvas& canvas) override;
  void EvTimer(int timer) override;
  int EvMessage(Message message) override;
  void Report() override;  // ends the program

 private:
  int closeMessage_;
  MakeMain makeMain_;
  bool painted_ = false;
};

}  // namespace ui
