// The estimator reads the cut list of the picked beam
#pragma once
#include "planedit/dialogs/plan_window.h"

class Cad_TMeisai : public ui::Dialog {  // UM_CHILD_RESULT 209, however it is closed
 public:
  Cad_TMeisai(PlanWindow& plan, std::string_view caption);

 protected:
  void EvInitDialog() override;
  void Command(int id) override;
  void Report() override;

 private:
  void PutBesideMarker();

  PlanWindow& plan_;
};
