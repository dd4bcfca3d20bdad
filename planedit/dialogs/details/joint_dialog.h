// Where the main bars of a beam are joined mechanically
#pragma once
#include "planedit/dialogs/details/detail_dialog.h"

class Cad_Tugi : public BeamDetailDialog {  // answers with the position and the code of the joints
 public:
  explicit Cad_Tugi(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool StoreSpec() override;

 private:
  void ChooseCount(int button);
  void EnterDistance();
  int ChosenEnd() const;  // as the code of one joint that is measured from it
  bool MayRunThrough(int code);
  bool Tell(const std::string& fault);  // false
};
