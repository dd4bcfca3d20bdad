// By how much a sloping beam is longer than in the plan
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class ExtensionDialog : public PlanDialog {
 protected:
  using PlanDialog::PlanDialog;
  bool RefuseRate(double rate);
  void EvKillFocus(int) override {}  // what is typed stays
  void EvPaint(ui::Canvas& canvas) override;
};

class Cad_74 : public ExtensionDialog {  // of one beam, by its plan length, its rise and its true length
 public:
  Cad_74(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void EvCommand(int key) override;
  bool TakeEntry(int id, std::string& text) override;
  void EvEntered(int id) override;
  bool StoreSpec() override;

 private:
  void Recalculate();
};

class Cad_18 : public ExtensionDialog {  // of all beams of a range: one rate, or one rise
 public:
  explicit Cad_18(PlanWindow& plan);

 protected:
  void ShowSpec() override;
  void Command(int id) override;
  bool StoreSpec() override;
  void Report() override {}  // its acceptance has been told
};
