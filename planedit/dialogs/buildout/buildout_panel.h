// A panel in which the estimator enters how much thicker the concrete of a member is than its section says. As it stands it is the
// right half of the member set, whose placement state takes the entries; the build-out dialog adds its own buttons.
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class BuildoutPanel : public PlanDialog {
 public:
  static constexpr int kFaces = 201, kToFaces = 801;

 protected:
  static const ui::Rules kFaceRules;
  BuildoutPanel(ui::Dialog& host, PlanWindow& plan, const ui::Layout& layout, const ui::Rules& rules = kFaceRules);
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  bool StoreSpec() override { return false; }  // the host confirms
  bool TakeEntry(int id, std::string& text) override;
  void Report() override {}

  void ShowFace(int face, int thickness);
  void ReturnToHost();
};
