// How far the deeper ends of a beam run before it has the depth of its middle
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_11 : public PlanDialog {  // changes the beam itself; UM_CHILD_RESULT 111
 public:
  explicit Cad_11(PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool TakeEntry(int id, std::string& text) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  plan::Beam& beam_;
};
