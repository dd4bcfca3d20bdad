// How high an inclined column stands upright, and at which height it reaches its second point
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_71 : public PlanDialog {
 public:
  Cad_71(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void ShowSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;
};
