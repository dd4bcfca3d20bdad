// What the dialogs of the input modes share: they stand beside the marker and leave it to the plan window to store their answer
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class DetailDialog : public PlanDialog {
 public:
  static constexpr int kOk = kF10, kCancel = kEscape, kTitle = 200, kHeader = 300, kText = 199;  // controls
  static constexpr int kLengthDigits = 4;
  static constexpr ui::Colour kGreenGround = {0, 160, 0}, kBlueGround = {0, 0, 160};
  static constexpr ui::Colour kBehindRadios = {64, 96, 224};  // on the blue ground an empty one cannot be seen

 protected:
  DetailDialog(PlanWindow& plan, const ui::Layout& layout, plan::AnswerCode code, ui::Rules rules);
  void EvInitDialog() override;
  void Command(int id) override;

  bool FollowAndChoose(int key);    // an arrow key ticks the radio button to which it leads; false: it is no arrow key
  bool BeepAt(int id);              // the focus goes there; false
  void ShowLength(int id, int mm);  // 0: empty
  int PickedSlot() const;           // of a range: its first member
};

class BeamDetailDialog : public DetailDialog {
 protected:
  BeamDetailDialog(PlanWindow& plan, const ui::Layout& layout, plan::AnswerCode code, std::vector<ui::Move> moves);
  std::string Title() const;   // its section
  std::string Header() const;  // with its length, and how the section is arranged

  const plan::Beam beam_;
  const BeamSectionRecord section_;  // a copy: sections may be registered meanwhile
  const plan::LineClass direction_;
};

constexpr int Halves(int high, int low) { return high << 16 | (low & 0xFFFF); }
