// The rise of a curved wall line, or of an arc that is measured
#pragma once
#include "planedit/dialogs/members/bend_point_dialog.h"

class Cad_173 : public Cad_73 {
 public:
  explicit Cad_173(PlanWindow& plan);

 protected:
  bool Suits(plan::Mm rise) override;
};
