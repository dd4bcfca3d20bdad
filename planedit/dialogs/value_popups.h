// Single numbers for the plan: made once, shown beside it, and asked for a value by UM_SET_POPUP_MODE
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class ValuePopup : public ui::Dialog {
 protected:
  ValuePopup(PlanWindow& plan, const ui::Layout& layout);
  virtual void Arm(int mode) = 0;
  virtual void Take(int value) = 0;
  virtual void Cancel() = 0;
  virtual bool AsksDepth() const = 0;  // only then a value has to be negative
  void Ask(std::string_view proposed);
  void Answer(std::initializer_list<ui::Message> answers);  // and gives the keyboard back to the plan
  void EvCommand(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;

  PlanWindow& plan_;
  int mode_ = 0;
};

class Cad_8 : public ValuePopup {  // 7 a level difference, 8 a footing depth: UM_CHILD_RESULT 107, 108
 public:
  static constexpr int kCancelled = -0x7FFFFFFF - 1;
  explicit Cad_8(PlanWindow& plan);

 protected:
  void Arm(int mode) override;
  void Take(int value) override;
  void Cancel() override { Take(kCancelled); }
  bool AsksDepth() const override { return mode_ == 8; }
};

class Cad_81 : public ValuePopup {  // the current level or footing depth, with those of the storey to choose from: UM_CHILD_RESULT 202
 public:
  explicit Cad_81(PlanWindow& plan);

 protected:
  void Arm(int mode) override;
  void Take(int value) override;
  void Cancel() override;
  bool AsksDepth() const override { return mode_ == 0 || mode_ == 4 || mode_ == 5; }
  bool EvKey(int key) override;  // the arrows choose, also in the open list
  void EvSelChange(int id) override;

 private:
  bool AsksLevel() const { return mode_ == 2 || mode_ == 3 || mode_ == 23; }
  std::vector<int> values_;  // offered, mm
};
