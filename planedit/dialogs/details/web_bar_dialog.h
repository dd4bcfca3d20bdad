// How far the web bars of a beam are anchored, or of all beams of a range, where the estimation specification shall not tell
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_Mids : public BeamDetailDialog {
 public:
  explicit Cad_Mids(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvSetFocus(int id) override;
  void EvCommand(int key) override;
  bool StoreSpec() override;

 private:
  int TypedLength() const;  // "30d" counts in diameters
  bool Allows(int length);  // false: told
};
