// Added bars of a beam that differ from what follows from its section, and those for a joint with a slab on the ground
#pragma once
#include "planedit/dialogs/buildout_editor/buildout_dialog.h"

class Cad_Toki : public PlanDialog {
 public:
  Cad_Toki(Cad_Fks& host, BeamPlacementRecord& entered);  // the words of the beam panel: it changes them when it is confirmed

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  bool TakeEntry(int id, std::string& text) override;
  bool EvKey(int key) override;
  void Command(int id) override;
  void EvSetFocus(int id) override { FieldDialog::EvSetFocus(id); }
  void Report() override;

 private:
  void EvJointToggle();
  Cad_Fks& host_;
  BeamPlacementRecord& entered_;
  bool confirmed_ = false;
};
