// In the member set: the build-out of the beams that are set
#pragma once
#include "planedit/dialogs/buildout/beam_figure.h"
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
  beam_figure::Lie PickedLie() const;
  const std::optional<plan::Beam> one_;  // as it was when this was opened
  bool thicker_ = false;                 // when its faces were entered last
};
