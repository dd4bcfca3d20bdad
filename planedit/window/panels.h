// The texts around the plan: the status above it; the guide line and what the function keys do below it
#pragma once
#include "planedit/controller/texts.h"
#include "ui/dialog.h"

class Cad_2 : public ui::Dialog {  // the status panel
 public:
  static constexpr int kHeight = 26;
  explicit Cad_2(ui::Dialog& plan);
  void Arrange(int width);
  void ShowStatus(const std::string& text) { SetText(kText, text); }
  std::string Status() const { return Text(kText); }
  void OfferCopy(bool on) { Show(kCopy, on); }

 protected:
  void Command(int id) override;

 private:
  static constexpr int kText = 1, kCopy = 3;
};

class Cad_3 : public ui::Dialog {  // the guide line and the menu
 public:
  static constexpr int kHeight = 72;
  explicit Cad_3(ui::Dialog& plan);
  void Arrange(int width, int top);
  void ShowGuide(std::string_view text) { SetText(kText, text); }
  void ShowHint(std::string_view text);
  void ShowKeys(const plan::Controller& editor);  // the item that is at work, or asks in its box, is marked
  std::string Guide() const { return Text(kText); }

 private:
  static constexpr int kText = 1, kHint = 2;
};
