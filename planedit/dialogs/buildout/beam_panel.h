// The build-out of a beam, around a picture of its section, and the shape of its stirrups there
#pragma once
#include "planedit/dialogs/buildout/buildout_panel.h"

class Cad_7g : public BuildoutPanel {
 public:
  // `one`: the picked line is just one beam, else what its ends do is not shown
  Cad_7g(ui::Dialog& host, PlanWindow& plan, const plan::Beam* one);
  void ShowSection(int family, int section);  // as chosen in the host

 protected:
  void ShowSpec() override;
  void EvEntered(int id) override;
  void Command(int id) override;
  int EvMessage(ui::Message message) override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void ShowSides();
  void ShowFormwork();
  const std::optional<plan::Beam> one_;  // as it was when this was opened
};

class Cad_7gs : public ui::Dialog {
 public:
  Cad_7gs(ui::Dialog& panel, PlanWindow& plan);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void Confirm();
  BeamPlacementRecord& beam_;
};
