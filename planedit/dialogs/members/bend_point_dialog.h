// The rise of an arc over its chord
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_73 : public PlanDialog {
 public:
  Cad_73(ui::Dialog& panel, PlanWindow& plan);

 protected:
  Cad_73(ui::Dialog& owner, PlanWindow& plan, plan::Mm& rise, ui::Message cancelled, ui::Message taken);
  virtual bool Suits(plan::Mm) { return true; }  // a rise that fits the chord; false: told

  void ShowSpec() override;
  void EvCommand(int key) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  plan::Mm& rise_;
  const ui::Message taken_;
};
