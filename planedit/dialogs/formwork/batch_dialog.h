// One set of formwork kinds for all columns, beams and walls along a line. UM_CHILD_RESULT 109 with a FormworkEnd.
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_90 : public PlanDialog {
 public:
  explicit Cad_90(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  bool StoreSpec() override;

 private:
  void SwitchGroup(int box, bool on);
  void GoOn(int from);
};
