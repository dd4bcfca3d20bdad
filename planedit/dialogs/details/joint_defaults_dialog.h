// Where two mechanical joints stand in all beams of the building that have no position of their own
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_Tini : public DetailDialog {  // changes the key plan itself
 public:
  explicit Cad_Tini(PlanWindow& plan);

 protected:
  void EvInitDialog() override { ShowSpec(); }  // it belongs to no member, and stays in the middle
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool StoreSpec() override;
};
