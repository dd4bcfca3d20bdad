// How the stirrups of a beam's build-out close at its top, and how thick the slabs beside it are
#pragma once
#include "planedit/dialogs/plan_dialog.h"

class Cad_7gs : public ui::Dialog {  // confirmed, it posts UM_STIRRUP_CLOSED; the type goes into the beam as soon as it is chosen
 public:
  Cad_7gs(ui::Dialog& panel, BeamPlacementRecord& beam);

 protected:
  void EvInitDialog() override;
  void EvCommand(int key) override;
  void Command(int id) override;
  void EvPaint(ui::Canvas& canvas) override;

 private:
  void Confirm();
  BeamPlacementRecord& beam_;
};
using Cad_Fgs = Cad_7gs;  // in the build-out dialog
