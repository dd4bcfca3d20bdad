// While the bars of a beam's line are entered: how its added bars are arranged, around a small elevation
#pragma once
#include "common/buildout/beam_buildout.h"
#include "planedit/dialogs/buildout_editor/choice_panels.h"

class Cad_st : public ChoicePanel {
 public:
  explicit Cad_st(ui::Dialog& host);
  void ShowBeam(std::string_view name, const takeoff::BeamBuildout& beam, const EstimationSpec& spec);

 protected:
  void EvPaint(ui::Canvas& canvas) override;

 private:
  takeoff::BeamSizes sizes_;
};
