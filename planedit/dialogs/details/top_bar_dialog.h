// How long the added top bars at the ends of a beam are, where the estimation specification shall not tell
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_Tops : public BeamDetailDialog {
 public:
  Cad_Tops(PlanWindow& plan, int ends);  // a mask of plan::BeamEnds: those that have such bars

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  void EvSetFocus(int id) override;
  bool StoreSpec() override;

 private:
  const int ends_;
};
