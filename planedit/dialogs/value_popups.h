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
  void Answer(ui::Message answer);  // and gives the keyboard back to the plan
  void EvCommand(int key) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;

  PlanWindow& plan_;
};

class Cad_8 : public ValuePopup {  // a level difference or a footing depth: its mode is the item that asks
 public:
  explicit Cad_8(PlanWindow& plan);

 protected:
  void Arm(int mode) override;
  void Take(int value) override;
  void Cancel() override { Take(plan::kNoValue); }
  bool AsksDepth() const override { return item_ == plan::Item::FootingDepth; }

 private:
  plan::Item item_{};
};

class Cad_81 : public ValuePopup {  // the current level or footing depth, with those of the storey to choose from
 public:
  explicit Cad_81(PlanWindow& plan);

 protected:
  void Arm(int mode) override;
  void Take(int value) override;
  void Cancel() override;
  bool AsksDepth() const override { return !AsksLevel(); }
  bool EvKey(int key) override;  // the arrows choose, also in the open list
  void EvSelChange(int id) override;

 private:
  using enum plan::LevelList;
  bool AsksLevel() const { return list_ == Beams || list_ == Slabs || list_ == BeamsAndSlabs; }
  plan::LevelList list_ = Footings;
  std::vector<int> values_;  // offered, mm
};
