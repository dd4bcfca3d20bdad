// The right half of the member set: how much thicker the concrete of a column or beam is than its section says. The entries go
// straight into the placement state, of which nothing is used unless the member set is confirmed.
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class BuildoutPanel : public PlanDialog {
 public:
  static constexpr int kFaces = 201;

 protected:
  BuildoutPanel(ui::Dialog& host, PlanWindow& plan, const ui::Layout& layout);
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool StoreSpec() override { return false; }  // the host confirms
  bool TakeEntry(int id, std::string& text) override;
  void Report() override {}

  void ShowFace(int face, int thickness);
  void ReturnToHost();
};
