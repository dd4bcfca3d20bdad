// How far a beam or continuous footing runs past the ends of its line, or stops short of them
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class EndCorrectionDialog : public PlanDialog {
 protected:
  EndCorrectionDialog(ui::Dialog& panel, PlanWindow& plan, const ui::Layout& layout, const ui::Rules& rules, Alarm alarm);
  void ShowBeam(const plan::Beam& beam);  // its name and length
  bool TakeEntry(int id, std::string& text) override;
  void EvKillFocus(int id) override;  // a typed number stays
  void EvSetFocus(int id) override;

 private:
  const Alarm alarm_;
};

class Cad_72 : public EndCorrectionDialog {  // straight: of a footing with stem and base each for itself
 public:
  Cad_72(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvEntered(int id) override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  bool Has(int row) const;
};

class Cad_72r : public EndCorrectionDialog {  // of an arc beam, at the two flags
 public:
  Cad_72r(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void ShowSpec() override;
  bool StoreSpec() override;
  void EvPaint(ui::Canvas& canvas) override;
};
