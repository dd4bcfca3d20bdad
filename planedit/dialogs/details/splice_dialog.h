// How many welded splices the top and the bottom bars of a beam have, or of all beams of a range
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_ATugi : public BeamDetailDialog {
 public:
  explicit Cad_ATugi(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool StoreSpec() override;
};
