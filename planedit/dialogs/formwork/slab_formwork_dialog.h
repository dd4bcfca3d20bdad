// The kinds of formwork under a slab, at its edges and on top of it
#pragma once
#include "planedit/dialogs/formwork/formwork_dialog.h"

class Cad_93 : public FormworkDialog {
 public:
  Cad_93(PlanWindow& plan, ui::Dialog* panel);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool TakeEntry(int id, std::string& text) override;
  void PickKind(int field, int kind) override;
  void StoreFormwork() override;
};
