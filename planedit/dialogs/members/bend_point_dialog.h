// The rise of an arc over its chord
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_73 : public PlanDialog {
 public:
  Cad_73(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;
};
